/*
 * Takes two photos for one ticket, the first in the usual way and the second with an answer that
 * comes after the app has been started again. Both must then arrive at the server for that ticket.
 */
import { expect } from '../support/app.ts';
import { test } from '../support/phoneSystem.ts';
import { tap } from '../support/session.ts';
import { demoTicket, openTicket } from '../tickets/support/demoTickets.ts';
import { base64Of, drawings, thumbnails } from './support/gallery.ts';

test('when Android closes the app behind the camera, that photo and the one before reach their ticket', async ({
  phone,
  system,
}) => {
  const { page } = phone;
  const [first, second] = drawings.map((file) => ({ base64String: base64Of(file) }));
  const takePhoto = async () => {
    await page.locator('sv-image-grid').getByRole('button', { name: 'Add Photo' }).click();
    await tap(phone, 'Take Photo');
  };
  await phone.signIn();
  await openTicket(demoTicket.stain, 'Images')(phone);
  await tap(phone, 'Add Photo');
  // The first photo gets an answer at once. The second goes to the camera set before, and its
  // picture comes with the restored result below.
  const staysOpen = system.camera;
  system.camera = async () => first;
  await takePhoto();
  await expect(thumbnails(phone)).toHaveCount(1);
  system.camera = staysOpen;
  await takePhoto();
  // The app may be restarted only after the second call was made.
  await expect.poll(() => system.callsOf('Camera.getPhoto')).toHaveLength(2);

  // The plugin and method names tell the app which call this late result belongs to.
  const data = { pluginId: 'Camera', methodName: 'getPhoto', success: true, data: second };
  // What comes too late for the sync behind the sign-in follows a little later.
  await phone.untilSynced(() => system.startApp({ event: 'App.appRestoredResult', data }));
  const sentTo = async (address: string) =>
    (await phone.site.server.arrivals()).filter(({ url }) => url.endsWith(address)).map(({ body }) => body);
  await expect.poll(() => sentTo('/TicketImage')).toHaveLength(2);
  expect(await sentTo('/saveImage.php')).toMatchObject([{ id: demoTicket.stain }, { id: demoTicket.stain }]);
});
