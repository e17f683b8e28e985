import { needsChecklist, needsTicket } from './needs';
import {
  blank,
  frame,
  placeholder,
  screen,
  type LoadScreen,
  type ScreenState,
  type StateTable,
} from './screen';

// All checklists, those of a customer and those of a ticket are listed by the same screens.
const area: LoadScreen = async () => (await import('@/Member/Checklists/checklists')).ChecklistsCtrl;
const lists: LoadScreen = async () =>
  (await import('@/Member/Checklists/List/checklistsListMain')).ChecklistsListMainCtrl;
const list: LoadScreen = async () =>
  (await import('@/Member/Checklists/List/checklistList')).ChecklistListCtrl;

const reload: ScreenState = { reloadOnSync: true };
const abstract: ScreenState = { ...reload, abstract: true };

export const checklists = {
  'member.checklists': screen('/checklists', area, { abstract: true }),
  'member.checklists.list': screen('/list', lists, abstract),
  'member.checklists.list.checklists': screen('/checklists', list, reload),
  'member.checklists.list.inProgress': screen('/inProgress', list, reload),
  'member.checklists.list.results': screen('/results', list, reload),

  'member.checklists.details': frame('/details', {
    params: { ...blank('checklistId', 'ticketId', 'allowRead', 'allowWrite'), fromTickets: false },
    onEnter: needsChecklist,
  }),
  'member.checklists.details.areas': screen('/areas', placeholder),
  'member.checklists.details.tasks': screen('/tasks', placeholder, {
    params: blank('checklistAreasToChecklist', 'showNotes'),
  }),

  'member.customers.customer.checklists': screen('/checklists', area, { abstract: true }),
  'member.customers.customer.checklists.list': screen('/list', lists, {
    ...reload,
    redirectTo: 'member.customers.customer.checklists.list.checklists',
  }),
  'member.customers.customer.checklists.list.checklists': screen('/checklists', list, reload),
  'member.customers.customer.checklists.list.inProgress': screen('/inProgress', list, reload),
  'member.customers.customer.checklists.list.results': screen('/results', list, reload),

  'member.tickets.checklists': screen('/checklists', area, { abstract: true }),
  'member.tickets.checklists.list': screen('/list', lists, {
    ...abstract,
    params: blank('ticketData'),
    onEnter: needsTicket,
  }),
  'member.tickets.checklists.list.checklists': screen('/checklists', list, reload),
  'member.tickets.checklists.list.inProgress': screen('/inProgress', list, reload),
  'member.tickets.checklists.list.results': screen('/results', list, reload),
} satisfies StateTable;
