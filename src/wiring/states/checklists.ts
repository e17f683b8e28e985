import { Injector } from '@angular/core';
import type { Transition } from '@uirouter/angular';
import { insteadOfChecklist } from './needs';
import { blank, frame, placeholder, screen, type ScreenState, type StateTable } from './screen';

const blueprints = placeholder;
const inProgress = placeholder;
const results = placeholder;

const reload: ScreenState = { reloadOnSync: true };

/** The checklist screen is entered only with its checklist. */
async function loadChecklist(change: Transition) {
  if (!change.params()['checklistId']) return insteadOfChecklist(change);
  const { ChecklistLoader } = await import('@/Member/Checklists/Detail/checklistLoader');
  const loaded = await change.injector().getNative<Injector>(Injector).get(ChecklistLoader).enter(change);
  return loaded === 'missing' ? insteadOfChecklist(change) : loaded;
}

export const checklists = {
  'member.checklists': frame('/checklists'),
  'member.checklists.list': frame('/list', reload),
  'member.checklists.list.checklists': screen('/checklists', blueprints, reload),
  'member.checklists.list.inProgress': screen('/inProgress', inProgress, reload),
  'member.checklists.list.results': screen('/results', results, reload),

  'member.checklists.details': screen(
    '/details',
    async () => (await import('@/Member/Checklists/Detail/checklistDetails')).ChecklistDetailsCtrl,
    {
      abstract: true,
      params: { ...blank('checklistId', 'ticketId', 'allowRead', 'allowWrite'), fromTickets: false },
      onEnter: loadChecklist,
    },
  ),
  'member.checklists.details.areas': screen(
    '/areas',
    async () => (await import('@/Member/Checklists/Detail/Areas/checklistAreas')).ChecklistAreasCtrl,
  ),
  'member.checklists.details.tasks': screen(
    '/tasks',
    async () => (await import('@/Member/Checklists/Detail/Tasks/checklistTasks')).ChecklistTasksCtrl,
    { params: blank('checklistAreasToChecklist', 'showNotes') },
  ),

  'member.customers.customer.checklists': frame('/checklists'),
  'member.customers.customer.checklists.list': frame('/list', { ...reload, abstract: false }),
  'member.customers.customer.checklists.list.checklists': screen('/checklists', blueprints, reload),
  'member.customers.customer.checklists.list.inProgress': screen('/inProgress', inProgress, reload),
  'member.customers.customer.checklists.list.results': screen('/results', results, reload),

  'member.tickets.checklists': frame('/checklists'),
  'member.tickets.checklists.list': frame('/list', { ...reload, params: blank('ticketData') }),
  'member.tickets.checklists.list.checklists': screen('/checklists', blueprints, reload),
  'member.tickets.checklists.list.inProgress': screen('/inProgress', inProgress, reload),
  'member.tickets.checklists.list.results': screen('/results', results, reload),
} satisfies StateTable;
