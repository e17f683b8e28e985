import type { Database } from 'better-sqlite3';
import { Refusal } from '../refusal.ts';
import type { Fields, Row, Table } from './table.ts';
import { toStored } from './values.ts';

interface FindOptions {
  /** A column, with "-" in front for the last first. */
  sort?: string;
  limit?: number;
}

/**
 * The records of one account. Whoever holds this can neither see nor change another account's, and can name
 * only declared columns.
 */
export class Records {
  constructor(
    private readonly database: Database,
    readonly account: string,
  ) {}

  find(table: Table, where: Fields = {}, { sort, limit = -1 }: FindOptions = {}): Row[] {
    const { conditions, values } = this.filter(table, where);
    const rows = this.database
      .prepare(`select * from ${table.sqlName} where ${conditions} order by ${order(table, sort)} limit ?`)
      .all(...values, limit) as Row[];
    return rows.map((row) => answered(table, row));
  }

  first(table: Table, where: Fields, options: FindOptions = {}): Row | undefined {
    return this.find(table, where, { ...options, limit: 1 })[0];
  }

  get(table: Table, id: unknown): Row | undefined {
    return this.first(table, { id });
  }

  count(table: Table, where: Fields = {}): number {
    const { conditions, values } = this.filter(table, where);
    const sql = `select count(*) from ${table.sqlName} where ${conditions}`;
    return this.database
      .prepare(sql)
      .pluck()
      .get(...values) as number;
  }

  /** Ids are the server's to give; only the demo data brings its own. */
  create(table: Table, fields: Fields, id?: string): Row {
    const row = withoutId(table, fields);
    if (table.created) row[table.created] ??= new Date().toISOString();
    if (table.accountColumn) row[table.accountColumn] = this.account;
    const columns = Object.keys(row).map((column) => known(table, column));
    const values = Object.entries(row).map(([column, value]) => toStored(table, column, value));
    const { lastInsertRowid } = this.database
      .prepare(
        `insert into ${table.sqlName} (${['id', '_account', ...columns].join()})
         values (${['?', '?', ...columns.map(() => '?')].join()})`,
      )
      .run(id ?? null, this.account, ...values);
    return this.get(table, lastInsertRowid)!;
  }

  /** Changes the given fields only. */
  save(table: Table, id: unknown, fields: Fields): Row | undefined {
    const row = withoutId(table, fields);
    if (table.accountColumn) delete row[table.accountColumn];
    const changes = Object.keys(row).map((column) => `${known(table, column)} = ?`);
    const values = Object.entries(row).map(([column, value]) => toStored(table, column, value));
    if (changes.length) {
      this.database
        .prepare(`update ${table.sqlName} set ${changes.join()} where _account = ? and id = ?`)
        .run(...values, this.account, String(id));
    }
    return this.get(table, id);
  }

  remove(table: Table, where: Fields): number {
    const { conditions, values } = this.filter(table, where);
    return this.database.prepare(`delete from ${table.sqlName} where ${conditions}`).run(...values).changes;
  }

  /** All of it happens, or nothing. */
  together<T>(work: () => T): T {
    return this.database.transaction(work)();
  }

  private filter(table: Table, where: Fields) {
    const conditions = table.shared ? ['true'] : ['_account = ?'];
    const values: (string | null)[] = table.shared ? [] : [this.account];
    for (const [column, value] of Object.entries(where)) {
      if (value === undefined) continue;
      conditions.push(`${known(table, column)} is ?`);
      values.push(toStored(table, column, value));
    }
    return { conditions: conditions.join(' and '), values };
  }
}

/** The column's name for SQL. Column names come from requests, so nothing else may get past here. */
function known(table: Table, column: string): string {
  if (column === 'id' || column === table.key) return 'id';
  if (table.columns.includes(column)) return `"${column}"`;
  throw new Refusal(400, `${table.database}/${table.name} has no column "${column}"`);
}

function order(table: Table, sort?: string): string {
  if (!sort) return 'id';
  const descending = sort.startsWith('-');
  return `${known(table, descending ? sort.slice(1) : sort)} collate nocase ${descending ? 'desc' : 'asc'}, id`;
}

function withoutId(table: Table, fields: Fields): Fields {
  return Object.fromEntries(Object.entries(fields).filter(([name]) => name !== 'id' && name !== table.key));
}

function answered(table: Table, row: Row): Row {
  const { id, _account, ...fields } = row;
  return { id: String(id), [table.key]: String(id), ...fields };
}
