/*
 * Shows one day's entries for the current selection and leads on to their details. Selection,
 * date, filters and clock state live in the shared `SchedulesContext`; `loadDay` wraps `read`,
 * which fetches the day for them. The select dialog feeds its choice back into that context and
 * not into this component. The status filter decides which parts of the list show.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { isAppRestricted } from '@/common/Account/rights';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { HistoryService } from '@/common/Navigation/historyService';
import { runOnce } from '@/common/Utils/runOnce';
import { sameText } from '@/common/Utils/sameText';
import { DaySchedules, type DaySchedule } from '@/domain/Schedules/daySchedules';
import { daysBetween } from '@/domain/Schedules/scheduleDays';
import { SchedulesContext } from '@/domain/Schedules/schedulesContext';
import type { ScheduleEntry } from '@/domain/Tasks/scheduleEntry';
import { DayFrame } from '../dayFrame/dayFrame';
import { loadDay } from '../dayFrame/loadDay';
import { ScheduleSelectDialog } from './scheduleSelect/scheduleSelectDialog';
import { ScheduleRow } from './scheduleRow';

/** The tickets and inspections of a day. For cleaners it is the app's first screen. */
@Component({
  selector: 'sv-schedule-list',
  templateUrl: './scheduleList.html',
  styleUrl: './scheduleList.scss',
  imports: [DayFrame, MatButton, NgTemplateOutlet, ScheduleRow],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SchedulesListController {
  protected readonly context = inject(SchedulesContext);
  private readonly daySchedules = inject(DaySchedules);
  private readonly history = inject(HistoryService);

  private readonly guard = inject(OnlineGuard);
  private readonly selectDialog = inject(ScheduleSelectDialog);

  private readonly isRestricted = isAppRestricted(this.context.user);
  protected readonly showSelectButton = !this.isRestricted && this.context.hasScheduleAccess;
  protected readonly schedule = loadDay(() => this.read());

  /**
   * Undefined when no custom filter is set, and then both the dated and the undated part show.
   * "Today" hides the undated part, "Unscheduled" the dated one.
   */
  private readonly only = computed(() => this.context.selection().customFilters?.statusSelect);
  protected readonly showsDated = computed(() => this.only() !== 'Unscheduled');
  protected readonly showsUndated = computed(() => this.only() !== 'Today');
  /**
   * Undefined means that no clock state is given. That is so while the timesheet is still
   * undefined, for somebody else's schedule, and on a day that is neither the work day nor today.
   */
  protected readonly clock = computed(() => {
    const { isOwnSelection, isWorkday, isToday, checkedIn, checkedInTimesheet } = this.context;
    const isKnown = checkedInTimesheet() !== undefined;
    if (!isKnown || !isOwnSelection() || !(isWorkday() || isToday())) return undefined;
    return checkedIn() ? 'ON' : 'OFF';
  });

  /**
   * The type is compared along with the id, so a ticket and an inspection with equal ids aren't
   * confused.
   */
  protected isCheckedInTask({ id, taskType }: ScheduleEntry): boolean {
    const timesheet = this.context.checkedInTimesheet();
    return timesheet?.taskType === taskType && sameText(timesheet.taskTypeId, id);
  }

  /**
   * In the restricted app only tickets open; otherwise all entries do.
   */
  protected canOpen({ taskType }: ScheduleEntry): boolean {
    return taskType === 'Ticket' || !this.isRestricted;
  }

  /**
   * Ends early when offline. A dialog closed without a choice leaves the selection alone.
   */
  protected readonly openScheduleSelect = runOnce(async () => {
    if (!this.guard.onlineOrNotice()) return;
    const { today, selectedDate } = this.context;
    const choice = await this.selectDialog.open({ dateDiff: daysBetween(selectedDate(), today()) });
    if (choice) this.context.select(choice.selection, choice.customerName);
  });

  protected openDetails({ id, taskType }: ScheduleEntry): void {
    // Saved before the page is left for the details.
    this.context.saveFilters();
    if (taskType === 'Ticket') void this.history.go('member.tickets.ticket.ticketInfo', { ticketId: id });
    else void this.history.go('member.inspections.detail.info', { inspectionId: id });
  }

  private async read(): Promise<DaySchedule> {
    const { selection, selectedDate, workday, isOwnSelection } = this.context;
    // The schedule is useful without the clock.
    this.context.getCheckedInTimesheet().catch(() => undefined);
    const day = await this.daySchedules.read(selection(), selectedDate());
    // Runs only after the shown day has been read, and isn't awaited, so it can't delay that day.
    if (isOwnSelection()) void this.daySchedules.readAhead(selection(), workday());
    return day;
  }
}
