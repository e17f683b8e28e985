import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import type { LiveResult } from '@/common/Requests/saveResult';
import { BrowserService } from '@/common/Utils/browserService';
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

  /** The web site takes no positions. */
  async checkLocation(): Promise<LocationCheckResult> {
    return this.browser.isMobileApp()
      ? this.geolocation.isLocationEnabled()
      : { checkIn: true, createAlert: false };
  }

  /** Ends whatever the user is working on, and tells what that was. */
  async close(): Promise<LiveResult<ClosedTimesheet[]>> {
    const checkOutOnDesktop = this.onDesktop();
    const result = await this.timesheets.closeOpenTimesheets({
      employeeId: this.employeeId,
      checkOutOnDesktop,
    });
    if (result.outcome === 'failed') return result;
    return { ...result, data: (result.data ?? []).map((row) => ({ ...row, onCheckOut: 1 })) };
  }

  async open(task: Task): Promise<LiveResult<TouchedTimesheet>> {
    const result = await this.timesheets.openTimesheet({
      employeeId: this.employeeId,
      ...task,
      inLat: null,
      inLong: null,
      checkInOnDesktop: this.onDesktop(),
    });
    if (result.outcome === 'failed') return result;
    return { ...result, data: { id: result.data.id, taskType: task.taskType, onCheckOut: 0 } };
  }

  /** Goes on in the background. */
  recordOrAlert(location: LocationCheckResult, touched: readonly TouchedTimesheet[]): void {
    if (!this.browser.isMobileApp()) return;
    if (location.createAlert) this.alerts.createDeniedAlerts(location.alertType, touched);
    else void this.recorder.recordCoordinatesForTimesheets(touched);
  }

  private get employeeId(): string {
    return this.user.record.employeeId;
  }

  private onDesktop() {
    return this.browser.isMobile() ? '0' : '1';
  }
}
