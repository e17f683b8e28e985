/*
 * Checks employees in and out, and answers who is at work, on what and where. A timesheet is open
 * while it matches isOpen: openTimesheet creates it and stamps the check-in, and close stamps the
 * check-out with the worked time, after which it no longer matches. Reads mostly go through the
 * caller's own records and so show what the caller may see; the count of those checked in and the
 * geofences reach further on purpose and give out only a number or the fences with their building
 * id.
 */
import type { Call } from '../../api/call.ts';
import { Refusal } from '../../refusal.ts';
import type { Fields, Row } from '../../store/table.ts';
import { customer, customerBuilding } from '../customers/tables.ts';
import { displayName } from '../employees/people.ts';
import { employee } from '../employees/tables.ts';
import { inspection } from '../inspections/tables.ts';
import { listDays } from '../taskLists.ts';
import { ticket } from '../tickets/tables.ts';
import { timesheet } from './tables.ts';

/**
 * The task types that point to a record of their own, with the column that holds its number.
 * General and Travel are valid too but have no record, so they are missing here.
 */
const kinds = {
  Ticket: { table: ticket, number: 'ticketNumber' },
  Inspection: { table: inspection, number: 'inspectionNumber' },
};

/** Worked time that was entered without a clock has no check-out either. */
const isOpen = { outTime: null, hoursWorked: null, minutesWorked: null };

const nowOnClock = () => {
  // Both values come from one reading of the clock, so they can't disagree. Of
  // 2030-07-15T08:05:09.123Z, slice(11, 19) leaves 08:05:09, in UTC.
  const moment = new Date().toISOString();
  return { moment, time: moment.slice(11, 19) };
};

/** For the clock's own columns, which employees can't save by themselves. */
export function stamp(records: Call['records'], id: unknown, fields: Fields): void {
  records.forChangeOf(timesheet, id).save(timesheet, id, fields);
}

/** Whoever asks checks in, whatever employee the body names. */
export function openTimesheet({ records, user, body }: Call): { id: unknown } {
  const { taskType, taskTypeId = null, checkInOnDesktop } = body;
  const kind = kinds[taskType as keyof typeof kinds] as (typeof kinds)['Ticket'] | undefined;
  // A ticket or inspection has to be one that the caller's records find; any type without a table
  // has to be General or Travel. So an unknown type and an unknown ticket id both end in a 400,
  // before anything is created.
  if (kind ? !records.get(kind.table, taskTypeId) : taskType !== 'General' && taskType !== 'Travel') {
    throw new Refusal(400, `Nobody can check in on ${String(taskType)} ${String(taskTypeId)}`);
  }
  const { moment, time } = nowOnClock();
  // Created with just the employee, since the columns of the clock need stamp, and stamp needs the
  // id of an existing row.
  const { id } = records.create(timesheet, { employeeId: user.employeeId });
  stamp(records, id, {
    taskType,
    taskTypeId: kind ? taskTypeId : null,
    inDate: moment,
    inTime: time,
    checkInOnDesktop,
  });
  return { id };
}

export function closeOpenTimesheets({ records, user, body: { checkOutOnDesktop } }: Call): Row[] {
  // Closes all open timesheets of the user, should there be several. With none open the answer is
  // an empty list.
  return records.find(timesheet, { employeeId: user.employeeId, ...isOpen }).map((sheet) => {
    close(records, sheet, checkOutOnDesktop);
    const { id, taskType, taskTypeId } = sheet;
    return { id, taskType, taskTypeId, onCheckOut: 1 };
  });
}

/** A manager may close a colleague's. One that is closed already keeps its times. */
export function closeTimesheet({ records, body: { id, checkOutOnDesktop } }: Call): Row | undefined {
  // Searching by isOpen as well as by id is what makes a second call leave the first check-out
  // alone.
  const [sheet] = records.find(timesheet, { id, ...isOpen });
  if (sheet) close(records, sheet, checkOutOnDesktop);
  // Read anew, because sheet still holds the values from before the check-out.
  return records.get(timesheet, id);
}

/** The worked time is the server's own, whatever a device has counted. */
function close(records: Call['records'], { id, inDate }: Row, checkOutOnDesktop: unknown): void {
  const { moment, time } = nowOnClock();
  // Seconds are dropped once, before the split: from 08:00:30 to 10:05:10 is 124 min 40 s, so 124
  // minutes, stored as 2 hours and 4 minutes.
  const minutes = Math.floor((Date.parse(moment) - Date.parse(String(inDate))) / 60_000);
  // Even a check-in of under a minute ends up closed, because 0 is not null and outTime is set.
  stamp(records, id, {
    outDate: moment,
    outTime: time,
    hoursWorked: Math.floor(minutes / 60),
    minutesWorked: minutes % 60,
    checkOutOnDesktop,
  });
}

