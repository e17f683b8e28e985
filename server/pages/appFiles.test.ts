/*
 * Checks over real HTTP how the server delivers the built app and answers unknown addresses. A
 * temporary folder with two files plays the build; it is filled before the server starts and
 * removed after it has stopped.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { startServer } from '../testing/startServer.ts';

const appDir = mkdtempSync(join(tmpdir(), 'sparvik-app-'));
let server: Awaited<ReturnType<typeof startServer>>;

beforeAll(async () => {
  writeFileSync(join(appDir, 'index.html'), '<p>The app</p>');
  // The dash and eight characters before the extension are what `appFiles` takes for a hash;
  // index.html has none.
  writeFileSync(join(appDir, 'main-ABCD1234.js'), 'run();'.repeat(1000));
  server = await startServer({ appDir });
});
afterAll(async () => {
  await server.stop();
  rmSync(appDir, { recursive: true });
});

it('leads to the app, whose page is always asked for and whose hashed files are kept', async () => {
  const page = await fetch(server.url);
  // Fetch follows redirects, so this is the address it ended at.
  expect(new URL(page.url).pathname).toBe('/Mobile/');
  expect([await page.text(), page.headers.get('cache-control')]).toEqual(['<p>The app</p>', 'no-cache']);
  const { headers } = await fetch(`${server.url}/Mobile/main-ABCD1234.js`);
  expect(headers.get('cache-control')).toContain('immutable');
  expect(headers.get('content-encoding')).toBe('gzip');
});

it('shows a site page for any other address, and no script from it', async () => {
  // The address holds an encoded script tag, which must not come back as markup.
  const page = await fetch(`${server.url}/modules/tile/_/task/%3Cscript%3Ealert(1)%3C/script%3E`);
  const text = await page.text();
  expect(text).toContain('/Mobile/#/member/');
  expect(text).not.toContain('<script>alert');
});
