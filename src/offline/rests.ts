import { inject, Injectable } from '@angular/core';
import { AppEvents } from '@/common/Utils/appEvents';
import type { SyncRun } from './syncRun';

const minute = 60_000;
/** Nobody minds to wait so long. Whatever took longer has hung. */
export const hiccup = 5_000;
/** With the pause between two quiet retries, an hour. */
const longest = 57 * minute;
/** Longer than an outage that is soon over. */
const lasting = 10 * minute;
/** A quiet retry tries one of a table, so each of many has to leave the others their turn. */
const turn = 5 * minute;

/** When the first try began, when the last one did, and when that ended. */
interface Failing {
  table: string;
  since: number;
  began: number;
  ended: number;
}

/** What has failed rests for twice as long as it has been failing. A restart or a sign-in tries everything. */
@Injectable({ providedIn: 'root' })
export class Rests {
  private readonly failing = new Map<string, Failing>();

  constructor() {
    inject(AppEvents).on('loggedOut', () => this.failing.clear());
  }

  begin(row: string, failure: Pick<Failing, 'table' | 'began'>): void {
    const since = this.failing.get(row)?.since ?? failure.began;
    this.failing.set(row, { ...failure, since, ended: Date.now() });
  }

  has(row: string): boolean {
    return this.failing.has(row);
  }

  hasFailedLong(row: string): boolean {
    const { since = Infinity } = this.failing.get(row) ?? {};
    return Date.now() - since > lasting;
  }

  /** A full sync tries everything. */
  isResting(row: string, run: SyncRun): boolean {
    const failing = this.failing.get(row);
    if (!failing || run.kind === 'full') return false;
    const { since, began, ended } = failing;
    if (run.kind === 'ahead') return ended - began > hiccup && ended > run.since;
    if (began - since < hiccup) return false;
    // Should the phone's clock be set back, nothing rests until it has caught up.
    const ago = Math.abs(Date.now() - ended);
    return ago < Math.min(2 * (began - since), Math.max(longest, this.countLike(failing) * turn));
  }

  /** After something has got through. If that had failed, the others may get through again too. */
  endAfter(row: string): void {
    if (this.failing.has(row)) this.failing.clear();
  }

  private countLike({ table }: Failing): number {
    return [...this.failing.values()].filter((other) => other.table === table).length;
  }
}
