// How lists of tickets and of inspections are filtered, sorted and cut into pages.
import type { Call } from '../api/call.ts';
import { Refusal } from '../refusal.ts';
import type { Fields, Row } from '../store/table.ts';
import { calendarPrefs } from './account/tables.ts';
import { timePrefs } from './timeClock/tables.ts';

const groups = ['Overdue', 'Unscheduled', 'Today', 'Upcoming', 'Completed', 'Skipped'];

/** Calendar days in the user's time zone, as ISO texts at midnight: the app shows them without conversion. */
export function listDays({ records, user }: Pick<Call, 'records' | 'user'>, now = new Date()) {
  const zone = records.first(calendarPrefs, { userAccess_id: user.accessId })?.['phpTimeZone'];
  // This locale writes "2024-03-10 21:00:00".
  const clock = new Intl.DateTimeFormat('sv-SE', {
    timeZone: String(zone ?? 'UTC'),
    dateStyle: 'short',
    timeStyle: 'medium',
  });
  const dayOf = (moment: string | Date) => `${clock.format(new Date(moment)).slice(0, 10)}T00:00:00.000Z`;

  const workdayBegin = String(records.first(timePrefs)?.['workdayBegin'] ?? '');
  const workdayOf = (moment: string | Date) => {
    const workday = new Date(dayOf(moment));
    if (clock.format(new Date(moment)).slice(11) < workdayBegin) workday.setUTCDate(workday.getUTCDate() - 1);
    return workday.toISOString();
  };
  /** What the user's clock showed, as an ISO text. */
  const clockOf = (moment: string | Date) => `${clock.format(new Date(moment)).replace(' ', 'T')}.000Z`;
  return { dayOf, workdayOf, clockOf, today: workdayOf(now) };
}

export function groupOf({ status, displayDate }: Row, today: string): string {
  if (status !== 'Open') return String(status);
  if (!displayDate) return 'Unscheduled';
  if (displayDate === today) return 'Today';
  return String(displayDate) < today ? 'Overdue' : 'Upcoming';
}

/** `name` is an entry of the status menu. */
export function rowsOfGroup(rows: Row[], name: string, today: string): Row[] {
  if (name === 'All') return rows;
  if (name === 'Open') return rows.filter(({ status }) => status === 'Open');
  if (!groups.includes(name)) throw new Refusal(400, `There is no status "${name}"`);
  return rows.filter((row) => groupOf(row, today) === name);
}

interface ListColumns {
  today: string;
  /** The names of the columns with the record's number and its building's name. */
  number: string;
  building: string;
}

/** The rows `start` to `end`, counted from 1, of those that pass the body's filters. */
export function pageOf(rows: Row[], body: Fields, { today, number, building }: ListColumns): Row[] {
  const wanted = String(body['searchValue'] ?? '').toLowerCase();
  const text = (row: Row, column: string) => String(row[column] ?? '').toLowerCase();
  const order = sortOrder(body['sortValues']);
  const compare = (a: Row, b: Row) =>
    text(a, 'displayDate').localeCompare(text(b, 'displayDate')) || Number(a[number]) - Number(b[number]);

  return rowsOfGroup(rows, String(body['statusSelect']), today)
    .filter((row) => isAtPlace(row, body))
    .filter((row) => [number, 'name', building].some((column) => text(row, column).includes(wanted)))
    .sort((a, b) => order * compare(a, b))
    .slice(Number(body['start']) - 1, Number(body['end']));
}

function sortOrder(sortValues: unknown): 1 | -1 {
  if (sortValues == null) return 1;
  if (String(sortValues) === 'displayDate DESC') return -1;
  throw new Refusal(400, `The list can't be sorted by "${String(sortValues)}"`);
}

/** Without `buildingFilter`, every building of the customers counts; with it, only their own address. */
function isAtPlace({ customerId, customerBuildingId }: Row, { customerFilter, buildingFilter }: Fields) {
  const names = (ids: unknown[], id: unknown) => ids.map(String).includes(String(id));
  if (Array.isArray(buildingFilter) && Number(customerBuildingId))
    return names(buildingFilter, customerBuildingId);
  return !Array.isArray(customerFilter) || names(customerFilter, customerId);
}
