/*
 * Tour rows for the day's schedule and the timesheets, seen by a cleaner and by a manager. The
 * demo days move with the calendar, so `tapLastWeek` works out its label when the step runs, not
 * when the module loads. The label has a two-digit day: the 5th reads 05.
 */
import { DateTime } from 'luxon';
import { companyDay } from '../../../server/demo/days.ts';
import type { Row } from '../row.ts';
import { inTurn, open, search, see, tap, tapText, type Step } from '../steps.ts';

/**
 * Serves both as the state to open and as the state a row expects, which keeps the two equal.
 */
const schedule = 'member.schedules.schedule.list';
const timesheets = 'member.schedules.timesheet.list';
/** Taps the work day a week ago, when the weekly job was done last. */
const tapLastWeek: Step = (phone) => tap(DateTime.fromISO(companyDay(-7)).toFormat('ccc LLL dd yyyy'))(phone);
/**
 * Waits for the job of that day, because the `timesheet` row taps it next.
 */
const workedDay = inTurn(open(timesheets), tapLastWeek, see('Weekly office clean'));
/**
 * Leaves the choice open: one row goes on to unassigned work, another to a customer.
 */
const select = inTurn(open(schedule), tap('Select'));

// prettier-ignore
export const rows: Row[] = [
  { name: 'schedules/day', state: schedule, user: 'staff', shows: 'Scrub the pool deck' },
  { name: 'schedules/dayOfManager', state: schedule, user: 'master', shows: 'Showroom before the opening' },
  { name: 'schedules/select', state: schedule, user: 'master', shows: 'Customer', steps: [select] },
  { name: 'schedules/unassigned', state: schedule, user: 'master', shows: 'Restock paper and soap',
    steps: [select, tapText('Select...'), tap('unassigned today', 'option'), see('Restock')] },
  { name: 'schedules/timesheets', state: timesheets, user: 'staff', shows: 'Check In' },
  { name: 'schedules/timesheetsOfDay', state: timesheets, user: 'staff', shows: 'Travel', steps: [workedDay] },
  { name: 'schedules/timesheetsOfCustomer', state: timesheets, user: 'master', shows: 'Weekly office clean',
    steps: [select, tapText('Customer'), tapText('Select...'), search('Hilltop Law'), tap(/^Hilltop Law/, 'option'), see('Hilltop Law'),
      tap('Timesheet'), tapLastWeek] },
  { name: 'schedules/timesheet', state: 'member.schedules.timesheet.detail', user: 'staff', shows: 'Notes',
    steps: [workedDay, tap(/Weekly office clean/)] },
];
