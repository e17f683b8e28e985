import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal, viewChild } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DIALOG_DATA } from '@/common/Dialogs/dialogOpener';
import { DialogTitle } from '@/common/Dialogs/dialogTitle/dialogTitle';
import { ScreenSave } from '@/common/Forms/screenSave';
import type { ClockTime, WallClockDate } from '@/common/Time/wallClock';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PageState } from '@/common/Widgets/pageState/pageState';
import type { SavedSchedule } from '../task';
import { TaskKinds } from '../taskKinds';
import {
  anyTime,
  EditedSchedules,
  ScheduleDraft,
  type EditedTask,
  type EditedValues,
} from './editedSchedule';
import { ScheduleFields } from './scheduleFields';
import { defaultLateAlertMin } from './scheduleRules';

export interface EditScheduleData extends EditedTask {
  datePref: string;
  /** Hears what is stored, also if the dialog saves nothing: a colleague may have changed it. */
  onRead?: (stored: SavedSchedule) => void;
}

/** The schedule as the dialog showed it. */
export interface ScheduleEditResult extends Pick<SavedSchedule, 'lateAlert' | 'lateAlertMin'> {
  id: string | undefined;
  scheduledDate: WallClockDate | null;
  startTime: ClockTime | null;
  endTime: ClockTime | null;
  /** The same as it was saved, for an opener that saves the whole record later. */
  stored: SavedSchedule;
}

/** Changes the date, the time window and the late alert of a ticket or an inspection. */
@Component({
  selector: 'sv-edit-schedule',
  templateUrl: './editSchedule.html',
  imports: [DialogTitle, MatButton, PageState, ScheduleFields],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EditScheduleCtrl {
  private readonly handle = inject<DialogHandle<ScheduleEditResult | undefined>>(DialogHandle);
  protected readonly data = inject(DIALOG_DATA) as EditScheduleData;
  protected readonly saving = inject(ScreenSave);
  private readonly kind = inject(TaskKinds).of(this.data.type);
  private readonly schedules = inject(EditedSchedules);
  private readonly fields = viewChild(ScheduleFields);

  protected readonly values = signal<EditedValues>({
    ...anyTime,
    date: null,
    lateAlertMin: defaultLateAlertMin,
  });
  protected readonly schedule = new PageLoad(async () => {
    const schedule = await this.schedules.load(this.data);
    this.values.set(schedule.values);
    this.draft.markSaved(this.toStored());
    this.data.onRead?.(this.draft.stored());
    return schedule;
  });
  private readonly draft = new ScheduleDraft(this.toStored());

  constructor() {
    inject(DestroyRef).onDestroy(() => {
      // The server may have taken a save that failed here.
      if (this.draft.isChanged()) void this.schedule.reload();
    });
  }

  /** Not during a save: the opener would keep the old schedule, and write it back with the next status. */
  protected cancel(): void {
    if (!this.saving.busy()) this.handle.close(undefined);
  }

  protected save(): Promise<void> {
    const { id } = this.data;
    const { date: scheduledDate, start: startTime, end: endTime } = this.values();
    const stored = this.toStored();
    this.draft.change(stored);
    const { lateAlert, lateAlertMin } = stored;
    return this.saving.run({
      check: () => !!this.fields()?.isValid(),
      write: () => this.draft.save((changes) => this.kind.saveSchedule(this.data, changes)),
      leave: () =>
        this.handle.close({ id, scheduledDate, startTime, endTime, lateAlert, lateAlertMin, stored }),
      failureText: 'The schedule could not be saved. Please try again.',
    });
  }

  private toStored(): SavedSchedule {
    return this.schedules.toStored(this.values(), this.data.timezonePref);
  }
}
