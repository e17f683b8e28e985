import { Injectable, signal } from '@angular/core';

/** The second of two quick taps was meant for the first. */
const settling = 500;

/** Whether the main menu stands open. It outlives the member frame, which a move from the menu builds anew. */
@Injectable({ providedIn: 'root' })
export class DrawerState {
  private readonly opened = signal(false);
  private changedAt = -settling;

  readonly isOpen = this.opened.asReadonly();

  toggleNavMenu(): void {
    if (performance.now() - this.changedAt < settling) return;
    this.changedAt = performance.now();
    this.opened.update((open) => !open);
  }

  close(): void {
    this.opened.set(false);
  }
}
