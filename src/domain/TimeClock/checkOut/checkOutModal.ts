/*
 * Switches the user's clock to general work or travel, or turns it off, and closes the dialog with
 * true once that has worked. A choice checks the location first, then closes what runs and perhaps
 * opens something new within one turn of the clock, and hands the position to TimeClock to record.
 * What has been closed and what still runs is noted on the way, so that a failure halfway can name
 * the step that failed. The state goes from ready to busy, and from there back to ready if the
 * location check declines, or to failed on an error.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { SignedInUser } from '@/common/Account/signedInUser';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DIALOG_DATA, DialogOpener } from '@/common/Dialogs/dialogOpener';
import { ModalService } from '@/common/Dialogs/modalService';
import { CurrentScreen } from '@/common/Navigation/currentScreen';
import { HistoryService } from '@/common/Navigation/historyService';
import { dataOrThrow } from '@/common/Requests/saveResult';
import { BrowserService } from '@/common/Utils/browserService';
import { LoggerService } from '@/common/Utils/loggerService';
import type { OpenTimesheet } from '../employeeTimesheet';
import { TimeClock } from '../timeClock';
import type { TouchedTimesheet } from '../touchedTimesheet';
import { ClockUnknown } from '../unansweredClock';
import { clockOptions, type ClockOption } from './clockOptions';

/**
 * The caller learns of a change through onChange and not through the dialog's result: after a
 * failure the user can only cancel, though the old timesheet may be closed by then.
 */
export interface CheckOutData {
  /** The user's open timesheet; null when the clock is off. */
  timesheet: Pick<OpenTimesheet, 'id' | 'taskType'> | null;
  /** Called before the first request that may change the clock. */
  onChange: () => void;
}

/**
 * Nothing leads out of "failed", since a choice is only accepted in "ready".
 */
type State = 'ready' | 'busy' | 'failed';

