import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import { AppEvents } from '@/common/Utils/appEvents';
import { LOADED_TICKET, TicketLoader } from './ticketLoader';

/** The ticket on show. When a sync has uploaded it, the screen goes on with the server's id and number. */
@Injectable()
export class OpenTicket {
  private readonly loader = inject(TicketLoader);
  private readonly listeners: ((change: { hasLeftPhone: boolean }) => unknown)[] = [];

  readonly ticket = signal(inject(LOADED_TICKET));

  constructor() {
    for (const event of ['syncComplete', 'quietSyncComplete'] as const) {
      inject(AppEvents).on(event, () => void this.catchUp(), inject(DestroyRef));
    }
  }

  /** For whatever was read by the ticket's ids, or has rows of its own on the phone. */
  afterSync(listener: (change: { hasLeftPhone: boolean }) => unknown): void {
    this.listeners.push(listener);
  }

  private async catchUp(): Promise<void> {
    const shown = this.ticket();
    const found = shown.localId ? await this.loader.find(shown).catch(() => null) : null;
    // A change that the user made meanwhile is newer than what was read.
    const hasLeftPhone = !!found && !found.localId && this.ticket() === shown;
    if (hasLeftPhone) this.ticket.set(found);
    for (const listener of this.listeners) listener({ hasLeftPhone });
  }
}
