import type { Database, Statement } from 'better-sqlite3';
import { Refusal } from '../refusal.ts';
import type { Fields, Row, Table } from './table.ts';
import { toStored } from './values.ts';

export interface FindOptions {
  /** A column, with "-" in front for the last first. */
  sort?: string;
  limit?: number;
  /** Leaves out what is empty, for lists of thousands. */
  filledOnly?: boolean;
}

const statements = new WeakMap<Database, Map<string, Statement>>();

/**
 * The records of one account. Whoever holds this can neither see nor change another account's, and can name
 * only declared columns. It knows no rights: what is done for a user goes through `UserRecords`.
 */
export class Records {
  constructor(
    private readonly database: Database,
    readonly account: string,
  ) {}

  find(table: Table, where: Fields = {}, options: FindOptions = {}): Row[] {
    const { conditions, values } = this.filter(table, where);
    const { sort, limit = -1, filledOnly } = options;
    const rows = this.prepare(
      `select id, data from ${table.sqlName} where ${conditions} order by ${order(table, sort)} limit ?`,
    ).all(...values, limit) as { id: number; data: string }[];
    // Assigning to a copy of the empty record is many times faster than putting one together.
    return rows.map(({ id, data }) => {
      const record = JSON.parse(data) as Row;
      const ids = { id: String(id), [table.key]: String(id) };
      return filledOnly ? Object.assign(record, ids) : Object.assign({ ...table.empty }, record, ids);
    });
  }

  first(table: Table, where: Fields, options: FindOptions = {}): Row | undefined {
    return this.find(table, where, { ...options, limit: 1 })[0];
  }

  get(table: Table, id: unknown): Row | undefined {
    return this.first(table, { id: id ?? null });
  }

  count(table: Table, where: Fields = {}): number {
    const { conditions, values } = this.filter(table, where);
    const counting = this.prepare(`select count(*) from ${table.sqlName} where ${conditions}`);
    return counting.pluck().get(...values) as number;
  }

  /** Ids are the server's to give; only the demo data brings its own. */
  create(table: Table, fields: Fields, id?: string): Row {
    const row = { ...fields };
    if (table.created) row[table.created] ??= new Date().toISOString();
    if (table.accountColumn) row[table.accountColumn] = this.account;
    const { lastInsertRowid } = this.prepare(
      `insert into ${table.sqlName} (id, account, data) values (?, ?, json_patch('{}', ?))`,
    ).run(id ?? null, this.account, toJson(table, row));
    return this.get(table, lastInsertRowid)!;
  }

  /** Changes the given fields only. */
  save(table: Table, id: unknown, fields: Fields): Row | undefined {
    const row = { ...fields };
    if (table.accountColumn) delete row[table.accountColumn];
    // A patch takes a member that is null away, and an absent one reads as null.
    this.prepare(`update ${table.sqlName} set data = json_patch(data, ?) where account = ? and id = ?`).run(
      toJson(table, row),
      this.account,
      String(id),
    );
    return this.get(table, id);
  }

  remove(table: Table, where: Fields): number {
    const { conditions, values } = this.filter(table, where);
    return this.prepare(`delete from ${table.sqlName} where ${conditions}`).run(...values).changes;
  }

  /** All of it happens, or nothing. */
  together<T>(work: () => T): T {
    return this.database.transaction(work)();
  }

  /** Compiling a statement takes longer than running it, and a new bid alone writes a hundred rows. */
  private prepare(sql: string): Statement {
    if (!statements.has(this.database)) statements.set(this.database, new Map());
    const compiled = statements.get(this.database)!;
    if (!compiled.has(sql)) compiled.set(sql, this.database.prepare(sql));
    return compiled.get(sql)!;
  }

  private filter(table: Table, where: Fields) {
    const conditions = table.shared ? ['true'] : ['account = ?'];
    const values: (string | null)[] = table.shared ? [] : [this.account];
    for (const [column, value] of Object.entries(where)) {
      conditions.push(`${inSql(table, column)} is ?`);
      values.push(toStored(table, column, value));
    }
    return { conditions: conditions.join(' and '), values };
  }
}

/** Column names come from requests and become part of a statement, so only declared ones get past here. */
function inSql(table: Table, column: string): string {
  if (column === 'id' || column === table.key) return 'id';
  if (table.columns.includes(column)) return `data ->> '${column}'`;
  throw new Refusal(400, `${table.database}/${table.name} has no column "${column}"`);
}

function order(table: Table, sort?: string): string {
  if (!sort) return 'id';
  const column = sort.replace(/^-/, '');
  const value = inSql(table, column);
  const sorted = table.numbers.includes(column) ? `cast(${value} as real)` : `${value} collate nocase`;
  return `${sorted} ${sort.startsWith('-') ? 'desc' : 'asc'}, id`;
}

function toJson(table: Table, row: Fields): string {
  const columns = Object.keys(row).filter((column) => inSql(table, column) !== 'id');
  return JSON.stringify(
    Object.fromEntries(columns.map((column) => [column, toStored(table, column, row[column])])),
  );
}
