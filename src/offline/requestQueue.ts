import { inject, Injectable } from '@angular/core';
import { tableOf } from '@/common/Requests/changeKind';
import type { ServerCall } from '@/common/Requests/serverClient';
import { api } from '@/wiring/settings';
import { OfflineDatabaseService } from './offlineDatabaseService';
import { SendFailures, type EarlierTries } from './sendFailures';

/** SAVE is a POST that changes something; POST is a read that needs a body. */
export type RequestType = 'GET' | 'POST' | 'SAVE' | 'DELETE';

export interface NewRequest {
  owner: string;
  type: RequestType;
  url: string;
  query: string | null;
  params: string | null;
  /** Reads have none. */
  requestKey: string | null;
  /** Only of some saves. */
  recordName: string | null;
  /** What an action is about, as JSON. Null for other writes, and for actions that earlier versions have queued. */
  subject: string | null;
  /** What an action's body is made whole from, as JSON. */
  rest?: string | null;
  /** It went out before it was queued, so the server may have it already. */
  wasSent?: boolean;
}

/** Its earlier tries are null as long as nothing has gone wrong. */
export interface QueuedRequest extends NewRequest, Record<keyof EarlierTries, number | null> {
  id: number;
}

const waiting = 'synced = 0 AND Requests.userAccessId = ?';
const isChange = `type IN ('SAVE', 'DELETE')`;
const insert = `INSERT INTO Requests
  (userAccessId, type, url, query, params, requestKey, recordName, subject, wasSent, rest)`;
const select = `SELECT id, Requests.userAccessId AS owner, type, url, query, params, requestKey,
    recordName, subject, rest, failedSyncs, ifnull(wasUnclear, 0) OR wasSent AS wasUnclear, isSetAside
  FROM Requests LEFT JOIN SendFailures USING (requestKey)`;

/** The requests in the table `Requests` that the server hasn't taken yet, in the order made. */
@Injectable({ providedIn: 'root' })
export class RequestQueue {
  private readonly database = inject(OfflineDatabaseService);
  private readonly failures = inject(SendFailures);
  private readonly arrived: NewRequest[] = [];
  private stored = Promise.resolve();
  /** The removals under way, by the ids of their rows, which don't wait any more. */
  private readonly leaving = new Map<number, Promise<void>>();
  /** Those that a full phone couldn't delete. After a restart they are sent again, under their keys. */
  private readonly undeleted = new Set<number>();
  /** What is left of a row, where a full phone couldn't store that. */
  private readonly trimmed = new Map<number, string | null>();

  /**
   * Resolves once it is stored. Each statement waits for the disk, so one stores all the rows that have arrived
   * while the one before it was under way.
   */
  insertRequest(request: NewRequest): Promise<void> {
    if (!this.arrived.length) {
      this.stored = this.stored.then(
        () => this.insertArrived(),
        () => this.insertArrived(),
      );
    }
    this.arrived.push(request);
    return this.stored;
  }

  private async insertArrived(): Promise<void> {
    const rows = this.arrived.splice(0).map(valuesOf);
    const columns = rows[0].map((_, at) => `value ->> ${at}`);
    await this.database.execute(`${insert} SELECT ${columns.join()} FROM json_each(?) ORDER BY key`, [
      JSON.stringify(rows),
    ]);
  }

  /** A read waits once, however often a screen or a poll asks for it. */
  async insertRead(request: NewRequest): Promise<void> {
    const { owner, type, url, params } = request;
    await this.database.execute(
      `${insert} SELECT ?, ?, ?, ?, ?, ?, ?, ?, ?, ? WHERE NOT EXISTS
        (SELECT id FROM Requests WHERE ${waiting} AND type = ? AND url = ? AND params IS ?)`,
      [...valuesOf(request), owner, type, url, params],
    );
  }

  /** Takes back a waiting read, such as that of a screen which has said that it failed. */
  async deleteRequest({ url, body }: ServerCall): Promise<void> {
    await this.database.execute(
      `DELETE FROM Requests WHERE ${waiting} AND NOT ${isChange} AND url = ? AND params IS ?`,
      [this.database.owner(), url, body ?? null],
    );
  }

  async hasChanges(owner: string): Promise<boolean> {
    const first = `SELECT id FROM Requests WHERE ${waiting} AND ${isChange} LIMIT 1`;
    return (await this.database.execute(first, [owner])).rows.length > 0;
  }

