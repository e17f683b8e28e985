import { inject, Injectable } from '@angular/core';
import type { ServerCall } from '@/common/Requests/serverClient';
import { payloadPath } from './apiAddress';
import { OfflineDatabaseService } from './offlineDatabaseService';

const answerOf = `synced = 1 AND userAccessId = ? AND url = ? AND ifnull(params, '') = ?`;
const replaceAnswer = 'INSERT OR REPLACE INTO Requests (synced, userAccessId, url, params, response)';

/** The cached answers in the table `Requests`, each only for the user who asked. Its queue is RequestQueue. */
@Injectable({ providedIn: 'root' })
export class RequestTable {
  private readonly database = inject(OfflineDatabaseService);

  /** The payload of the cached answer, as JSON text. */
  async getRequest(
    url: string,
    params: string | null,
    owner = this.database.owner(),
  ): Promise<string | undefined> {
    const { rows } = await this.database.execute<{ response: string }>(
      `SELECT response FROM Requests WHERE ${answerOf}`,
      [owner, url, params ?? ''],
    );
    return rows[0]?.response;
  }

  async answeredUrls(owner: string): Promise<string[]> {
    const { rows } = await this.database.execute<{ url: string }>(
      'SELECT DISTINCT url FROM Requests WHERE synced = 1 AND userAccessId = ?',
      [owner],
    );
    return rows.map(({ url }) => url);
  }

  async saveAnswer(url: string, params: string | null, payload: string): Promise<void> {
    const owner = this.database.owner();
    if (owner)
      await this.database.execute(`${replaceAnswer} VALUES (1, ?, ?, ?, ?)`, [owner, url, params, payload]);
  }

  /**
   * Keeps the payload of a reply; a reply without one leaves the answer before it. SQLite takes the reply apart,
   * so that a list of thousands of rows doesn't hold up the screen that waits for it.
   */
  async saveReply(url: string, params: string | null, reply: string, owner: string): Promise<void> {
    await this.database.execute(
      `${replaceAnswer} SELECT 1, ?, ?, ?, payload
        FROM (SELECT CASE WHEN json_valid(reply) THEN reply -> ? END AS payload FROM (SELECT ? AS reply))
        WHERE payload IS NOT NULL`,
      [owner, url, params, payloadPath(url), reply],
    );
  }

  /** Changes what a read answers offline. An answer that was never cached stays missing. */
  async updateCache(payload: unknown, call: ServerCall, owner = this.database.owner()): Promise<void> {
    await this.database.execute(`UPDATE Requests SET response = ? WHERE ${answerOf}`, [
      JSON.stringify(payload),
      owner,
      call.url,
      call.body ?? '',
    ]);
  }
}
