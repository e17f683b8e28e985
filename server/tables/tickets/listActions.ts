import { actionsOf } from '../../api/actions.ts';
import type { Call } from '../../api/call.ts';
import type { Row } from '../../store/table.ts';
import { buildingName } from '../customers/places.ts';
import { groupOf, listDays, pageOf, rowsOfGroup } from '../taskLists.ts';
import { scheduledMoment } from './readTicket.ts';
import { ticket, ticketCategory } from './tables.ts';

/** Only what a list needs, since the phone keeps the whole list and reads it at each visit. */
function ticketRows(call: Call) {
  const { records } = call;
  const { today, dayOf } = listDays(call);
  const categories = new Map(records.find(ticketCategory).map((row) => [row['id'], row['category']]));
  const buildings = new Map<string, Row[string]>();

  const rows = records.find(ticket).map((row): Row => {
    const { id, ticketNumber, name, status, statusDate, categoryId, customerId, customerBuildingId } = row;
    const place = `${customerId} ${customerBuildingId}`;
    if (!buildings.has(place)) buildings.set(place, buildingName(records, row));
    const scheduledDate = scheduledMoment(row);
    const dueDay = scheduledDate && row['startTime'] ? dayOf(String(scheduledDate)) : scheduledDate;
    return {
      ...{ id, ticketNumber, name, status, statusDate, categoryId, customerId, customerBuildingId },
      scheduledDate,
      startTime: row['startTime'],
      displayDate: status === 'Open' ? dueDay : statusDate,
      buildingName: buildings.get(place) ?? null,
      category: categories.get(categoryId) ?? null,
    };
  });
  return { rows, today };
}

export const ticketListActions = actionsOf(ticket, {
  getTicketsByUser: (call) => ticketRows(call).rows,
  getTicketsByUserByRowNum: (call) => {
    const { rows, today } = ticketRows(call);
    const { categoryFilter } = call.body;
    const wanted = Array.isArray(categoryFilter) ? categoryFilter.map(String) : undefined;
    const kept = rows.filter((row) => !wanted || wanted.includes(String(row['categoryId'])));
    return pageOf(kept, call.body, { today, number: 'ticketNumber', building: 'buildingName' });
  },
  getTicketsForGroup: (call) => {
    const { rows, today } = ticketRows(call);
    return rowsOfGroup(rows, String(call.body['grouping']), today);
  },
  getHeadersForStatus: (call) => {
    const { rows, today } = ticketRows(call);
    const headers = new Map(rows.map((row) => [groupOf(row, today), row['status']]));
    return [...headers].map(([grouping, status]) => ({ status, grouping }));
  },
});
