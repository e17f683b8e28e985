/*
 * Opens dialogs from the gallery's buttons, answers or leaves them, and reads the outcome from the
 * page's output. Before each test the page is loaded afresh, so the output holds nothing from
 * another test. Within a test the dialogs run one after the other, and waiting for the output
 * shows that one has closed with its answer before the next is opened.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './gallery.ts';

/**
 * Exact, because names otherwise match as case-insensitive substrings: "Cancel" would also find
 * the "okCancel" button.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).tap();

test.beforeEach(({ gallery }) => gallery.open('dialogs'));

test('each button closes its dialog with its answer', async ({ page }) => {
  // Each entry is the dialog's button, the button pressed inside it and the expected output. A
  // text answer keeps its JSON quotes, as in `"submitForm"`.
  for (const [dialog, button, answer] of [
    ['okCancel', 'Cancel', 'false'],
    ['assignment', 'OK', 'true'],
    ['duplicate', 'Acme', '"submitForm"'],
    ['duplicate', 'OK', 'nothing'],
    ['imageSource', 'Take Photo', '1'],
    ['imageSource', 'Import Photo', '2'],
    ['imageSource', 'Cancel', '0'],
    ['rename', 'Cancel', 'false'],
    ['text', 'Cancel', 'null'],
    ['date', 'Cancel', 'nothing'],
  ]) {
    await press(page, dialog);
    await press(page, button);
    await expect(page.locator('output'), `${dialog}: ${button}`).toHaveText(answer);
  }
});

test('a question outlasts Escape and a tap beside it, but not the back button', async ({ page }) => {
  await press(page, 'okCancel');
  // Adds a history entry for the same address, so that going back later stays in this document
  // instead of leaving the page.
  await page.evaluate(() => history.pushState(null, '', location.href));
  const question = page.getByRole('dialog', { name: 'Will Not Update' });
  await expect(question).toBeVisible();
  await page.keyboard.press('Escape');
  await page.touchscreen.tap(10, 10);
  await expect(question).toBeVisible();
  await page.goBack();
  await expect(question).toHaveCount(0);
  await expect(page.locator('output')).toHaveText('dismissed');
});

test("a bid's menu closes at a tap beside it", async ({ page }) => {
  await press(page, 'bidMenu');
  await expect(page.getByRole('dialog', { name: 'Glass front' })).toBeVisible();
  await page.touchscreen.tap(10, 10);
  await expect(page.locator('output')).toHaveText('nothing');
});

test('an address that is still being typed is saved with the others', async ({ page }) => {
  await press(page, 'addresses');
  // Typed key by key, as a user would. No semicolon follows the second address, so nothing but
  // Save ends it.
  await page.getByLabel('Jane Miller').pressSequentially('a@x.com;accounts.payable@example.com');
  await press(page, 'Save');
  await expect(page.locator('output')).toHaveText(
    '"jane@example.com,office@example.com,a@x.com,accounts.payable@example.com"',
  );
});

test('a wrong date is refused and stays to be mended; an emptied one is no error', async ({ page }) => {
  await press(page, 'date');
  const field = page.getByLabel('Completed');
  // Has the right form, but February has no 31st day, so a check of the pattern alone would let it
  // through.
  await field.fill('31/02/2024');
  await press(page, 'Save');
  await expect(page.getByRole('alert')).toHaveText('Enter a valid date as DD/MM/YYYY');
  await expect(field).toHaveValue('31/02/2024');
  await field.fill('15/02/2024');
  await press(page, 'Save');
  // Accepts the 14th too, since a local midnight written in UTC falls on the day before in zones
  // east of Greenwich.
  await expect(page.locator('output')).toContainText(/"statusDate":"2024-02-1[45]/);

  await press(page, 'date');
  await field.fill('');
  await press(page, 'Save');
  // Saving an empty date gives "false", which differs from the "nothing" that Cancel gives in the
  // table above.
  await expect(page.locator('output')).toHaveText('false');
});
