import type { ProviderToken } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { SqlDatabase } from '@/device/localSql';
import { SyncRun } from '@/offline/syncRun';
import type { Uploader } from '../uploader';
import { startPhone, user, type RecordServer } from './recordPhone';

interface OfflineDay<Server extends RecordServer> {
  /** With the rows and files of the day in them. */
  sql: SqlDatabase;
  files: Map<string, string>;
  uploader: ProviderToken<Uploader>;
  newServer(): Server;
  check(server: Server): void | Promise<void>;
  /** How many rows can't be sent, as their parent is out of sight. */
  setAside?: number;
}

/** Sends the same day again and again, the app being stopped one step later each time. Gives the number of stops. */
export async function stopAtEachStep<Server extends RecordServer>({
  sql,
  files,
  uploader,
  newServer,
  check,
  setAside = 0,
}: OfflineDay<Server>): Promise<number> {
  const tables = TestBed.inject(uploader).tables.map(({ name }) => name);
  const filesOfDay = new Map(files);
  for (const table of tables) await sql.execute(`CREATE TABLE Days${table} AS SELECT * FROM ${table}`);

  let stops = 0;
  for (let end: unknown = 'killed'; end === 'killed'; stops++) {
    const server = newServer();
    const { death } = startPhone(sql, server, files, { stepsToLive: stops / 2 });
    end = await Promise.race([syncUntilSent(sql, uploader, setAside), death]);
    startPhone(sql, server, files);
    await syncUntilSent(sql, uploader, setAside);
    await check(server);

    for (const [name, text] of filesOfDay) files.set(name, text);
    for (const table of tables) {
      await sql.execute(`DELETE FROM ${table}`);
      await sql.execute(`INSERT INTO ${table} SELECT * FROM Days${table}`);
    }
    for (const table of ['SendFailures', 'ServerIds', 'Requests']) await sql.execute(`DELETE FROM ${table}`);
  }
  return stops;
}

async function syncUntilSent(
  sql: SqlDatabase,
  token: ProviderToken<Uploader>,
  setAside: number,
): Promise<void> {
  // Taken once, or the rounds of an app that was killed would go on in the next one.
  const uploader = TestBed.inject(token);
  for (let round = 0; round < 30; round++) {
    await uploader.sync(new SyncRun('full', user.userAccessId)).catch(() => undefined);
    if ((await countWaiting(sql, uploader)) <= setAside) return;
  }
  throw new Error('Rows are still waiting');
}

export async function countWaiting(sql: SqlDatabase, { tables }: Pick<Uploader, 'tables'>): Promise<number> {
  const all = tables.map(({ name }) => `SELECT 1 FROM ${name}`).join(' UNION ALL ');
  return (await sql.execute(all)).rows.length;
}

/** Every third request meets one of these, the first time that it arrives. */
export function troubled<Server extends RecordServer>(server: Server): Server {
  const mishaps = ['lost reply', 500, 'Wi-Fi page', 'lost reply', 'down'] as const;
  const seen = new Set<string>();
  server.mishap = (call, body) => {
    const before = seen.size;
    const n = seen.add(call + JSON.stringify(body)).size;
    return n > before && n % 3 === 2 ? mishaps[Math.floor(n / 3) % mishaps.length] : undefined;
  };
  return server;
}
