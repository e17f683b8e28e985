import { inject } from '@angular/core';
import { toFailure } from '@/common/Requests/requestFailure';
import { AppEvents } from '@/common/Utils/appEvents';
import { limitConcurrency } from '@/common/Utils/limitConcurrency';

const recordsAtOnce = 3;

/** The server's records that a sync has changed, until they are read again for the cache. A field of a service. */
export class TouchedRecords {
  private readonly ids = new Set<string>();

  constructor() {
    inject(AppEvents).on('loggedOut', () => this.ids.clear());
  }

  add(id: string): void {
    this.ids.add(id);
  }

  /** Fails when a read does; that record and those not yet read wait for the next sync. */
  async readAgain(read: (id: string) => Promise<unknown>): Promise<void> {
    const inTurn = limitConcurrency(recordsAtOnce);
    const failures: unknown[] = [];
    const readOne = async (id: string) => {
      // Without a server, each further record would wait out its own time limit.
      if (failures.length || !this.ids.has(id)) return;
      try {
        await read(id);
      } catch (error) {
        // A refusal would come again at every sync, and keep each from refilling the cache.
        if (!toFailure(error).isFinal) return void failures.push(error);
      }
      this.ids.delete(id);
    };
    await Promise.all([...this.ids].map((id) => inTurn(() => readOne(id))));
    if (failures.length) throw failures[0];
  }
}
