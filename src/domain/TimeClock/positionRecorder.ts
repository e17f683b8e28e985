import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { resultOf } from '@/common/Requests/saveResult';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { LoggerService } from '@/common/Utils/loggerService';
import { pause } from '@/common/Utils/pause';
import { EmployeeAlertService } from '@/domain/Alerts/employeeAlertService';
import { gatheringGPSConst } from '@/wiring/storageKeys';
import { hasRealTaskType } from './employeeTimesheet';
import { EmployeeTimesheetService, type TimesheetGeofence } from './employeeTimesheetService';
import { distanceFromFence, readGeofence, type Geofence } from './geofence';
import {
  fixTimeLimit,
  GeolocationService,
  NoFix,
  type GpsAlertType,
  type PositionFix,
} from './geolocationService';
import { isLate } from './isLate';
import type { TouchedTimesheet } from './touchedTimesheet';

const tryAgainAfter = 10_000;
/** How long a log-out waits for a position that is still sought. */
const lastFixTimeLimit = 10_000;

/**
 * Records where the clock was changed, and tells the managers when that was elsewhere. All of it runs in the
 * background and goes on when the user leaves the screen; only the server's trace log hears of a failure.
 */
@Injectable({ providedIn: 'root' })
export class PositionRecorder {
  private readonly timesheets = inject(EmployeeTimesheetService);
  private readonly geolocation = inject(GeolocationService);
  private readonly alerts = inject(EmployeeAlertService);
  private readonly storage = inject(LocalStorageService);
  private readonly logger = inject(LoggerService);
  private readonly user = inject(SignedInUser);

  /** The timesheets that wait for one position, and whose they are. */
  private readonly waiting = new Map<
    readonly TouchedTimesheet[],
    { userAccessId: string; place: Promise<unknown> }
  >();
  /** Ends once the positions that are known have been sent and checked, and the alerts for the others raised. */
  private sent: Promise<unknown> = Promise.resolve();

  /** Where the phone is at a change of the clock that began then. */
  findPlace(since = Date.now()): Promise<PositionFix | NoFix> {
    // While it is awake, as its timers show, a place comes late only because the user is asked for the permission.
    let isAwake = false;
    setTimeout(() => (isAwake = !isLate(since)), fixTimeLimit);
    return this.geolocation.getLocation().then(
      (fix) => (isLate(since) && !isAwake ? new NoFix('Timed Out GPS') : fix),
      (error: unknown) => (error instanceof NoFix ? error : new NoFix('Timed Out GPS')),
    );
  }

  /** One position for all of them. Without one in time, each gets an alert. */
  async recordCoordinatesForTimesheets(
    entries: readonly TouchedTimesheet[],
    place = this.findPlace(),
  ): Promise<void> {
    const { userAccessId } = this.user;
    this.waiting.set(entries, { userAccessId, place });
    const limit = setTimeout(() => void this.giveUp(entries, 'Timed Out GPS'), fixTimeLimit);
    this.logger.trace('Record function - Attempt to record coordinates - LS value is set here');
    // The next sign-in finds this when the app was closed before the phone knew its position.
    this.storage.set(gatheringGPSConst, '1');
    const fix = await place;
    clearTimeout(limit);
    // The next person on a shared phone must not report where this one was.
    if (!this.user.is(userAccessId)) return void this.waiting.delete(entries);

    if (fix instanceof NoFix) return this.giveUp(entries, fix.alertType);
    this.logger.trace('Record function - We got the location');
    const isInTime = this.waiting.delete(entries);
    const insist = (step: () => Promise<boolean>) => this.insist(step, userAccessId);
    const writes = entries.map((entry) => insist(() => this.writePosition(entry, fix)));
    // After the limit the managers know already that something was wrong, and the user may have moved on.
    const checks = isInTime ? entries.map((entry) => insist(() => this.checkGeoFence(entry, fix))) : [];
    this.sent = Promise.allSettled([this.sent, ...writes, ...checks]);
  }

  /** Before a log-out, after which nobody could store a position or raise an alert. */
  async finish(): Promise<void> {
    const places = [...this.waiting.values()].map(({ place }) => place);
    await Promise.race([Promise.all(places), pause(lastFixTimeLimit)]);
    for (const entries of this.waiting.keys()) void this.giveUp(entries, 'Timed Out GPS');
    await this.sent;
  }

