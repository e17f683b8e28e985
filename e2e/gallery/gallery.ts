/*
 * Extends Playwright's `test` with a server for the built gallery, shared by the tests of a
 * worker, and a `gallery` fixture that opens pages on it and collects their errors.
 */
import { existsSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test as base, expect } from '@playwright/test';
import { createServer } from '../../server/app.ts';

const appDir = 'dist/gallery';

interface Gallery {
  /** Shows a page by its name in `app/pages.ts`. */
  open(name: string): Promise<void>;
}

/** A test fails too when its page throws. */
export const test = base.extend<{ gallery: Gallery }, { galleryUrl: string }>({
  galleryUrl: [
    async ({}, use) => {
      if (!existsSync(appDir)) throw new Error('Build the gallery first: npm run build:gallery');
      const dataDir = mkdtempSync(join(tmpdir(), 'sparvik-gallery-'));
      const server = await createServer({ dataDir, appDir });
      // Port 0 lets the system pick a free port, so parallel workers do not collide. The lines
      // after `use` run when the worker is done: the server closes before its data directory is
      // deleted.
      await use(await server.listen({ port: 0, host: 'localhost' }));
      await server.close();
      rmSync(dataDir, { recursive: true });
    },
    { scope: 'worker' },
  ],
  gallery: async ({ page, galleryUrl }, use) => {
    const errors: string[] = [];
    page.on('pageerror', (error) => errors.push(error.message));
    // Angular catches errors in its own code and logs them with this prefix, so they would not
    // arrive as `pageerror`.
    page.on('console', (line) => line.text().startsWith('ERROR') && errors.push(line.text()));
    await use({ open: async (name) => void (await page.goto(`${galleryUrl}/Mobile/#/${name}`)) });
    expect(errors).toEqual([]);
  },
});

export { expect };
