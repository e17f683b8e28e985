import { Injectable } from '@angular/core';
import { changeKindOf } from '@/common/Requests/changeKind';
import type { ServerCall } from '@/common/Requests/serverClient';
import { recordsOf } from '@/common/Requests/subject';

/** Changes of one record go out one at a time, so that an older one can't land after a newer. */
@Injectable({ providedIn: 'root' })
export class RecordTurns {
  private readonly last = new Map<string, Promise<unknown>>();
  /** How many have ended, those of creates included. What was read of the queue is up to date until the next one. */
  ended = 0;

  /** Runs `work` when all earlier work for its records has ended. Creates never wait. */
  take<T>(write: ServerCall, work: () => Promise<T>): Promise<T> {
    const turns = turnsOf(write);
    const earlier = turns.flatMap((turn) => this.last.get(turn) ?? []);
    const own = turns.length ? Promise.allSettled(earlier).then(work) : work();
    for (const turn of turns) this.last.set(turn, own);
    return own.finally(() => {
      this.ended++;
      for (const turn of turns) if (this.last.get(turn) === own) this.last.delete(turn);
    });
  }
}

/**
 * The records that a write changes. One that names none, as when it adds a row, takes the turn of its URL: rows that one
 * screen adds at once arrive in their order.
 */
function turnsOf(write: ServerCall): string[] {
  if (changeKindOf(write) === 'create') return [];
  const records = recordsOf(write);
  // A body that is made whole also holds other rows of its list, as they were stored right before it is sent.
  return write.rest || !records.length ? [...records, write.url] : records;
}