export const isCheckedIn = ({ records, user, body: { taskType, taskTypeId } }: Call) =>
  records.first(timesheet, { employeeId: user.employeeId, taskType, taskTypeId, ...isOpen }) ?? null;

/**
 * The employee comes from the body here, so a manager can ask about a colleague; the caller's
 * records limit what is found.
 */
export const getCurrentTimesheet = (call: Call) =>
  call.records
    .find(timesheet, { employeeId: call.body['employeeId'] ?? null, ...isOpen })
    .map((sheet) => ({ ...sheet, itemNumber: withTask(call, sheet)['number'] }));

/** Colleagues count too, although the user may not see their timesheets. */
export const countCheckedIn = ({ records }: Call, task: Fields) =>
  records.countInAccount(timesheet, { ...task, ...isOpen });

/** Those whose check-in falls in the work day. Working time without a clock has a plain day. */
export function getTimesheetsForDate(call: Call): Row[] {
  const { inDate, filters } = call.body;
  // Object() turns missing filters into {}, which then leave out nobody and no place.
  const { employeeId, ...place } = Object(filters) as Fields;
  const { workdayOf } = listDays(call);
  // Brings the day into the form of the stored moments, so that startsWith can compare them:
  // 2026/01/04 00:00:00 becomes 2026-01-04.
  const day = String(inDate).slice(0, 10).replaceAll('/', '-');
  const dayOf = (sheet: Row) => {
    const moment = String(sheet['inDate']);
    // Only a timesheet with inTime came from a clock and has a moment to place in a work day.
    // Shifting a plain day could move it to the day before.
    return sheet['inTime'] ? workdayOf(moment) : moment;
  };
  // The order counts: the day is filtered first to spare lookups, and withTask must run before
  // isAt, since the customer and building are columns of the task, not of the timesheet.
  return call.records
    .find(timesheet, employeeId ? { employeeId } : {})
    .filter((sheet) => dayOf(sheet).startsWith(day))
    .map((sheet) => withTask(call, sheet))
    .filter((row) => isAt(row, place));
}

/** A place without a building is the whole customer. */
function isAt(row: Row, { customerId, customerBuildingId }: Fields): boolean {
  // An empty id matches every row. The rest are compared as text, so 12 equals '12' but not '112'.
  const isSame = (column: string, id: unknown) => !id || String(row[column]) === String(id);
  return isSame('customerId', customerId) && isSame('customerBuildingId', customerBuildingId);
}

function withTask({ records }: Call, sheet: Row): Row {
  // General and Travel have no entry in kinds, so task stays undefined and its fields, customer
  // and building become null. The employee's name is filled in all the same.
  const kind = kinds[sheet['taskType'] as keyof typeof kinds] as (typeof kinds)['Ticket'] | undefined;
  const task = kind && records.get(kind.table, sheet['taskTypeId']);
  const { customerId = null, customerBuildingId = null } = task ?? {};
  return {
    ...sheet,
    customerId,
    customerBuildingId,
    taskName: task?.['name'] ?? null,
    number: (kind && task?.[kind.number]) ?? null,
    customerName: records.get(customer, customerId)?.['name'] ?? null,
    secondaryBuilding: records.get(customerBuilding, customerBuildingId)?.['buildingname'] ?? null,
    displayName: displayName(records.get(employee, sheet['employeeId'])),
  };
}

/** Of the places where the timesheet's task may be. Cleaners need them, though they may not open the customer. */
export function getTimesheetGeoFence({ records, body: { timesheetId } }: Call): Row[] {
  // Read with the caller's own rights first. This has to stay ahead of the wider records below, or
  // any timesheet id would give out a fence.
  const sheet = records.get(timesheet, timesheetId);
  if (!sheet || !(String(sheet['taskType']) in kinds)) return [];
  // Reaches the task, customer and building behind this timesheet even where the caller's own
  // records would not show them.
  const all = records.forChangeOf(timesheet, timesheetId);
  const task = all.get(kinds[sheet['taskType'] as keyof typeof kinds].table, sheet['taskTypeId']);
  const buildingId = task?.['customerBuildingId'] ?? null;
  return [
    {
      ticketBuildingId: sheet['taskType'] === 'Ticket' ? buildingId : null,
      inspectionBuildingId: sheet['taskType'] === 'Inspection' ? buildingId : null,
      primaryGeofence: all.get(customer, task?.['customerId'])?.['geofence'] ?? null,
      secondaryGeofence: all.get(customerBuilding, buildingId)?.['geofence'] ?? null,
    },
  ];
}
