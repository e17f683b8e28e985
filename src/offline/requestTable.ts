import { inject, Injectable } from '@angular/core';
import { payloadPath } from './apiAddress';
import { OfflineDatabaseService } from './offlineDatabaseService';
import { TakenChanges } from './takenChanges';

const replaceAnswer = 'INSERT OR REPLACE INTO Requests (synced, userAccessId, url, params, response, upTo)';

export interface CachedAnswer {
  /** A fresh answer has another one. */
  id: number;
  /** The payload, as JSON text. */
  response: string;
  /** The number of the last change in `TakenChanges` that it has. */
  upTo: number;
}

/** The cached answers in the table `Requests`, each only for the user who asked. Its queue is RequestQueue. */
@Injectable({ providedIn: 'root' })
export class RequestTable {
  private readonly database = inject(OfflineDatabaseService);
  private readonly taken = inject(TakenChanges);

  async getAnswer(
    url: string,
    params: string | null,
    owner = this.database.owner(),
  ): Promise<CachedAnswer | undefined> {
    const { rows } = await this.database.execute<CachedAnswer>(
      `SELECT response, id, upTo FROM Requests
        WHERE synced = 1 AND userAccessId = ? AND url = ? AND ifnull(params, '') = ?`,
      [owner, url, params ?? ''],
    );
    return rows[0];
  }

  /** `upTo` is the newest number of `TakenChanges` when the answer was asked for. */
  async saveAnswer(
    url: string,
    params: string | null,
    payload: string,
    upTo = this.taken.newest(),
  ): Promise<void> {
    const owner = this.database.owner();
    if (!owner) return;
    await this.database.execute(`${replaceAnswer} VALUES (1, ?, ?, ?, ?, ?)`, [
      owner,
      url,
      params,
      payload,
      await upTo,
    ]);
  }

  /**
   * Keeps the payload of a reply; a reply without one leaves the answer before it. SQLite takes the reply apart,
   * so that a list of thousands of rows doesn't hold up the screen that waits for it.
   */
  async saveReply(
    url: string,
    params: string | null,
    reply: string,
    owner: string,
    upTo: Promise<number>,
  ): Promise<void> {
    await this.database.execute(
      `${replaceAnswer} SELECT 1, ?, ?, ?, payload, ?
        FROM (SELECT CASE WHEN json_valid(reply) THEN reply -> ? END AS payload FROM (SELECT ? AS reply))
        WHERE payload IS NOT NULL`,
      [owner, url, params, await upTo, payloadPath(url), reply],
    );
  }

  /** Leaves a fresh answer that has arrived since. */
  async update({ id, response, upTo }: CachedAnswer): Promise<void> {
    await this.database.execute('UPDATE Requests SET response = ?, upTo = ? WHERE id = ?', [
      response,
      upTo,
      id,
    ]);
  }
}
