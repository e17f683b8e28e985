import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { TimeZoneService } from '@/common/Time/timeZoneService';
import { dateText, shownClock, type WallClockDate } from '@/common/Time/wallClock';
import { workdayOf } from '@/common/Time/workday';
import { BrowserService } from '@/common/Utils/browserService';
import type { StatusDatePrefs } from './completionOffer';
import type { TimesheetListRow } from './employeeTimesheet';
import { EmployeeTimesheetService } from './employeeTimesheetService';

/** The timesheets of a work day. */
@Injectable({ providedIn: 'root' })
export class DayTimesheets {
  private readonly timesheets = inject(EmployeeTimesheetService);
  private readonly user = inject(SignedInUser);
  private readonly timeZones = inject(TimeZoneService);
  private readonly browser = inject(BrowserService);

  read(filters: object, day: WallClockDate): Promise<TimesheetListRow[]> {
    const { userid: userId, userAccessId } = this.user.record;
    return this.timesheets.getTimesheetsForDate({
      userId,
      userAccessId,
      inDate: dateText(shownClock(day)),
      hasBuildingRestrictions: 0,
      filters,
      customerFilter: null,
      buildingFilter: null,
    });
  }

  /**
   * The user's own of today and what is open, so that the phone has them without a signal. The answers are kept by
   * themselves.
   */
  async readAhead({ timezonePref, workdayPref }: StatusDatePrefs): Promise<void> {
    if (!this.browser.isMobileApp()) return;
    const { employeeId } = this.user.record;
    const today = this.timeZones.adjustNewDate(new Date(), timezonePref);
    await Promise.all([
      this.read({ employeeId }, workdayOf(today, today, workdayPref)),
      // The cache knows nothing of a check-in whose reply was lost.
      this.timesheets.getCurrentTimesheet({ employeeId }),
    ]);
  }
}
