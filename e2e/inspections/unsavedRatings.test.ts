/*
 * Follows ratings that were tapped but not saved by the user. The first test reloads the page and
 * expects the level to be still chosen, then saved on the way back. The second leaves such levels
 * in two areas, has another client delete one of the inspects, and completes the inspection: the
 * surviving rating must reach the score, and the deleted inspect must not block the completion for
 * good.
 */
import { Client } from '../../server/testing/client.ts';
import { expect, test } from '../support/app.ts';
import { tap } from '../support/session.ts';
import { demoInspection, openInspection } from './support/demoInspections.ts';
import { openRow, rate, row } from './support/inspecting.ts';

test('a level outlives a restart, and Android’s back saves it', async ({ phone }) => {
  const { page } = phone;
  // Goes from the list of areas, where a reload also ends up, through the area to its inspect.
  const openInspect = async () => {
    await openRow(phone, 'Entrance');
    await openRow(phone, 'Entrance 1');
  };
  const mats = page.getByRole('radiogroup', { name: 'Mats' });
  await phone.signIn();
  await openInspection(demoInspection.showroom, 'areas')(phone);
  await openInspect();
  await rate(phone, 'Mats', 'Poor');
  // The database writes behind the tap.
  await phone.untilIdle();

  await page.reload();
  await expect(row(phone, 'Entrance')).toContainText('Not saved yet');
  await openInspect();
  await expect(mats.getByLabel('Poor')).toBeChecked();
  // A browser has no such button, so the event is raised on the window by hand.
  await page.evaluate(() => window.dispatchEvent(new Event('device:backButton')));
  await expect(row(phone, 'Entrance 1')).toContainText('69%');
  await expect(page.getByText('Not saved yet')).toHaveCount(0);
});

test('an inspection is completed with all that was rated, except in an inspect that a colleague has deleted', async ({
  phone,
  site,
}) => {
  const { page } = phone;
  const complete = async () => {
    await tap(phone, 'Status: Open');
    await page.getByRole('option', { name: 'Completed' }).click();
  };
  await phone.signIn();
  await openInspection(demoInspection.showroom, 'areas')(phone);
  for (const [area, item] of [
    ['Entrance', 'Mats'],
    ['Showroom', 'Windows'],
  ]) {
    await openRow(phone, area);
    await openRow(phone, `${area} 1`);
    await rate(phone, item, 'Poor');
    // The reload must not overtake the database's write, or the level would be lost.
    await phone.untilIdle();
    // Leaves the inspect without Save or back, so its level stays unsaved while the next area is
    // rated.
    await page.reload();
  }
  await tap(phone, 'Info');
  // The app has to finish its reading before the deletion, so that it still counts on the inspect
  // that is about to go.
  await phone.untilIdle();

  const office = new Client(site.url);
  await office.signIn('admin');
  const inspection = { inspectionId: demoInspection.showroom };
  const inspects = await office.api('/Janitorial/InspectionInspect/getInspectsByInspectionId', inspection);
  const deleted = (inspects.data as { id: string; name: string }[]).find(({ name }) => name === 'Showroom 1');
  await office.api('/Janitorial/InspectionInspect/deleteInspect', { inspectId: deleted!.id });

  // The first attempt meets the deleted inspect and only reports it; the second gets through to
  // the question.
  await complete();
  await expect(page.getByText('Your ratings could not be saved')).toBeVisible();
  await tap(phone, 'OK');
  await phone.untilIdle();
  await complete();
  await expect(page.getByText('Mark Completed?')).toBeVisible();
  await tap(phone, 'OK');
  await expect(page.getByText('2 deficiencies')).toBeVisible();
  await tap(phone, 'Areas');
  // The same score as when this level alone is saved by the back button, so the failure next door
  // cost nothing here.
  await expect(row(phone, 'Entrance')).toContainText('69%');
  await expect(row(phone, 'Showroom')).toHaveCount(0);
});
