import { inject, Injectable } from '@angular/core';
import type { Change } from '@/common/Requests/changes';
import type { ServerCall } from '@/common/Requests/serverClient';
import { OfflineDatabaseService } from './offlineDatabaseService';

const answersAt = 'SELECT id FROM Requests WHERE synced = 1 AND userAccessId = ? AND url = ?';
const notesOfAnswers = `SELECT note.value ->> 'change' AS change, Requests.id AS answerId
  FROM json_each(?) AS note CROSS JOIN Requests
  WHERE synced = 1 AND userAccessId = note.value ->> 'owner' AND url = note.value ->> 'url'
    AND ifnull(params, '') BETWEEN note.value ->> 'from' AND note.value ->> 'to'`;

interface Note {
  owner: string;
  url: string;
  /** The first and the last body whose answer it is for. */
  from: string;
  to: string;
  change: Change;
}

interface NoteOfAnswer {
  change: string;
  answerId: number;
}

/**
 * The table `TakenChanges`: writes that the server has taken since an answer was cached. Noting one is cheap,
 * while rewriting a list of megabytes for each would take half a second a write.
 */
@Injectable({ providedIn: 'root' })
export class TakenChanges {
  private readonly database = inject(OfflineDatabaseService);
  private readonly arrived: Note[] = [];
  private stored = Promise.resolve();
  /** What a full phone couldn't store, each for the answer that was cached then. A fresh one has it already. */
  private unstored: NoteOfAnswer[] = [];

  /** For every cached answer of that read, whatever its body. */
  add(owner: string, url: string, change: Change): Promise<void> {
    return this.store({ owner, url, from: '', to: '\uffff', change });
  }

  /** For the cached answer of that very call. */
  addTo(owner: string, { url, body = '' }: ServerCall, change: Change): Promise<void> {
    return this.store({ owner, url, from: body, to: body, change });
  }

  /** The cached answers to which the server has added rows without telling their ids. */
  async lackingIds(owner: string): Promise<{ url: string; body: string | null }[]> {
    const { rows } = await this.database.execute<{ url: string; body: string | null }>(
      `SELECT DISTINCT url, params AS body FROM Requests JOIN TakenChanges ON answerId = Requests.id
        WHERE userAccessId = ? AND change ->> 'lacksId'`,
      [owner],
    );
    return rows;
  }

  /** For every cached answer of that table's own reads. */
  async addToTable(owner: string, change: Change): Promise<void> {
    await this.database.execute(
      `INSERT INTO TakenChanges (change, answerId) SELECT ?, id FROM Requests
        WHERE synced = 1 AND userAccessId = ? AND url BETWEEN ? AND ?`,
      [JSON.stringify(change), owner, `${change.table}/`, `${change.table}/\uffff`],
    );
  }

  /** A write is noted for several reads at once, which takes one statement. */
  private store(note: Note): Promise<void> {
    if (!this.arrived.length) this.storeArrived();
    this.arrived.push(note);
    return this.stored;
  }

  private storeArrived(): void {
    this.stored = this.stored.then(() => this.insertArrived());
  }

  /** Never fails: a note that is lost leaves a list as it was cached. */
  private async insertArrived(): Promise<void> {
    const arrived = JSON.stringify(this.arrived.splice(0));
    try {
      await this.database.execute(
        `INSERT INTO TakenChanges (change, answerId)
          SELECT value ->> 'change', value ->> 'answerId' FROM json_each(?) UNION ALL ${notesOfAnswers}`,
        [JSON.stringify(this.unstored), arrived],
      );
      this.unstored = [];
    } catch {
      const found = this.database.execute<NoteOfAnswer>(notesOfAnswers, [arrived]);
      const { rows } = await found.catch(() => ({ rows: [] }));
      this.unstored = [...this.unstored, ...rows];
    }
  }

  /** Oldest first. */
  async find(owner: string, url: string, body: string | null): Promise<{ id: number; change: Change }[]> {
    if (this.unstored.length) this.storeArrived();
    await this.stored;
    const answer = `${answersAt} AND ifnull(params, '') = ?`;
    const values = [owner, url, body ?? ''];
    const { rows } = await this.database.execute<{ id: number; change: string }>(
      `SELECT id, change FROM TakenChanges WHERE answerId = (${answer}) ORDER BY id`,
      values,
    );
    if (this.unstored.length) {
      const [cached] = (await this.database.execute<{ id: number }>(answer, values)).rows;
      const unstored = this.unstored.filter(({ answerId }) => answerId === cached?.id);
      rows.push(...unstored.map(({ change }) => ({ id: 0, change })));
    }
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
