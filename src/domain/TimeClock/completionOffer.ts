import { inject, Injectable } from '@angular/core';
import { LogoutService } from '@/common/Account/logoutService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ConfirmWriteDialog } from '@/common/Dialogs/confirmWrite/confirmWriteDialog';
import { ScreenSave } from '@/common/Forms/screenSave';
import { CurrentScreen } from '@/common/Navigation/currentScreen';
import type { ZoneName } from '@/common/Time/dateLibrary';
import { InspectionService } from '@/domain/Inspections/inspectionService';
import { InspectionTicketsService } from '@/domain/Inspections/inspectionTicketsService';
import { InspectStore } from '@/domain/Inspections/offline/inspectStore';
import { TotalScore } from '@/domain/Inspections/offline/totalScore';
import { UnsavedRatings } from '@/domain/Inspections/unsavedRatings';
import { ChangeStatusDialogs } from '@/domain/Tasks/changeStatus/changeStatusDialogs';
import { TicketStore } from '@/domain/Tickets/offline/ticketStore';
import { TicketStatusDialog } from '@/domain/Tickets/ticketStatusDialog';
import { hasRealTaskType } from './employeeTimesheet';
import { EmployeeTimesheetService, type ClosedTimesheet } from './employeeTimesheetService';

/** The user's time zone, and when the account's work day starts: both decide the status date. */
export interface StatusDatePrefs {
  timezonePref: ZoneName;
  workdayPref: string | undefined;
}

interface ClockedTask {
  taskType: 'Ticket' | 'Inspection';
  taskTypeId: string;
}

type Follow = (work: () => Promise<void>) => Promise<void>;

/** Asks "Mark 1001 Completed?" about a task that isn't on screen. */
@Injectable({ providedIn: 'root' })
export class CompletionOffer {
  private readonly timesheets = inject(EmployeeTimesheetService);
  private readonly tickets = inject(TicketStore);
  private readonly ticketStatus = inject(TicketStatusDialog);
  private readonly inspections = inject(InspectionService);
  private readonly unsavedRatings = inject(UnsavedRatings);
  private readonly ratings = inject(InspectStore);
  private readonly scores = inject(TotalScore);
  private readonly inspectionStatus = inject(ChangeStatusDialogs);
  private readonly inspectionTickets = inject(InspectionTicketsService);
  private readonly confirm = inject(ConfirmWriteDialog);
  private readonly saving = inject(ScreenSave);
  private readonly logout = inject(LogoutService);
  private readonly user = inject(SignedInUser);
  private readonly screen = inject(CurrentScreen);

  /** How many people are checked in on the task. Many when that can't be read: only the question depends on it. */
  async countPeople({ taskType, taskTypeId }: ClockedTask): Promise<number> {
    const [count] = await this.timesheets
      .getCheckedInUserCount({ id: taskTypeId, taskType })
      .catch(() => [Infinity]);
    return Number(count);
  }

  /** Of a task that a check-in elsewhere has ended, once nobody works on it. A failure only loses the question. */
  async afterLeaving(
    closed: ClosedTimesheet,
    prefs: StatusDatePrefs,
    userAccessId = this.user.find()?.userAccessId,
  ): Promise<void> {
    const { taskTypeId } = closed;
    if (!hasRealTaskType(closed) || !taskTypeId) return;
    const task = { taskType: closed.taskType, taskTypeId };
    try {
      // A save may wait for an answer itself, and its dialog must not lie below one that waits for the save.
      await this.saving.ended();
      const { runs } = this.saving;
      // First, as the question of an inspection stores its score, which may be out of date while somebody rates.
      if ((await this.countPeople(task)) > 0) return;
      const [ask] = await Promise.all([this.prepare(task, prefs), this.confirm.fetch()]);
      // A save since then may have completed the task, or still be under way.
      if (this.saving.runs !== runs) return await this.afterLeaving(closed, prefs, userAccessId);
      await this.logout.finished();
      if (this.screen.isSignedIn() && this.user.is(userAccessId)) await ask?.();
    } catch {
      // Nobody waits for this question.
    }
  }

  /**
   * Reads the task, and gives the question: of any ticket, and of an inspection that has been started and isn't
   * completed yet. `follow` runs what an answer leads to, for a caller that covers the screen meanwhile.
   */
  async prepare(
    task: ClockedTask,
    prefs: StatusDatePrefs,
    follow: Follow = (work) => work(),
  ): Promise<(() => Promise<void>) | undefined> {
    return task.taskType === 'Ticket'
      ? this.prepareTicket(task.taskTypeId, prefs)
      : this.prepareInspection(task.taskTypeId, prefs, follow);
  }

  private async prepareTicket(id: string, prefs: StatusDatePrefs) {
    const ticket = await this.tickets.load({ id });
    if (!ticket) return undefined;
    return async () => {
      await this.ticketStatus.open({ ...prefs, ticket, status: 'Completed', onCheckOut: true });
    };
  }

  private async prepareInspection(id: string, prefs: StatusDatePrefs, follow: Follow) {
    const inspection = await this.inspections.getInspectionToMark({ id });
    if (!inspection || !Number(inspection.isStarted)) return undefined;
    if (inspection.inspectionStatus === 'Completed') return undefined;
    // Only its own screen can save or send them, and it would take no more of them afterwards.
    if ((await this.unsavedRatings.of(inspection.id)).length) return undefined;
    if (await this.ratings.isWaiting(inspection.id)) return undefined;
    // Each save has stored it too, so the question doesn't depend on it.
    await this.scores.store(inspection.id);
    return async () => {
      const { historyEntry } = await this.inspectionStatus.openChangeStatusModal({
        ...prefs,
        type: 'Inspection',
        id: inspection.id,
        prevStatus: null,
        status: 'Completed',
        number: inspection.inspectionNumber,
        onCheckOut: true,
      });
      // No ticket follows from "No", even if the status is saved by then.
      if (historyEntry && Number(inspection.isDeficient) && Number(inspection.autoTicketCreation))
        await follow(() => this.inspectionTickets.createTicketForOther(inspection));
    };
  }
}
