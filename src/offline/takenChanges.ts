import { inject, Injectable } from '@angular/core';
import type { Change } from '@/common/Requests/changes';
import type { ServerCall } from '@/common/Requests/serverClient';
import { api } from '@/wiring/settings';
import { OfflineDatabaseService } from './offlineDatabaseService';
import { holdsSecret } from './requestRow';

/** The only answer that gets a new row, where the row itself doesn't tell. */
export interface AnswerWithRow {
  url: string;
  body: string | null;
  /** The row has no id there before the answer is fetched anew. */
  lacksId: boolean;
}

export interface TakenChange extends Change {
  /** In the order taken. */
  number: number;
  onlyIn?: AnswerWithRow;
}

interface Note {
  owner: string;
  table: string;
  change: string;
  /** Counted from the start of the app. */
  count: number;
}

const holdsPin = (note: string) => /"pin":/i.test(note);

/**
 * The table `TakenChanges`: every write that the server has taken, once and numbered. Each cached answer knows up to which
 * of them it is, and gets the later ones when it is needed offline.
 */
@Injectable({ providedIn: 'root' })
export class TakenChanges {
  private readonly database = inject(OfflineDatabaseService);
  /** How many there were since the start of the app. */
  private count = 0;
  /** What isn't in the table yet, as on a full phone. */
  private unstored: Note[] = [];

  /** The newest number by now. Counted in memory, as a request can't wait for the database. */
  newest(): Promise<number> {
    const { count } = this;
    const newest = this.database.open().then(() => this.database.newestChange + count);
    newest.catch(() => undefined); // not every caller needs it
    return newest;
  }

  /** Nobody waits for it: whatever is stored from now on goes to the disk behind it. */
  add(owner: string, change: Change, onlyIn?: AnswerWithRow): void {
    const count = ++this.count;
    const { table } = change;
    const note = JSON.stringify({ ...change, onlyIn });
    // The web site's own pages take mails and pictures, which are in no list.
    if (!table.startsWith(`${api}/`) || holdsSecret(note) || holdsPin(note)) return;
    this.unstored.push({ owner, table, change: note, count });
    void this.store();
  }

  /**
   * Those to these tables after an answer's number. SQLite leaves out new rows that only another answer gets: months of
   * ratings take seconds to read.
   */
  async since(
    upTo: number,
    owner: string,
    tables: readonly string[],
    { url, body = '' }: Pick<ServerCall, 'url' | 'body'>,
  ): Promise<TakenChange[]> {
    if (this.unstored.length) void this.store();
    const { rows } = await this.database.execute<{ number: number; change: string }>(
      `SELECT id AS number, change FROM TakenChanges
        WHERE userAccessId = ? AND url IN (SELECT value FROM json_each(?)) AND id > ?
          AND (change ->> '$.onlyIn.url' IS NOT ? OR ifnull(change ->> '$.onlyIn.body', '') = ?) ORDER BY id`,
      [owner, JSON.stringify(tables), upTo, url, body],
    );
    const unstored = this.unstored
      .filter((note) => note.owner === owner && tables.includes(note.table))
      .map(({ change, count }) => ({ change, number: this.database.newestChange + count }));
    return [...rows, ...unstored.filter(({ number }) => number > upTo)].map(({ number, change }) => ({
      ...(JSON.parse(change) as TakenChange),
      number,
    }));
  }

  /** The cached answers to which the server has added rows without telling their ids. */
  async lackingIds(owner: string): Promise<{ url: string; body: string | null }[]> {
    const { rows } = await this.database.execute<{ url: string; body: string | null }>(
      `SELECT DISTINCT Requests.url, params AS body FROM TakenChanges JOIN Requests
        ON synced = 1 AND Requests.userAccessId = TakenChanges.userAccessId
          AND Requests.url = change ->> '$.onlyIn.url' AND ifnull(params, '') = ifnull(change ->> '$.onlyIn.body', '')
        WHERE TakenChanges.userAccessId = ? AND change ->> '$.onlyIn.lacksId' AND TakenChanges.id > upTo`,
      [owner],
    );
    return rows;
  }

  /** Never fails. What a full phone can't store is used from here until there is room. */
  private async store(): Promise<void> {
    const notes = [...this.unstored];
    try {
      await this.database.open();
      await this.database.execute(
        `INSERT OR IGNORE INTO TakenChanges (id, userAccessId, url, change) SELECT
          ? + (value ->> 'count'), value ->> 'owner', value ->> 'table', value ->> 'change' FROM json_each(?)`,
        [this.database.newestChange, JSON.stringify(notes)],
      );
      this.unstored = this.unstored.filter((note) => !notes.includes(note));
    } catch {
      // The database has logged it.
    }
  }
}
