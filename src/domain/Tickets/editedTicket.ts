import type { Change } from '@/common/Requests/changes';
import { sameText } from '@/common/Utils/sameText';
import type { SessionUser } from '@/wiring/sessionUser';
import type { ShownTicket } from './ticket';
import { asShownEntry, type ShownTicketHistory, type TicketHistory } from './ticketHistory';

/** A ticket as read, after a write to the table of tickets. */
export function ticketWithChange(ticket: ShownTicket | null, { kind, target, fields }: Change) {
  return ticket && kind === 'save' && sameText(ticket.id, target) ? { ...ticket, ...fields } : ticket;
}

/** A ticket's time line as read, after one of the user's writes to the table of entries. */
export function historyWithChange(
  entries: ShownTicketHistory[],
  { kind, target, fields, saved }: Change,
  ticketId: string,
  author: SessionUser,
): ShownTicketHistory[] {
  if (kind === 'delete') {
    const others = entries.filter(({ id }) => !sameText(id, target));
    return others.length < entries.length ? others : entries;
  }
  if (kind !== 'create' || !saved || !sameText(fields['ticketId'] as string, ticketId)) return entries;
  const { id } = saved.data as { id: string };
  if (entries.some((entry) => sameText(entry.id, id))) return entries;
  return [...entries, { ...asShownEntry(fields as unknown as TicketHistory, author), id }];
}
