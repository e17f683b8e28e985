/*
 * Follows photos taken on a blueprint, a checklist that is copied for a ticket when something is
 * saved to it. A cleaner's phone adds and deletes photos with and without a signal and is then
 * restarted, while an office client reads the checklists and photo names from the server. In the
 * end there must be one copy with the right photos, an untouched blueprint and no repeated upload.
 */
import { Client } from '../../server/testing/client.ts';
import { drawings, importPhotos, thumbnails } from '../images/support/gallery.ts';
import { expect, test } from '../support/app.ts';
import { reopen, tap } from '../support/session.ts';
import { openChecklist } from './support/openChecklist.ts';

test("photos on a ticket's blueprint go to one copy of it, each once, past a lost signal and a restart", async ({
  phone: first,
  site,
}) => {
  const office = new Client(site.url);
  await office.signIn('admin');
  const read = async (action: string, body = {}): Promise<Record<string, string>[]> =>
    (await office.api(`/Janitorial/${action}`, body)).data;
  // The copies are told by their ticket, which the blueprint is opened with below.
  const copies = async () =>
    (await read('Checklist/getChecklistsByUser')).filter(({ ticketId }) => ticketId === '701');
  // Names are enough to compare photos, and they come in the server's order.
  const photosOf = async ({ id: checklistId }: Record<string, string>) =>
    (await read('ChecklistImagesToChecklistArea/getImagesForChecklist', { checklistId })).map(
      ({ name }) => name,
    );
  const [blueprint] = await read('Checklist/getChecklistsByCustomerIdBuildingId', { customerId: '12' });

  await first.signIn('staff');
  const opened = { checklistId: blueprint['id'], ticketId: '701', allowRead: true, allowWrite: true };
  await openChecklist(opened)(first);
  await first.page.getByRole('listitem').first().getByRole('button').click();
  await tap(first, '0 photos');
  await importPhotos(first, drawings.slice(0, 2));
  await first.untilIdle();

  await test.step('a blueprint is copied only online, and its photos can wait for that', async () => {
    // No copy exists yet and none can be made now, so leaving the photos offers to stay ("Cancel")
    // or to keep them for later.
    await first.loseSignal();
    await tap(first, 'Back');
    await tap(first, 'Cancel');
    await expect(thumbnails(first)).toHaveCount(2);
    await tap(first, 'Back');
    await tap(first, 'Send Later');
    // Opened again, the waiting photos are still there.
    await tap(first, '2 photos');
    await expect(thumbnails(first)).toHaveCount(2);
    await tap(first, 'Back');
    await tap(first, 'Send Later');
    await expect(first.page.getByRole('button', { name: '2 photos' })).toBeVisible();
    // With the signal back they are sent without a tap, which the message confirms.
    await first.findSignal();
    await expect(first.page.getByText('Your last photos were saved')).toBeVisible();
  });
  await test.step('the next photo goes to the same copy', async () => {
    // The screen still counts none, as it was opened before the photos were sent; the count of 3
    // below includes them.
    await tap(first, '0 photos');
    await importPhotos(first, drawings.slice(2, 3));
    await tap(first, 'Back');
    await expect(first.page.getByRole('button', { name: '3 photos' })).toBeVisible();
  });
  // The server's names are read only after the third photo has arrived.
  await first.untilIdle();
  // The two that waited went out together, so either may be the first.
  const [, ...kept] = await photosOf((await copies())[0]);
  await first.loseSignal();
  await tap(first, '3 photos');
  await expect(thumbnails(first)).toHaveCount(3);
  // The fourth photo exists on the phone alone.
  await importPhotos(first, drawings.slice(3, 4));
  await tap(first, 'Back');
  await tap(first, '4 photos');
  // Deletes one photo that was never sent and one that the server has, both offline: 4, then 3,
  // then 2 are left.
  for (const [photo, left] of [
    ['Photo 4', 3],
    ['Photo 1', 2],
  ] as const) {
    await first.page.getByRole('button', { name: photo }).click();
    await tap(first, 'Delete');
    await tap(first, 'OK');
    await expect(thumbnails(first)).toHaveCount(left);
  }

  // The deletions must outlast the restart, since the signal returns only afterwards.
  const phone = await reopen(first);
  await phone.findSignal();
  const [copy, ...others] = await copies();
  // Exactly one copy, made from this blueprint: a second one would appear in `others`.
  expect([copy['originalChecklistId'], others]).toEqual([blueprint['id'], []]);
  // Polled, because the deletion is still on its way. Without the first name, two of the three
  // remain.
  await expect.poll(() => photosOf(copy)).toEqual(kept);
  expect(await photosOf(blueprint)).toEqual([]);
  const uploads = (await site.server.arrivals()).filter(({ url }) => url.endsWith('/saveImage.php'));
  // Three uploads for four photos: the fourth was deleted before it could be sent, and the others
  // went once.
  expect(uploads).toHaveLength(3);
});
