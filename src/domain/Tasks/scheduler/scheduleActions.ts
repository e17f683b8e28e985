import { addDays, dateShowing, shownClock, type WallClockDate } from '@/common/Time/wallClock';
import type { DeleteDate, TemplateStart } from '../task';

type Stored = string | number | null;

/** A recurring template as its editor holds it. */
export interface EditedTemplate {
  id: string;
  /** As stored; `selectedScheduled` is the editor's choice. */
  scheduled?: Stored;
  selectedScheduled: { scheduled: Stored };
  selectedFrequency: { frequency: string };
  daysFrequencyDays?: Stored;
  daysOfWeek?: Stored;
  frequencyDays?: Stored;
  monthlyDayType?: Stored;
  /** "never", or a kind that ends on a date. */
  selectedEnd: { name: string };
  endDate?: string | null;
  selectedStartDate: WallClockDate;
  selectedEndDate?: WallClockDate | null;
}

/** What a template's generated tasks need after an edit. */
export interface ScheduleActions {
  create?: 0 | 1;
  delete?: 0 | 1;
  update?: 0 | 1;
  unschedule?: 0 | 1;
  startDateChanged?: 1;
  /** The new end date lies beyond the days that are generated ahead. */
  pastLastDay?: 1;
  /** The user backed out. */
  cancel?: 1;
  error?: string;
  /** The template gets its old start date back before it is saved. */
  revertDate?: 1;
}

export interface ScheduleDecision {
  /** Null when the edit doesn't touch the schedule. */
  actions: ScheduleActions | null;
  /** The fields to copy into the generated tasks. */
  keys?: string[];
  /** From when they are copied: "today", "startDate", or a date in the user's pattern. */
  startDate?: string;
  deleteDate?: DeleteDate['type'];
  returnData?: TemplateStart;
}

const daysGeneratedAhead = 93;

const frequencyFields: Partial<Record<string, (keyof EditedTemplate)[]>> = {
  'Every...': ['daysFrequencyDays'],
  Weekly: ['daysOfWeek', 'frequencyDays'],
  Monthly: ['daysOfWeek', 'frequencyDays', 'monthlyDayType'],
};

export const isScheduled = (template: EditedTemplate) => Number(template.selectedScheduled.scheduled) === 1;

export function checkScheduling(
  after: EditedTemplate,
  before: EditedTemplate,
  changedKeys: readonly string[],
  today: WallClockDate,
): ScheduleActions {
  const actions: ScheduleActions = { create: 0, delete: 0, update: 0, unschedule: 0 };
  if (!isScheduled(before)) return { ...actions, create: isScheduled(after) ? 1 : 0 };
  if (!isScheduled(after)) return { ...actions, unschedule: 1 };
  if (checkFrequencyChange(after, before)) return { ...actions, create: 1, delete: 1 };

  const midnight = dateShowing({ ...shownClock(today), hour: 0, minute: 0, second: 0, millisecond: 0 });
  const horizon = addDays(midnight, daysGeneratedAhead);
  const queueEnd = (before.endDate && before.selectedEndDate) || horizon;
  const isOtherKind = after.selectedEnd.name !== before.selectedEnd.name;
  const end = after.selectedEndDate;
  if (isOtherKind && after.selectedEnd.name === 'never') actions.create = 1;
  else if (end && (isOtherKind || differ(end, before.selectedEndDate))) {
    handleEndDateActions(actions, end, queueEnd, horizon);
  }
  if (Number(after.scheduled) === 1 && changedKeys.length) actions.update = 1;
  if (differ(after.selectedStartDate, before.selectedStartDate)) actions.startDateChanged = 1;
  return actions;
}

export function checkFrequencyChange(after: EditedTemplate, before: EditedTemplate): boolean {
  const { frequency } = after.selectedFrequency;
  if (frequency !== before.selectedFrequency.frequency) return true;
  return (frequencyFields[frequency] ?? []).some((field) => after[field] !== before[field]);
}

/** `queueEnd` is the day up to which tasks were to be generated until now. */
function handleEndDateActions(actions: ScheduleActions, end: Date, queueEnd: Date, horizon: Date): void {
  actions[end > queueEnd ? 'create' : 'delete'] = 1;
  if (end > horizon) actions.pastLastDay = 1;
}

const differ = (one: Date, other: Date | null | undefined) => one.getTime() !== other?.getTime();
