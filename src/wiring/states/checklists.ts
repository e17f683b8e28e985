import { needsChecklist } from './needs';
import { blank, frame, placeholder, screen, type ScreenState, type StateTable } from './screen';

const blueprints = placeholder;
const inProgress = placeholder;
const results = placeholder;

const reload: ScreenState = { reloadOnSync: true };

export const checklists = {
  'member.checklists': frame('/checklists'),
  'member.checklists.list': frame('/list', reload),
  'member.checklists.list.checklists': screen('/checklists', blueprints, reload),
  'member.checklists.list.inProgress': screen('/inProgress', inProgress, reload),
  'member.checklists.list.results': screen('/results', results, reload),

  'member.checklists.details': frame('/details', {
    params: { ...blank('checklistId', 'ticketId', 'allowRead', 'allowWrite'), fromTickets: false },
    onEnter: needsChecklist,
  }),
  'member.checklists.details.areas': screen('/areas', placeholder),
  'member.checklists.details.tasks': screen('/tasks', placeholder, {
    params: blank('checklistAreasToChecklist', 'showNotes'),
  }),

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
