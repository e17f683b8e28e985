import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  signal,
  viewChild,
  viewChildren,
} from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { MatSlideToggle } from '@angular/material/slide-toggle';
import { SignedInUser } from '@/common/Account/signedInUser';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DIALOG_DATA } from '@/common/Dialogs/dialogOpener';
import { DialogTitle } from '@/common/Dialogs/dialogTitle/dialogTitle';
import { ModalService } from '@/common/Dialogs/modalService';
import { ScreenSave } from '@/common/Forms/screenSave';
import { formatDate, type ZoneName } from '@/common/Time/dateLibrary';
import { TimeZoneService } from '@/common/Time/timeZoneService';
import type { ClockTime, WallClockDate } from '@/common/Time/wallClock';
import { DateField } from '@/common/Widgets/dateField/dateField';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { TimeField } from '@/common/Widgets/timeField/timeField';
import { ScheduleService, type Schedule } from '../scheduleService';
import type { SavedSchedule, TaskRef, TaskType } from '../task';
import { TaskKinds } from '../taskKinds';
import {
  boundsMessage,
  defaultLateAlertMin,
  lateAlertMinutes,
  liesBetween,
  noNeighbours,
  pickerBounds,
  previousWorkday,
  timesProblem,
  type Neighbours,
} from './scheduleRules';

export interface EditScheduleData extends TaskRef {
  type: TaskType;
  datePref: string;
  timezonePref: ZoneName;
  workdayPref: string | undefined;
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

interface Values extends Schedule {
  isAnyTime: boolean;
  hasLateAlert: boolean;
  lateAlertMin: string;
}

const anyTime = { isAnyTime: true, start: null, end: null, hasLateAlert: false };

/** Changes the date, the time window and the late alert of a ticket or an inspection. */
@Component({
  selector: 'sv-edit-schedule',
  templateUrl: './editSchedule.html',
  styleUrl: './editSchedule.scss',
  imports: [
    DateField,
    DialogTitle,
    FilterSelect,
    MatButton,
    MatCheckbox,
    MatSlideToggle,
    PageState,
    TimeField,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EditScheduleCtrl {
  private readonly handle = inject<DialogHandle<ScheduleEditResult | undefined>>(DialogHandle);
  protected readonly data = inject(DIALOG_DATA) as EditScheduleData;
  protected readonly saving = inject(ScreenSave);
  private readonly kind = inject(TaskKinds).of(this.data.type);
  private readonly schedules = inject(ScheduleService);
  private readonly timeZones = inject(TimeZoneService);
  private readonly modals = inject(ModalService);
  private readonly user = inject(SignedInUser);
  private readonly dateField = viewChild(DateField);
  private readonly timeFields = viewChildren(TimeField);

  protected readonly lateAlertMinutes = lateAlertMinutes;
  protected readonly values = signal<Values>({ ...anyTime, date: null, lateAlertMin: defaultLateAlertMin });
  protected readonly limits = new PageLoad(() => this.load());
  protected readonly workday = computed(() => {
    const day = previousWorkday(this.values(), this.data.workdayPref);
    return day && formatDate(day, this.data.datePref);
  });

  protected change(values: Partial<Values>): void {
    this.values.update((all) => ({ ...all, ...values }));
  }

  protected tickAnyTime(isAnyTime: boolean): void {
    this.change(isAnyTime ? anyTime : { isAnyTime });
  }

  /** Not during a save: the opener would keep the old schedule, and write it back with the next status. */
  protected cancel(): void {
    if (!this.saving.busy()) this.handle.close(undefined);
  }

  protected save(): Promise<void> {
    const { id, timezonePref } = this.data;
    const { date, start, end, hasLateAlert, lateAlertMin } = this.values();
    const alert = { lateAlert: hasLateAlert ? 1 : 0, lateAlertMin } as const;
    const stored = { ...this.schedules.storeSchedule({ date, start, end }, timezonePref), ...alert };
    return this.saving.run({
      check: () => this.isValid(),
      write: () => this.kind.saveSchedule(this.data, stored),
      leave: () =>
        this.handle.close({ id, scheduledDate: date, startTime: start, endTime: end, ...alert, stored }),
      failureText: 'The schedule could not be saved. Please try again.',
    });
  }

  private async load() {
    const { id, timezonePref, workdayPref } = this.data;
    const info = await this.kind.readSchedule(this.data);
    if (!info) throw new Error('The task is gone');
    const schedule = this.schedules.readSchedule(info, timezonePref);
    this.values.set({
      ...schedule,
      isAnyTime: !schedule.start && !schedule.end,
      hasLateAlert: Number(info.lateAlert) === 1,
      lateAlertMin: String(info.lateAlertMin || defaultLateAlertMin),
    });
    const neighbours =
      id && info.templateId
        ? await this.readNeighbours(id, info.templateId).catch(() => noNeighbours)
        : noNeighbours;
    return { neighbours, ...pickerBounds(neighbours, schedule.date, workdayPref) };
  }

  private async readNeighbours(id: string, templateId: string): Promise<Neighbours> {
    const { userId, userAccessId } = this.user;
    const { minDate, maxDate } = await this.kind.records.getMinMaxScheduledDates({
      id,
      templateId,
      userId,
      userAccessId,
    });
    const day = (date?: string | null) => (date ? this.timeZones.convertIsoDatetoJSDate(date) : null);
    return { before: day(minDate), after: day(maxDate) };
  }

  private isValid(): boolean {
    const [values, limits, dateProblem] = [this.values(), this.limits.value(), this.dateField()?.problem()];
    if (!limits) return false;
    const problem = timesProblem(values);
    if (problem) return this.refuse(problem);
    // These fields say themselves what is wrong.
    if (dateProblem === 'unreadable' || this.timeFields().some((field) => field.isInvalid())) return false;
    if (!dateProblem && liesBetween(values, limits.neighbours, this.data.workdayPref)) return true;
    return this.refuse(
      boundsMessage(limits.neighbours, this.data.datePref),
      'errorModalDialog minMaxErrorModal',
    );
  }

  private refuse(message: string, windowClass?: string): false {
    this.modals.openErrorModal(message, windowClass);
    return false;
  }
}
