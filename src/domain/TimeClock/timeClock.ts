import { inject, Injectable } from '@angular/core';
import { NobodySignedIn, SignedInUser } from '@/common/Account/signedInUser';
import { LogoutService } from '@/common/Account/logoutService';
import { requestTimeLimit } from '@/common/Requests/requestContext';
import { newRequestKey } from '@/common/Requests/requestKey';
import type { LiveResult } from '@/common/Requests/saveResult';
import { BrowserService } from '@/common/Utils/browserService';
import { pause } from '@/common/Utils/pause';
import { sameText } from '@/common/Utils/sameText';
import { EmployeeAlertService } from '@/domain/Alerts/employeeAlertService';
import {
  EmployeeTimesheetService,
  type ClosedTimesheet,
  type NewTimesheet,
} from './employeeTimesheetService';
import { GeolocationService, type LocationCheckResult } from './geolocationService';
import { PositionRecorder } from './positionRecorder';
import type { TouchedTimesheet } from './touchedTimesheet';

export type Task = Pick<NewTimesheet, 'taskType' | 'taskTypeId'>;

/**
 * The steps of every change of the clock: look for the phone's location, close what is open, open a timesheet,
 * and then record the position of all that were touched.
 */
@Injectable({ providedIn: 'root' })
export class TimeClock {
  private readonly timesheets = inject(EmployeeTimesheetService);
  private readonly geolocation = inject(GeolocationService);
  private readonly recorder = inject(PositionRecorder);
  private readonly alerts = inject(EmployeeAlertService);
  private readonly browser = inject(BrowserService);
  private readonly user = inject(SignedInUser);
  private last: Promise<unknown> = Promise.resolve();
  /** Whose clock the change under way is for. */
  private changer?: string;

  constructor() {
    inject(LogoutService).finishFirst(() => this.finish());
  }

  /**
   * Everything from `close` to `open` is one change, and waits for the one before it, whose screen the user may have
   * left meanwhile. Side by side, both would leave a timesheet open.
   */
  inTurn<T>(change: () => Promise<T>): Promise<T> {
    const { userAccessId } = this.user;
    const result = this.last.then(() => {
      this.changer = userAccessId;
      return change();
    });
    this.last = result.catch(() => undefined);
    return result;
  }

  /** Once no change is under way. */
  async settled(): Promise<void> {
    await this.last;
  }

  /** Of a check-in just before the log-out the managers shall hear, even if the phone hasn't found its place yet. */
  private async finish(): Promise<void> {
    await Promise.race([this.settled(), pause(requestTimeLimit)]);
    await this.recorder.finish();
  }

  /** The web site takes no positions. */
  async checkLocation(): Promise<LocationCheckResult> {
    return this.browser.isMobileApp()
      ? this.geolocation.isLocationEnabled()
      : { checkIn: true, createAlert: false };
  }

  /** Ends whatever the user is working on, and tells what that was. */
  async close(): Promise<LiveResult<ClosedTimesheet[]>> {
    // Under the key of an earlier change whose reply was lost, the server would tell what that one closed.
    const key = newRequestKey();
    const send = () => {
      const { employeeId } = this;
      return this.timesheets.closeOpenTimesheets(
        { employeeId, checkOutOnDesktop: this.onDesktop() },
        { key },
      );
    };
    let result = await send();
    // Closing twice does no harm, and the server answers as it did the first time.
    if (result.outcome === 'failed' && result.failure.isUnclear) result = await send();
    if (result.outcome === 'failed') return result;
    return { ...result, data: (result.data ?? []).map((row) => ({ ...row, onCheckOut: 1 })) };
  }

  async open(task: Task): Promise<LiveResult<TouchedTimesheet>> {
    const { employeeId } = this;
    const timesheet: NewTimesheet = {
      employeeId,
      ...task,
      inLat: null,
      inLong: null,
      checkInOnDesktop: this.onDesktop(),
    };
    // One that was opened under an earlier key is closed by now.
    const result = await this.timesheets.openTimesheet(timesheet, { key: newRequestKey() });
    const opened = (id: string): LiveResult<TouchedTimesheet> => ({
      outcome: 'saved',
      data: { id, taskType: task.taskType, onCheckOut: 0 },
    });
    if (result.outcome === 'saved') return opened(result.data.id);
    // Only the reply may be lost. Opening twice could count the time twice, so this looks instead.
    const id = result.failure.isUnclear ? await this.findOpen(task) : undefined;
    return id ? opened(id) : result;
  }

  /** Goes on in the background. */
  recordOrAlert(location: LocationCheckResult, touched: readonly TouchedTimesheet[]): void {
    if (!this.browser.isMobileApp() || !touched.length) return;
    if (location.createAlert) void this.alerts.createDeniedAlerts(location.alertType, touched);
    else void this.recorder.recordCoordinatesForTimesheets(touched);
  }

  private async findOpen({ taskType, taskTypeId }: Task): Promise<string | undefined> {
    const { employeeId } = this;
    const open = await this.timesheets.getCurrentTimesheet({ employeeId }).catch(() => []);
    return open.find((sheet) => sheet.taskType === taskType && sameText(sheet.taskTypeId, taskTypeId))?.id;
  }

  private get employeeId(): string {
    // On a shared phone the next person may have signed in before a slow reply.
    if (!this.user.is(this.changer)) throw new NobodySignedIn('Who changed the clock has signed out');
    return this.user.record.employeeId;
  }

  private onDesktop() {
    return this.browser.isMobile() ? '0' : '1';
  }
}
