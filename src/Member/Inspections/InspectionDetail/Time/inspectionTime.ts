/*
 * Shows the time worked on the inspection and opens a timesheet in the checked-in dialog. The list
 * receives the shared time and info resources themselves, so reloading the time in the shared
 * state is enough to renew it. Before the dialog opens, the workday of the screen's user is read,
 * since the dialog takes it along with the time zone and date preferences.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ScreenSave } from '@/common/Forms/screenSave';
import { runOnce } from '@/common/Utils/runOnce';
import { CheckedInDialog } from '@/domain/TimeClock/checkedInDialog';
import { EmployeeTimePrefsService } from '@/domain/TimeClock/employeeTimePrefsService';
import type { TaskTimesheet } from '@/domain/TimeClock/employeeTimesheetService';
import { TaskTimeList } from '@/domain/TimeClock/taskTimeList/taskTimeList';
import { isAtDesk } from '../isAtDesk';
import { fillInspectionHeader } from '../fillInspectionHeader';
import { InspectionScreenState } from '../inspectionScreenState';

/** The Time tab: who worked on the inspection, and for how long. On the desktop it also checks people out. */
@Component({
  selector: 'sv-inspection-time',
  template: `
    <sv-task-time-list
      emptyText="No time on this inspection yet"
      [time]="state.time"
      [prefs]="state.info"
      [isAtDesk]="isAtDesk"
      (opened)="openTimesheet($event)"
    />
  `,
  imports: [TaskTimeList],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InspectionTimeController {
  protected readonly state = inject(InspectionScreenState);
  protected readonly isAtDesk = isAtDesk();
  private readonly checkedIn = inject(CheckedInDialog);
  private readonly timePrefs = inject(EmployeeTimePrefsService);
  private readonly saving = inject(ScreenSave);

  protected readonly openTimesheet = runOnce(async (timesheet: TaskTimesheet) => {
    const prefs = this.state.info.value();
    // Without the info there is no time zone or date preference to give the dialog, so the tap
    // does nothing.
    if (!prefs) return;
    const { userid: userId, userAccessId } = this.state.user;
    // The second function yields null for the workday, a value that the dialog is also given.
    const workday = await this.saving.readFirst<string | null>(
      () => this.timePrefs.getWorkday({ userId, userAccessId }),
      () => null,
    );
    const { timezonePref, datePref } = prefs;
    const closed = await this.checkedIn.openCheckedInModal(timesheet, timezonePref, datePref, workday);
    // The times are read again only if the dialog reports a truthy result; otherwise the list
    // stays as it is.
    if (closed) await this.state.time.reload();
  });

  constructor() {
    fillInspectionHeader();
  }
}
