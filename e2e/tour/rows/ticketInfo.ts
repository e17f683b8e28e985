import { demoTicket, openTicket } from '../../tickets/support/demoTickets.ts';
import type { Row } from '../row.ts';
import { tap } from '../steps.ts';

// prettier-ignore
export const rows: Row[] = [
  { name: 'tickets/info', state: 'member.tickets.ticket.ticketInfo', user: 'master', shows: 'wet floor', steps: [openTicket(demoTicket.lobby)] },
  { name: 'tickets/infoOfCleaner', state: 'member.tickets.ticket.ticketInfo', user: 'staff', shows: 'Solo por dentro', steps: [openTicket(demoTicket.windows)] },
  { name: 'tickets/infoOfInspection', state: 'member.tickets.ticket.ticketInfo', user: 'master', shows: 'View Inspection', steps: [openTicket(demoTicket.inspection)] },
  { name: 'tickets/infoContact', state: 'member.tickets.ticket.ticketInfo', user: 'master', shows: 'Business',
    steps: [openTicket(demoTicket.lobby), tap('Contact Info')] },
  { name: 'tickets/infoStatus', state: 'member.tickets.ticket.ticketInfo', user: 'master', shows: 'Mark Completed?',
    steps: [openTicket(demoTicket.lobby), tap('Status: Open'), tap('Completed', 'option')] },
  { name: 'tickets/infoSchedule', state: 'member.tickets.ticket.ticketInfo', user: 'master', shows: 'Any time',
    steps: [openTicket(demoTicket.lobby), tap('Edit schedule')] },
  { name: 'tickets/infoCheckedIn', state: 'member.tickets.ticket.ticketInfo', user: 'admin', shows: 'Check Out', steps: [openTicket(demoTicket.running)] },
  { name: 'tickets/checkOut', state: 'member.tickets.ticket.ticketInfo', user: 'admin', shows: 'Turn Clock',
    steps: [openTicket(demoTicket.running), tap('Check Out'), tap('No')] },
];
