import { inject, Injectable } from '@angular/core';
import { newRequestKey } from '@/common/Requests/requestKey';
import { AppEvents } from '@/common/Utils/appEvents';
import type { Sql, SqlRow, SqlValue } from '@/device/localSql';
import { OfflineDatabaseService } from './offlineDatabaseService';
import { editStatement } from './rowEdits';

/** A table of records made offline. Its names come from code only. */
export interface LocalTable {
  name: string;
  /** Column of its own local id. */
  id: string;
  /** Columns that an entry may fill. */
  columns: readonly string[];
  /** The one that holds the whole record as JSON, if there is one: an edit changes its members then. */
  record?: string;
  /** The table that it hangs on, and its own columns for the parent's local id and server id. */
  parent?: ParentLink;
  children?: readonly LocalTable[];
}

interface ParentLink {
  name: string;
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
  /** Which revision has set each field last, as JSON; see `editsToSend`. */
  edits: string;
  /**
   * 0 until its create has gone out; then the revision that the server may have, whatever came back, plus 1. Until the
   * create is confirmed, that is the one which went first.
   */
  wasSent: number;
  /** 1 for a deletion mark: the sync deletes the record on the server. */
  toDelete: number;
};

/** What a row holds of its record, so that a new column needs no second list. */
export function recordOf<T>({ columns }: LocalTable, row: LocalRow): T {
  return Object.fromEntries(columns.map((column) => [column, row[column]])) as T;
}

type Entry = Record<string, SqlValue | undefined>;
type Where = Record<string, SqlValue>;

export interface RowUpdate {
  table: LocalTable;
  localId: number;
  changes: object;
}

const selectServerId = 'SELECT serverId FROM ServerIds WHERE tableName = ? AND localId = ?';

/** The rows of the offline stores, each only for the user who made it. Their tables come from `schema.ts`. */
@Injectable({ providedIn: 'root' })
export class LocalRows {
  private readonly database = inject(OfflineDatabaseService);
  private readonly events = inject(AppEvents);

  /**
   * Gives the new local id. The entry may bring a `serverId`, for a record of the server that is changed offline or
   * marked `toDelete`, or a `requestKey`: that of a create that lost its connection, unless `wasSent` is 0. A key
   * makes one row however often it comes. The row gets the id of a parent that is uploaded already.
   */
  async insert(table: LocalTable, entry: Entry): Promise<number> {
    return (await this.insertWithChildren(table, entry, [])).id;
  }

  /**
   * A record of the server with changes made here. Only these are sent; `key` is that of a save which lost its
   * connection. Gives the new local id.
   */
  async insertChanged(table: LocalTable, entry: Entry, changes: object, key?: string): Promise<number> {
    const ownerAccessId = this.owner();
    const id = await this.database.transaction(async (sql) => {
      const localId = await insertRow(sql, table, { ...entry, ownerAccessId });
      const { assignments, values } = editStatement(table, changes, key);
      await sql.execute(`UPDATE ${table.name} SET ${assignments} WHERE ${table.id} = ?`, [
        ...values,
        localId,
      ]);
      return localId;
    });
    this.events.emit('localRowWritten');
    return id;
  }

  /** All are stored or none. Gives the new local ids. */
  async insertAll(table: LocalTable, entries: readonly Entry[]): Promise<number[]> {
    const ownerAccessId = this.owner();
    const ids = await this.database.transaction((sql) =>
      Promise.all(entries.map((entry) => insertRow(sql, table, { ...entry, ownerAccessId }))),
    );
    this.events.emit('localRowWritten');
    return ids;
  }

  /** With rows of its first child table: all are stored or none. Gives the new local ids. */
  async insertWithChildren(
    table: LocalTable,
    entry: Entry,
    children: readonly Entry[],
  ): Promise<{ id: number; childIds: number[] }> {
    const ownerAccessId = this.owner();
    // One transaction, so that the parent's upload can't end between the look-up and the insert.
    const ids = await this.database.transaction(async (sql) => {
      const id = await insertRow(sql, table, { ...entry, ownerAccessId });
      // All at once here and below: the wait for each reply would take longer than its statement.
      const childIds = await Promise.all(
        children.map((child) => {
          const childTable = table.children![0];
          return insertRow(sql, childTable, { ...child, ownerAccessId, [childTable.parent!.localKey]: id });
        }),
      );
      return { id, childIds };
    });
    this.events.emit('localRowWritten');
    return ids;
  }

