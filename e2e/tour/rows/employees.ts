/*
 * Covers assigning employees, contacting them and the supervisor screens. Most rows get there by
 * opening a state or tapping on from a ticket. The inspection assignment goes through `backTo`,
 * which stores a history of one entry and then opens a screen that returns to it. The store has to
 * come first, because the entry must be there when that screen looks for a way back.
 */
import { store } from '../../support/screens.ts';
import { demoTicket, openTicket } from '../../tickets/support/demoTickets.ts';
import type { Row } from '../row.ts';
import { inTurn, open, tap, type Step } from '../steps.ts';

/** Goes back to the screen, as from another one. For a state whose parameters have no place in its URL. */
const backTo = (name: string, params: object): Step =>
  inTurn(
    (phone) => store(phone, { history: JSON.stringify([{ name, params }]) }),
    // Without its record this one leads back.
    open('member.imageView'),
  );

/**
 * Becomes the `params` of the stored history entry. It passes through `JSON.stringify`, so it
 * should hold plain values only; strings such as '201' come through unchanged.
 */
const inspection = { inspectionId: '1', assignedId: '1', assignedType: 'Inspection', assignedNumber: '201' };

// prettier-ignore
export const rows: Row[] = [
  { name: 'employees/assign', state: 'member.tickets.ticket.assign', user: 'master', shows: 'Ana Castillo',
    steps: [openTicket(demoTicket.turnover), tap('+ Assign')] },
  { name: 'employees/assignInspection', state: 'member.inspections.detail.assign', user: 'master', shows: 'Emma Tremblay',
    steps: [backTo('member.inspections.detail.assign', inspection)] },
  { name: 'employees/contacts', state: 'member.employees', user: 'master', shows: 'ana@brightside.example',
    steps: [open('member.employees'), tap(/^Employee/), tap('Ana Castillo', 'option')] },
  { name: 'employees/contactsOfTicket', state: 'member.employees', user: 'limited', shows: 'Select Existing',
    steps: [openTicket(demoTicket.turnover), tap('Contact employees')] },
  { name: 'employees/contactOfSchedule', state: 'member.schedules.employees', user: 'staff', shows: 'luis@brightside.example' },
  { name: 'supervisor/settings', state: 'member.supervisor.settings', user: 'master', shows: 'Supervisor 2' },
  { name: 'supervisor/test', state: 'member.supervisor.contact', user: 'master', shows: 'Emma Tremblay',
    steps: [open('member.supervisor.settings'), tap('Test')] },
  { name: 'supervisor/contact', state: 'member.schedules.supervisor.contact', user: 'staff', shows: 'Emma Tremblay' },
];
