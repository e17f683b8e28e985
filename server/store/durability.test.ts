/*
 * Kills a server process while three writers add customers, starts another on the same data
 * directory, and checks that each customer whose creation was answered is still there.
 */
import { spawn } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it } from 'vitest';
import { Client } from '../testing/client.ts';

/**
 * Between 20000 and 39999, so that test processes side by side seldom meet: process 45123 gets
 * 25123.
 */
const port = 20_000 + (process.pid % 20_000);

async function start(dataDir: string) {
  const child = spawn(process.execPath, ['--import', 'tsx', join(import.meta.dirname, '../main.ts')], {
    env: { ...process.env, PORT: String(port), DATA_DIR: dataDir },
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  // A promise settles once, so the exit that a later kill causes no longer rejects it.
  await new Promise<void>((resolve, reject) => {
    child.stdout.on('data', (text) => String(text).includes('listening') && resolve());
    child.on('exit', () => reject(new Error('The server did not start')));
  });
  const client = new Client(`http://localhost:${port}`);
  await client.signIn('master');
  return { client, kill: () => new Promise((resolve) => child.on('close', resolve).kill('SIGKILL')) };
}

it('keeps everything it answered for when it is killed in the middle of writes', async () => {
  const dataDir = mkdtempSync(join(tmpdir(), 'sparvik-'));
  const first = await start(dataDir);
  const answered: string[] = [];
  const write = async (writer: number) => {
    // Runs until the kill makes a request fail; the catch below takes that error.
    for (let number = 0; ; number++) {
      const name = `Written ${writer}-${number}`;
      await first.client.api('/Janitorial/Customer', { name });
      // Reached only after the reply, so a write that the kill cuts off isn't counted.
      answered.push(name);
    }
  };
  const writers = [1, 2, 3].map((writer) => write(writer).catch(() => {}));
  while (answered.length < 40) await new Promise((resolve) => setTimeout(resolve, 5));
  await first.kill();
  await Promise.all(writers);

  const second = await start(dataDir);
  const { data } = await second.client.api('/Janitorial/Customer/getCustomers');
  await second.kill();
  rmSync(dataDir, { recursive: true });
  const kept = new Set(data.map(({ name }: { name: string }) => name));
  // Checked in one direction: a customer saved but not yet answered may be there too.
  expect(answered.filter((name) => !kept.has(name))).toEqual([]);
}, 30_000);
