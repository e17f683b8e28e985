import { CapacitorSQLite, SQLiteConnection } from '@capacitor-community/sqlite';
import type { SqlDriver, SqlRow } from '../sql/types';

/** The plugin reads and writes through different calls. A pragma that sets a value is a write. */
const reads = /^\s*(select|with|values|pragma(?!.*=)|explain)\b/i;

const sqlite = new SQLiteConnection(CapacitorSQLite);
let tidied: Promise<unknown> | undefined;

/** After a reload of the page the phone still holds its connections, perhaps in the middle of a transaction. */
async function closeForgotten(name: string): Promise<void> {
  await CapacitorSQLite.rollbackTransaction({ database: name }).catch(() => undefined);
  // The first open closes them all. Later it would race with a connection that is being made.
  await (tidied ??= sqlite.checkConnectionsConsistency());
}

export async function openPhoneSql(name: string): Promise<SqlDriver> {
  await closeForgotten(name);
  const database = await sqlite.createConnection(name, false, 'no-encryption', 1, false);
  await database.open();
  await database.query('pragma secure_delete=on');

  return {
    persistent: true,
    run: async (sql, params) => {
      if (reads.test(sql)) {
        const { values } = await database.query(sql, [...params]);
        return { rows: (values ?? []) as SqlRow[], rowsAffected: 0, lastRowId: 0 };
      }
      const { changes } = await database.run(sql, [...params], false);
      return { rows: [], rowsAffected: changes?.changes ?? 0, lastRowId: changes?.lastId ?? 0 };
    },
    begin: async () => void (await database.beginTransaction()),
    commit: async () => void (await database.commitTransaction()),
    rollback: async () => void (await database.rollbackTransaction()),
    close: () => sqlite.closeConnection(name, false),
  };
}
