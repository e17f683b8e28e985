import { demoTicket, openTicket } from '../../tickets/support/demoTickets.ts';
import type { Row } from '../row.ts';
import { tap } from '../steps.ts';

const state = 'member.tickets.ticket.ticketInfo';

// prettier-ignore
export const rows: Row[] = [
  { name: 'tickets/info', state, user: 'master', shows: 'wet floor', steps: [openTicket(demoTicket.lobby)] },
  { name: 'tickets/infoOfCleaner', state, user: 'staff', shows: 'Inside only', steps: [openTicket(demoTicket.windows)] },
  { name: 'tickets/infoOfInspection', state, user: 'master', shows: 'View Inspection', steps: [openTicket(demoTicket.inspection)] },
  { name: 'tickets/infoContact', state, user: 'master', shows: 'Business',
    steps: [openTicket(demoTicket.lobby), tap('Contact Info')] },
  { name: 'tickets/infoStatus', state, user: 'master', shows: 'Mark Completed?',
    steps: [openTicket(demoTicket.lobby), tap('Status: Open'), tap('Completed', 'option')] },
  { name: 'tickets/infoSchedule', state, user: 'master', shows: 'Any time',
    steps: [openTicket(demoTicket.lobby), tap('Edit schedule')] },
];
