import { ticketViewAttachConst } from '../storageKeys';
import { needs, needsOrStored } from './needs';
import { blank, frame, placeholder, screen, type LoadScreen, type StateTable } from './screen';

const ticketList: LoadScreen = async () => (await import('@/Member/Tickets/List/ticketList')).TicketListCtrl;
const groupedList: LoadScreen = async () =>
  (await import('@/Member/Tickets/GroupedList/ticketListHeader')).TicketListHeaderCtrl;
const create: LoadScreen = async () =>
  (await import('@/Member/Tickets/Create/ticketCreate')).TicketCreateCtrl;

export const tickets = {
  'member.tickets': frame('/tickets'),
  'member.tickets.list': screen('/list', ticketList, { reloadOnSync: true }),
  'member.tickets.listHeader': screen('/listHeader', groupedList, { reloadOnSync: true }),
  'member.tickets.ticketCreate': screen('/ticketCreate', create, { params: blank('newCustomerId') }),
  'member.tickets.templateCreate': screen('/templateCreate?module&page&bidId', placeholder),

  'member.tickets.ticket': frame('/ticket', {
    params: blank('ticketId', 'ticketData', 'fromInspection', 'isNew'),
    onEnter: needsOrStored(ticketViewAttachConst, 'ticketId', 'ticketData'),
  }),
  'member.tickets.ticket.ticketInfo': screen('/ticketInfo', placeholder),
  'member.tickets.ticket.assign': screen('/assign', placeholder, {
    params: blank('assignedId', 'assignedType', 'assignedNumber', 'assignedEmployees'),
  }),
  'member.tickets.ticket.ticketAreas': screen('/ticketAreas', placeholder),
  'member.tickets.ticket.ticketWorktypes': screen('/ticketWorktypes', placeholder, {
    params: blank('areaId'),
  }),
  'member.tickets.ticket.ticketInspectList': screen('/ticketInspectList', placeholder),
  'member.tickets.ticket.ticketInspectView': screen('/ticketInspectView', placeholder, {
    params: blank('selectedInspect'),
    onEnter: needs('selectedInspect'),
  }),
  'member.tickets.ticket.ticketNotes': screen('/ticketNotes', placeholder),
  'member.tickets.ticket.ticketComment': screen('/ticketComment', placeholder, {
    params: blank('comment'),
  }),
  'member.tickets.ticket.ticketImages': screen('/ticketImages', placeholder),
  'member.tickets.ticket.ticketTime': screen('/ticketTime', placeholder),
  'member.tickets.ticket.ticketHistory': screen('/ticketHistory', placeholder),

  'member.customers.customer.tickets': frame('/tickets'),
  'member.customers.customer.tickets.list': screen('/list', ticketList, { reloadOnSync: true }),
} satisfies StateTable;
