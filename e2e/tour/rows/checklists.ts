/*
 * Lists the checklist screens: the lists under their own menu, under a customer and under a
 * ticket, and then a single checklist, both in progress and finished. The three lists share a
 * status menu, whose button is named after the current choice, so a step has to know which status
 * it starts from. Tickets add a question to staff before the list opens. The rows for a single
 * checklist skip the lists and open it directly.
 */
import { demoChecklist, openChecklist } from '../../checklists/support/openChecklist.ts';
import { demoTicket, openTicket } from '../../tickets/support/demoTickets.ts';
import * as to from '../routes.ts';
import type { Row } from '../row.ts';
import { inTurn, open, see, tap, tapText } from '../steps.ts';

/**
 * Starts on the status "Checklists", so it is meant for the other two: list('Completed') taps
 * "Status: Checklists" and then "Completed".
 */
const list = (tab: string) =>
  inTurn(open('member.checklists.list.checklists'), tap('Status: Checklists'), tapText(tab));
/**
 * Looks for a checklist of this customer before going on, so that the status menu isn't tapped
 * while the tab is still loading.
 */
const customerTab = inTurn(to.customer, tap('Checklists'), see('Practice deep clean'));
/**
 * For staff this stops at the question about using the checklist, with the ticket's information
 * still behind it. That is why the row "checkIn" has the state ticketInfo and not a checklist
 * state.
 */
const ofTicket = inTurn(openTicket(demoTicket.practice), tap('Checklists'));
/**
 * "View Only" answers that question without checking in and leads to the status "In Progress". A
 * row that wants another list must therefore tap "Status: In Progress", not "Status: Checklists".
 */
const viewOnly = inTurn(ofTicket, tap('View Only'), see('In Progress'));
const { practice, finished } = demoChecklist;
/**
 * The spread makes a new object, so the shared demo checklist keeps its own values, and the two
 * rights come last so that they win. Rows that use this open the delete question or the note field
 * and stop there.
 */
const working = openChecklist({ ...practice, allowRead: true, allowWrite: true });
/**
 * Sets only the right to read, since the finished checklist is opened here as a result to look at
 * or email.
 */
const result = openChecklist({ ...finished, allowRead: true });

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
  { name: 'checklists/areas', state: 'member.checklists.details.areas', user: 'staff', shows: 'Baños', steps: [working] },
  { name: 'checklists/areasDelete', state: 'member.checklists.details.areas', user: 'staff', shows: 'Delete Checklist?',
    steps: [working, tap('delete checklist')] },
  { name: 'checklists/tasks', state: 'member.checklists.details.tasks', user: 'master', shows: 'Polish the mirrors',
    steps: [working, tap(/Restrooms/)] },
  { name: 'checklists/tasksTranslated', state: 'member.checklists.details.tasks', user: 'master', shows: 'Sweep and mop the floor',
    steps: [working, tap(/Storeroom/)] },
  { name: 'checklists/note', state: 'member.checklists.details.tasks', user: 'staff', shows: 'Note',
    steps: [working, tap(/Baños/), tap('Add a note')] },
  { name: 'checklists/result', state: 'member.checklists.details.areas', user: 'master', shows: 'Incomplete', steps: [result] },
  { name: 'checklists/resultEmail', state: 'member.checklists.details.areas', user: 'master', shows: 'Include notes and images?',
    steps: [result, tap('Email')] },
  { name: 'checklists/resultTasks', state: 'member.checklists.details.tasks', user: 'master', shows: 'Polish the mirrors',
    steps: [result, tap(/Restrooms/)] },
];
