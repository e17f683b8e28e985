import { sortRows } from '@/common/Lists/sortRows';
import { sameText } from '@/common/Utils/sameText';
import { whole } from '@/domain/Schedules/workedTime';
import { getTimeElapsed, isOpen, type TimesheetListRow } from '@/domain/TimeClock/employeeTimesheet';

const aMinute = 60_000;

export const isRunning = (row: TimesheetListRow) => !!row.inTime && isOpen(row);

/**
 * The rows with a timer. Without a signal they may be older than what is known of the employee's clock: the timesheet
 * that is on it, or null when it is off.
 */
export function runningRows(
  rows: readonly TimesheetListRow[],
  onClock: Pick<TimesheetListRow, 'id'> | null | undefined,
): TimesheetListRow[] {
  const isOnClock = ({ id }: TimesheetListRow) => onClock === undefined || sameText(id, onClock?.id);
  return rows.filter((row) => isRunning(row) && isOnClock(row));
}

/** Closed stretches by their start, then what still runs, then worked time that was entered without a clock. */
export function inDisplayOrder(rows: readonly TimesheetListRow[]): TimesheetListRow[] {
  const keyed = rows.map((row) => ({
    row,
    isOpen: row.outTime ? 0 : 1,
    isWithoutStart: row.inTime ? 0 : 1,
    inDate: row.inDate,
    taskName: row.taskName,
  }));
  return sortRows(keyed, ['isOpen', 'isWithoutStart', 'inDate', 'taskName']).map(({ row }) => row);
}

/** Whether the employee paused after the row at that place. Only the minutes that both rows show are compared. */
export function showGap(rows: readonly TimesheetListRow[], index: number): boolean {
  const { inTime, outTime } = rows[index];
  const next = rows.at(index + 1);
  if (!outTime) return false;
  if (!next) return true;
  return next.inTime ? minuteOf(next.inTime) !== minuteOf(outTime) : !!inTime;
}

const minuteOf = (time: string) => time.slice(0, 'HH:mm'.length);

export interface DayTotal {
  totalHrs: number;
  totalMin: number;
  /** With what runs, in milliseconds. */
  totalTime: number;
  /** Of the last running row; unset when the clock is off. */
  runningType?: TimesheetListRow['taskType'];
}

export function calculateTime(
  rows: readonly TimesheetListRow[],
  running: readonly TimesheetListRow[],
  now: Date,
): DayTotal {
  const minutes = rows.reduce((sum, row) => sum + whole(row.hoursWorked) * 60 + whole(row.minutesWorked), 0);
  const elapsed = running.reduce((sum, row) => sum + getTimeElapsed(row.inDate, row.inTime, now), 0);
  return {
    totalHrs: Math.floor(minutes / 60),
    totalMin: minutes % 60,
    totalTime: minutes * aMinute + elapsed,
    runningType: running.at(-1)?.taskType,
  };
}
