import type { Action } from '../api/actions.ts';
import type { Call } from '../api/call.ts';
import type { Row, Table } from '../store/table.ts';
import { buildingName } from './customers/places.ts';
import { groupOf, listDays, pageOf, rowsOfGroup } from './taskLists.ts';
import { scheduledMoment } from './tickets/readTicket.ts';

/** What differs between the lists of tickets and of inspections. */
interface TaskList {
  table: Table;
  /** Its columns that a row shows beside the common ones. */
  columns: string[];
  status: string;
  number: string;
  /** How a row calls the name of its building. */
  building: string;
  /** The filter that only this list has: the body's field with the wanted values, and the column they are of. */
  filter: { field: string; column: string };
}

/** The replies behind a list: all rows, a page, a group, and the groups that have any. */
export const taskListActions = (list: TaskList) =>
  ({
    all: (call: Call) => rowsOf(call, list).rows,
    page: (call: Call) => {
      const { rows, today } = rowsOf(call, list);
      const { number, building, filter } = list;
      const asked = call.body[filter.field] ?? [];
      const wanted = (Array.isArray(asked) ? asked : [asked]).map(String);
      const kept = rows.filter((row) => !wanted.length || wanted.includes(String(row[filter.column])));
      return pageOf(kept, call.body, { today, number, building });
    },
    group: (call: Call) => {
      const { rows, today } = rowsOf(call, list);
      return rowsOfGroup(rows, String(call.body['grouping']), today);
    },
    headers: (call: Call) => {
      const { rows, today } = rowsOf(call, list);
      const headers = new Map(rows.map((row) => [groupOf(row, today), row['status']]));
      return [...headers].map(([grouping, status]) => ({ status, grouping }));
    },
  }) satisfies Record<string, Action>;

/** Only what a list needs, since the phone keeps the whole list and reads it at each visit. */
function rowsOf(call: Call, { table, columns, status, building }: TaskList) {
  const { records } = call;
  const { today, dayOf } = listDays(call);
  const buildings = new Map<string, Row[string]>();
  const shown = ['id', 'name', 'statusDate', 'customerId', 'customerBuildingId', 'startTime', ...columns];

  const rows = records.find(table).map((row): Row => {
    const place = `${row['customerId']} ${row['customerBuildingId']}`;
    if (!buildings.has(place)) buildings.set(place, buildingName(records, row));
    const scheduledDate = scheduledMoment(row);
    const dueDay = scheduledDate && row['startTime'] ? dayOf(String(scheduledDate)) : scheduledDate;
    return {
      ...Object.fromEntries(shown.map((column) => [column, row[column]])),
      status: row[status],
      scheduledDate,
      displayDate: row[status] === 'Open' ? dueDay : row['statusDate'],
      [building]: buildings.get(place) ?? null,
    };
  });
  return { rows, today };
}
