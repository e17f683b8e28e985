import { DestroyRef, inject, Injectable } from '@angular/core';
import { DialogDismissed } from '@/common/Dialogs/dialogHandle';
import { changedFields } from '@/common/Forms/changedFields';
import { runOnce } from '@/common/Utils/runOnce';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { EditScheduleDialog } from '@/domain/Tasks/editSchedule/editScheduleDialog';
import type { SavedSchedule } from '@/domain/Tasks/task';
import type { TicketStatus } from '@/domain/Tickets/ticket';
import { TicketStatusDialog, type TicketStatusChange } from '@/domain/Tickets/ticketStatusDialog';
import { EmployeeTimePrefsService } from '@/domain/TimeClock/employeeTimePrefsService';
import { StatusGuard } from '@/domain/TimeClock/statusGuard';
import { TicketScreenState } from '../Ticket/ticketScreenState';
import { TicketTimeline } from '../Ticket/ticketTimeline';

/** Changes the status and the schedule of the ticket on show, and tells its other tabs. */
@Injectable()
export class TicketChanges {
  private readonly state = inject(TicketScreenState);
  private readonly timeline = inject(TicketTimeline);
  private readonly statusDialog = inject(TicketStatusDialog);
  private readonly scheduleDialog = inject(EditScheduleDialog);
  private readonly timePrefs = inject(EmployeeTimePrefsService);
  private readonly statusGuard = inject(StatusGuard);
  private readonly ends = inject(DestroyRef);

  /** When the account's work day starts. Null when unknown: days then begin at midnight. */
  readonly workdayPref = new PageLoad(() => {
    const { userid: userId, userAccessId } = this.state.user;
    return this.timePrefs.getWorkday({ userId, userAccessId }).catch(() => null);
  });

  readonly confirmStatusChange = runOnce(async (status: TicketStatus) => {
    if (this.prefs() && (await this.statusGuard.isNobodyCheckedIn(this.state.time)))
      await this.changeStatus({ status });
  });

  readonly editScheduleModal = runOnce(async () => {
    const prefs = this.prefs();
    if (!prefs) return;
    const { id, localId } = this.state.ticket();
    // A change of status saves the whole record, which must not bring the old schedule back.
    const show = (schedule: SavedSchedule) =>
      this.state.ticket.update((ticket) => ({ ...ticket, ...schedule, selectedScheduledDate: null }));
    const task = { type: 'Ticket', id, localId } as const;
    const saved = await this.scheduleDialog.openEditScheduleModal({ ...task, ...prefs, onRead: show }).result;
    if (saved) show(saved.stored);
  });

  /** Asks the last one who checks out. */
  offerCompletion(): Promise<void> {
    return this.changeStatus({ status: 'Completed', onCheckOut: true });
  }

  private async changeStatus(change: Pick<TicketStatusChange, 'status' | 'onCheckOut'>): Promise<void> {
    const prefs = this.prefs();
    if (!prefs) return;
    // It would be taken for a question about what is on screen by now.
    if (this.ends.destroyed) throw new DialogDismissed();
    const before = this.state.ticket();
    const { ticket, entry } = await this.statusDialog.open({ ticket: before, ...change, ...prefs });
    // A sync may have uploaded the ticket meanwhile, which has a number since.
    if (ticket) this.state.ticket.update((now) => ({ ...now, ...changedFields(ticket, before) }));
    if (entry) this.timeline.addEntry(entry);
  }

  private prefs() {
    const prefs = this.state.info.value();
    const workdayPref = this.workdayPref.value() ?? undefined;
    return prefs && { datePref: prefs.datePref, timezonePref: prefs.timezonePref, workdayPref };
  }
}
