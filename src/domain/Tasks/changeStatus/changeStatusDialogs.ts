import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ConfirmWriteDialog } from '@/common/Dialogs/confirmWrite/confirmWriteDialog';
import { TimeZoneService } from '@/common/Time/timeZoneService';
import type { WallClockDate } from '@/common/Time/wallClock';
import { msg } from '@/common/Utils/msg';
import { InspectionService } from '@/domain/Inspections/inspectionService';
import { unixSeconds } from '@/domain/Tickets/ticketHistory';
import { TicketService } from '@/domain/Tickets/ticketService';
import type { TaskStatus, TaskType } from '../task';
import { TaskKinds, type ShownEntry } from '../taskKinds';
import { StatusEffects } from './statusEffects';
import { isReopened, statusDateOf, statusFailureText, statusQuestion, type NewStatus } from './statusRules';

export interface StatusChange<Type extends TaskType> extends NewStatus {
  type: Type;
  id: string;
  /** Null when the task isn't the one on screen. */
  prevStatus: TaskStatus | null;
  number: string;
  onCheckOut?: boolean;
}

export interface StatusChangeResult<Type extends TaskType> {
  historyEntry: ShownEntry[Type];
  statusDate: WallClockDate | null;
}

export interface BulkStatusResult {
  /** Those that didn't have the status yet. */
  ticketIds: string[];
  statusDate: WallClockDate | null;
}

/** Questions that change one field of a task. Each gives false on "Cancel" and after a failure. */
@Injectable({ providedIn: 'root' })
export class ChangeStatusDialogs {
  private readonly confirm = inject(ConfirmWriteDialog);
  private readonly kinds = inject(TaskKinds);
  private readonly effects = inject(StatusEffects);
  private readonly inspections = inject(InspectionService);
  private readonly tickets = inject(TicketService);
  private readonly timeZones = inject(TimeZoneService);
  private readonly user = inject(SignedInUser);

  /** On false, read the status again: it may have been saved, and only its history entry failed. */
  async openChangeStatusModal<Type extends TaskType>(
    change: StatusChange<Type>,
  ): Promise<StatusChangeResult<Type> | false> {
    const { type, id, prevStatus, status } = change;
    const kind = this.kinds.of(type);
    let result!: StatusChangeResult<Type>;
    const write = async () => {
      const statusDate = this.statusDate(change);
      const saved = await kind.saveStatus(id, status, statusDate.stored);
      if (saved.outcome === 'failed') return saved;
      if (saved.outcome === 'saved') {
        if (isReopened(prevStatus, status)) this.effects.afterReopening(type, id);
        if (kind.hasChecklists && status !== 'Open') void this.effects.closeChecklists(id);
      }
      result = { historyEntry: await kind.addStatusEntry(id, status), statusDate: statusDate.shown };
      return saved;
    };
    const dialog = this.confirm.open('markCompleteModal', {
      ...statusQuestion(change),
      write,
      closesOnFailure: true,
    });
    return (await dialog.result) && result;
  }

  /** The server writes the tickets' history entries itself. */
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
