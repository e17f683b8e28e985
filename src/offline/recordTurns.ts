import { Injectable } from '@angular/core';
import { changeKindOf } from '@/common/Requests/changeKind';

/** Changes of one record, or of one action, go out one at a time, so that an older one can't land after a newer. */
@Injectable({ providedIn: 'root' })
export class RecordTurns {
  private readonly last = new Map<string, Promise<unknown>>();
  /** How many have ended, those of creates included. What was read of the queue is up to date until the next one. */
  ended = 0;

  /** Runs `work` when all earlier work for that URL has ended. Creates never wait. */
  take<T>(change: { method: string; url: string }, work: () => Promise<T>): Promise<T> {
    if (changeKindOf(change) === 'create') return work().finally(() => this.ended++);
    const { url } = change;
    const turn = (this.last.get(url) ?? Promise.resolve()).then(work, work);
    this.last.set(url, turn);
    return turn.finally(() => {
      this.ended++;
      if (this.last.get(url) === turn) this.last.delete(url);
    });
  }
}
