/*
 * Covers the layout and the answers of the email dialogs, mostly on small screens and once on the
 * desktop site. Each test starts from a freshly opened page, sets the viewport before it opens a
 * dialog, and reads the final answer from the output.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './gallery.ts';

/**
 * Matches part of a name, so "Select Laboratory" finds the button "Select Laboratory <B>".
 */
const button = (page: Page, name: string) => page.getByRole('button', { name });

test.beforeEach(({ gallery }) => gallery.open('emailDialogs'));

test('long names and addresses leave both recipients within reach on a small phone', async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 640 });
  await button(page, 'recipient').tap();
  for (const name of ['Select Harbor', 'Select Laboratory <B>', 'Cancel']) {
    // A ratio of 1 demands the whole button, so one that is cut off at an edge fails.
    await expect(button(page, name)).toBeInViewport({ ratio: 1 });
  }
  await button(page, 'Select Laboratory').tap();
  await expect(page.locator('output')).toContainText('{"recipient":{"id":"13"');
});

test('the second question shows only after "Yes", and keeps its answer', async ({ page }) => {
  // Locators look the element up at each use, so `second` can be made before its question is on
  // the page.
  const [first, second] = ['link', 'notes'].map((name) => page.getByRole('radiogroup', { name }));
  await button(page, 'include').tap();
  await first.getByLabel('Yes').check();
  await second.getByLabel('Yes').check();
  await first.getByLabel('No').check();
  await expect(second).toHaveCount(0);
  await button(page, 'Continue').tap();
  // "No" hides the second question, yet its "Yes" remains in the answer as 1 beside the first
  // question's 0.
  await expect(page.locator('output')).toHaveText('{"firstRadio":0,"secondRadio":1}');
});

test('a dialog taller than the screen opens at its beginning, below the status bar', async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 300 });
  const devTools = await page.context().newCDPSession(page);
  // Imitates a status bar 59 pixels high through the browser's debugging protocol, which
  // Playwright offers for Chromium only.
  await devTools.send('Emulation.setSafeAreaInsetsOverride', { insets: { top: 59 } });
  await button(page, 'What the statuses mean').tap();
  const legend = page.getByRole('dialog', { name: 'What the statuses mean' });
  // The dialog itself has the focus; focusing a control further down could scroll the beginning
  // out of view.
  await expect(legend).toBeFocused();
  await expect(legend.getByText('Sent:')).toBeInViewport({ ratio: 1 });
  expect((await legend.boundingBox())!.y).toBeGreaterThanOrEqual(59);
});

test('a desktop has the legend as a pop-over, and a question as a title', async ({ page }) => {
  // Any URL without "Mobile/#/" is the desktop site's.
  await page.goto(page.url().replace('/#/', '/?desktop#/'));
  await button(page, 'What the statuses mean').hover();
  await expect(page.getByRole('tooltip')).toContainText('email opened by recipient');
  // Ends the hover, so the pop-over has to go before the next dialog is opened.
  await page.mouse.move(0, 0);
  await expect(page.getByRole('tooltip')).toHaveCount(0);

  await button(page, 'include').click();
  await expect(page.getByRole('heading')).toHaveText('Include Link to Inspection?');
  await button(page, 'Close').click();
  // Closing the question gives 0, the same value that "No" has in the test above.
  await expect(page.locator('output')).toHaveText('0');
});
