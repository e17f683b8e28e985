import type { Change } from '@/common/Requests/changes';
import { sameText } from '@/common/Utils/sameText';
import type { OpenTimesheet, TimesheetListRow } from './employeeTimesheet';

type Employee = { employeeId: string };
type OfTask = Pick<OpenTimesheet, 'taskType' | 'taskTypeId'>;

/** An employee's open timesheets after a change of the clock, so that no timer runs offline that was stopped. */
export function currentWithChange<T extends OpenTimesheet>(
  sheets: T[],
  change: Change,
  { employeeId }: Employee,
): T[] {
  if (!sameText(change.fields['employeeId'] as string, employeeId)) return sheets;
  if (change.target === 'closeOpenTimesheets') return [];
  if (change.target !== 'openTimesheet' || !change.saved) return sheets;
  const opened = { ...change.fields, ...(change.saved.data as object) } as T;
  return [opened, ...sheets.filter(({ id }) => !sameText(id, opened.id))];
}

/** The same for the one that is open on a task. */
export function onTaskWithChange(
  sheet: OpenTimesheet | null,
  change: Change,
  { taskType, taskTypeId, employeeId }: OfTask & Employee,
): OpenTimesheet | null {
  const sheets = sheet ? [sheet] : [];
  const after = currentWithChange(sheets, change, { employeeId });
  if (after === sheets) return sheet;
  return after.find((each) => each.taskType === taskType && sameText(each.taskTypeId, taskTypeId)) ?? null;
}

/** A day's timesheets after a save, such as that of new notes: the next edit starts from them. */
export function dayWithChange(
  rows: TimesheetListRow[],
  { kind, target, fields }: Change,
): TimesheetListRow[] {
  if (kind !== 'save') return rows;
  return rows.map((row) => (sameText(row.id, target) ? { ...row, ...fields } : row));
}
