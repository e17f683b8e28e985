import { computed, DestroyRef, inject, Injectable } from '@angular/core';
import { DialogDismissed } from '@/common/Dialogs/dialogHandle';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { ScreenSave } from '@/common/Forms/screenSave';
import { runOnce } from '@/common/Utils/runOnce';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import type { ShownInspection } from '@/domain/Inspections/inspection';
import { InspectionTicketRequests } from '@/domain/Inspections/offline/inspectionTicketRequests';
import {
  ChangeStatusDialogs,
  type StatusChangeResult,
} from '@/domain/Tasks/changeStatus/changeStatusDialogs';
import { statusDateOf } from '@/domain/Tasks/changeStatus/statusRules';
import type { DatePrefs } from '@/domain/Tasks/datePrefs';
import { EditScheduleDialog } from '@/domain/Tasks/editSchedule/editScheduleDialog';
import type { SavedSchedule, TaskStatus } from '@/domain/Tasks/task';
import type { StatusDatePrefs } from '@/domain/TimeClock/completionOffer';
import { EmployeeTimePrefsService } from '@/domain/TimeClock/employeeTimePrefsService';
import { StatusGuard } from '@/domain/TimeClock/statusGuard';
import { ChangedKeys } from '../changedKeys';
import { InspectionRating, ratingFailureText } from '../inspectionRating';
import { InspectionScreenState } from '../inspectionScreenState';
import { InspectionTicket } from './inspectionTicket';

/** How dates are shown, and what decides on which day the inspection's status falls. */
export type InspectionPrefs = DatePrefs & StatusDatePrefs;

/** Changes the status, type and schedule of the inspection on show, and tells its other tabs. */
@Injectable()
export class InspectionChanges {
  private readonly state = inject(InspectionScreenState);
  private readonly changed = inject(ChangedKeys);
  private readonly rating = inject(InspectionRating);
  private readonly ticket = inject(InspectionTicket);
  private readonly dialogs = inject(ChangeStatusDialogs);
  private readonly scheduleDialog = inject(EditScheduleDialog);
  private readonly statusGuard = inject(StatusGuard);
  private readonly requests = inject(InspectionTicketRequests);
  private readonly timePrefs = inject(EmployeeTimePrefsService);
  private readonly online = inject(OnlineGuard);
  private readonly modals = inject(ModalService);
  private readonly saving = inject(ScreenSave);
  private readonly ends = inject(DestroyRef);

  /** When the account's work day starts. Null when unknown: days then begin at midnight. */
  readonly workdayPref = new PageLoad(() => {
    const { userid: userId, userAccessId } = this.state.user;
    return this.timePrefs.getWorkday({ userId, userAccessId }).catch(() => null);
  });

  /** Undefined until all are known. */
  readonly prefs = computed((): InspectionPrefs | undefined => {
    const prefs = this.state.info.value();
    const workday = this.workdayPref.value();
    if (!prefs || workday === undefined) return undefined;
    const { datePref, timezonePref } = prefs;
    return { datePref, timezonePref, workdayPref: workday ?? undefined };
  });

  readonly confirmStatusChange = runOnce(async (status: TaskStatus) => {
    if (!this.prefs() || !this.online.onlineOrNotice()) return;
    if (!(await this.statusGuard.isNobodyCheckedIn(this.state.time))) return;
    if (status === 'Completed') {
      // They also decide on a ticket.
      if (!(await this.statusGuard.isKnown(this.state.areas))) return;
      if (!this.hasInspects()) return this.modals.openConfirmModal('N/A: no inspects');
    }
    await this.changeStatus(status);
  });

  readonly confirmInternalChange = runOnce(async (isInternal: 0 | 1) => {
    const isDone = await this.dialogs.openChangeInternalModal(this.state.inspection().id, isInternal);
    if (!isDone) return;
    this.change({ isInternal });
    this.changed.add(['isInternal']);
  });

  readonly editScheduleModal = runOnce(async () => {
    const prefs = this.prefs();
    if (!prefs || !this.online.onlineOrNotice()) return;
    const { id } = this.state.inspection();
    const show = (schedule: SavedSchedule) => this.change(schedule);
    const task = { type: 'Inspection', id } as const;
    const saved = await this.scheduleDialog.openEditScheduleModal({ ...task, ...prefs, onRead: show }).result;
    if (saved) show(saved.stored);
  });

  /** Asks the last one who checks out. */
  async offerCompletion(): Promise<void> {
    if (this.state.inspection().inspectionStatus === 'Completed') return;
    if (!(await this.statusGuard.isKnown(this.state.areas))) return;
    if (this.hasInspects()) await this.changeStatus('Completed', true);
  }

  private async changeStatus(status: TaskStatus, onCheckOut = false): Promise<void> {
    // It would be taken for a question about what is on screen by now.
    if (this.ends.destroyed) throw new DialogDismissed();
    const prefs = this.prefs();
    if (!prefs || (status === 'Completed' && !(await this.settleRatings()))) return;
    const { id, inspectionNumber: number, inspectionStatus: prevStatus } = this.state.inspection();
    const change = { type: 'Inspection', id, number, prevStatus, status, onCheckOut, ...prefs } as const;
    const result = await this.dialogs.openChangeStatusModal(change);
    const follow = () => this.follow(status, result);
    // Else the next question of a check-out would come over what the user has begun by then.
    await (onCheckOut ? this.saving.readFirst(follow) : follow());
  }

  private async follow(
    status: TaskStatus,
    { statusDate, historyEntry }: StatusChangeResult<'Inspection'>,
  ): Promise<void> {
    if (statusDate === undefined) return this.showStoredStatus();
    this.change({
      inspectionStatus: status,
      statusDate: statusDate && statusDateOf(status, statusDate).stored,
    });
    void this.state.entries.reload();
    if (status !== 'Completed') return;
    // What nobody has looked at isn't part of the result.
    this.state.areas.value.update((areas) => areas?.filter(({ inspects }) => inspects.length));
    // What was found wanting may need a ticket, but none follows from "Cancel".
    if (historyEntry && this.ticket.isDeficient() && Number(this.state.inspection().autoTicketCreation))
      await this.ticket.create({ byUser: false });
  }

  /** After "Cancel": a colleague may have changed it, or a try whose reply was lost. */
  private async showStoredStatus(): Promise<void> {
    const { id, inspectionStatus: shown } = this.state.inspection();
    const stored = await this.requests.loadInspection(id).catch(() => null);
    if (!stored || stored.inspectionStatus === shown) return;
    // Not its ticket: that would pass for one of an earlier completion.
    this.change({ inspectionStatus: stored.inspectionStatus, statusDate: stored.statusDate });
    void this.state.entries.reload();
  }

  /** They decide on the score and on a ticket, and a completed inspection takes no more of them. */
  private async settleRatings(): Promise<boolean> {
    let isSaved = false;
    await this.saving.run({
      write: () => this.rating.saveAll(),
      leave: () => (isSaved = true),
      failureText: ratingFailureText,
    });
    return isSaved && this.state.sendRatings('Complete the inspection without them?');
  }

  private hasInspects(): boolean {
    return !!this.state.areas.value()?.some(({ inspects }) => inspects.length);
  }

  private change(fields: Partial<ShownInspection>): void {
    this.state.inspection.update((inspection) => ({ ...inspection, ...fields }));
  }
}
