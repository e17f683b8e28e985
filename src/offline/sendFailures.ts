import { inject, Injectable } from '@angular/core';
import { OfflineDatabaseService } from './offlineDatabaseService';

/** What the earlier tries to send a request have come to. SQLite holds the flags as 0 and 1. */
export interface EarlierTries {
  failedSyncs: number;
  /** The server may have it already. */
  wasUnclear: number;
  /** Refused, or failed too often: its author is told, and it holds nothing back. */
  isSetAside: number;
}

/** Only full syncs try it again. What was set aside after server errors has failed some, and quiet ones try it too. */
export const wasRefused = ({ isSetAside, failedSyncs }: { [Name in keyof EarlierTries]: number | null }) =>
  !!isSetAside && !failedSyncs;

/** What has gone wrong so far with one queued request or upload. */
export interface SendFailure extends EarlierTries {
  requestKey: string;
  /** The change in words for its author; null for a read, of which nobody is told. */
  description: string | null;
  reason: string;
  userAccessId?: string;
  /** 1 once its author was told. */
  told?: number;
}

/** The table `SendFailures`. An entry outlives a row that a newer change replaces, so that its author is still told. */
@Injectable({ providedIn: 'root' })
export class SendFailures {
  private readonly database = inject(OfflineDatabaseService);
  /** What a full phone can't store, by request key. It goes before what the table has. */
  readonly unstored = new Map<string | null, SendFailure>();

  async find(requestKey: string): Promise<SendFailure | undefined> {
    const unstored = this.unstored.get(requestKey);
    return unstored ?? (await this.database.getBy<SendFailure>('SendFailures', { requestKey })).rows[0];
  }

  /** Whoever was told of server errors hears the reason too, should the server refuse the change at last. */
  async save(owner: string, failure: SendFailure): Promise<void> {
    const { requestKey, description, reason, failedSyncs, wasUnclear, isSetAside } = failure;
    const earlier = await this.find(requestKey).catch(() => undefined);
    const told = Number(!!earlier?.told && !(earlier.failedSyncs && !failedSyncs));
    const insert = this.database.execute(
      `INSERT INTO SendFailures
        (requestKey, userAccessId, description, reason, failedSyncs, wasUnclear, isSetAside, told)
        VALUES (?, ?, ?, ?, ?, ?, ?, ?) ON CONFLICT (requestKey) DO UPDATE SET reason = excluded.reason,
        failedSyncs = excluded.failedSyncs, wasUnclear = excluded.wasUnclear, isSetAside = excluded.isSetAside,
        told = excluded.told`,
      [requestKey, owner, description, reason, failedSyncs, wasUnclear, isSetAside, told],
    );
    await insert.then(
      () => this.unstored.delete(requestKey),
      () => this.unstored.set(requestKey, { ...failure, userAccessId: owner, told }),
    );
  }

  async forget(requestKey: string): Promise<void> {
    this.unstored.delete(requestKey);
    const statement = 'DELETE FROM SendFailures WHERE requestKey = ?';
    await this.database.execute(statement, [requestKey]).catch(() => undefined);
  }

  /** What was set aside and the signed-in user doesn't know yet. */
  async untold(): Promise<SendFailure[]> {
    const { rows } = await this.database.execute<SendFailure>(
      `SELECT * FROM SendFailures
        WHERE userAccessId = ? AND isSetAside AND NOT told AND description IS NOT NULL ORDER BY rowid`,
      [this.database.owner()],
    );
    const unstored = [...this.unstored.values()].filter(
      (each) =>
        each.userAccessId === this.database.owner() && each.isSetAside && !each.told && each.description,
    );
    return [...rows.filter(({ requestKey }) => !this.unstored.has(requestKey)), ...unstored];
  }

  async markTold(failures: SendFailure[]): Promise<void> {
    failures.forEach((failure) => (failure.told = 1));
    const update = this.database.execute(
      'UPDATE SendFailures SET told = 1 WHERE requestKey IN (SELECT value FROM json_each(?))',
      [JSON.stringify(failures.map(({ requestKey }) => requestKey))],
    );
    await update.catch(() => failures.forEach((failure) => this.unstored.set(failure.requestKey, failure)));
  }
}
