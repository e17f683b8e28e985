import { Injectable, signal } from '@angular/core';

const settlingTime = 500;

/** Whether the main menu stands open. It outlives the member frame, which a move from the menu builds anew. */
@Injectable({ providedIn: 'root' })
export class DrawerState {
  private readonly opened = signal(false);
  private readonly settling = signal(false);
  private timer?: ReturnType<typeof setTimeout>;

  readonly isOpen = this.opened.asReadonly();
  /** Just opened. The second of two quick taps would land on the entry that has come to lie under the finger. */
  readonly isSettling = this.settling.asReadonly();

  open(): void {
    this.opened.set(true);
    this.settling.set(true);
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.settling.set(false), settlingTime);
  }

  close(): void {
    this.opened.set(false);
  }
}
