import type { Database } from 'better-sqlite3';

/**
 * A phone that never got the reply to a change sends it again under the same key. It is then answered as
 * before, and the change isn't made twice.
 */
export class AnsweredChanges {
  constructor(private readonly database: Database) {
    database.exec(
      'create table if not exists answered_changes (accessId text, key text, reply text, primary key (accessId, key))',
    );
  }

  /** With or without a key, a change that is refused half-way leaves nothing behind. */
  once(accessId: string, key: unknown, change: () => unknown): unknown {
    if (typeof key !== 'string') return this.database.transaction(change)();
    const find = this.database.prepare('select reply from answered_changes where accessId = ? and key = ?');
    const keep = this.database.prepare('insert into answered_changes values (?, ?, ?)');
    return this.database.transaction(() => {
      const before = find.pluck().get(accessId, key) as string | undefined;
      if (before) return JSON.parse(before) as unknown;
      const data = change() ?? null;
      keep.run(accessId, key, JSON.stringify(data));
      return data;
    })();
  }
}
