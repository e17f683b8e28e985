import { inject, Injectable } from '@angular/core';
import { ConfirmWriteDialog } from '@/common/Dialogs/confirmWrite/confirmWriteDialog';
import { toFailure } from '@/common/Requests/requestFailure';
import { dataOrThrow, type SaveResult } from '@/common/Requests/saveResult';
import { TimeZoneService } from '@/common/Time/timeZoneService';
import { StatusEffects } from '@/domain/Tasks/changeStatus/statusEffects';
import {
  entryFailureText,
  isReopened,
  statusDateOf,
  statusFailureText,
  statusQuestion,
  type NewStatus,
} from '@/domain/Tasks/changeStatus/statusRules';
import { TicketHistoryStore } from './offline/ticketHistoryStore';
import { TicketStore } from './offline/ticketStore';
import type { ShownTicket } from './ticket';
import { getType, type ShownTicketHistory } from './ticketHistory';

export interface TicketStatusChange extends NewStatus {
  ticket: ShownTicket;
  onCheckOut?: boolean;
}

/** How far a change has come. Without `ticket` nothing was changed. */
export interface ChangedTicket {
  ticket?: ShownTicket;
  /** Missing when it failed and the user gave up. */
  entry?: ShownTicketHistory;
}

/** Asks, and then changes a ticket's status, with or without a signal. */
@Injectable({ providedIn: 'root' })
export class TicketStatusDialog {
  private readonly confirm = inject(ConfirmWriteDialog);
  private readonly tickets = inject(TicketStore);
  private readonly history = inject(TicketHistoryStore);
  private readonly effects = inject(StatusEffects);
  private readonly timeZones = inject(TimeZoneService);

  /** After a failure the question stays, and the next "OK" goes on with the step that failed. */
  async open(change: TicketStatusChange): Promise<ChangedTicket> {
    const { status } = change;
    const done: ChangedTicket = {};
    let closesChecklists = status !== 'Open';
    let isUnclear = false;
    const write = async (): Promise<SaveResult> => {
      const ticket = (done.ticket ??= await this.saveTicket(change).catch((error: unknown) => {
        isUnclear ||= toFailure(error).isUnclear;
        throw error;
      }));
      if (closesChecklists && ticket.id && !ticket.localId) {
        const result = await this.effects.closeChecklists(ticket.id);
        if (result.outcome === 'failed') return result;
        closesChecklists = false;
      }
      done.entry = dataOrThrow(
        await this.history.add(ticket, { type: getType(status), scheduledDate: null }),
      );
      return done.entry.localHistoryId ? { outcome: 'queued' } : { outcome: 'saved', data: done };
    };
    const dialog = this.confirm.open(`statusModalDialog markCompleteModal task${change.ticket.id}`, {
      ...statusQuestion({ ...change, number: change.ticket.ticketNumber }),
      write,
      failureText: () => (done.ticket ? entryFailureText : statusFailureText),
    });
    await dialog.result.catch((dismissed: unknown) => {
      // The opener has to hear of a status that is saved already.
      if (!done.ticket) throw dismissed;
    });
    if (!done.ticket && isUnclear) {
      // The server may have taken it before "Cancel". Then the steps after it are still due.
      done.ticket = await this.findTaken(change);
      if (done.ticket) await write().catch(() => undefined);
    }
    return done;
  }

  private async findTaken({ ticket, status }: TicketStatusChange): Promise<ShownTicket | undefined> {
    const stored = await this.tickets.load(ticket).catch(() => null);
    return stored?.status === status ? { ...ticket, status, statusDate: stored.statusDate } : undefined;
  }

  private async saveTicket({
    ticket,
    status,
    timezonePref,
    workdayPref,
  }: TicketStatusChange): Promise<ShownTicket> {
    const { stored } = statusDateOf(
      status,
      this.timeZones.getTodayTZWorkdayMoment(timezonePref, workdayPref),
    );
    const saved = dataOrThrow(await this.tickets.save(ticket, { status, statusDate: stored }));
    if (saved.id && isReopened(ticket.status, status)) this.effects.afterReopening('Ticket', saved.id);
    return saved;
  }
}
