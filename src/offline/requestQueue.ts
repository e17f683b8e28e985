import { inject, Injectable } from '@angular/core';
import type { ServerCall } from '@/common/Requests/serverClient';
import { OfflineDatabaseService } from './offlineDatabaseService';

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
}

export interface QueuedRequest extends NewRequest {
  id: number;
}

export interface Refusal extends Pick<QueuedRequest, 'id' | 'type' | 'url' | 'params'> {
  refusal: string;
}

export const isChange = ({ type }: Pick<NewRequest, 'type'>) => type === 'SAVE' || type === 'DELETE';

const waiting = 'synced = 0 AND refusal IS NULL AND userAccessId = ?';
const insert = 'INSERT INTO Requests (userAccessId, type, url, query, params, requestKey, refusal)';

/** The requests in the table `Requests` that the server hasn't taken yet, in the order made. */
@Injectable({ providedIn: 'root' })
export class RequestQueue {
  private readonly database = inject(OfflineDatabaseService);

  /** Keys of changes on their first way to the server. Kept in memory: after a restart they simply wait. */
  readonly underWay = new Set<string | null>();

  /** Gives the id of its row. */
  async insertRequest(request: NewRequest): Promise<number> {
    if (!request.owner) throw new Error('Nobody is signed in whose request could wait');
    const { insertId } = await this.database.execute(
      `${insert} VALUES (?, ?, ?, ?, ?, ?, NULL)`,
      valuesOf(request),
    );
    return insertId;
  }

  /** A read waits once, however often a screen or a poll asks for it. */
  async insertRead(request: NewRequest): Promise<void> {
    const { owner, type, url, params } = request;
    await this.database.execute(
      `${insert} SELECT ?, ?, ?, ?, ?, ?, NULL WHERE NOT EXISTS
        (SELECT id FROM Requests WHERE ${waiting} AND type = ? AND url = ? AND params IS ?)`,
      [...valuesOf(request), owner, type, url, params],
    );
  }

  /** A refused change that waited somewhere else, so that its author hears of it, and only once. */
  async insertRefusal(request: NewRequest, reason: string): Promise<void> {
    await this.database.execute(
      `${insert} SELECT ?, ?, ?, ?, ?, ?, ? WHERE NOT EXISTS
        (SELECT id FROM Requests WHERE synced = 0 AND userAccessId = ? AND requestKey = ?)`,
      [...valuesOf(request), reason, request.owner, request.requestKey],
    );
  }

  /** Takes back a waiting read, such as that of a screen which has said that it failed. */
  async deleteRequest({ url, body }: ServerCall): Promise<void> {
    await this.database.execute(
      `DELETE FROM Requests WHERE ${waiting} AND type IN ('GET', 'POST') AND url = ? AND params IS ?`,
      [this.database.owner(), url, body ?? null],
    );
  }

  /** Whether a change waits: any, or one of the server's table with this address. */
  async hasWaiting(owner: string, table?: string): Promise<boolean> {
    const { rows } = await this.database.execute(
      `SELECT id FROM Requests WHERE ${waiting} AND type IN ('SAVE', 'DELETE') AND instr(url || '/', ?) = 1
        AND requestKey NOT IN (SELECT value FROM json_each(?)) LIMIT 1`,
      [owner, table ? `${table}/` : '', JSON.stringify([...this.underWay])],
    );
    return rows.length > 0;
  }

  /** The next one in the order made; one at a time, so that a long queue needs no memory. */
  async nextWaiting(owner: string, after: number): Promise<QueuedRequest | undefined> {
    const { rows } = await this.database.execute<QueuedRequest>(
      `SELECT id, userAccessId AS owner, type, url, query, params, requestKey FROM Requests
        WHERE ${waiting} AND id > ? ORDER BY id LIMIT 1`,
      [owner, after],
    );
    return rows[0];
  }

  async remove(id: number): Promise<void> {
    await this.database.execute('DELETE FROM Requests WHERE id = ?', [id]);
  }

  /** The row stays as it was made, with the server's words, and is not sent again. */
  async refuse(id: number, reason: string): Promise<void> {
    await this.database.execute('UPDATE Requests SET refusal = ? WHERE id = ?', [reason, id]);
  }

  /** What the server refused and the signed-in user hasn't been told yet. */
  async untoldRefusals(): Promise<Refusal[]> {
    const { rows } = await this.database.execute<Refusal>(
      `SELECT id, type, url, params, refusal FROM Requests
        WHERE synced = 0 AND userAccessId = ? AND refusal IS NOT NULL AND told = 0 ORDER BY id`,
      [this.database.owner()],
    );
    return rows;
  }

  async markTold(refusals: Refusal[]): Promise<void> {
    await this.database.execute('UPDATE Requests SET told = 1 WHERE id IN (SELECT value FROM json_each(?))', [
      JSON.stringify(refusals.map(({ id }) => id)),
    ]);
  }
}

function valuesOf({ owner, type, url, query, params, requestKey }: NewRequest) {
  return [owner, type, url, query, params, requestKey];
}
