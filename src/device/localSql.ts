import { Injectable } from '@angular/core';
import { isPhone } from './platform';
import { queueStatements } from './sql/queueStatements';
import type { Sql, SqlDatabase, SqlDriver } from './sql/types';

export { DatabaseInUse } from './sql/databaseInUse';
export type { Sql, SqlDatabase, SqlResult, SqlRow, SqlValue } from './sql/types';

/** SQLite on the device. */
@Injectable({ providedIn: 'root' })
export class LocalSql {
  private readonly databases = new Map<string, Promise<SqlDatabase>>();
  private lastBriefUse: Promise<unknown> = Promise.resolve();

  /** The database of that name, made when missing. Opened once, however often it is asked for. */
  open(name: string): Promise<SqlDatabase> {
    const open = this.databases.get(name) ?? this.start(name);
    this.databases.set(name, open);
    return open;
  }

  /**
   * Opens the database for this work alone, so that every tab can use it. Calls run in the order made. Not for a
   * name that is also given to `open`.
   */
  openBriefly<T>(name: string, work: (sql: Sql) => Promise<T>): Promise<T> {
    const result = this.lastBriefUse.then(async () => {
      const database = queueStatements(await openDriver(name));
      return work(database).finally(() => database.close());
    });
    this.lastBriefUse = result.catch(() => undefined);
    return result;
  }

  private async start(name: string): Promise<SqlDatabase> {
    try {
      return queueStatements(await openDriver(name));
    } catch (error) {
      this.databases.delete(name); // so that the next one to ask tries again
      throw error;
    }
  }
}

async function openDriver(name: string): Promise<SqlDriver> {
  if (isPhone()) return (await import('./phone/sqlDriver')).openPhoneSql(name);
  return (await import('./browser/sqlDriver')).openBrowserSql(name);
}
