/*
 * Tour rows for ticket lists and for creating a ticket. Creation is entered in two ways: from a
 * customer's tab, or from the general list, where the building has to be searched for first.
 */
import * as to from '../routes.ts';
import type { Row } from '../row.ts';
import { fill, inTurn, open, search, see, tap, tapText } from '../steps.ts';

/**
 * Waits for a known ticket, so that Add is tapped on a loaded tab.
 */
const customerTab = inTurn(to.customer, tap('Tickets'), see('Wash the windows'));
/**
 * The building and the ticket's name come before Continue, which leads to the rest of the form.
 * `createFormEnd` then fills in times there.
 */
const form = inTurn(
  open('member.tickets.list'),
  tap('Add'),
  tapText('Select...'),
  search('North Clinic'),
  tap(/North Clinic/, 'option'),
  fill({ Ticket: 'Shampoo the hallway' }),
  tap('Continue'),
);

// prettier-ignore
export const rows: Row[] = [
  { name: 'tickets/list', state: 'member.tickets.list', user: 'master', shows: 'Wash the windows' },
  { name: 'tickets/listGrouped', state: 'member.tickets.listHeader', user: 'master', shows: 'Strip and wax the lobby',
    steps: [open('member.tickets.listHeader'), tap('Status: Open'), tapText('Overdue')] },
  { name: 'tickets/listOfCustomer', state: 'member.customers.customer.tickets.list', user: 'master', shows: 'Building',
    steps: [customerTab] },
  { name: 'tickets/create', state: 'member.tickets.ticketCreate', user: 'master', shows: 'Continue',
    steps: [customerTab, tap('Add')] },
  { name: 'tickets/createForm', state: 'member.tickets.ticketCreate', user: 'master', shows: 'Misc.', steps: [form] },
  { name: 'tickets/createFormEnd', state: 'member.tickets.ticketCreate', user: 'master', shows: 'Budget',
    steps: [form, tapText('Any time'), fill({ Time: '02:00', to: '05:30', hrs: '3', Instructions: 'Start at the far end.' })] },
];
