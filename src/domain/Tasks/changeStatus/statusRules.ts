import type { ConfirmWriteData } from '@/common/Dialogs/confirmWrite/confirmWrite';
import type { ZoneName } from '@/common/Time/dateLibrary';
import type { WallClockDate } from '@/common/Time/wallClock';
import { msg } from '@/common/Utils/msg';
import type { TaskStatus } from '../task';

export interface NewStatus {
  status: TaskStatus;
  timezonePref: ZoneName;
  workdayPref: string | undefined;
}

type Question = Pick<ConfirmWriteData, 'message' | 'okLabel' | 'cancelLabel'>;

export const statusFailureText = 'The status could not be changed. Please try again.';
/** Of a later step. The entry is the last one. */
export const entryFailureText =
  'The status is changed, but its history entry could not be saved. Please try again.';

/** At a check-out the user has picked no status, so the question names the task. */
export function statusQuestion(change: {
  status: TaskStatus;
  number?: string | null;
  onCheckOut?: boolean;
}): Question {
  return change.onCheckOut
    ? { message: msg`Mark ${change.number} Completed?`, okLabel: 'Yes', cancelLabel: 'No' }
    : { message: msg`Mark ${change.status}?` };
}

export interface StatusDate {
  /** The work day, with the present time. */
  shown: WallClockDate | null;
  /** Midnight UTC of that day. */
  stored: string | null;
}

/** An open task has no status date. */
export function statusDateOf(status: TaskStatus, workday: WallClockDate): StatusDate {
  if (status === 'Open') return { shown: null, stored: null };
  const midnight = Date.UTC(workday.getFullYear(), workday.getMonth(), workday.getDate());
  return { shown: workday, stored: new Date(midnight).toISOString() };
}

export function isReopened(previous: TaskStatus | null, status: TaskStatus): boolean {
  return status === 'Open' && (previous === 'Completed' || previous === 'Skipped');
}
