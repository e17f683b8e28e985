/*
 * Shows a timesheet passed in through the route's parameters, and lets its owner or a user with
 * full timekeeping access save changes. Most texts are worked out once at construction, since the
 * row doesn't change; only `days` is computed, because it needs a preference from the context.
 * Edits collect in `draft`, which serves both the check for unsaved changes and the "Save" menu.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { UIRouterGlobals, type StateParams } from '@uirouter/angular';
import type { DateOrder } from '@/common/Account/Preferences/dateOrder';
import { RecordDraft } from '@/common/Forms/recordDraft';
import { ScreenSave } from '@/common/Forms/screenSave';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { formatDate } from '@/common/Time/dateLibrary';
import { CheckChanges } from '@/common/Widgets/checkChanges/checkChanges';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { Field } from '@/common/Widgets/field/field';
import { Icon } from '@/common/Widgets/icon/icon';
import { SchedulesContext } from '@/domain/Schedules/schedulesContext';
import { workedTime } from '@/domain/Schedules/workedTime';
import { hasRealTaskType, stampText, type TimesheetListRow } from '@/domain/TimeClock/employeeTimesheet';
import { EmployeeTimesheetService } from '@/domain/TimeClock/employeeTimesheetService';
import { timesheetDays } from '@/domain/TimeClock/timesheetDays';

/**
 * The row itself is passed and not just its id, so nothing has to be read before the page can
 * show.
 */
interface Params {
  timesheetData: TimesheetListRow;
  datePref: DateOrder;
  timezonePref: string;
}

/** A closed timesheet, whose notes can be changed. */
@Component({
  selector: 'sv-timesheet-detail',
  templateUrl: './timesheetDetail.html',
  styleUrl: './timesheetDetail.scss',
  imports: [CheckChanges, Field, FormsModule, Icon, NgTemplateOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TimesheetsDetailController {
  private readonly context = inject(SchedulesContext);
  private readonly service = inject(EmployeeTimesheetService);
  private readonly saving = inject(ScreenSave);
  private readonly history = inject(HistoryService);

  private readonly params = inject(UIRouterGlobals).params as StateParams & Params;
  protected readonly timesheet = this.params.timesheetData;
  protected readonly draft = new RecordDraft(this.timesheet);
  /**
   * The right is compared as text with "1"; a number 1 wouldn't pass.
   */
  protected readonly mayEdit =
    this.timesheet.employeeId === this.context.user.employeeId ||
    this.context.user.access_timekeeping_full === '1';

  protected readonly hasTask = hasRealTaskType(this.timesheet);
  /**
   * Without a real task there is no task name to show, so the type serves as the title.
   */
  protected readonly title = this.hasTask ? this.timesheet.taskName : this.timesheet.taskType;
  protected readonly checkIn = stampText(
    this.timesheet.inDate,
    this.timesheet.inTime,
    this.params.timezonePref,
  );
  protected readonly checkOut = stampText(
    this.timesheet.outDate,
    this.timesheet.outTime,
    this.params.timezonePref,
  );
  /**
   * `||` replaces an empty text as well, so a timesheet without worked time still shows a total.
   */
  protected readonly total = workedTime(this.timesheet.hoursWorked, this.timesheet.minutesWorked) || '0 min';

  /**
   * Computed again when `workdayPref` changes, which can be after the page is first shown.
   */
  protected readonly days = computed(() => {
    const { realDay, workday } = timesheetDays(
      this.timesheet,
      this.params.timezonePref,
      this.context.workdayPref(),
    );
    // Only "MM/DD/YYYY" puts the month first, as in "Mar 5"; the other orders give "5 Mar".
    const pattern = this.params.datePref === 'MM/DD/YYYY' ? 'MMM D, YYYY' : 'D MMM, YYYY';
    // A missing work day is passed on unformatted, so that the template can leave it out.
    return { realDay: formatDate(realDay, pattern), workday: workday && formatDate(workday, pattern) };
  });

  constructor() {
    // Without them no work day is shown.
    this.context.whenReady().catch(() => undefined);
    // Passed as a function, so the draft is compared when asked and not once at construction.
    inject(CheckChangesService).follow(() => this.draft.isChanged());
    // A user who may not edit gets an empty `menuOption`, and with it no "Save" to click.
    inject(MemberFrame).fill({
      navigationDisplay: { displayBack: true },
      headerContent: { template: 'Timesheet' },
      menuOption: this.mayEdit ? { innerText: 'Save', click: () => this.save() } : {},
    });
  }

  /**
   * Whatever isn't a ticket is opened as an inspection, so this suits only timesheets with a real
   * task, as `hasTask` tells.
   */
  protected goToDetails(): void {
    const { taskType, taskTypeId } = this.timesheet;
    if (taskType === 'Ticket')
      void this.history.go('member.tickets.ticket.ticketInfo', { ticketId: taskTypeId });
    else void this.history.go('member.inspections.detail.info', { inspectionId: taskTypeId });
  }

  /**
   * The draft supplies the changes and the service writes them under the timesheet's id.
   * `ScreenSave` is given the writing and the way back as two separate steps.
   */
  private save(): Promise<void> {
    const { id } = this.timesheet;
    return this.saving.run({
      write: () => this.draft.save((changes) => this.service.save(id, changes)),
      leave: () => this.history.goBack(),
    });
  }
}
