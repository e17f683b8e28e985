import type { Change } from '@/common/Requests/changes';
import { sameText } from '@/common/Utils/sameText';
import type { ShownTicket } from './ticket';

/** A ticket as read, after a write to the table of tickets. */
export function ticketWithChange(ticket: ShownTicket | null, { kind, target, fields }: Change) {
  return ticket && kind === 'save' && sameText(ticket.id, target) ? { ...ticket, ...fields } : ticket;
}
