import { Injectable } from '@angular/core';

/** The lists that every screen needs offline, whatever was opened before the signal was lost. */
@Injectable({ providedIn: 'root' })
export class OfflineReads {
  async refill(): Promise<void> {
    await Promise.allSettled([]);
  }
}
