import { expect, test, type Phone } from '../support/app.ts';
import { demoInspection, openInspection } from './support/demoInspections.ts';

const row = ({ page }: Phone, name: string) => page.locator('sv-rated-row', { hasText: name });

test('a level outlives a restart, and Android’s back saves it', async ({ phone }) => {
  const { page } = phone;
  const openInspect = async () => {
    await row(phone, 'Entrance').getByRole('button').click();
    await row(phone, 'Entrance 1').getByRole('button').click();
  };
  const mats = page.getByRole('radiogroup', { name: 'Mats' });
  await phone.signIn();
  await openInspection(demoInspection.showroom, 'areas')(phone);
  await openInspect();
  await mats.getByText('Poor', { exact: true }).click();

  await page.reload();
  await expect(row(phone, 'Entrance')).toContainText('Not saved yet');
  await openInspect();
  await expect(mats.getByLabel('Poor')).toBeChecked();
  await page.evaluate(() => window.dispatchEvent(new Event('device:backButton')));
  await expect(row(phone, 'Entrance 1')).toContainText('69%');
  await expect(page.getByText('Not saved yet')).toHaveCount(0);
});
