import { inject, Injectable } from '@angular/core';
import type { Change } from '@/common/Requests/changes';
import type { ServerCall } from '@/common/Requests/serverClient';
import { OfflineDatabaseService } from './offlineDatabaseService';

const answersAt = 'SELECT id FROM Requests WHERE synced = 1 AND userAccessId = ? AND url = ?';

interface Note {
  owner: string;
  url: string;
  /** The first and the last body whose answer it is for. */
  from: string;
  to: string;
  change: Change;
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
  /** What a full phone can't store. The next note takes it along. */
  private unstored: Note[] = [];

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
    if (!this.arrived.length) this.stored = Promise.resolve().then(() => this.insertArrived());
    this.arrived.push(note);
    return this.stored;
  }

  private async insertArrived(): Promise<void> {
    const notes = [...this.unstored, ...this.arrived.splice(0)];
    this.unstored = [];
    const insert = this.database.execute(
      `INSERT INTO TakenChanges (change, answerId) SELECT note.value ->> 'change', Requests.id
        FROM json_each(?) AS note CROSS JOIN Requests
        WHERE synced = 1 AND userAccessId = note.value ->> 'owner' AND url = note.value ->> 'url'
          AND ifnull(params, '') BETWEEN note.value ->> 'from' AND note.value ->> 'to'`,
      [JSON.stringify(notes)],
    );
    await insert.catch(() => (this.unstored = [...notes, ...this.unstored]));
  }

  /** Oldest first. */
  async find(owner: string, url: string, body: string | null): Promise<{ id: number; change: Change }[]> {
    const { rows } = await this.database.execute<{ id: number; change: string }>(
      `SELECT id, change FROM TakenChanges WHERE answerId = (${answersAt} AND ifnull(params, '') = ?) ORDER BY id`,
      [owner, url, body ?? ''],
    );
    const unstored = this.unstored.filter(
      (note) =>
        note.owner === owner && note.url === url && note.from <= (body ?? '') && (body ?? '') <= note.to,
    );
    return [
      ...rows.map(({ id, change }) => ({ id, change: JSON.parse(change) as Change })),
      ...unstored.map(({ change }) => ({ id: 0, change })),
    ];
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
