/*
 * Works out what a cached ticket list looks like after one write, without asking the server again.
 * The kind of change picks how rows are added, merged or dropped, and the date shown is worked out
 * anew where it may have moved. The rows passed in are not altered.
 */
import type { Change } from '@/common/Requests/changes';
import type { ZoneName } from '@/common/Time/dateLibrary';
import { sameText } from '@/common/Utils/sameText';
import { customerTables, namedPlace, renamedTickets } from '@/domain/Customers/editedCustomerList';
import { displayDateOf } from './displayDateOf';
import type { Ticket, TicketListRow } from './ticket';

type Rows = TicketListRow[];

/** The user's list of tickets, after a write to the tickets or to one of `customerTables`. */
export function ticketListWithChange(rows: Rows, change: Change, zone?: ZoneName): Rows {
  const { kind, table, target, fields, saved } = change;
  // Comes first because the target of such a write is no ticket id; it must not reach the cases
  // below.
  if (customerTables.includes(table)) {
    const place = namedPlace(change);
    return place ? renamedTickets(rows, place) : rows;
  }
  switch (kind) {
    case 'create':
      // The server's answer is spread last, so its values win over those sent. Without an answer
      // the list stays as it is.
      return saved ? withNew(rows, { ...fields, ...(saved.data as Ticket) }, zone) : rows;
    case 'save':
      return rows.map((row) => (sameText(row.id, target) ? withSaved(row, fields, zone) : row));
    case 'delete':
      return without(rows, target);
    case 'action':
      // For an action, the target is the action's name, and the ticket's id is among the fields.
      return target === 'deleteTicketCascade' ? without(rows, String(fields['ticketId'])) : rows;
  }
}

function withNew(rows: Rows, ticket: Ticket, zone: ZoneName): Rows {
  // A ticket that is listed already isn't added again, so applying the same create twice does no
  // harm.
  if (rows.some(({ id }) => sameText(id, ticket.id))) return rows;
  return [...rows, { ...ticket, id: String(ticket.id), displayDate: displayDateOf(ticket, zone) }];
}

function withSaved(row: TicketListRow, fields: Partial<Ticket>, zone: ZoneName): TicketListRow {
  const changed = { ...row, ...fields };
  // Tests whether the field is present, not its value, so a date cleared to null counts too. A
  // save of `officeNotes` alone keeps the date shown.
  const isMoved = ['status', 'statusDate', 'scheduledDate'].some((field) => field in fields);
  return isMoved ? { ...changed, displayDate: displayDateOf(changed, zone) } : changed;
}

const without = (rows: Rows, id: string) => rows.filter((row) => !sameText(row.id, id));
