import { computed, DestroyRef, inject, Injectable, InjectionToken, signal } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { DialogDismissed } from '@/common/Dialogs/dialogHandle';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { ScreenSave } from '@/common/Forms/screenSave';
import { AppEvents } from '@/common/Utils/appEvents';
import { LoggerService } from '@/common/Utils/loggerService';
import { runOnce } from '@/common/Utils/runOnce';
import { sameText } from '@/common/Utils/sameText';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { CheckOutDialog } from './checkOut/checkOutDialog';
import { CompletionOffer, type StatusDatePrefs } from './completionOffer';
import { DayTimesheets } from './dayTimesheets';
import { getTimeElapsed, type OpenTimesheet } from './employeeTimesheet';
import { EmployeeTimesheetService } from './employeeTimesheetService';
import type { LocationCheckResult } from './geolocationService';
import { TimeClock } from './timeClock';
import { ClockUnknown, UnansweredClock } from './unansweredClock';

/** The ticket or inspection on screen, as far as its time clock differs. */
export interface TaskOnScreen {
  taskType: 'Ticket' | 'Inspection';
  /** Undefined until the server has the record. */
  id(): string | undefined;
  prefs(): StatusDatePrefs;
  /** Asked before a check-out. False keeps the user checked in. */
  mayCheckOut(): Promise<boolean>;
  /** Asks the last one who checks out whether the task is completed, if that can be. */
  offerCompletion(): Promise<void>;
  /** Reads again who worked on the task, and who still does. */
  reloadTime(): Promise<void>;
}

export const TASK_ON_SCREEN = new InjectionToken<TaskOnScreen>('TASK_ON_SCREEN');

/** The user's own time on the task. */
interface Running {
  timesheet: Pick<OpenTimesheet, 'id' | 'taskType'>;
  /** By the phone's clock, in milliseconds. A new timesheet has no date of its own yet. */
  since: number;
}

/** The user's time clock on one task: whether it runs, check-in and check-out. */
@Injectable()
export class TaskClock {
  private readonly task = inject(TASK_ON_SCREEN);
  private readonly clock = inject(TimeClock);
  private readonly unanswered = inject(UnansweredClock);
  private readonly timesheets = inject(EmployeeTimesheetService);
  private readonly days = inject(DayTimesheets);
  private readonly completion = inject(CompletionOffer);
  private readonly dialog = inject(CheckOutDialog);
  private readonly guard = inject(OnlineGuard);
  private readonly modals = inject(ModalService);
  private readonly saving = inject(ScreenSave);
  private readonly logger = inject(LoggerService);
  private readonly user = inject(SignedInUser);

  /** What the server says. Null when the user isn't checked in here. */
  readonly running = new PageLoad(() => this.readRunning());
  /** Shown as checked in from the first request on, though the server has yet to agree. */
  private readonly starting = signal(false);
  /** By the phone's clock, as of the last answer or the app's return to the front. */
  readonly now = signal(Date.now());

  readonly checkedIn = computed(
    () => this.starting() || (this.running.state() === 'filled' && !!this.running.value()),
  );
  /** Milliseconds worked so far. The display counts on from there. */
  readonly elapsed = computed(() => Math.max(0, this.now() - (this.running.value()?.since ?? this.now())));

  constructor() {
    const events = inject(AppEvents);
    const until = inject(DestroyRef);
    // No timer runs while the app is in the background, and the office may have closed the timesheet meanwhile.
    const catchUp = () => {
      this.now.set(Date.now());
      if (!this.checkIn.busy()) void this.running.refresh();
    };
    events.on('appResumed', catchUp, until);
    // Without a signal the answer came from the cache, which knows nothing of a change whose reply was lost.
    const readAgain = () => !this.checkIn.busy() && void this.running.reload();
    events.on('syncComplete', readAgain, until);
    // A check-in may still be under way when the user comes back to its task.
    until.onDestroy(this.timesheets.whenClockChanges(readAgain));
    // Nothing tells of one whose reply gets lost.
    void this.clock.settled().then(catchUp);
  }

  readonly retry = runOnce(async () => {
    if (this.guard.onlineOrNotice()) await this.running.reload();
  });

