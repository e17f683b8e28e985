/*
 * Sends touches through the DevTools protocol, which Playwright offers for Chromium only. The
 * fingers move together in twelve steps and stay down until they are lifted, which the shorter
 * function does at once.
 */
import type { Locator, Page } from '@playwright/test';

export interface Point {
  x: number;
  y: number;
}

/**
 * Measured from the corner of the viewport, as touches are. An element that is not visible has no
 * box, and this throws.
 */
export async function middleOf(element: Locator): Promise<Point> {
  const { x, y, width, height } = (await element.boundingBox())!;
  return { x: x + width / 2, y: y + height / 2 };
}

/** Real touches, from which the browser scrolls as on a phone. Each finger goes from one point to another. */
export async function touchAndHold(
  page: Page,
  ...fingers: [Point, Point][]
): Promise<{ lift(): Promise<void> }> {
  const session = await page.context().newCDPSession(page);
  const at = (part: number) =>
    fingers.map(([from, to], id) => ({
      id,
      x: from.x + (to.x - from.x) * part,
      y: from.y + (to.y - from.y) * part,
    }));
  await session.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: at(0) });
  for (let step = 1; step <= 12; step++) {
    await session.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: at(step / 12) });
    // A frame passes after each step, so that the page can react to one move before the next.
    await page.evaluate('new Promise(requestAnimationFrame)');
  }
  return {
    lift: async () =>
      void (await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })),
  };
}

export async function touch(page: Page, ...fingers: [Point, Point][]): Promise<void> {
  await (await touchAndHold(page, ...fingers)).lift();
}