  /** Raises the alerts, once. */
  private async giveUp(entries: readonly TouchedTimesheet[], alertType: GpsAlertType): Promise<void> {
    if (!this.user.is(this.waiting.get(entries)?.userAccessId)) return;
    this.waiting.delete(entries);
    this.logger.trace(`Record function - No location received - record error${alertType}`);
    this.storage.set(gatheringGPSConst, '0');
    const alerts = this.alerts.createDeniedAlerts(alertType, entries);
    this.sent = Promise.allSettled([this.sent, alerts]);
    await alerts;
  }

  /**
   * The signal may go right after a check-in. A step that gives false got no reply, and is tried again in the background,
   * for which no log-out waits.
   */
  private async insist(step: () => Promise<boolean>, userAccessId: string): Promise<void> {
    if (await step()) return;
    const goOn = async () => {
      do await pause(tryAgainAfter);
      while (this.user.is(userAccessId) && !(await step()));
    };
    void goOn();
  }

  private async writePosition({ id, onCheckOut }: TouchedTimesheet, fix: PositionFix): Promise<boolean> {
    const { lat, long, acc } = fix;
    this.logger.trace(`Record function - This timesheet: ${id}`);
    this.logger.trace(`Record function - Update ${onCheckOut ? 'Out' : 'In'} Coordinates`);
    const result = await (onCheckOut
      ? this.timesheets.updateOutCoordinates({ id, outLat: lat, outLong: long, accuracyOut: acc })
      : this.timesheets.updateInCoordinates({ id, inLat: lat, inLong: long, accuracyIn: acc }));
    this.storage.set(gatheringGPSConst, '0');
    const ending = result.outcome === 'saved' ? 'SUCCESS' : 'FAIL';
    this.logger.trace(`Record function - Update ${onCheckOut ? 'Out' : 'IN'} Coordinates ${ending}`);
    return result.outcome !== 'failed' || !result.failure.gotNoReply;
  }

  private async checkGeoFence(entry: TouchedTimesheet, fix: PositionFix): Promise<boolean> {
    const { userAccessId } = this.user;
    this.logger.trace(`checkGeoFence - It is of type ${entry.taskType}`);
    if (!hasRealTaskType(entry)) return true;
    const answer = await resultOf(() =>
      this.timesheets.getTimesheetGeoFence.liveOnly({ timesheetId: entry.id }),
    );
    const rows = answer.outcome === 'saved' ? answer.data : null;
    this.logger.trace(
      rows ? 'checkGeoFence -Geofence data grabbed' : 'checkGeoFence - Failed to grab geofence data',
    );
    if (answer.outcome === 'failed') return !answer.failure.gotNoReply;
    // The alert would name the next person on a shared phone.
    if (this.user.is(userAccessId)) await this.compareWithFence(entry, fix, rows);
    return true;
  }

  private async compareWithFence(
    entry: TouchedTimesheet,
    fix: PositionFix,
    rows: TimesheetGeofence[] | null,
  ): Promise<void> {
    const stored = rows?.[0] && fenceOf(rows[0]);
    const fence = readGeofence(stored);
    if (fence) await this.runGeoFenceCalc(entry, fix, fence);
    else if (stored) this.logger.trace(`checkGeoFence - Unreadable Geofence -${stored}`);
    else if (rows) this.logger.trace('checkGeoFence - There is no Geofence');
  }

  private async runGeoFenceCalc(entry: TouchedTimesheet, fix: PositionFix, fence: Geofence): Promise<void> {
    const place = { lat: Number(fix.lat), lng: Number(fix.long), accuracy: Number(fix.acc) };
    // Whoever draws the outline later expects it closed.
    const geofence = JSON.stringify(Array.isArray(fence) ? [...fence, fence[0]] : fence);
    this.logger.trace(`runGeoFenceCalc - Geofence -${geofence}`);
    const distance = distanceFromFence(place, fence);
    if (!distance) return this.logger.trace('runGeoFenceCalc - Geofence inside - no alert needed');

    this.logger.trace('runGeoFenceCalc - Geofence outside - attempt to create offsite alert');
    const { outcome } = await this.alerts.createOffsiteAlert(entry, { ...place, geofence, distance });
    const ending = outcome === 'saved' ? 'SUCCESS' : 'FAIL';
    this.logger.trace(`runGeoFenceCalc - Geofence outside - create offsite alert ${ending}`);
  }
}

/** That of the further building where the task is, or of the customer's own. */
function fenceOf(row: TimesheetGeofence): string | null {
  const isFurtherBuilding = !!Number(row.ticketBuildingId) || !!Number(row.inspectionBuildingId);
  return isFurtherBuilding ? row.secondaryGeofence : row.primaryGeofence;
}