  readonly checkIn = runOnce(async () => {
    if (!this.guard.onlineOrNotice() || !this.task.id()) return;
    if (this.running.state() !== 'filled' || this.checkedIn()) return;
    this.trace('CHECK IN');
    const { userAccessId } = this.user;
    const { changes } = this.clock;
    const location = await this.clock.checkLocation();
    if (!location.checkIn || !this.user.is(userAccessId)) return;
    this.starting.set(true);
    const checkIn = async () => ((await this.mayRunSince(changes)) ? undefined : this.start(location));
    const problem = await this.clock.inTurn(checkIn).catch(() => 'Failed to Check In');
    if (!location.createAlert) {
      this.logger.trace(`finalizeCheckIn - ${problem ? 'Failed to start timer' : 'Start timer success'}`);
    }
    this.starting.set(false);
    if (problem && this.user.is(userAccessId)) await this.modals.openConfirmModal(problem);
  });

  readonly checkOut = runOnce(async () => {
    const timesheet = this.running.value()?.timesheet;
    if (!this.guard.onlineOrNotice() || !timesheet) return;
    try {
      if (!(await this.task.mayCheckOut())) return;
      this.trace('CHECK OUT');
      const [people] = await this.saving.readFirst(() =>
        Promise.all([this.completion.countPeople(this.ref()), this.dialog.fetch()]),
      );
      if (people <= 1) await this.task.offerCompletion();
    } catch (error) {
      if (!(error instanceof DialogDismissed)) await this.modals.openConfirmModal('An Error Occurred');
      return;
    }
    if (!(await this.dialog.open(timesheet))) return;
    await Promise.all([this.running.reload(), this.task.reloadTime()]);
  });

  /** The task may have been left and opened again during its own check-in. */
  private async mayRunSince(changes: number): Promise<boolean> {
    if (this.clock.changes === changes) return false;
    await this.running.reload();
    return this.running.state() === 'failed' || !!this.running.value();
  }

  /** Gives the message when it fails. What the server did until then stays done. */
  private async start(location: LocationCheckResult): Promise<string | undefined> {
    const closed = await this.clock.close();
    if (closed.outcome === 'failed') {
      this.logger.trace('startTimer - Failed to close open timesheets');
      await this.running.reload();
      return 'Failed to close open Timesheets';
    }
    this.logger.trace('startTimer - Successfully closed open timesheets');
    const task = this.ref();
    for (const timesheet of closed.data) {
      // One of this very task was left open elsewhere, or its check-out got no reply.
      const isLeft = timesheet.taskType !== task.taskType || !sameText(timesheet.taskTypeId, task.taskTypeId);
      if (isLeft) void this.completion.afterLeaving(timesheet, this.task.prefs());
    }

    const opened = await this.clock.open(task);
    this.clock.recordOrAlert(location, closed.data, opened);
    if (opened.outcome === 'unknown') {
      void opened.known.then(() => this.running.reload());
      await this.running.reload();
      return new ClockUnknown().message;
    }
    if (opened.outcome === 'failed') {
      this.logger.trace('createTimesheet - FAILED');
      await this.running.reload();
      return 'Failed to create Timesheet';
    }
    this.show({ timesheet: opened.data, since: Date.now() });
    void this.task.reloadTime();
    // The answers have the moment of the check-in: a locked phone reads its reply hours later, or the signal may go.
    void this.running.readAgain();
    this.days.readAhead(this.task.prefs()).catch(() => undefined);
    return undefined;
  }

  private async readRunning(): Promise<Running | null> {
    if (!this.task.id()) return null;
    const { employeeId } = this.user.record;
    const timesheet = await this.unanswered.read(() =>
      this.timesheets.isCheckedIn({ ...this.ref(), employeeId }),
    );
    const now = Date.now();
    this.now.set(now);
    if (!timesheet?.id) return null;
    return { timesheet, since: now - getTimeElapsed(timesheet.inDate, timesheet.inTime) };
  }

  private show(running: Running): void {
    this.now.set(running.since);
    this.running.value.set(running);
  }

  private ref(): { taskType: 'Ticket' | 'Inspection'; taskTypeId: string } {
    const taskTypeId = this.task.id();
    if (!taskTypeId) throw new Error('The server has no such task yet');
    return { taskType: this.task.taskType, taskTypeId };
  }

  private trace(step: string): void {
    this.logger.trace(`${step} ${this.task.taskType.toUpperCase()}`);
  }
}