  /**
   * The changes that may be about one of these records, which a change at that URL sets: those at their own URLs, and the
   * actions that hold their ids, name no record, or name that URL. Those that were sent are gone by then: after a kill they
   * would be sent again, on top of the change that is about to follow.
   */
  async changesNear(owner: string, url: string, records: readonly string[]): Promise<QueuedRequest[]> {
    const table = `${tableOf(url)}/`;
    // SQLite takes no condition of a thousand parts. The caller looks at each row anyway.
    const isShort = records.length > 0 && records.length < 500;
    const ids = isShort ? records.map((record) => record.slice(table.length)) : [''];
    const where = `${waiting} AND ${isChange} AND (url IN (SELECT value FROM json_each(?)) OR instr(subject, ?)
      OR CASE WHEN subject IS NULL THEN url = ?
        ELSE instr(url, ?) = 1 AND (${ids.map(() => 'instr(params, ?)').join(' OR ')}) END) ORDER BY id`;
    const path = JSON.stringify(url.replace(api, ''));
    const values = [owner, JSON.stringify(records), path, url, table, ...ids];
    const { rows } = await this.database.execute<QueuedRequest>(`${select} WHERE ${where}`, values);
    const removals = rows.flatMap(({ id }) => this.leaving.get(id) ?? []);
    if (!removals.length) return this.stillWaiting(rows);
    await Promise.allSettled(removals);
    return this.rows(where, values);
  }

  /** Older changes at the same URL, for which the row didn't wait. */
  async setAsideBefore({ owner, url, id }: QueuedRequest): Promise<QueuedRequest[]> {
    const where = `${waiting} AND ${isChange} AND url = ? AND id < ? ORDER BY id`;
    return (await this.rows(where, [owner, url, id])).filter(({ isSetAside }) => isSetAside);
  }

  /** The changes of all records and actions of these tables. */
  changesIn(owner: string, tables: readonly string[]): Promise<QueuedRequest[]> {
    const inTables = `EXISTS (SELECT 1 FROM json_each(?) WHERE instr(url || '/', value || '/') = 1)`;
    return this.rows(`${waiting} AND ${isChange} AND ${inTables} ORDER BY id`, [
      owner,
      JSON.stringify(tables),
    ]);
  }

  /** A page at a time, so that a long queue needs little memory. */
  async pageAfter(owner: string, id: number): Promise<QueuedRequest[]> {
    if (this.undeleted.size) await this.delete([]);
    const isLeft = 'id NOT IN (SELECT value FROM json_each(?))';
    return this.rows(`${waiting} AND id > ? AND ${isLeft} ORDER BY id LIMIT 50`, [
      owner,
      id,
      JSON.stringify([...this.undeleted]),
    ]);
  }

  async find(id: number): Promise<QueuedRequest | undefined> {
    return (await this.rows('id = ?', [id]))[0];
  }

  /** `before` ends before they are gone from the table, so that it is repeated should the app be stopped in it. */
  async remove(rows: QueuedRequest[], before?: () => Promise<void>): Promise<void> {
    const ids = rows.map(({ id }) => id);
    const removal = Promise.resolve(before?.()).then(() => this.delete(ids));
    for (const id of ids) this.leaving.set(id, removal);
    await removal.finally(() => ids.forEach((id) => this.leaving.delete(id)));
  }

  /** With all that couldn't be deleted before. */
  private async delete(ids: number[]): Promise<void> {
    ids.forEach((id) => this.undeleted.add(id));
    const all = [...this.undeleted];
    const statement = 'DELETE FROM Requests WHERE id IN (SELECT value FROM json_each(?))';
    await this.database.execute(statement, [JSON.stringify(all)]).then(
      () => all.forEach((id) => this.undeleted.delete(id)),
      () => this.database.logError('Error: Failed to delete cached request'),
    );
  }

  /** `left` are those of the rows that stay, some of them with fewer fields. */
  async replace(rows: QueuedRequest[], left: QueuedRequest[]): Promise<void> {
    const gone = rows.filter(({ id }) => !left.some((row) => row.id === id));
    if (gone.length || this.undeleted.size) await this.remove(gone);
    for (const { id, params } of left.filter((row) => !rows.includes(row)))
      await this.database.execute('UPDATE Requests SET params = ? WHERE id = ?', [params, id]).then(
        () => this.trimmed.delete(id),
        () => this.trimmed.set(id, params),
      );
  }

  private async rows(where: string, values: (string | number)[]): Promise<QueuedRequest[]> {
    const { rows } = await this.database.execute<QueuedRequest>(`${select} WHERE ${where}`, values);
    return this.stillWaiting(rows);
  }

  private stillWaiting(rows: QueuedRequest[]): QueuedRequest[] {
    return rows
      .filter(({ id }) => !this.leaving.has(id) && !this.undeleted.has(id))
      .map((row) => {
        const { failedSyncs, isSetAside, wasUnclear } = this.failures.unstored.get(row.requestKey) ?? row;
        const params = this.trimmed.get(row.id) ?? row.params;
        return { ...row, params, failedSyncs, isSetAside, wasUnclear: wasUnclear || row.wasUnclear };
      });
  }
}

function valuesOf(request: NewRequest) {
  const { owner, type, url, query, params, requestKey, recordName, subject, wasSent, rest } = request;
  return [owner, type, url, query, params, requestKey, recordName, subject, Number(!!wasSent), rest ?? null];
}
