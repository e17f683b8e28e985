/*
 * Declares the router states of the checklist screens: the lists on their own, below a customer
 * and below a ticket, and the details with their areas and tasks. Entering the details runs a hook
 * that finds the checklist id in the parameters or in storage and lets a loader enter the
 * checklist, or else redirects. The hooks sit on the parents, so they run before a child is shown
 * and not again when the user moves between children.
 */
import { Injector } from '@angular/core';
import type { Transition } from '@uirouter/angular';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { checklistViewAttachConst } from '../storageKeys';
import { insteadOfChecklist, needsTicket } from './needs';
import { blank, screen, type LoadScreen, type StateTable } from './screen';

// All checklists, those of a customer and those of a ticket are listed by the same screens.
const area: LoadScreen = async () => (await import('@/Member/Checklists/checklists')).ChecklistsCtrl;
const lists: LoadScreen = async () =>
  (await import('@/Member/Checklists/List/checklistsListMain')).ChecklistsListMainCtrl;
const list: LoadScreen = async () =>
  (await import('@/Member/Checklists/List/checklistList')).ChecklistListCtrl;

/** The checklist screen is entered only with its checklist. */
async function loadChecklist(change: Transition) {
  const storage = change.injector().get<LocalStorageService>(LocalStorageService);
  // Taken before the parameters are looked at, so that an id left in storage is used up even when
  // the entry names its own checklist. A later entry then can't pick up the old one.
  const storedId = storage.takeOnce(checklistViewAttachConst);
  // The redirect below enters this state anew and runs this hook a second time. With 7 stored and
  // no parameter, the first run redirects with checklistId 7 and the second one passes this check
  // and loads it.
  if (!change.params()['checklistId']) {
    if (!storedId) return insteadOfChecklist(change);
    // Back from an attachment. Only results are e-mailed, and whoever opens one may read it.
    return change.targetState().withParams({ checklistId: storedId, allowRead: true });
  }
  // Imported here so that the loader is fetched only once there is a checklist to load.
  const { ChecklistLoader } = await import('@/Member/Checklists/Detail/checklistLoader');
  const loaded = await change.injector().getNative<Injector>(Injector).get(ChecklistLoader).enter(change);
  // Apart from 'missing', the loader's answer goes to the router as the result of the hook, so it
  // decides whether the entry goes on.
  return loaded === 'missing' ? insteadOfChecklist(change) : loaded;
}

/**
 * Each key is the full state name, and its dots name the parents, which have to exist as states
 * too.
 */
export const checklists = {
  'member.checklists': screen('/checklists', area, { abstract: true }),
  'member.checklists.list': screen('/list', lists, { abstract: true }),
  'member.checklists.list.checklists': screen('/checklists', list),
  'member.checklists.list.inProgress': screen('/inProgress', list),
  'member.checklists.list.results': screen('/results', list),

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

  'member.customers.customer.checklists': screen('/checklists', area, { abstract: true }),
  'member.customers.customer.checklists.list': screen('/list', lists, {
    redirectTo: 'member.customers.customer.checklists.list.checklists',
  }),
  'member.customers.customer.checklists.list.checklists': screen('/checklists', list),
  'member.customers.customer.checklists.list.inProgress': screen('/inProgress', list),
  'member.customers.customer.checklists.list.results': screen('/results', list),

  'member.tickets.checklists': screen('/checklists', area, { abstract: true }),
  'member.tickets.checklists.list': screen('/list', lists, {
    abstract: true,
    params: blank('ticketData'),
    onEnter: needsTicket,
  }),
  'member.tickets.checklists.list.checklists': screen('/checklists', list),
  'member.tickets.checklists.list.inProgress': screen('/inProgress', list),
  'member.tickets.checklists.list.results': screen('/results', list),
} satisfies StateTable;
