import { mkdtempSync, rmSync } from 'node:fs';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test as base, expect as expectSoon, type Page } from '@playwright/test';
import { createServer } from '../../server/app.ts';
import { Switches } from '../../server/testing/switches.ts';

/** Waits as long for the benches, which have no config, as for the journeys. Else they fail on a slow start. */
export const expect = expectSoon.configure({ timeout: 15_000 });

export interface Site {
  url: string;
  /** Makes the server misbehave, and tells what reached it. */
  server: Switches;
}

/** The app as its user holds it. */
export class Phone {
  /** Those that have no reply yet. */
  readonly requests = new Set<{ url(): string }>();
  /** Where the app's own files are. */
  address: string;

  constructor(
    readonly page: Page,
    readonly site: Site,
  ) {
    this.address = `${site.url}/Mobile/`;
    page.on('request', (request) => this.requests.add(request));
    page.on('requestfinished', (request) => this.requests.delete(request));
    page.on('requestfailed', (request) => this.requests.delete(request));
  }

  /** Starts the app as the phone app does. */
  async start(): Promise<void> {
    await this.page.goto(`${this.address}#/login?app=Y`);
  }

  async signIn(username = 'master'): Promise<void> {
    await this.start();
    await this.untilSynced(() => this.typeSignIn(username, 'clean123'));
    await this.page.waitForURL(/#\/member\//);
  }

  /** Does what starts a full sync, which covers the screen, and waits for its end. */
  async untilSynced(start: () => Promise<unknown>): Promise<void> {
    // Its code is fetched behind a sign-in, so it may begin late; and it may be over before a busy test looks for it,
    // unless the page watches out from the start.
    const hasBegun = this.page.waitForFunction(() => document.querySelector('.syncModal'));
    await Promise.all([hasBegun, start()]);
    await this.page.locator('.syncModal').waitFor({ state: 'detached' });
  }

  /**
   * Before a test takes the session away, since a request still under way would notice it before the test's next step.
   * And before a reload, as the database writes behind the taps.
   */
  async untilIdle(): Promise<void> {
    let quietChecks = 0;
    const check = async () => {
      const statements = await this.page.evaluate(async () => {
        await new Promise((idle) => requestIdleCallback(idle, { timeout: 1000 }));
        return (window as { statements?: Set<number> }).statements?.size;
      });
      return (quietChecks = this.requests.size || statements ? 0 : quietChecks + 1);
    };
    await expect
      .poll(check, { message: 'no request or statement is under way', intervals: [100] })
      .toBeGreaterThan(2);
  }

  /** Before a test opens another address, which the app refuses during a save. */
  async untilSaved(): Promise<void> {
    await expect(this.page.locator('sv-member > .page[inert]:not(.aside)')).toHaveCount(0);
  }

  async typeSignIn(username: string, password: string): Promise<void> {
    await this.page.getByLabel('Username').fill(username);
    await this.page.getByRole('button', { name: 'Continue' }).click();
    await this.page.getByLabel('Password', { exact: true }).fill(password);
    await this.page.keyboard.press('Enter');
  }

  async openFromMenu(entry: string): Promise<void> {
    await this.page.getByRole('button', { name: 'Main menu' }).click();
    const menu = this.page.getByRole('navigation', { name: 'Main menu' });
    await menu.getByText(entry, { exact: true }).click();
  }

  /** Not before the phone app has its copy of its own files, which a real phone has from the start. */
  async loseSignal(): Promise<void> {
    await this.page.evaluate(() => window.dispatchEvent(new Event('copyAppFiles')));
    const isReady = async () =>
      localStorage.getItem('mobileApp') !== 'Y' || !!(await caches.match('/Mobile/', { ignoreVary: true }));
    await expect.poll(() => this.page.evaluate(isReady), { timeout: 120_000 }).toBe(true);
    await this.page.context().setOffline(true);
  }

  async findSignal(): Promise<void> {
    await this.page.context().setOffline(false);
  }
}

/**
 * Runs in the page. At each start and after each sync the app asks its service worker to copy all of its files,
 * which only a test that goes offline needs. So that message is held back, across reloads, until `loseSignal`.
 */
function postponeFileCopy() {
  if (!location.pathname.startsWith('/Mobile/')) return;
  const original = Object.getOwnPropertyDescriptor(ServiceWorker.prototype, 'postMessage')!;
  ServiceWorker.prototype.postMessage = (message: string) => sessionStorage.setItem('heldBack', message);
  window.addEventListener('copyAppFiles', () => {
    Object.defineProperty(ServiceWorker.prototype, 'postMessage', original);
    const message = sessionStorage.getItem('heldBack');
    sessionStorage.removeItem('heldBack');
    if (message) void navigator.serviceWorker.ready.then(({ active }) => active?.postMessage(message));
  });
}

/** Runs in the page: lists the statements that the app's database, which is in a worker, hasn't answered yet. */
function listStatements() {
  const statements = new Set<number>();
  Object.assign(window, { statements });
  const { postMessage } = Worker.prototype;
  Worker.prototype.postMessage = function (this: Worker, message: { id: number }, ...more: []) {
    if ('sql' in message) {
      statements.add(message.id);
      this.onmessage = ({ data }: MessageEvent<{ id: number }>) => statements.delete(data.id);
    }
    postMessage.call(this, message, ...more);
  };
}

/** Each worker has a stand-in server of its own; each test starts with its demo data. */
export const test = base.extend<{ phone: Phone }, { site: Site }>({
  site: [
    async ({}, use) => {
      const dataDir = mkdtempSync(join(tmpdir(), 'sparvik-e2e-'));
      const app = await createServer({ dataDir, appDir: 'dist/app', testSwitches: true, compress: false });
      await app.listen({ port: 0, host: 'localhost' });
      const url = `http://localhost:${(app.server.address() as AddressInfo).port}`;
      await use({ url, server: new Switches(url) });
      await app.close();
      rmSync(dataDir, { recursive: true });
    },
    { scope: 'worker' },
  ],
  phone: async ({ page, site }, use) => {
    await site.server.reset();
    await site.server.restoreDemo();
    await page.context().addInitScript(postponeFileCopy);
    await page.context().addInitScript(listStatements);
    await use(new Phone(page, site));
  },
});
