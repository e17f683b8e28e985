/*
 * Opens the drop-downs of one gallery page by finger, mouse and keyboard, and follows a choice
 * from the list to the button that shows it. The cases cover a very long list, groups, a list that
 * opens upwards, one inside a dialog, one with columns, and the states without options.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './gallery.ts';
import { violations } from './violations.ts';

/**
 * The label with its colon is part of the button's accessible name. It matches as a part of that
 * name, so the button is found whatever is chosen, while its visible text is the choice alone.
 */
const button = (page: Page, label: string) => page.getByRole('button', { name: `${label}:` });

test.beforeEach(({ gallery }) => gallery.open('select'));

test('a drop-down of 10,000 opens at its choice, is searched and tells the pick', async ({ page }) => {
  await button(page, 'Customer').tap();
  await expect(page.getByRole('option', { selected: true })).toHaveText('Harbor Dental 5000');
  await expect(page.getByRole('option', { selected: true })).toBeInViewport();
  // So few options of 10,000 in the page mean that just the part of the list around the choice is
  // rendered.
  expect(await page.getByRole('option').count()).toBeLessThan(40);

  await page.getByRole('combobox').fill('COURT 9876');
  await page.getByRole('option', { name: 'Maple Court 9876' }).tap();
  await expect(button(page, 'Customer')).toHaveText('Maple Court 9876');
  await expect(page.locator('output')).toHaveText('Harbor Dental 5000 to Maple Court 9876');

  await button(page, 'Customer').tap();
  await expect(page.getByRole('combobox')).toHaveValue('');
});

test('a search hides groups without a hit, and Enter takes the first hit', async ({ page }) => {
  await button(page, 'Building').click();
  await expect(page.locator('.svSelectGroup')).toHaveText(['Commercial', 'Residential']);
  await page.getByRole('combobox').fill('jane');
  await expect(page.locator('.svSelectGroup')).toHaveText(['Residential']);
  // The entry for a new building stays although it does not contain "jane", and Enter passes over
  // it to the first real hit.
  await expect(page.getByRole('option')).toHaveText(['+ New Building', 'Jane Miller']);
  await page.keyboard.press('Enter');
  await expect(button(page, 'Building')).toHaveText('Jane Miller');

  await button(page, 'Building').click();
  await page.getByRole('option', { name: '+ New Building' }).click();
  await expect(page.locator('output')).toHaveText('add new');
  // Adding is reported as "add new" but is no choice, so the button keeps the one before.
  await expect(button(page, 'Building')).toHaveText('Jane Miller');
});

test('at the foot of the screen the list opens upwards, and keys pick from it', async ({ page }) => {
  await button(page, 'Phone type').press('ArrowDown');
  await expect(page.getByRole('listbox')).toBeFocused();
  const list = (await page.getByRole('listbox').boundingBox())!;
  // The lower edge of the list may touch the upper edge of the button, but not cover it.
  expect(list.y + list.height).toBeLessThanOrEqual((await button(page, 'Phone type').boundingBox())!.y);

  // The first position is 0, which is a choice like any other.
  await page.keyboard.press('Enter');
  await expect(button(page, 'Phone type')).toHaveText('Office');
  await expect(button(page, 'Phone type')).toBeFocused();
});

test('in a dialog, Escape closes the list first and the dialog after it', async ({ page }) => {
  await page.getByRole('button', { name: 'In a dialog' }).click();
  await button(page, 'Minutes').click();
  await expect(page.getByRole('listbox')).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('listbox')).toHaveCount(0);
  // This click works only while the dialog is still there, which shows that the first Escape
  // closed no more than the list.
  await button(page, 'Minutes').click();
  await page.getByRole('option', { name: '10' }).click();
  await expect(button(page, 'Minutes')).toHaveText('10');
  await page.keyboard.press('Escape');
  await expect(page.locator('.svDialog')).toHaveCount(0);
});

test('inspections are offered latest first, then by number', async ({ page }) => {
  await page.locator('sv-multi-column-select button').click();
  await expect(page.getByRole('option')).toHaveText([
    /05\/31\/2024\s*998\s*Annex\s*92%/,
    /1012/,
    /04\/02\/2024.*88%/,
  ]);
  await page.getByRole('option').first().click();
  await expect(page.locator('sv-multi-column-select button')).toHaveText('Annex');
});

test('an open list has valid roles while it loads and when nothing is found', async ({ page }) => {
  const expectValid = async (status: string) => {
    await expect(page.locator('.svSelectPanel').getByRole('status')).toContainText(status);
    // A soft check, so that a broken rule in one state does not keep the next states from being
    // checked.
    expect.soft(await violations(page, '.svSelectPanel')).toEqual([]);
    await page.keyboard.press('Escape');
  };
  await button(page, 'Loading').click();
  await expectValid('Loading');
  for (const label of ['Customer', 'Building']) {
    await button(page, label).click();
    await page.getByRole('combobox').fill('nowhere');
    await expectValid('Nothing found');
  }
});
