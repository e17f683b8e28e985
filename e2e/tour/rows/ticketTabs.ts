/*
 * Tour rows for the tabs of a ticket and the screens one tap behind them. Each row opens a demo
 * ticket directly on the tab it needs, so rows share no steps and do not depend on one another.
 * The work types state is reached in two ways: through an area, or directly on a ticket whose tab
 * is 'Worktypes'.
 */
import { demoTicket, openTicket } from '../../tickets/support/demoTickets.ts';
import type { Row } from '../row.ts';
import { tap } from '../steps.ts';

/**
 * Each ticket is picked for its content: `stain` must stay without notes for 'No notes yet', and
 * `tiles` must keep its time of 5:20 and its completion entry.
 */
const { lobby, windows, turnover, practice, tiles, inspection, stain } = demoTicket;

/**
 * The translated row taps `/Recep/` where the English one taps 'Reception', because the shorter
 * stem also fits a Spanish label such as 'Recepción'. The two note rows on `lobby` tap different
 * notes, so both texts must exist there. The delete row stops at 'Delete Note?' and its steps
 * never confirm, which leaves the note in place for other rows that open this ticket.
 */
export const rows: Row[] = [
  {
    name: 'tickets/tabs/areas',
    state: 'member.tickets.ticket.ticketAreas',
    user: 'master',
    shows: 'Treatment rooms',
    steps: [openTicket(practice, 'Areas')],
  },
  {
    name: 'tickets/tabs/areaTasks',
    state: 'member.tickets.ticket.ticketWorktypes',
    user: 'master',
    shows: 'M W F',
    steps: [openTicket(practice, 'Areas'), tap('Reception')],
  },
  {
    name: 'tickets/tabs/areaTasksTranslated',
    state: 'member.tickets.ticket.ticketWorktypes',
    user: 'staff',
    shows: 'Sacudir las persianas',
    steps: [openTicket(practice, 'Areas'), tap(/Recep/)],
  },
  {
    name: 'tickets/tabs/areaWorktypes',
    state: 'member.tickets.ticket.ticketWorktypes',
    user: 'master',
    shows: 'Change the sheets',
    steps: [openTicket(turnover, 'Areas'), tap('Bedroom')],
  },
  {
    name: 'tickets/tabs/work',
    state: 'member.tickets.ticket.ticketWorktypes',
    user: 'master',
    shows: 'Wipe the sills',
    steps: [openTicket(windows, 'Worktypes')],
  },
  {
    name: 'tickets/tabs/inspects',
    state: 'member.tickets.ticket.ticketInspectList',
    user: 'master',
    shows: 'Restrooms 1',
    steps: [openTicket(inspection, 'InspectList')],
  },
  {
    name: 'tickets/tabs/inspect',
    state: 'member.tickets.ticket.ticketInspectView',
    user: 'master',
    shows: 'Fingerprints',
    steps: [openTicket(inspection, 'InspectList'), tap('Entrance 1')],
  },
  {
    name: 'tickets/tabs/notes',
    state: 'member.tickets.ticket.ticketNotes',
    user: 'master',
    shows: 'We are out of wax',
    steps: [openTicket(lobby, 'Notes')],
  },
  {
    name: 'tickets/tabs/noNotes',
    state: 'member.tickets.ticket.ticketNotes',
    user: 'master',
    shows: 'No notes yet',
    steps: [openTicket(stain, 'Notes')],
  },
  {
    name: 'tickets/tabs/note',
    state: 'member.tickets.ticket.ticketComment',
    user: 'master',
    shows: 'Delete',
    steps: [openTicket(lobby, 'Notes'), tap(/out of wax/)],
  },
  {
    name: 'tickets/tabs/deleteNote',
    state: 'member.tickets.ticket.ticketComment',
    user: 'master',
    shows: 'Delete Note?',
    steps: [openTicket(lobby, 'Notes'), tap(/matte finish/), tap('Delete')],
  },
  {
    name: 'tickets/tabs/newNote',
    state: 'member.tickets.ticket.ticketComment',
    user: 'master',
    shows: 'Cancel',
    steps: [openTicket(lobby, 'Notes'), tap('Add Note')],
  },
  {
    name: 'tickets/tabs/images',
    state: 'member.tickets.ticket.ticketImages',
    user: 'master',
    shows: 'added by',
    steps: [openTicket(lobby, 'Images')],
  },
  {
    name: 'tickets/tabs/time',
    state: 'member.tickets.ticket.ticketTime',
    user: 'master',
    shows: '5:20',
    steps: [openTicket(tiles, 'Time')],
  },
  {
    name: 'tickets/tabs/history',
    state: 'member.tickets.ticket.ticketHistory',
    user: 'master',
    shows: 'completed by Tom Becker',
    steps: [openTicket(tiles, 'History')],
  },
];
