import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { LoggerService } from '@/common/Utils/loggerService';
import {
  LocalSql,
  type Sql,
  type SqlDatabase,
  type SqlResult,
  type SqlRow,
  type SqlValue,
} from '@/device/localSql';
import { migrate } from './schema';

/**
 * The phone app's local database. It outlives restarts and log-outs, so each row carries the user it belongs
 * to. Opened on first use, so no statement can come too early.
 */
@Injectable({ providedIn: 'root' })
export class OfflineDatabaseService {
  private readonly sql = inject(LocalSql);
  private readonly logger = inject(LoggerService);
  private readonly user = inject(SignedInUser);
  private opening?: Promise<SqlDatabase>;
  /** The newest number in `TakenChanges` when the database was opened. */
  newestChange = 0;

  open(): Promise<SqlDatabase> {
    this.opening ??= this.createTables().catch((error: unknown) => {
      this.opening = undefined;
      this.logError('Error: Failed to create SQLite tables');
      throw error;
    });
    return this.opening;
  }

  /** Whose rows are used now; empty while nobody is signed in. Work that waits asks once, when it begins. */
  owner(): string {
    return this.user.find()?.userAccessId ?? '';
  }

  async execute<Row = SqlRow>(statement: string, values: readonly SqlValue[] = []): Promise<SqlResult<Row>> {
    const database = await this.open();
    try {
      return await database.execute<Row>(statement, values);
    } catch (error) {
      this.logError(`TRANSACTION ERROR: ${String(error)}\n sql:${statement}`);
      throw error;
    }
  }

  /** All of `work` or nothing of it. */
  async transaction<T>(work: (sql: Sql) => Promise<T>): Promise<T> {
    const database = await this.open();
    try {
      return await database.transaction(work);
    } catch (error) {
      this.logError(`TRANSACTION ERROR: ${String(error)}`);
      throw error;
    }
  }

  /** Rows whose columns equal every member of `where`. Table and column names come from code only. */
  getBy<Row = SqlRow>(table: string, where: Record<string, SqlValue>): Promise<SqlResult<Row>> {
    return this.execute<Row>(`SELECT * FROM ${table} WHERE ${condition(where)}`, Object.values(where));
  }

  logError(message: string): void {
    this.logger.log('offlineMode.log', message);
  }

  private async createTables(): Promise<SqlDatabase> {
    const database = await this.sql.open('svOfflineDB');
    await database.transaction(async (sql) => {
      await migrate(sql);
      // Also that of an answer: a full phone may have stored one, but not the changes before it.
      const { rows } = await sql.execute<{ newest: number | null }>(
        `SELECT max(number) AS newest FROM (SELECT max(id) AS number FROM TakenChanges
          UNION ALL SELECT max(upTo) FROM Requests WHERE synced = 1)`,
      );
      this.newestChange = rows[0].newest ?? 0;
    });
    return database;
  }
}

/** An empty condition would mean every row. */
function condition(where: Record<string, SqlValue>): string {
  const columns = Object.keys(where);
  if (!columns.length) throw new Error('getBy: Missing where clause');
  return columns.map((column) => `${column} IS ?`).join(' AND ');
}
