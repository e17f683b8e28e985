import type { Change } from '@/common/Requests/changes';
import { sameText } from '@/common/Utils/sameText';
import { customerTables, namedPlace, renamedTickets } from '@/domain/Customers/editedCustomerList';
import { displayDateOf } from './displayDateOf';
import type { Ticket, TicketListRow } from './ticket';

type Rows = TicketListRow[];

/** The user's list of tickets, after a write to the tickets or to one of `customerTables`. */
export function ticketListWithChange(rows: Rows, change: Change): Rows {
  const { kind, table, target, fields, saved } = change;
  if (customerTables.includes(table)) {
    const place = namedPlace(change);
    return place ? renamedTickets(rows, place) : rows;
  }
  switch (kind) {
    case 'create':
      return saved ? withNew(rows, { ...fields, ...(saved.data as Ticket) }) : rows;
    case 'save':
      return rows.map((row) => (sameText(row.id, target) ? withSaved(row, fields) : row));
    case 'delete':
      return without(rows, target);
    case 'action':
      return target === 'deleteTicketCascade' ? without(rows, String(fields['ticketId'])) : rows;
  }
}

function withNew(rows: Rows, ticket: Ticket): Rows {
  if (rows.some(({ id }) => sameText(id, ticket.id))) return rows;
  return [...rows, { ...ticket, id: String(ticket.id), displayDate: displayDateOf(ticket) }];
}

function withSaved(row: TicketListRow, fields: Partial<Ticket>): TicketListRow {
  const changed = { ...row, ...fields };
  const isMoved = ['status', 'statusDate', 'scheduledDate'].some((field) => field in fields);
  return isMoved ? { ...changed, displayDate: displayDateOf(changed) } : changed;
}

const without = (rows: Rows, id: string) => rows.filter((row) => !sameText(row.id, id));
