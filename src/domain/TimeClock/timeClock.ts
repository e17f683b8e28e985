import { inject, Injectable } from '@angular/core';
import { NobodySignedIn, SignedInUser } from '@/common/Account/signedInUser';
import { LogoutService } from '@/common/Account/logoutService';
import { AccessToken } from '@/common/Account/Steps/accessToken';
import { requestTimeLimit } from '@/common/Requests/requestContext';
import { RequestFailure } from '@/common/Requests/requestFailure';
import { newRequestKey } from '@/common/Requests/requestKey';
import type { LiveResult } from '@/common/Requests/saveResult';
import { BrowserService } from '@/common/Utils/browserService';
import { pause } from '@/common/Utils/pause';
import { EmployeeAlertService } from '@/domain/Alerts/employeeAlertService';
import {
  EmployeeTimesheetService,
  type ClosedTimesheet,
  type NewTimesheet,
} from './employeeTimesheetService';
import { GeolocationService, type LocationCheckResult } from './geolocationService';
import { isLate } from './isLate';
import { LostCheckIn } from './lostCheckIn';
import { PositionRecorder } from './positionRecorder';
import type { TouchedTimesheet } from './touchedTimesheet';
import { UnansweredClock } from './unansweredClock';

export type Task = Pick<NewTimesheet, 'taskType' | 'taskTypeId'>;

/** Unknown when the reply was lost and the server can't be asked yet. `known` tells what it says in the end. */
export type OpenResult =
  LiveResult<TouchedTimesheet> | { outcome: 'unknown'; known: Promise<TouchedTimesheet | undefined> };

/** The server stamps the moment at which a request arrives. */
const tooLate = (): LiveResult<never> => ({
  outcome: 'failed',
  failure: new RequestFailure('heldBack', 0, 'The phone was locked meanwhile'),
});

/**
 * The steps of every change of the clock: look for the phone's location, close what is open, open a timesheet,
 * and then record the position of all that were touched.
 */
@Injectable({ providedIn: 'root' })
export class TimeClock {
  private readonly timesheets = inject(EmployeeTimesheetService);
  private readonly geolocation = inject(GeolocationService);
  private readonly lost = inject(LostCheckIn);
  private readonly unanswered = inject(UnansweredClock);
  private readonly recorder = inject(PositionRecorder);
  private readonly alerts = inject(EmployeeAlertService);
  private readonly browser = inject(BrowserService);
  private readonly user = inject(SignedInUser);
  private readonly token = inject(AccessToken);
  private last: Promise<unknown> = Promise.resolve();
  /** How many have ended. What was read before the last one may be outdated. */
  changes = 0;
  /** Whose clock the change under way is for. */
  private changer?: string;
  /** When they asked for it. */
  private since = 0;

  constructor() {
    inject(LogoutService).finishFirst(() => this.finish());
  }

  /**
   * Everything from `close` to `open` is one change, and waits for the one before it, whose screen the user may have
   * left meanwhile. Side by side, both would leave a timesheet open. Questions to the user go before it, since its time
   * runs.
   */
  inTurn<T>(change: () => Promise<T>): Promise<T> {
    const { userAccessId } = this.user;
    const since = Date.now();
    const result = this.last.then(() => {
      this.changer = userAccessId;
      this.since = since;
      return change();
    });
    const end = () => void this.changes++;
    this.last = result.then(end, end);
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
    if (await this.isTooLate()) return tooLate();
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
    // Closing twice does no harm, and the server answers as it did the first time. Hours later this may be the first.
    if (result.outcome === 'failed' && result.failure.isUnclear && !(await this.isTooLate()))
      result = await send();
    this.unanswered.note(result.outcome === 'failed' && result.failure.isUnclear ? this.changer : undefined);
    if (result.outcome === 'failed') return result;
    const closed = (result.data ?? []).map((row) => ({ ...row, onCheckOut: 1 as const }));
    this.lost.noteClosed(closed);
    return { ...result, data: closed };
  }

  async open(task: Task): Promise<OpenResult> {
    if (await this.isTooLate()) return tooLate();
    const timesheet: NewTimesheet = {
      employeeId: this.employeeId,
      ...task,
      inLat: null,
      inLong: null,
      checkInOnDesktop: this.onDesktop(),
    };
    // One that was opened under an earlier key is closed by now.
    const result = await this.timesheets.openTimesheet(timesheet, { key: newRequestKey() });
    if (result.outcome === 'saved') {
      return { outcome: 'saved', data: { id: result.data.id, taskType: task.taskType, onCheckOut: 0 } };
    }
    if (!result.failure.isUnclear) return result;
    // Only the reply may be lost. Opening twice could count the time twice, so this looks instead.
    const checkIn = { employeeId: this.employeeId, ...task };
    try {
      const data = await this.lost.find(checkIn);
      return data ? { outcome: 'saved', data } : result;
    } catch {
      this.unanswered.note(this.changer);
      return { outcome: 'unknown', known: this.lost.untilKnown(checkIn) };
    }
  }

  /** Of all that a change has closed and opened. It goes on in the background. */
  recordOrAlert(
    location: LocationCheckResult,
    closed: readonly TouchedTimesheet[],
    opened?: OpenResult,
  ): void {
    if (!this.browser.isMobileApp()) return;
    const touched = opened?.outcome === 'saved' ? [...closed, opened.data] : closed;
    const later = opened?.outcome === 'unknown' ? opened.known : undefined;
    if (!touched.length && !later) return;

    const record = this.recordingAt(location);
    if (touched.length) void record(touched);
    void later?.then((sheet) => sheet && record([sheet]));
  }

  /** The place is that of now, also for a timesheet that turns up later. */
  private recordingAt(location: LocationCheckResult): (sheets: readonly TouchedTimesheet[]) => Promise<void> {
    if (location.createAlert) return (sheets) => this.alerts.createDeniedAlerts(location.alertType, sheets);
    const place = this.recorder.findPlace(this.since);
    return (sheets) => this.recorder.recordCoordinatesForTimesheets(sheets, place);
  }

  /** Asked before each request, once its token is there: the phone may be locked while that is exchanged. */
  private async isTooLate(): Promise<boolean> {
    if (this.user.is(this.changer)) await this.token.forRequest();
    return isLate(this.since);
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
