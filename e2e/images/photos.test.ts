/*
 * Takes photos for a ticket, and follows them through upload, viewing and deletion, with failures
 * that the test server is told to produce and with the signal lost. Photos saved together form one
 * entry on the ticket's tab, and deleting the last of them removes the entry. What the server
 * received is read from its list of arrivals.
 */
import { expect, test, type Phone } from '../support/app.ts';
import { stored } from '../support/screens.ts';
import { tap } from '../support/session.ts';
import { demoTicket, openTicket } from '../tickets/support/demoTickets.ts';
import { addPhotos, base64Of, drawings, openSlideshow, takePhotos, thumbnails } from './support/gallery.ts';

/**
 * Finds both "image added" and "images added", each being the button of one entry.
 */
const entries = ({ page }: Phone) => page.getByRole('button', { name: /images? added/ });

/**
 * The mouse drags from right to left in four moves, since a single jump would give the page just
 * one movement to follow.
 */
async function swipeLeft({ page }: Phone): Promise<void> {
  await page.mouse.move(320, 400);
  await page.mouse.down();
  await page.mouse.move(60, 400, { steps: 4 });
  await page.mouse.up();
}

async function deleteShown(phone: Phone): Promise<void> {
  await tap(phone, 'Delete');
  await tap(phone, 'OK');
}

test('photos are saved past a failed upload, swiped through, and deleted with their entry', async ({
  phone,
}) => {
  const { page, site } = phone;
  await phone.signIn();
  await openTicket(demoTicket.stain, 'Images')(phone);
  // The first drawing is taken twice on purpose, for the swipe past two equal pictures below.
  await takePhotos(phone, [drawings[0], drawings[0], drawings[1]]);

  await test.step('"Cancel" after a failure leaves the way back working', async () => {
    // Requests with this text in their body fail, four times at most, while the other photos go
    // through.
    await site.server.add({ address: '/saveImage.php', bodyHas: '-002', times: 4, effect: 'fail' });
    await tap(phone, 'Back');
    await expect(page.getByText('One or more images failed to upload:')).toBeVisible();
    await tap(phone, 'Cancel');
    await expect(page.getByRole('button', { name: 'Photo 3, upload failed' })).toBeVisible();
    await tap(phone, 'Back');
    await tap(phone, 'Retry');
    await entries(phone).click();
    await expect(thumbnails(phone)).toHaveCount(3);
  });

  await test.step('a swipe passes two equal pictures, and stops at the last', async () => {
    await tap(phone, 'Photo 1');
    await expect(page.getByText('1 of 3')).toBeVisible();
    // The last position stands twice, because the third swipe must not lead past the end.
    for (const position of ['2 of 3', '3 of 3', '3 of 3']) {
      await swipeLeft(phone);
      await expect(page.getByText(position)).toBeVisible();
    }
    const photo = page.getByRole('img', { name: 'Photo' });
    await expect(async () => {
      // Repeated, since the zoom's code is fetched after the screen.
      await page.getByRole('region', { name: 'Zoomable photo' }).press('+');
      expect((await photo.boundingBox())!.width).toBeGreaterThan(500);
    }).toPass();
    // The way back is stored without the pictures themselves.
    expect(await stored(phone, 'history')).not.toContain('base64');
  });

  await test.step('a failed delete says so and keeps the photo', async () => {
    // One failure is enough, and it is used up before the photos are deleted below.
    await site.server.add({ address: '/TicketImage/', times: 1, effect: 'fail' });
    await deleteShown(phone);
    await expect(page.getByText('The photo could not be deleted')).toBeVisible();
    await tap(phone, 'OK');
    await tap(phone, 'Back');
    await expect(thumbnails(phone)).toHaveCount(3);
  });

  // The photos left are numbered anew, so the first is "Photo 1" each time.
  for (const left of [2, 1, 0]) {
    await tap(phone, 'Photo 1');
    await deleteShown(phone);
    await expect(page).toHaveURL(/imageGalleryView/);
    await expect(thumbnails(phone)).toHaveCount(left);
  }
  await tap(phone, 'Back');
  await expect(page.getByText('No photos yet')).toBeVisible();
});

test('without a signal photos are added and deleted, and the server follows later', async ({ phone }) => {
  const { page, site } = phone;
  await phone.signIn();
  await openTicket(demoTicket.lobby, 'Images')(phone);
  await expect(entries(phone)).toHaveCount(2);
  await phone.loseSignal();

  await page.getByRole('button', { name: /image added/ }).click();
  await tap(phone, 'Photo 1');
  await deleteShown(phone);
  await expect(page.getByText('No photos to show')).toBeVisible();
  await tap(phone, 'Back');
  await expect(entries(phone)).toHaveCount(1);

  // The last two of the five drawings are added. The first is deleted before it was ever sent, so
  // only the text of the second is kept for the comparison.
  const [, kept] = await addPhotos(phone, drawings.slice(3));
  await entries(phone).filter({ hasText: 'Not sent yet' }).click();
  await tap(phone, 'Photo 1');
  await deleteShown(phone);
  await expect(thumbnails(phone)).toHaveCount(1);
  await tap(phone, 'Back');
  await expect(entries(phone)).toHaveCount(2);

  await phone.findSignal();
  await expect(page.getByText('Not sent yet')).toHaveCount(0);
  const uploads = async () =>
    (await site.server.arrivals())
      .filter(({ url }) => url.endsWith('/saveImage.php'))
      .map(({ body }) => body);
  // The array must match in length too, so an upload of the deleted photo would fail here.
  await expect.poll(uploads).toMatchObject([{ id: '701', imageData: kept }]);
  // The part of the address before the last names what is deleted: first the photo that the server
  // already had, then its entry, which that left empty.
  const deletes = (await site.server.arrivals()).filter(({ method }) => method === 'DELETE');
  expect(deletes.map(({ url }) => url.split('/').at(-2))).toEqual(['TicketImage', 'TicketHistory']);
});

test('the slideshow draws on the slides that ask for it, and wraps around', async ({ phone }) => {
  const src = `data:image/jpeg;base64,${base64Of(drawings[2])}`;
  const slide = phone.page.getByRole('img', { name: 'Slide' });
  await phone.signIn();
  await openSlideshow([{ src }, { src, showHeader: true }])(phone);
  await expect(slide).toHaveAttribute('src', src);
  // Going back from the first slide leads to the last.
  await tap(phone, 'Previous photo');
  await expect(phone.page.getByText('2 of 2')).toBeVisible();
  await expect(slide).toHaveJSProperty('naturalWidth', 900);
  // The second slide asks for a header, so it shows a newly drawn picture and not the source it
  // was given.
  await expect(slide).not.toHaveAttribute('src', src);
  // A swipe on from the last slide returns to the first, whose source is shown as it is.
  await swipeLeft(phone);
  await expect(slide).toHaveAttribute('src', src);
});