@Component({
  selector: 'sv-check-out-modal',
  templateUrl: './checkOutModal.html',
  imports: [MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CheckOutModalController {
  private readonly clock = inject(TimeClock);
  private readonly modals = inject(ModalService);
  private readonly dialogs = inject(DialogOpener);
  private readonly browser = inject(BrowserService);
  private readonly screen = inject(CurrentScreen);
  private readonly history = inject(HistoryService);
  private readonly logger = inject(LoggerService);
  private readonly isApp = this.browser.isMobileApp();
  private readonly data = inject(DIALOG_DATA) as CheckOutData;
  protected readonly handle = inject<DialogHandle<boolean>>(DialogHandle);

  private readonly user = inject(SignedInUser).record;
  /** What still runs, as far as the dialog knows. */
  private readonly current = signal(this.data.timesheet?.taskType);
  /**
   * Follows the clock. Someone with both rights who is travelling gets General and Off; once the
   * travel timesheet is closed, General and Travel.
   */
  protected readonly options = computed(() => clockOptions(this.user, this.current()));
  /** What the server says that this dialog has closed. The office may have closed the user's timesheet before. */
  private readonly closed: TouchedTimesheet[] = [];
  /** After a failure only "Cancel" is left: the caller then asks the server how things stand. */
  protected readonly state = signal<State>('ready');

  protected async choose(option: ClockOption): Promise<void> {
    // Ignores a second tap while the first is still at work, and any choice after a failure.
    if (this.state() !== 'ready') return;
    this.state.set('busy');
    // Without the dialog, nobody would hear how it ended.
    const release = this.dialogs.holdOpen();
    try {
      const isDone = await (option === 'Off' ? this.turnOffClock() : this.checkInGeneral(option));
      // False comes only from the location check, before any request to change the clock, so the
      // user may simply choose again.
      if (!isDone) return this.state.set('ready');
      this.handle.close(true);
      await this.leave();
    } catch (error) {
      this.logger.trace(`${option === 'Off' ? 'Turn off clock' : 'Check in general'} - overall fail`);
      this.state.set('failed');
      const isUnknown = error instanceof ClockUnknown;
      // close() clears the current task as soon as it has succeeded, so an error after that
      // belongs to the check-in. If the clock was off from the start, the message says "in" as
      // well.
      const step = this.current() ? 'out' : 'in';
      this.modals.openErrorModal(isUnknown ? error.message : `An error occurred - failed to check ${step}`);
    } finally {
      // Reached on each way out, the early return above included, so the hold on the dialog
      // doesn't outlast the choice.
      release();
    }
  }

  /** Looks for the location first: someone who goes to the phone's settings is still at work. */
  private async checkInGeneral(taskType: 'General' | 'Travel'): Promise<boolean> {
    this.logger.trace(`Check in general begin - isMobile:${this.isApp}`);
    this.logger.trace('openGeneralTimesheet - Attempt to create general timesheet');
    const location = await this.clock.checkLocation();
    if (!location.checkIn) {
      this.logger.trace('openGeneralTimesheet - Location is bad - reject');
      return false;
    }
    this.logger.trace('openGeneralTimesheet - Location is good - continue');
    // Closing and opening share one turn. If close() throws, nothing is opened, so no new
    // timesheet starts while the old one may still run.
    const opened = await this.clock.inTurn(async () => {
      await this.close(false);
      const result = await this.clock.open({ taskType, taskTypeId: null });
      const next = location.createAlert ? `${location.alertType} alert` : 'Check coords';
      this.logger.trace(`openGeneralTimesheet - ${next}`);
      // Comes before the result is checked: the timesheets closed a moment ago are passed on even
      // if the opening has failed.
      this.clock.recordOrAlert(location, this.closed, result);
      return result;
    });
    // Tested before dataOrThrow, so that the user reads that it isn't known how things stand and
    // not that the check-in failed.
    if (opened.outcome === 'unknown') throw new ClockUnknown();
    dataOrThrow(opened);
    this.logger.trace('Check in general - we succeeded now navigate out');
    return true;
  }

  private async turnOffClock(): Promise<boolean> {
    this.logger.trace(`Turn off clock begin - isMobile:${this.isApp}`);
    const location = await this.clock.checkLocation();
    if (!location.checkIn) {
      this.logger.trace('Turn off clock - location reset');
      return false;
    }
    this.logger.trace(
      `Turn off clock - ${location.createAlert ? 'create alert' : 'location good - check out'}`,
    );
    // There is no result to check afterwards, because close() throws on failure. The error then
    // skips the recording and ends in choose().
    await this.clock.inTurn(async () => {
      await this.close(!location.createAlert);
      this.logger.trace(
        location.createAlert
          ? `Turn off clock - create alert ${location.alertType} checked out success - attempt to record coords`
          : `Check out function - attempt to record coords for tsId: ${this.closed.map(({ id }) => id).join()}`,
      );
      this.clock.recordOrAlert(location, this.closed);
    });
    this.logger.trace('Turn off clock - done navigate out');
    return true;
  }

  /**
   * Closes the user's open timesheets and notes which they were. The argument only goes into the
   * log; the position or the alert is left to the caller.
   */
  private async close(recordsGps: boolean): Promise<void> {
    this.logger.trace(
      `Check out function begin, and recordGPS value is: ${recordsGps} and isMobile is${this.isApp}`,
    );
    this.logger.trace('closeOpenTimesheets - Attempt to close open timesheets');
    // Must stay ahead of the request: if the reply gets lost, the clock may have changed all the
    // same, and the caller has to ask.
    this.data.onChange();
    const result = await this.clock.close();
    const ending =
      result.outcome === 'saved' ? 'Timesheets successfully closed' : 'Failed to close Timesheets';
    this.logger.trace(`Check out function - ${ending}`);
    // Without a reply the server may or may not have closed the timesheets. A failure that did get
    // a reply goes on to dataOrThrow and is reported as a failed step.
    if (result.outcome === 'failed' && result.failure.gotNoReply) throw new ClockUnknown();
    this.closed.push(...dataOrThrow(result));
    this.current.set(undefined);
  }

  /** Someone who has left a task sees the day's timesheets next. */
  private async leave(): Promise<void> {
    // Matches a part of the screen's name, so the screens below a ticket or the inspections count
    // too if their names contain it.
    const isAtTask = /inspections|ticket/.test(this.screen.name());
    if (!this.browser.isMobile() || !isAtTask) return;
    await this.history.go('member.schedules.timesheet.list', { fromTaskType: true });
  }
}
