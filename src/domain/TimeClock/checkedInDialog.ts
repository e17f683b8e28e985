/*
 * Shows when somebody checked in and, to those who may, offers to check them out. Both kinds of
 * dialog get the same message; the one with "Check Out" closes the timesheet on the server while
 * it is open, and the closed row is handed back to the caller. Looking, cancelling and failing all
 * give undefined.
 */
import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ConfirmWriteDialog } from '@/common/Dialogs/confirmWrite/confirmWriteDialog';
import { ModalService } from '@/common/Dialogs/modalService';
import type { LiveResult } from '@/common/Requests/saveResult';
import { formatDate, type ZoneName } from '@/common/Time/dateLibrary';
import { msg } from '@/common/Utils/msg';
import { getTimeElapsed, type EmployeeTimesheet } from './employeeTimesheet';
import { EmployeeTimesheetService } from './employeeTimesheetService';
import { timesheetDays } from './timesheetDays';

type Shown = Pick<EmployeeTimesheet, 'id' | 'employeeId' | 'inDate' | 'inTime'>;

/** Shows an open timesheet, on the desktop web site. */
@Injectable({ providedIn: 'root' })
export class CheckedInDialog {
  private readonly timesheets = inject(EmployeeTimesheetService);
  private readonly confirm = inject(ConfirmWriteDialog);
  private readonly modals = inject(ModalService);
  private readonly user = inject(SignedInUser);

  /** Gives the timesheet as it was closed, or nothing when it stays open. */
  async openCheckedInModal<T extends Shown>(
    timesheet: T,
    timezonePref: ZoneName,
    datePref: string,
    workdayPref: string | null | undefined,
  ): Promise<T | undefined> {
    const { realDay, workday } = timesheetDays(timesheet, timezonePref, workdayPref);
    const checkIn = msg`Checked in<br><b>${formatDate(realDay, `${datePref} h:mm A`)}</b>`;
    const message = checkIn + (workday ? msg`<br>Workday: ${formatDate(workday, datePref)}` : '');
    const windowClass = 'checkedInModal';
    const { employeeId, access_timekeeping_full: mayCheckOutAll } = this.user.record;
    // Without the full timekeeping right, only one's own timesheet can be closed from here; a
    // colleague's is just shown.
    if (timesheet.employeeId !== employeeId && mayCheckOutAll !== '1') {
      await this.modals.openConfirmModal(message, windowClass).catch(() => undefined);
      return undefined;
    }
    let closed: T | undefined;
    // The result is caught in a variable because the dialog's own is not used. It stays undefined
    // until a write is saved, so a failed attempt followed by a cancel gives nothing.
    const write = async () => {
      const result = await this.closeCurrentTimesheet(timesheet);
      // What the server sends back wins over the timesheet as it was shown, for instance the hours
      // worked.
      if (result.outcome === 'saved') closed = { ...timesheet, ...result.data };
      return result;
    };
    const labels = { okLabel: 'Check Out', failureText: 'An error occurred - failed to check out' };
    await this.confirm.open(windowClass, { message, ...labels, write }).result.catch(() => undefined);
    return closed;
  }

  private closeCurrentTimesheet({
    id,
    inDate,
    inTime,
  }: Shown): Promise<LiveResult<Partial<EmployeeTimesheet>>> {
    // Part of a minute is dropped: 6,630,000 ms are 110.5 minutes, so 110, sent as 1 hour and 50
    // minutes.
    const minutes = Math.floor(getTimeElapsed(inDate, inTime) / 60_000);
    return this.timesheets.closeTimesheet({
      id,
      hoursWorked: Math.floor(minutes / 60),
      minutesWorked: minutes % 60,
      checkOutOnDesktop: '1',
    });
  }
}
