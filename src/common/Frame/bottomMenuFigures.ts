import { inject, Injectable, signal } from '@angular/core';
import { AppEvents } from '@/common/Utils/appEvents';
import type { Flag } from '@/wiring/sessionUser';

/**
 * What the polls last said about the signed-in user. Kept outside the member frame, which is built anew at most
 * moves from the drawer, so that the bottom bar doesn't flicker while the next answer is on its way.
 */
@Injectable({ providedIn: 'root' })
export class BottomMenuFigures {
  /** Unread alerts. */
  readonly alertCount = signal(0);
  readonly contactSupervisor = signal<Flag>('0');

  constructor() {
    const events = inject(AppEvents);
    events.on('alertCountUpdated', (count) => this.alertCount.set(parseInt(String(count), 10) || 0));
    events.on('contactSupervisorUpdated', (rows) => this.takeContact(rows));
    events.on('loggedOut', () => {
      this.alertCount.set(0);
      this.contactSupervisor.set('0');
    });
  }

  /** An answer without rows says nothing. */
  private takeContact(rows: unknown): void {
    const [first] = Array.isArray(rows) ? (rows as { contactSupervisor?: unknown }[]) : [];
    if (first) this.contactSupervisor.set(String(first.contactSupervisor) === '1' ? '1' : '0');
  }
}
