import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ConfirmWriteDialog } from '@/common/Dialogs/confirmWrite/confirmWriteDialog';
import type { SaveResult } from '@/common/Requests/saveResult';
import { TimeZoneService } from '@/common/Time/timeZoneService';
import type { WallClockDate } from '@/common/Time/wallClock';
import { msg } from '@/common/Utils/msg';
import { InspectionService } from '@/domain/Inspections/inspectionService';
import { unixSeconds } from '@/domain/Tickets/ticketHistory';
import { TicketService } from '@/domain/Tickets/ticketService';
import type { TaskStatus, TaskType } from '../task';
import { TaskKinds, type ShownEntry } from '../taskKinds';
import { StatusEffects } from './statusEffects';
import {
  entryFailureText,
  isReopened,
  statusDateOf,
  statusFailureText,
  statusQuestion,
  type NewStatus,
} from './statusRules';

export interface StatusChange<Type extends TaskType> extends NewStatus {
  type: Type;
  id: string;
  /** Null when the task isn't the one on screen. */
  prevStatus: TaskStatus | null;
  number: string;
  onCheckOut?: boolean;
}

/** How far a change has come. Without a `statusDate`, which is null for an open task, nothing was changed. */
export interface StatusChangeResult<Type extends TaskType> {
  statusDate?: WallClockDate | null;
  /** Missing when it failed and the user gave up. */
  historyEntry?: ShownEntry[Type];
}

export interface BulkStatusResult {
  /** Those that didn't have the status yet. */
  ticketIds: string[];
  statusDate: WallClockDate | null;
}

/** Questions that change one field of a task. */
@Injectable({ providedIn: 'root' })
export class ChangeStatusDialogs {
  private readonly confirm = inject(ConfirmWriteDialog);
  private readonly kinds = inject(TaskKinds);
  private readonly effects = inject(StatusEffects);
  private readonly inspections = inject(InspectionService);
  private readonly tickets = inject(TicketService);
  private readonly timeZones = inject(TimeZoneService);
  private readonly user = inject(SignedInUser);

  /** After a failure the question stays, and the next "OK" goes on with the step that failed. */
  async openChangeStatusModal<Type extends TaskType>(
    change: StatusChange<Type>,
  ): Promise<StatusChangeResult<Type>> {
    const { type, id, prevStatus, status } = change;
    const kind = this.kinds.of(type);
    const done: StatusChangeResult<Type> = {};
    const isChanged = () => done.statusDate !== undefined;
    /** Of a try whose ending was unclear. */
    let tried: WallClockDate | null | undefined;
    const write = async (): Promise<SaveResult> => {
      if (!isChanged()) {
        const statusDate = this.statusDate(change);
        const saved = await kind.saveStatus(id, status, statusDate.stored);
        if (saved.outcome === 'failed') {
          if (saved.failure.isUnclear) tried = statusDate.shown;
          return saved;
        }
        done.statusDate = statusDate.shown;
        if (saved.outcome === 'saved') {
          if (isReopened(prevStatus, status)) this.effects.afterReopening(type, id);
          if (kind.hasChecklists && status !== 'Open') void this.effects.closeChecklists(id);
        }
      }
      done.historyEntry = await kind.addStatusEntry(id, status);
      return done.historyEntry.localHistoryId ? { outcome: 'queued' } : { outcome: 'saved', data: done };
    };
    const dialog = this.confirm.open(`markCompleteModal task${id}`, {
      ...statusQuestion(change),
      write,
      failureText: () => (isChanged() ? entryFailureText : statusFailureText),
    });
    await dialog.result.catch((dismissed: unknown) => {
      // The opener has to hear of a status that is saved already.
      if (!isChanged()) throw dismissed;
    });
    // The server may have taken it before "Cancel". The history has to tell, but nothing else follows.
    if (!isChanged() && tried !== undefined && (await kind.readStatus(id).catch(() => null)) === status) {
      done.statusDate = tried;
      await kind.addStatusEntry(id, status).catch(() => undefined);
    }
    return done;
  }

  /** False on "Cancel" and after a failure. The server writes the tickets' history entries itself. */
  async openChangeStatusBulkModal(
    change: NewStatus & { items: { id: string; status: TaskStatus }[] },
  ): Promise<BulkStatusResult | false> {
    const { items, status } = change;
    const ticketIds = items.filter((item) => item.status !== status).map(({ id }) => id);
    let result: BulkStatusResult | false = false;
    const dialog = this.confirm.open('changeStatusBulkModal', {
      message: msg`Mark ${items.length} ${status}?`,
      write: async () => {
        if (!ticketIds.length) return { outcome: 'saved', data: null };
        const { shown, stored: statusDate } = this.statusDate(change);
        result = { ticketIds, statusDate: shown };
        const { userAccessId } = this.user;
        return this.tickets.updateStatusInBulk({
          ticketIds,
          status,
          statusDate,
          userAccessId,
          date: unixSeconds(new Date()),
        });
      },
      failureText: statusFailureText,
      closesOnFailure: true,
    });
    return (await dialog.result) && result;
  }

  /** False on "Cancel" and after a failure. */
  openChangeInternalModal(id: string, isInternal: 0 | 1): Promise<boolean> {
    return this.confirm.open('changeInternalModal', {
      message: isInternal ? 'Mark Internal?' : 'Mark Standard?',
      write: () => this.inspections.save(id, { id, isInternal }),
      closesOnFailure: true,
    }).result;
  }

  private statusDate({ status, timezonePref, workdayPref }: NewStatus) {
    return statusDateOf(status, this.timeZones.getTodayTZWorkdayMoment(timezonePref, workdayPref));
  }
}
