/*
 * Builds the list of tasks for one work day, for tickets and inspections alike. The filters of the
 * request are first reduced to known columns, then the assignments are indexed by task, and each
 * task is tested for its day and for the filters. Those that pass become entries with the names of
 * customer and building and the clock times of a timesheet.
 */
import { actionsOf } from '../../api/actions.ts';
import type { Call } from '../../api/call.ts';
import { Refusal } from '../../refusal.ts';
import { withRight } from '../../rights/rules.ts';
import type { Fields, Row } from '../../store/table.ts';
import { sameId } from '../../store/values.ts';
import { customer, customerBuilding } from '../customers/tables.ts';
import { assignment } from '../employees/tables.ts';
import { listDays } from '../taskLists.ts';
import { scheduledMoment } from '../tickets/readTicket.ts';
import { timesheet } from '../timeClock/tables.ts';
import { inspectionKind, ticketKind, type TaskKind } from './taskKinds.ts';

export const ticketDayActions = actionsOf(ticketKind.tasks, {
  getTicketScheduleForEmployee: (call) => daySchedule(call, ticketKind, 't'),
});
export const inspectionDayActions = actionsOf(inspectionKind.tasks, {
  getInspectionScheduleForEmployee: (call) => daySchedule(call, inspectionKind, 'i'),
});

const seesEveryone = withRight('access_schedules_full', 'access_schedules_view_all');

/** The tasks of one work day and those without a day, for an employee, a place, or nobody in particular. */
function daySchedule(call: Call, kind: TaskKind, prefix: string): Row[] {
  const { records, user, body } = call;
  const asked = filtersOf(body['filters'], prefix);
  // Without the right to see everyone, the user's own id replaces whichever employee was asked
  // for.
  const employeeId = seesEveryone(user) ? asked.employeeId : user.employeeId;
  const { workdayOf } = listDays(call);
  const assignees = assigneesOf(call, kind);

  const isWanted = (task: Row) => {
    const assigned = assignees.get(String(task['id'])) ?? [];
    // With an employee, the task must be assigned to that one. Without, any value of
    // `employeeFilter` keeps just the tasks that have nobody, and no value keeps them all.
    if (employeeId ? !assigned.includes(String(employeeId)) : body['employeeFilter'] && assigned.length)
      return false;
    return (['customerId', 'customerBuildingId'] as const).every(
      (column) => !asked[column] || sameId(task[column], asked[column]),
    );
  };
  const isOnShow = (task: Row) => {
    const { startTime, scheduledDate } = task;
    // A task without a date shows on whichever day is asked for, as long as it is open.
    if (!scheduledDate) return task[kind.columns.status] === 'Open';
    // A start time counts for the work day it falls in, which can be the calendar day before. A
    // bare date is compared as it is stored, and by its beginning, so a clock behind it doesn't
    // matter.
    const day = startTime ? workdayOf(String(startTime)) : String(scheduledDate);
    return day.startsWith(String(body['selectedDate']));
  };
  return records
    .find(kind.tasks)
    .filter((task) => isOnShow(task) && isWanted(task))
    .map((task) => entryOf(call, kind, task, employeeId));
}

/** The client names columns of the service's own statement. Only these are known, and none reaches ours. */
function filtersOf(filters: unknown, prefix: string) {
  // The prefix differs by kind, so "i.customerId" is refused on the ticket schedule.
  const columns = new Map([
    ['ea.employeeId', 'employeeId'],
    [`${prefix}.customerId`, 'customerId'],
    [`${prefix}.customerBuildingId`, 'customerBuildingId'],
  ]);
  const known: Partial<Record<'employeeId' | 'customerId' | 'customerBuildingId', unknown>> = {};
  for (const [name, value] of Object.entries(Object(filters) as Fields)) {
    const column = columns.get(name);
    if (!column) throw new Refusal(400, `A schedule can't be filtered by "${name}"`);
    known[column as keyof typeof known] = value;
  }
  return known;
}

function assigneesOf({ records }: Call, { type }: TaskKind) {
  // Reading the assignments once spares a look-up for each task. The keys are strings, as
  // `isWanted` asks with the id as a string.
  const assignees = new Map<string, string[]>();
  for (const { assignedId, employeeId } of records.find(assignment, { assignedType: type })) {
    const id = String(assignedId);
    assignees.set(id, [...(assignees.get(id) ?? []), String(employeeId)]);
  }
  return assignees;
}

function entryOf({ records }: Call, kind: TaskKind, task: Row, employeeId: unknown): Row {
  const { id, name, customerId, customerBuildingId, startTime, endTime } = task;
  const sheets = records
    .find(timesheet, { taskType: kind.type, taskTypeId: id }, { sort: 'inDate' })
    .filter((sheet) => !employeeId || sameId(sheet['employeeId'], employeeId));
  // A sheet with a start and no end means that somebody is at work, and it goes before any later
  // one. Otherwise the last by date is shown, and a task without sheets gets null for both times.
  const running = sheets.find((sheet) => sheet['inTime'] && !sheet['outTime']);
  const { inTime = null, outTime = null } = running ?? sheets.at(-1) ?? {};
  return {
    id,
    taskType: kind.type,
    taskNumber: task[kind.columns.number],
    name,
    customer: records.get(customer, customerId)?.['name'] ?? null,
    building: records.get(customerBuilding, customerBuildingId)?.['buildingname'] ?? null,
    scheduledDate: scheduledMoment(task),
    startTime,
    endTime,
    status: task[kind.columns.status],
    inTime,
    outTime,
  };
}
