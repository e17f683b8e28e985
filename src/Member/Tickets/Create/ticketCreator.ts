import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ErrorService } from '@/common/Dialogs/errorService';
import { ScreenSave } from '@/common/Forms/screenSave';
import { HistoryService } from '@/common/Navigation/historyService';
import { dataOrThrow, type SaveResult } from '@/common/Requests/saveResult';
import { IntervalService } from '@/domain/Alerts/intervalService';
import { ScheduleService } from '@/domain/Tasks/scheduleService';
import { TicketHistoryStore } from '@/domain/Tickets/offline/ticketHistoryStore';
import { TicketStore } from '@/domain/Tickets/offline/ticketStore';
import type { ShownTicket } from '@/domain/Tickets/ticket';
import { createdEntry, newTicket, problemWith, type TicketForm, type Unreadable } from './ticketForm';

/** What "Create" does: checks the form, saves the ticket and opens it in place of this screen. */
@Injectable()
export class TicketCreator {
  private readonly saving = inject(ScreenSave);
  private readonly tickets = inject(TicketStore);
  private readonly entries = inject(TicketHistoryStore);
  private readonly errors = inject(ErrorService);
  private readonly polls = inject(IntervalService);
  private readonly schedules = inject(ScheduleService);
  private readonly history = inject(HistoryService);
  private readonly given = { userId: inject(SignedInUser).userId, dateCreated: new Date().toISOString() };

  /** Kept when its history entry fails or its screen doesn't open, so that the next tap makes no second ticket. */
  private made?: { ticket: ShownTicket; from: string };
  /** Of its history entry, once that is stored. */
  private entryResult?: SaveResult;
  /** What the server may have although it failed. It is repeated as it was, even if the form has changed since. */
  private readonly unconfirmed: { ticket?: ShownTicket; entry?: ReturnType<typeof createdEntry> } = {};

  create(form: TicketForm, unreadable: Unreadable, zone: string): Promise<void> {
    return this.saving.run({
      busyText: 'Processing',
      failureText: 'The ticket could not be created. Please try again.',
      check: async () => {
        const problem = problemWith(form, unreadable);
        if (problem) await this.errors.openErrorModal(problem);
        return !problem;
      },
      write: () => {
        const ticket = newTicket(form, { ...this.given, ...this.schedules.storeSchedule(form, zone) });
        return this.polls.pauseDuring(() => this.write(ticket));
      },
      leave: () => {
        const ticketData = this.made?.ticket;
        const params = { ticketId: ticketData?.id, ticketData, isNew: true };
        return this.history.goToNoHistory('member.tickets.ticket.ticketInfo', params);
      },
    });
  }

  private async write(typed: ShownTicket): Promise<SaveResult> {
    const from = JSON.stringify(typed);
    this.made ??= await this.store((this.unconfirmed.ticket ??= typed));
    if (this.made.from !== from) this.made = { ticket: await this.change(this.made.ticket, typed), from };
    const { ticket } = this.made;
    // On the phone its entry was stored with it.
    if (!ticket.id) return { outcome: 'queued' };
    const entry = (this.unconfirmed.entry ??= createdEntry(ticket));
    const result = this.entryResult ?? (await this.entries.add(ticket, entry));
    if (result.outcome !== 'failed') this.entryResult = result;
    return result.outcome === 'saved' && ticket.localId ? { outcome: 'queued' } : result;
  }

  private async store(typed: ShownTicket): Promise<{ ticket: ShownTicket; from: string }> {
    const result = await this.tickets.create(typed, [createdEntry(typed)]);
    if (result.outcome === 'failed' && result.failure.isFinal) this.unconfirmed.ticket = undefined;
    return { ticket: dataOrThrow(result), from: JSON.stringify(typed) };
  }

  /** The form was changed after a failure. Without a language, the instructions are translated anew. */
  private async change(ticket: ShownTicket, typed: ShownTicket): Promise<ShownTicket> {
    const changes = { ...typed, ticketNumber: ticket.ticketNumber, descriptionLang: null };
    return dataOrThrow(await this.tickets.save(ticket, changes));
  }
}
