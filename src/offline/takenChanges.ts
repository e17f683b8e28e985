import { inject, Injectable } from '@angular/core';
import type { Change } from '@/common/Requests/changes';
import type { ServerCall } from '@/common/Requests/serverClient';
import { OfflineDatabaseService } from './offlineDatabaseService';

const answersAt = 'SELECT id FROM Requests WHERE synced = 1 AND userAccessId = ? AND url = ?';

/**
 * The table `TakenChanges`: writes that the server has taken since an answer was cached. Noting one is cheap,
 * while rewriting a list of megabytes for each would take half a second a write.
 */
@Injectable({ providedIn: 'root' })
export class TakenChanges {
  private readonly database = inject(OfflineDatabaseService);

  /** For every cached answer of that read, whatever its body. */
  async add(owner: string, url: string, change: Change): Promise<void> {
    await this.database.execute(
      `INSERT INTO TakenChanges (change, answerId) SELECT ?, id FROM (${answersAt})`,
      [JSON.stringify(change), owner, url],
    );
  }

  /** For the cached answer of that very call. */
  async addTo(owner: string, { url, body }: ServerCall, change: Change): Promise<void> {
    await this.database.execute(
      `INSERT INTO TakenChanges (change, answerId) SELECT ?, id FROM (${answersAt} AND ifnull(params, '') = ?)`,
      [JSON.stringify(change), owner, url, body ?? ''],
    );
  }

  /** Oldest first. */
  async find(owner: string, url: string, body: string | null): Promise<{ id: number; change: Change }[]> {
    const { rows } = await this.database.execute<{ id: number; change: string }>(
      `SELECT id, change FROM TakenChanges WHERE answerId = (${answersAt} AND ifnull(params, '') = ?) ORDER BY id`,
      [owner, url, body ?? ''],
    );
    return rows.map(({ id, change }) => ({ id, change: JSON.parse(change) as Change }));
  }

  async remove(ids: number[]): Promise<void> {
    await this.database.execute('DELETE FROM TakenChanges WHERE id IN (SELECT value FROM json_each(?))', [
      JSON.stringify(ids),
    ]);
  }

  /** Those whose answer has been replaced by a fresh one. */
  async removeOutdated(): Promise<void> {
    await this.database.execute(
      'DELETE FROM TakenChanges WHERE NOT EXISTS (SELECT 1 FROM Requests WHERE Requests.id = answerId)',
    );
  }
}
