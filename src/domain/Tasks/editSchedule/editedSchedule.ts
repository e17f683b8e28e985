/*
 * Translates between a task's stored schedule and the values that the form edits. Loading picks
 * the service by the task's type, reads the schedule in the user's time zone, then asks for the
 * neighbouring tasks and derives the calendar's bounds from them. Storing goes the other way and
 * yields the record that the draft compares and saves. The draft names the fields that belong
 * together, because a date and its times, or an alert and its minutes, make sense only as a set.
 */
import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { RecordDraft } from '@/common/Forms/recordDraft';
import { readAsWritten } from '@/common/Lists/readAsWritten';
import type { ZoneName } from '@/common/Time/dateLibrary';
import type { WallClockDate } from '@/common/Time/wallClock';
import { ScheduleService, type Schedule } from '../scheduleService';
import type { SavedSchedule, TaskRef, TaskType } from '../task';
import { TaskKinds } from '../taskKinds';
import { defaultLateAlertMin, noNeighbours, pickerBounds, type Neighbours } from './scheduleRules';

/** A schedule as a form shows it. */
export interface EditedValues extends Schedule {
  isAnyTime: boolean;
  hasLateAlert: boolean;
  lateAlertMin: string;
}

/**
 * The calendar's bounds are wider than the rule: with a work day from 05:00 and a next task on 20
 * May, max is 20 May, yet only a start before 05:00 fits there. The neighbours are kept for that
 * final check.
 */
export interface ScheduleLimits {
  neighbours: Neighbours;
  /** What the calendar offers. */
  min: WallClockDate | null;
  max: WallClockDate | null;
}

export interface EditedTask extends TaskRef {
  type: TaskType;
  timezonePref: ZoneName;
  workdayPref: string | undefined;
}

/** A schedule, and whatever is saved with it, in the form in which it travels. */
export class ScheduleDraft<T extends Partial<SavedSchedule>> extends RecordDraft<T> {
  constructor(record: T) {
    super(record, {
      together: [
        ['scheduledDate', 'startTime', 'endTime'],
        ['lateAlert', 'lateAlertMin'],
        ['timeHrs', 'timeMin'],
      ],
      ignoresReply: true,
    });
  }
}

/**
 * Leaves out the date and the alert's minutes, so spreading it over existing values keeps both.
 */
export const anyTime = { isAnyTime: true, start: null, end: null, hasLateAlert: false };

/** Between the record of a task and the form that edits its schedule. */
@Injectable({ providedIn: 'root' })
export class EditedSchedules {
  private readonly kinds = inject(TaskKinds);
  private readonly schedules = inject(ScheduleService);
  private readonly user = inject(SignedInUser);

  /** Throws when the task can't be read, or is gone. */
  async load(task: EditedTask): Promise<{ values: EditedValues; limits: ScheduleLimits }> {
    const info = await this.kinds.of(task.type).readSchedule(task);
    if (!info) throw new Error('The task is gone');
    const schedule = this.schedules.readSchedule(info, task.timezonePref);
    const values = {
      ...schedule,
      isAnyTime: !schedule.start && !schedule.end,
      hasLateAlert: Number(info.lateAlert) === 1,
      lateAlertMin: String(info.lateAlertMin || defaultLateAlertMin),
    };
    // The neighbours only limit the choice, so a failure to read them leaves the schedule editable
    // without bounds.
    const neighbours = await this.readNeighbours(task, info.templateId).catch(() => noNeighbours);
    return {
      values,
      limits: { neighbours, ...pickerBounds(neighbours, schedule.date, task.workdayPref) },
    };
  }

  toStored({ date, start, end, hasLateAlert, lateAlertMin }: EditedValues, zone: ZoneName): SavedSchedule {
    // The minutes are stored even when the alert is off, so 0 can go along with '15'.
    const lateAlert = hasLateAlert ? 1 : 0;
    return { ...this.schedules.storeSchedule({ date, start, end }, zone), lateAlert, lateAlertMin };
  }

  /** Only a generated task has any. */
  private async readNeighbours(
    { type, id }: EditedTask,
    templateId: string | null | undefined,
  ): Promise<Neighbours> {
    // An unsaved task or one without a template has no neighbours, and no request is made.
    if (!id || !templateId) return noNeighbours;
    const { userId, userAccessId } = this.user;
    const { records } = this.kinds.of(type);
    const { minDate, maxDate } = await records.getMinMaxScheduledDates({
      id,
      templateId,
      userId,
      userAccessId,
    });
    return { before: readAsWritten(minDate) ?? null, after: readAsWritten(maxDate) ?? null };
  }
}
