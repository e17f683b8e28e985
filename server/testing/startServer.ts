import { mkdtempSync, rmSync } from 'node:fs';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { createServer, type ServerOptions } from '../app.ts';
import { Client } from './client.ts';
import { Switches } from './switches.ts';

/** A server of a test's own: free port, folder of its own, demo data, switches on, nothing printed. */
export async function startServer(options: Partial<ServerOptions> = {}) {
  const dataDir = mkdtempSync(join(tmpdir(), 'sparvik-'));
  const app = await createServer({ dataDir, testSwitches: true, print: () => {}, ...options });
  await app.listen({ port: 0, host: '127.0.0.1' });
  const url = `http://127.0.0.1:${(app.server.address() as AddressInfo).port}`;
  return {
    url,
    dataDir,
    switches: new Switches(url),
    client: () => new Client(url),
    async stop() {
      await app.close();
      rmSync(dataDir, { recursive: true });
    },
  };
}
