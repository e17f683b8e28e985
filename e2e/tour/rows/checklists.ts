import { demoTicket, openTicket } from '../../tickets/support/demoTickets.ts';
import * as to from '../routes.ts';
import type { Row } from '../row.ts';
import { inTurn, open, see, tap, tapText } from '../steps.ts';

const list = (tab: string) =>
  inTurn(open('member.checklists.list.checklists'), tap('Status: Checklists'), tapText(tab));
const customerTab = inTurn(to.customer, tap('Checklists'), see('Practice deep clean'));
const ofTicket = inTurn(openTicket(demoTicket.practice), tap('Checklists'));
const viewOnly = inTurn(ofTicket, tap('View Only'), see('In Progress'));

// prettier-ignore
export const rows: Row[] = [
  { name: 'checklists/list', state: 'member.checklists.list.checklists', user: 'master', shows: 'Evening round' },
  { name: 'checklists/listInProgress', state: 'member.checklists.list.inProgress', user: 'master', shows: 'Luis Romero', steps: [list('In Progress')] },
  { name: 'checklists/listCompleted', state: 'member.checklists.list.results', user: 'master', shows: '100%', steps: [list('Completed')] },
  { name: 'checklists/ofCustomer', state: 'member.customers.customer.checklists.list.checklists', user: 'master', shows: 'Building', steps: [customerTab] },
  { name: 'checklists/ofCustomerInProgress', state: 'member.customers.customer.checklists.list.inProgress', user: 'master', shows: 'Luis Romero',
    steps: [customerTab, tap('Status: Checklists'), tapText('In Progress')] },
  { name: 'checklists/ofCustomerCompleted', state: 'member.customers.customer.checklists.list.results', user: 'master', shows: '%',
    steps: [customerTab, tap('Status: Checklists'), tapText('Completed')] },
  { name: 'checklists/checkIn', state: 'member.tickets.ticket.ticketInfo', user: 'staff', shows: 'To Use Checklist', steps: [ofTicket] },
  { name: 'checklists/ofTicket', state: 'member.tickets.checklists.list.checklists', user: 'staff', shows: 'tasks',
    steps: [viewOnly, tap('Status: In Progress'), tapText('Checklists')] },
  { name: 'checklists/ofTicketInProgress', state: 'member.tickets.checklists.list.inProgress', user: 'staff', shows: ' of ', steps: [viewOnly] },
  { name: 'checklists/ofTicketCompleted', state: 'member.tickets.checklists.list.results', user: 'master', shows: '%',
    steps: [openTicket(demoTicket.tiles), tap('Checklists')] },
];
