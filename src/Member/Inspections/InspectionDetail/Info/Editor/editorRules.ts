import { dateText, shownClock, timeText, type ClockTime, type WallClockDate } from '@/common/Time/wallClock';
import type { ShownInspection } from '@/domain/Inspections/inspection';
import type { EditedValues } from '@/domain/Tasks/editSchedule/editedSchedule';

/** What the form edits, by the names of the record's fields. */
export interface EditorValues {
  schedule: EditedValues;
  timeHrs: string | number | null;
  timeMin: string | number | null;
  notes: string | null;
}

const clockText = (time: ClockTime | null) => (time ? timeText(time) : '');

/** Each field as a text, to be compared. */
function textsOf({ schedule, timeHrs, timeMin, notes }: EditorValues) {
  const { date, start, end, hasLateAlert, lateAlertMin } = schedule;
  return {
    scheduledDate: date ? dateText(shownClock(date)) : '',
    startTime: clockText(start),
    endTime: clockText(end),
    lateAlert: String(hasLateAlert),
    lateAlertMin: hasLateAlert ? lateAlertMin : '',
    budgetHours: String(Number(timeHrs) * 60 + Number(timeMin)),
    notes: notes ?? '',
  };
}

/** The fields that differ. Start and end are one choice. */
export function changedFields(now: EditorValues, before: EditorValues): string[] {
  const [texts, old] = [textsOf(now), textsOf(before)];
  const changed = (Object.keys(texts) as (keyof typeof texts)[]).filter((key) => texts[key] !== old[key]);
  const hasNewTimes = changed.includes('startTime') || changed.includes('endTime');
  return hasNewTimes ? [...new Set([...changed, 'startTime', 'endTime'])] : changed;
}

/** Whether the changes may go into the template, and from there into the inspections that follow this one. */
export function offersFutureUpdate(
  inspection: Pick<ShownInspection, 'inspectionTemplateId' | 'isTemplateScheduled'>,
  keys: readonly string[],
  date: WallClockDate | null,
  today: WallClockDate,
): boolean {
  if (!inspection.inspectionTemplateId || Number(inspection.isTemplateScheduled) !== 1) return false;
  return keys.length > 0 && !!date && dateText(shownClock(date)) >= dateText(shownClock(today));
}
