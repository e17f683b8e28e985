import { inject, Injectable } from '@angular/core';
import { newRequestKey } from '@/common/Requests/requestKey';
import type { Sql, SqlRow, SqlValue } from '@/device/localSql';
import { OfflineDatabaseService } from './offlineDatabaseService';

/** A table of records made offline. Its names come from code only. */
export interface LocalTable {
  name: string;
  /** Column of its own local id. */
  id: string;
  /** Columns that an entry may fill. */
  columns: readonly string[];
  children?: readonly ChildTable[];
}

export interface ChildTable {
  table: LocalTable;
  /** The child's columns for its parent's local id, and for the id that the parent gets from the server. */
  localKey: string;
  serverKey: string;
}

/** Every row knows whose it is, and the key by which the server recognises it when it arrives twice. */
export type LocalRow = SqlRow & { ownerAccessId: string; requestKey: string };

/** The rows of the offline stores, each only for the user who made it. A table is made when first used. */
@Injectable({ providedIn: 'root' })
export class LocalRows {
  private readonly database = inject(OfflineDatabaseService);
  private readonly made = new Set<string>();

  async createTable({ name, id, columns, children = [] }: LocalTable): Promise<void> {
    if (this.made.has(name)) return;
    await this.database.execute(
      `CREATE TABLE IF NOT EXISTS ${name} (${id} INTEGER PRIMARY KEY AUTOINCREMENT,
        ownerAccessId TEXT NOT NULL, requestKey TEXT NOT NULL, ${columns.join(', ')})`,
    );
    for (const { table } of children) await this.createTable(table);
    this.made.add(name);
  }

  /** Gives the new local id. */
  async insert(table: LocalTable, entry: Record<string, SqlValue | undefined>): Promise<number> {
    const owner = this.database.owner();
    if (!owner) throw new Error('Nobody is signed in whose row this could be');
    await this.createTable(table);
    const { name, columns } = table;
    const { insertId } = await this.database.execute(
      `INSERT INTO ${name} (ownerAccessId, requestKey, ${columns.join(', ')}) VALUES (?, ?${', ?'.repeat(columns.length)})`,
      [owner, newRequestKey(), ...columns.map((column) => entry[column] ?? null)],
    );
    return insertId;
  }

  /** In the order made. */
  async find(table: LocalTable, where: Record<string, SqlValue> = {}): Promise<LocalRow[]> {
    const ownerAccessId = this.database.owner();
    await this.createTable(table);
    const { rows } = await this.database.getBy<LocalRow>(table.name, { ...where, ownerAccessId });
    return rows.sort((a, b) => Number(a[table.id]) - Number(b[table.id]));
  }

  /** Deletes rows with all that hangs on them, and gives every row that went, for whoever has files of them. */
  async remove(table: LocalTable, where: Record<string, SqlValue>): Promise<LocalRow[]> {
    if (!Object.keys(where).length) throw new Error('deleteBy: Missing where clause');
    const rows = await this.find(table, where);
    return this.database.transaction((sql) => removeWithChildren(sql, table, rows));
  }

  /** The server has the row: its children get its new id and it leaves the phone, both or neither. */
  handOver(table: LocalTable, row: LocalRow, serverId: SqlValue): Promise<void> {
    return this.database.transaction(async (sql) => {
      for (const { table: child, localKey, serverKey } of table.children ?? []) {
        await sql.execute(`UPDATE ${child.name} SET ${serverKey} = ? WHERE ${localKey} = ?`, [
          serverId,
          row[table.id],
        ]);
      }
      await sql.execute(`DELETE FROM ${table.name} WHERE ${table.id} = ?`, [row[table.id]]);
    });
  }
}

async function removeWithChildren(sql: Sql, table: LocalTable, rows: LocalRow[]): Promise<LocalRow[]> {
  const removed = [...rows];
  for (const row of rows) {
    const id = [row[table.id]];
    for (const { table: child, localKey } of table.children ?? []) {
      const children = await sql.execute<LocalRow>(`SELECT * FROM ${child.name} WHERE ${localKey} = ?`, id);
      removed.push(...(await removeWithChildren(sql, child, children.rows)));
    }
    await sql.execute(`DELETE FROM ${table.name} WHERE ${table.id} = ?`, id);
  }
  return removed;
}
