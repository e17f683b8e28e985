/*
 * Tour rows for writing an email and for following one that was sent, each naming the state, the
 * user, the text to show and the steps that lead there. The sent, legend and body rows share one
 * path through the lobby ticket's history.
 */
import { composeFollowUp } from '../../email/support/followUp.ts';
import { demoTicket, openTicket } from '../../tickets/support/demoTickets.ts';
import type { Row } from '../row.ts';
import { fill, inTurn, open, tap } from '../steps.ts';

/**
 * Four rows depend on this step: one uses it directly and three through `sent`.
 */
const history = openTicket(demoTicket.lobby, 'History');
/**
 * The pattern is unanchored, so other words around "emailed" do not matter.
 */
const sent = inTurn(history, tap(/emailed/));

// prettier-ignore
export const rows: Row[] = [
  { name: 'email/ticket', state: 'member.email', user: 'master', shows: 'ann@harbordental.example',
    steps: [history, tap('Email'), fill({ To: 'ann@harbordental.example,' })] },
  { name: 'email/proposal', state: 'member.email', user: 'master', shows: 'Main Street nightly.pdf',
    steps: [open('member.email', '?type=module&module=janitorial&bidId=501')] },
  { name: 'email/followUp', state: 'member.email', user: 'master', shows: 'Logo is included', steps: [composeFollowUp()] },
  { name: 'email/sent', state: 'member.tickets.ticket.ticketHistory', user: 'master', shows: 'Entrance.jpg', steps: [sent] },
  { name: 'email/legend', state: 'member.tickets.ticket.ticketHistory', user: 'master', shows: 'email opened by recipient',
    steps: [sent, tap('What the statuses mean')] },
  { name: 'email/body', state: 'member.viewEmail', user: 'master', shows: 'keep the floor clear',
    steps: [sent, tap(/Attached$/)] },
];
