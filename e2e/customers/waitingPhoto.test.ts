/*
 * Follows a photo taken as the connection drops, through refused uploads to its arrival. The fake
 * system supplies the camera, the connection and the restarts, while the test server refuses the
 * upload until it is reset.
 */
import { base64Of, drawings } from '../images/support/gallery.ts';
import { expect } from '../support/app.ts';
import { test } from '../support/phoneSystem.ts';
import { expectScreen } from '../support/screens.ts';
import { tap } from '../support/session.ts';
import { CustomerForm } from './support/customerForm.ts';

test('a photo that its author may no longer add keeps nobody out, and arrives once they may again', async ({
  phone,
  system,
}) => {
  const form = new CustomerForm(phone);
  const arrivals = async (ending: string) => (await form.sentTo(ending)).length;
  await phone.signIn();
  await form.open('Hilltop Fitness');
  // The connection goes before the picture is handed over, so the photo has to wait on the phone.
  system.camera = async () => {
    await system.setConnected(false);
    return { base64String: base64Of(drawings[0]) };
  };
  await tap(phone, 'Add Photo');
  await tap(phone, 'Take Photo');
  await expect(form.photo).toBeVisible();

  const refused = { address: '/saveImage.php', effect: 'fail', status: 403 } as const;
  await phone.site.server.add(refused);
  await system.setConnected(true);
  await form.answer('You are not allowed to do this');
  // The first try came with the reconnection, so the restarts bring the count to 2 and 3. Each
  // must end on the home screen without a dialog.
  for (const tries of [2, 3]) {
    await phone.untilSynced(() => system.startApp());
    await expect.poll(() => arrivals('/saveImage.php')).toBe(tries);
    await phone.untilIdle();
    await expectScreen(phone, '/member/home');
    await expect(phone.page.getByRole('dialog')).toHaveCount(0);
  }

  // Takes the refusal away, so the next start can deliver the photo that was kept.
  await phone.site.server.reset();
  await phone.untilSynced(() => system.startApp());
  await expect.poll(async () => (await form.stored('Hilltop Fitness'))[0]['hasPhoto']).toBe('1');
});
