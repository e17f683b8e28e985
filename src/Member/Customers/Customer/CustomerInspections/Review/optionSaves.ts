import { Injectable } from '@angular/core';

/** Saves of the review's options. The tab may be left and opened again while one is still under way. */
@Injectable({ providedIn: 'root' })
export class OptionSaves {
  private last: Promise<unknown> = Promise.resolve();

  /** One after the other, as each sends what the one before it hasn't stored. */
  add(save: () => Promise<unknown>): void {
    this.last = this.last.then(save).catch(() => undefined);
  }

  /** Ends with the last of them. */
  finished(): Promise<unknown> {
    return this.last;
  }
}
