import { Injectable } from '@angular/core';
import { isPhone } from './platform';
import { queueStatements } from './sql/queueStatements';
import type { SqlDatabase, SqlDriver } from './sql/types';

export type { Sql, SqlDatabase, SqlResult, SqlRow, SqlValue } from './sql/types';

/** SQLite on the device. */
@Injectable({ providedIn: 'root' })
export class LocalSql {
  private readonly databases = new Map<string, Promise<SqlDatabase>>();

  /** The database of that name, made when missing. Opened once, however often it is asked for. */
  open(name: string): Promise<SqlDatabase> {
    const open = this.databases.get(name) ?? this.start(name);
    this.databases.set(name, open);
    return open;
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
