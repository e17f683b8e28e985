import { expect, test } from '../support/app.ts';
import { tap } from '../support/session.ts';
import { demoInspection, openInspection } from './support/demoInspections.ts';
import { openRow, rate, row } from './support/inspecting.ts';

test('a level outlives a restart, and Android’s back saves it', async ({ phone }) => {
  const { page } = phone;
  const openInspect = async () => {
    await openRow(phone, 'Entrance');
    await openRow(phone, 'Entrance 1');
  };
  const mats = page.getByRole('radiogroup', { name: 'Mats' });
  await phone.signIn();
  await openInspection(demoInspection.showroom, 'areas')(phone);
  await openInspect();
  await rate(phone, 'Mats', 'Poor');

  await page.reload();
  await expect(row(phone, 'Entrance')).toContainText('Not saved yet');
  await openInspect();
  await expect(mats.getByLabel('Poor')).toBeChecked();
  await page.evaluate(() => window.dispatchEvent(new Event('device:backButton')));
  await expect(row(phone, 'Entrance 1')).toContainText('69%');
  await expect(page.getByText('Not saved yet')).toHaveCount(0);
});

test('an inspection is completed with all that was rated', async ({ phone }) => {
  const { page } = phone;
  await phone.signIn();
  await openInspection(demoInspection.showroom, 'areas')(phone);
  await openRow(phone, 'Entrance');
  await openRow(phone, 'Entrance 1');
  await rate(phone, 'Mats', 'Poor');
  await page.reload();
  await tap(phone, 'Info');
  await tap(phone, 'Status: Open');
  await page.getByRole('option', { name: 'Completed' }).click();
  await tap(phone, 'OK');
  await expect(page.getByText('3 deficiencies')).toBeVisible();
  await tap(phone, 'Areas');
  await expect(row(phone, 'Entrance')).toContainText('69%');
});
