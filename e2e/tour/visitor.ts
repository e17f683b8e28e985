import type { Browser } from '@playwright/test';
import { expect, Phone, type Site } from '../support/app.ts';
import { watchConsole } from './checks.ts';

const viewport = { width: 390, height: 844 };

/** One user's phone, which signs in once and then serves all of their rows. */
export class Visitor {
  readonly errors: string[];
  readonly hasLargeText = !!process.env['TOUR_LARGE_TEXT'];
  private storage: Record<string, string> = {};

  private constructor(readonly phone: Phone) {
    this.errors = watchConsole(phone.page);
  }

  static async arrive(browser: Browser, site: Site, user?: string): Promise<Visitor> {
    const context = await browser.newContext({
      // No row goes offline, so none needs the service worker's copy of the app.
      serviceWorkers: 'block',
      // The demo company's, so that the phone and the server agree on which day it is.
      timezoneId: 'America/Los_Angeles',
    });
    const visitor = new Visitor(new Phone(await context.newPage(), site));
    if (visitor.hasLargeText) await context.addInitScript(setTextSize, process.env['TOUR_LARGE_TEXT']);
    if (user) {
      await visitor.phone.signIn(user);
      await visitor.settle();
      visitor.storage = await visitor.phone.page.evaluate(() => ({ ...localStorage }));
      await visitor.closeApp();
    }
    return visitor;
  }

  /** Also puts the local storage back as it was after the sign-in, so that no row depends on another. */
  async closeApp(): Promise<void> {
    const { page, site } = this.phone;
    await page.goto(`${site.url}/Mobile/icon.svg`);
    await page.setViewportSize(viewport);
    await page.evaluate((storage) => {
      sessionStorage.clear();
      localStorage.clear();
      Object.assign(localStorage, storage);
    }, this.storage);
    this.phone.requests.clear();
  }

  /** A button that has scrolled halfway under the tabs would count as too small a target. */
  async scrollToTop(): Promise<void> {
    await this.phone.page.evaluate(() =>
      document.querySelectorAll('*').forEach((box) => (box.scrollTop = 0)),
    );
    await this.settle();
  }

  /** Waits until nothing loads or moves: a half-faded text has too little contrast, and a spinner hides the screen. */
  async settle(): Promise<void> {
    const underWay = async () => [
      ...(await this.phone.page.evaluate(runningAnimations)),
      ...[...this.phone.requests].map((request) => request.url()),
    ];
    await expect.poll(underWay, { message: 'the screen comes to rest', intervals: [100] }).toEqual([]);
  }
}

/** Runs in the page, before the app: lists measure their rows when they are made. */
function setTextSize(percent = '') {
  new MutationObserver((_, observer) => {
    if (!document.documentElement) return;
    document.documentElement.style.fontSize = `${percent}%`;
    observer.disconnect();
  }).observe(document, { childList: true });
}

async function runningAnimations(): Promise<string[]> {
  await new Promise((painted) => requestAnimationFrame(() => requestAnimationFrame(painted)));
  // A long list turns its spinners below the view too, until it is scrolled there.
  const isInView = (element: Element | null) =>
    !element || element.getBoundingClientRect().top < window.innerHeight;
  return document
    .getAnimations()
    .filter(({ playState }) => playState === 'running')
    .map(({ effect }) => (effect as KeyframeEffect).target)
    .filter(isInView)
    .map((element) => `animation of <${element?.localName}>`);
}
