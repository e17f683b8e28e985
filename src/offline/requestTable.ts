import { inject, Injectable } from '@angular/core';
import type { ServerCall } from '@/common/Requests/serverClient';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { userConst } from '@/wiring/storageKeys';
import { OfflineDatabaseService } from './offlineDatabaseService';

/** SAVE is a POST that changes something; POST is a read that needs a body. */
export type RequestType = 'GET' | 'POST' | 'SAVE' | 'DELETE';

export interface NewRequest {
  type: RequestType;
  url: string;
  params: string | null;
  requestKey: string;
}

export interface QueuedRequest extends NewRequest {
  id: number;
}

export interface Refusal {
  id: number;
  url: string;
  refusal: string;
}

const waiting = 'synced = 0 AND refusal IS NULL AND userAccessId = ?';
const answerOf = `synced = 1 AND userAccessId = ? AND url = ? AND ifnull(params, '') = ?`;

/** The cache of earlier answers and the queue of waiting requests, each only the signed-in user's own. */
@Injectable({ providedIn: 'root' })
export class RequestTable {
  private readonly database = inject(OfflineDatabaseService);
  private readonly storage = inject(LocalStorageService);

  /** The payload of the cached answer, as JSON text. */
  async getRequest(url: string, params: string | null): Promise<string | undefined> {
    const { rows } = await this.database.execute<{ response: string }>(
      `SELECT response FROM Requests WHERE ${answerOf}`,
      [this.owner(), url, params ?? ''],
    );
    return rows[0]?.response;
  }

  async saveAnswer(url: string, params: string | null, response: string): Promise<void> {
    const owner = this.owner();
    if (!owner) return;
    await this.database.execute(
      'INSERT OR REPLACE INTO Requests (userAccessId, url, params, response, synced) VALUES (?, ?, ?, ?, 1)',
      [owner, url, params, response],
    );
  }

  /** Changes what a read answers offline. An answer that was never cached stays missing. */
  async updateCache(payload: unknown, call: ServerCall): Promise<void> {
    await this.database.execute(`UPDATE Requests SET response = ? WHERE ${answerOf}`, [
      JSON.stringify(payload),
      this.owner(),
      call.url,
      call.body ?? '',
    ]);
  }

  async insertRequest({ type, url, params, requestKey }: NewRequest): Promise<void> {
    const owner = this.owner();
    if (!owner) throw new Error('Nobody is signed in whose request could wait');
    await this.database.execute(
      'INSERT INTO Requests (userAccessId, type, url, params, requestKey) VALUES (?, ?, ?, ?, ?)',
      [owner, type, url, params, requestKey],
    );
  }

  /** Takes back a waiting request, such as a read that failed for a screen that has said so. */
  async deleteRequest({ url, body }: ServerCall): Promise<void> {
    await this.database.execute(`DELETE FROM Requests WHERE ${waiting} AND url = ? AND params IS ?`, [
      this.owner(),
      url,
      body ?? null,
    ]);
  }

  async hasWaiting(urlStart: string): Promise<boolean> {
    const { rows } = await this.database.execute(
      `SELECT id FROM Requests WHERE ${waiting} AND type IN ('SAVE', 'DELETE') AND substr(url, 1, ?) = ? LIMIT 1`,
      [this.owner(), urlStart.length, urlStart],
    );
    return rows.length > 0;
  }

  /** The next one in the order made; one at a time, so that a long queue needs no memory. */
  async nextWaiting(after: number): Promise<QueuedRequest | undefined> {
    const { rows } = await this.database.execute<QueuedRequest>(
      `SELECT id, type, url, params, requestKey FROM Requests WHERE ${waiting} AND id > ? ORDER BY id LIMIT 1`,
      [this.owner(), after],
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

  /** What the server refused and the user hasn't been told yet. */
  async untoldRefusals(): Promise<Refusal[]> {
    const { rows } = await this.database.execute<Refusal>(
      'SELECT id, url, refusal FROM Requests WHERE synced = 0 AND refusal IS NOT NULL AND told = 0 AND userAccessId = ?',
      [this.owner()],
    );
    return rows;
  }

  async markTold(refusals: Refusal[]): Promise<void> {
    for (const { id } of refusals)
      await this.database.execute('UPDATE Requests SET told = 1 WHERE id = ?', [id]);
  }

  private owner(): string {
    return this.storage.get(userConst)?.userAccessId ?? '';
  }
}
