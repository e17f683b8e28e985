import Database from 'better-sqlite3';
import type { Table } from './table.ts';

/** Opens the file and gives it every declared table and column that it lacks. */
export function openDatabase(file: string, tables: Table[]): Database.Database {
  const database = new Database(file);
  // With a write-ahead log a killed process loses no committed row, and no write has to wait for the disk.
  database.pragma('journal_mode = WAL');
  database.pragma('synchronous = NORMAL');
  database.transaction(() => tables.forEach((table) => prepare(database, table)))();
  return database;
}

function prepare(database: Database.Database, table: Table) {
  const { sqlName, columns, numbers } = table;
  database.exec(
    `create table if not exists ${sqlName} (id integer primary key autoincrement, _account text not null)`,
  );
  database.exec(
    `create index if not exists "${table.database}_${table.name}_account" on ${sqlName} (_account)`,
  );
  const present = (database.pragma(`table_info(${sqlName})`) as { name: string }[]).map(({ name }) => name);
  for (const column of columns.filter((name) => !present.includes(name))) {
    database.exec(
      `alter table ${sqlName} add column "${column}" ${numbers.includes(column) ? 'numeric' : 'text'}`,
    );
  }
}
