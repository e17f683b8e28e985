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

export type LocalRow = SqlRow & {
  ownerAccessId: string;
  /** By this key the server recognises the row when it arrives twice. */
  requestKey: string;
  /** Set when the server has the record, but not yet as it is here. */
  serverId: string | null;
  /** How often it was updated. */
  revision: number;
};

type Entry = Record<string, SqlValue | undefined>;

/** The rows of the offline stores, each only for the user who made it. Their tables come from `schema.ts`. */
@Injectable({ providedIn: 'root' })
export class LocalRows {
  private readonly database = inject(OfflineDatabaseService);
  /** What uploaded rows have become, for screens that were open meanwhile. Local ids are never used twice. */
  private readonly serverIds = new Map<string, string>();
  /** The uploaded tables that each table hangs on, by its name. */
  private readonly parents = new Map<string, Map<LocalTable, ChildTable>>();

  /**
   * Gives the new local id. The entry may bring a `serverId`, for a record of the server that is changed offline, or
   * the `requestKey` of a live-only create that lost its connection. It gets the id of a parent that is uploaded already.
   */
  async insert(table: LocalTable, entry: Entry): Promise<number> {
    const ownerAccessId = this.database.owner();
    if (!ownerAccessId) throw new Error('Nobody is signed in whose row this could be');
    const row: Entry = { ...entry, ownerAccessId, requestKey: entry['requestKey'] ?? newRequestKey() };
    for (const [parent, { localKey, serverKey }] of this.parents.get(table.name) ?? []) {
      row[serverKey] ??= this.serverIdOf(parent, Number(row[localKey]));
    }
    const columns = ['ownerAccessId', 'requestKey', 'serverId', ...table.columns];
    const { insertId } = await this.database.execute(
      `INSERT INTO ${table.name} (${columns.join(', ')}) VALUES (${columns.map(() => '?').join(', ')})`,
      columns.map((column) => row[column] ?? null),
    );
    return insertId;
  }

  /**
   * Changes the columns given. The server may have the row as it was, so its upload sends a save by id after the
   * create. Fails when the row has left the phone meanwhile: see `serverIdOf`.
   */
  async update(table: LocalTable, localId: number, changes: Entry): Promise<void> {
    const columns = table.columns.filter((column) => changes[column] !== undefined);
    const { rowsAffected } = await this.database.execute(
      `UPDATE ${table.name} SET ${columns.map((column) => `${column} = ?, `).join('')}revision = revision + 1
        WHERE ${table.id} = ? AND ownerAccessId = ?`,
      [...columns.map((column) => changes[column] ?? null), localId, this.database.owner()],
    );
    if (!rowsAffected) throw new Error(`There is no row ${localId} in ${table.name}`);
  }

  /** The id that a row got from the server since the app was started. A screen that shows the row goes on with it. */
  serverIdOf(table: LocalTable, localId: number): string | undefined {
    return this.serverIds.get(`${table.name} ${localId}`);
  }

  /** In the order made. */
  async find(table: LocalTable, where: Record<string, SqlValue> = {}): Promise<LocalRow[]> {
    const ownerAccessId = this.database.owner();
    const { rows } = await this.database.getBy<LocalRow>(table.name, { ...where, ownerAccessId });
    return rows.sort((a, b) => Number(a[table.id]) - Number(b[table.id]));
  }

  /** Deletes rows with all that hangs on them, and gives every row that went, for whoever has files of them. */
  async remove(table: LocalTable, where: Record<string, SqlValue>): Promise<LocalRow[]> {
    if (!Object.keys(where).length) throw new Error('deleteBy: Missing where clause');
    const rows = await this.find(table, where);
    return this.database.transaction((sql) => removeWithChildren(sql, table, rows));
  }

  /** Deletes the row unless it was updated since it was read. Gives whether it left. */
  async removeUnchanged(table: LocalTable, row: LocalRow): Promise<boolean> {
    const { rowsAffected } = await this.database.execute(
      `DELETE FROM ${table.name} WHERE ${table.id} = ? AND revision = ?`,
      [row[table.id], row.revision],
    );
    return rowsAffected > 0;
  }

  /**
   * The server has the record as it was at `revision`. Its children get the id, and the row leaves the phone; one
   * with a later revision keeps the id and stays. Gives whether it left.
   */
  handOver(table: LocalTable, row: LocalRow, serverId: string, revision: number): Promise<boolean> {
    const localId = row[table.id];
    this.serverIds.set(`${table.name} ${String(localId)}`, serverId);
    for (const child of table.children ?? []) {
      const { name } = child.table;
      this.parents.set(name, new Map(this.parents.get(name)).set(table, child));
    }
    return this.database.transaction(async (sql) => {
      for (const { table: child, localKey, serverKey } of table.children ?? []) {
        await sql.execute(`UPDATE ${child.name} SET ${serverKey} = ? WHERE ${localKey} = ?`, [
          serverId,
          localId,
        ]);
      }
      const where = `WHERE ${table.id} = ?`;
      await sql.execute(`DELETE FROM ${table.name} ${where} AND revision = ?`, [localId, revision]);
      const kept = await sql.execute(`UPDATE ${table.name} SET serverId = ? ${where}`, [serverId, localId]);
      return !kept.rowsAffected;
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