  /**
   * Changes the fields given. What the create hasn't brought follows in a save by id. Fails when the row has left the
   * phone meanwhile: see `serverIdOf`.
   */
  async update(table: LocalTable, localId: number, changes: object): Promise<void> {
    const [gone] = await this.updateAll([{ table, localId, changes }]);
    if (gone) throw new Error(`There is no row ${localId} in ${table.name}`);
  }

  /** Many at once, in one transaction. Gives those whose rows have left the phone. */
  async updateAll(updates: readonly RowUpdate[]): Promise<RowUpdate[]> {
    if (!updates.length) return [];
    const owner = this.database.owner();
    const results = await this.database.transaction((sql) =>
      Promise.all(
        updates.map(({ table, localId, changes }) => {
          const { assignments, values } = editStatement(table, changes);
          return sql.execute(
            `UPDATE ${table.name} SET ${assignments}
              WHERE ${table.id} = ? AND ownerAccessId = ? AND NOT toDelete`,
            [...values, localId, owner],
          );
        }),
      ),
    );
    const gone = updates.filter((_, at) => !results[at].rowsAffected);
    if (gone.length < updates.length) this.events.emit('localRowWritten');
    return gone;
  }

  /**
   * The id that a row got from the server. It outlives the app, as local ids do: in the back history, and with a
   * photo that the camera hands back after a restart.
   */
  serverIdOf(table: LocalTable, localId: number): Promise<string | undefined> {
    return serverIdOf(this.database, table.name, localId);
  }

  /** In the order made, without deletion marks. */
  find(table: LocalTable, where: Where = {}): Promise<LocalRow[]> {
    return this.findWaiting(table, { ...where, toDelete: 0 });
  }

  /** What an uploader has to send: the deletion marks too. */
  async findWaiting(table: LocalTable, where: Where = {}): Promise<LocalRow[]> {
    const ownerAccessId = this.database.owner();
    const { rows } = await this.database.getBy<LocalRow>(table.name, { ...where, ownerAccessId });
    return rows.sort((a, b) => Number(a[table.id]) - Number(b[table.id]));
  }

  /**
   * The user deletes rows, with all that hangs on them. One that the server may have becomes a deletion mark.
   * Gives every row that went, for whoever has files of them.
   */
  async remove(table: LocalTable, where: Where): Promise<LocalRow[]> {
    if (!Object.keys(where).length) throw new Error('deleteBy: Missing where clause');
    const rows = await this.find(table, where);
    const removed = await this.database.transaction(async (sql) => {
      const gone: LocalRow[] = [];
      for (const row of rows) {
        const id = [row[table.id]];
        const mark = `UPDATE ${table.name} SET toDelete = 1, revision = revision + 1 WHERE ${table.id} = ?`;
        // Its upload may have ended since it was read.
        if (!(await sql.execute(mark, id)).rowsAffected) continue;
        gone.push(row, ...(await dropChildren(sql, table, row)));
        await sql.execute(
          `DELETE FROM ${table.name} WHERE ${table.id} = ? AND NOT wasSent AND serverId IS NULL`,
          id,
        );
      }
      return gone;
    });
    this.events.emit('localRowWritten');
    return removed;
  }

  /** Deletes a row that the server has no use for, with all that hangs on it, and gives them. */
  drop(table: LocalTable, row: LocalRow): Promise<LocalRow[]> {
    return this.database.transaction((sql) => dropRow(sql, table, row));
  }

  /** Deletes the row unless it was updated since it was read. Gives whether it left. */
  async removeUnchanged(table: LocalTable, row: LocalRow): Promise<boolean> {
    const { rowsAffected } = await this.database.execute(
      `DELETE FROM ${table.name} WHERE ${table.id} = ? AND revision = ?`,
      [row[table.id], row.revision],
    );
    return rowsAffected > 0;
  }

  /** Right before its create goes out. False when the user has deleted it since it was read. */
  async markSent(table: LocalTable, row: LocalRow): Promise<boolean> {
    if (row.wasSent) return true;
    const mark = `UPDATE ${table.name} SET wasSent = ? WHERE ${table.id} = ?`;
    return (await this.database.execute(mark, [row.revision + 1, row[table.id]])).rowsAffected > 0;
  }

