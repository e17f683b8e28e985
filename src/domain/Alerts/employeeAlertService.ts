/*
 * Raises alerts about timesheets whose position was refused, timed out or lay outside the fence,
 * and offers reads of alerts. Denied alerts go out through a declared write, one for each
 * timesheet, and their outcomes end in the log. An offsite alert builds its own body with rounded
 * figures and gives its result back to the caller. Both take the user's ids from the signed-in
 * user at the moment of the call.
 */
import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { Resource } from '@/common/Requests/resource';
import type { SaveResult } from '@/common/Requests/saveResult';
import { adds } from '@/common/Requests/subject';
import { LoggerService } from '@/common/Utils/loggerService';
import type { TouchedTimesheet } from '@/domain/TimeClock/touchedTimesheet';
import type { AlertType, EmployeeAlert, EmployeeAlertView } from './employeeAlert';

/** Where somebody was, outside the fence of their building. Distances are in metres. */
export interface OffsitePosition {
  lat: number;
  lng: number;
  accuracy: number;
  /** The fence as JSON text. */
  geofence: string;
  distance: number;
}

/**
 * Scales up, rounds to a whole number and scales back: 45.5234567 becomes 45523456.7, then
 * 45523457, then 45.523457. A value with six decimals or fewer, such as 12, comes out unchanged.
 */
const toMillionth = (value: number) => Math.round(value * 1_000_000) / 1_000_000;

@Injectable({ providedIn: 'root' })
export class EmployeeAlertService extends Resource<EmployeeAlert> {
  private readonly user = inject(SignedInUser);
  private readonly logger = inject(LoggerService);

  constructor() {
    super('Janitorial/EmployeeAlert', [
      'id',
      'userAccessId',
      'alertType',
      'triggerType',
      'triggerTypeId',
      'onCheckOut',
      'dateCreated',
    ]);
  }

  readonly getAlertByAlertStatusId = this.read<
    { alertStatusId: string; userAccessId: string },
    EmployeeAlertView
  >('getAlertByAlertStatusId');

  /**
   * A refusal by the server comes back as an outcome and not as a rejection, which is what lets
   * createDeniedAlerts log a failure without a catch.
   */
  readonly createTimesheetAlert = this.write<{
    userId: string;
    userAccessId: string;
    timesheetId: string;
    alertType: AlertType;
    onCheckOut: 0 | 1;
  }>('createTimesheetAlert', adds);

  // No screen calls these.
  readonly getAlertInfo = this.read<object, unknown>('getAlertInfo');
  readonly getAlertsForTimesheet = this.read<object, unknown>('getAlertsForTimesheet');

  /** One alert for each timesheet whose position couldn't be had. Only a log-out waits for them. */
  async createDeniedAlerts(
    alertType: 'Denied GPS' | 'Timed Out GPS' | 'Unknown',
    timesheets: readonly Pick<TouchedTimesheet, 'id' | 'onCheckOut'>[],
  ): Promise<void> {
    const user = this.user.find();
    // Without a user there are no ids to send. In this case and for 'Unknown' the promise resolves
    // with neither a request nor a log line.
    if (!user || alertType === 'Unknown') return;
    const { userid: userId, userAccessId } = user;
    const create = async ({ id: timesheetId, onCheckOut }: (typeof timesheets)[number]) => {
      const alert = { userId, userAccessId, timesheetId, alertType, onCheckOut };
      const { outcome } = await this.createTimesheetAlert(alert);
      // Only 'saved' counts as a success; every other outcome is logged as FAIL.
      const result = outcome === 'saved' ? 'SUCCESS' : 'FAIL';
      this.logger.trace(`Create ${alertType} alert ${result} for tsid: ${timesheetId}`);
    };
    // The map starts all the creates together, so one slow answer doesn't hold back the next
    // request. An empty list resolves without sending anything.
    await Promise.all(timesheets.map(create));
  }

  createOffsiteAlert(
    { id, onCheckOut }: Pick<TouchedTimesheet, 'id' | 'onCheckOut'>,
    { lat, lng, accuracy, geofence, distance }: OffsitePosition,
  ): Promise<SaveResult> {
    // The fence is JSON text already, so it ends up as a string inside the body: '[]' is sent as
    // "[]" in quotes, not as an empty array.
    const body = {
      // Whole numbers here, unlike the ids of every other action, and a spelling of its own.
      userAccessId: Number(this.user.userAccessId),
      timesheetId: Number(id),
      onCheckout: onCheckOut,
      geoData: {
        lat: toMillionth(lat),
        lng: toMillionth(lng),
        accuracy: toMillionth(accuracy),
        geofence,
        distance: toMillionth(distance),
      },
    };
    const url = `${this.address}/createOffsiteAlert`;
    return this.server.write({ method: 'POST', url, body: JSON.stringify(body), subject: adds });
  }
}
