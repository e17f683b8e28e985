import type { LocalRow, LocalTable } from '@/offline/localRows';
import type { ShownTicket } from '../ticket';
import type { TicketHistory } from '../ticketHistory';

/** `name` is the photo's file on the device. */
export const imageTable: LocalTable = {
  name: 'TicketImage',
  id: 'localImageId',
  columns: ['localHistoryId', 'historyId', 'name'],
  parent: { name: 'TicketHistory', localKey: 'localHistoryId', serverKey: 'historyId' },
};

/** `data` is the entry as JSON. */
export const historyTable: LocalTable = {
  name: 'TicketHistory',
  id: 'id',
  columns: ['ticketId', 'localTicketId', 'data'],
  parent: { name: 'Tickets', localKey: 'localTicketId', serverKey: 'ticketId' },
  children: [imageTable],
};

/** Tickets made offline, and the server's that were changed offline. `data` is the ticket as the screens hold it. */
export const ticketTable: LocalTable = {
  name: 'Tickets',
  id: 'id',
  columns: ['data'],
  record: 'data',
  children: [historyTable],
};

export function ticketOf(row: LocalRow): ShownTicket & { localId: number } {
  const ticket = JSON.parse(String(row['data'])) as ShownTicket;
  return {
    ...ticket,
    id: row.serverId ?? undefined,
    localId: Number(row['id']),
    scheduledDate: ticket.scheduledDate || null,
    statusDate: ticket.statusDate || null,
  };
}

export function entryOf(row: LocalRow): TicketHistory {
  return {
    ...(JSON.parse(String(row['data'])) as TicketHistory),
    ticketId: row['ticketId'] as string | null,
  };
}