  /** With its server id a row is never created again. */
  async setServerId(table: LocalTable, row: LocalRow, serverId: string): Promise<void> {
    const update = `UPDATE ${table.name} SET serverId = ? WHERE ${table.id} = ?`;
    await this.database.execute(update, [serverId, row[table.id]]);
  }

  /**
   * The server has the record as it was at `revision`. Its children get the id, and the row leaves the phone. One
   * with a later revision keeps the id and stays, and is given as it is now.
   */
  handOver(
    table: LocalTable,
    row: LocalRow,
    serverId: string,
    revision: number,
  ): Promise<LocalRow | undefined> {
    const localId = row[table.id];
    return this.database.transaction(async (sql) => {
      await sql.execute(`DELETE FROM ServerIds WHERE timestamp < datetime('now', '-30 days')`);
      await sql.execute('INSERT OR REPLACE INTO ServerIds (tableName, localId, serverId) VALUES (?, ?, ?)', [
        table.name,
        localId,
        serverId,
      ]);
      for (const child of table.children ?? []) {
        const { localKey, serverKey } = child.parent!;
        await sql.execute(`UPDATE ${child.name} SET ${serverKey} = ? WHERE ${localKey} = ?`, [
          serverId,
          localId,
        ]);
      }
      const where = `WHERE ${table.id} = ?`;
      const left = await sql.execute(`DELETE FROM ${table.name} ${where} AND revision = ?`, [
        localId,
        revision,
      ]);
      if (left.rowsAffected) return undefined;
      await sql.execute(`UPDATE ${table.name} SET serverId = ?, wasSent = ? ${where}`, [
        serverId,
        revision + 1,
        localId,
      ]);
      return (await sql.execute<LocalRow>(`SELECT * FROM ${table.name} ${where}`, [localId])).rows[0];
    });
  }

  private owner(): string {
    const owner = this.database.owner();
    if (!owner) throw new Error('Nobody is signed in whose row this could be');
    return owner;
  }
}

async function insertRow(sql: Sql, table: LocalTable, entry: Entry): Promise<number> {
  const { requestKey } = entry;
  const row: Entry = {
    ...entry,
    requestKey: requestKey ?? newRequestKey(),
    wasSent: entry['wasSent'] ?? Number(!!requestKey),
    toDelete: entry['toDelete'] ?? 0,
  };
  const { name, id, parent } = table;
  const columns = ['ownerAccessId', 'requestKey', 'serverId', 'wasSent', 'toDelete', ...table.columns];
  const same = `SELECT ${id} AS insertId FROM ${name} WHERE requestKey = ?`;
  const known = requestKey && (await sql.execute<{ insertId: number }>(same, [requestKey])).rows[0];
  if (known) return known.insertId;
  if (parent) row[parent.serverKey] ??= await serverIdOf(sql, parent.name, row[parent.localKey] ?? null);
  const { insertId } = await sql.execute(
    `INSERT INTO ${name} (${columns.join(', ')}) VALUES (${columns.map(() => '?').join(', ')})`,
    columns.map((column) => row[column] ?? null),
  );
  return insertId;
}

async function serverIdOf(sql: Sql, tableName: string, localId: SqlValue): Promise<string | undefined> {
  return (await sql.execute<{ serverId: string }>(selectServerId, [tableName, localId])).rows[0]?.serverId;
}

async function dropRow(sql: Sql, table: LocalTable, row: LocalRow): Promise<LocalRow[]> {
  await sql.execute(`DELETE FROM ${table.name} WHERE ${table.id} = ?`, [row[table.id]]);
  return [row, ...(await dropChildren(sql, table, row))];
}

async function dropChildren(sql: Sql, table: LocalTable, row: LocalRow): Promise<LocalRow[]> {
  const dropped: LocalRow[] = [];
  for (const child of table.children ?? []) {
    const select = `SELECT * FROM ${child.name} WHERE ${child.parent!.localKey} = ?`;
    const { rows } = await sql.execute<LocalRow>(select, [row[table.id]]);
    for (const childRow of rows) dropped.push(...(await dropRow(sql, child, childRow)));
  }
  return dropped;
}
