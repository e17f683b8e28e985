/*
 * Follows one user through the packaged app in a single run: sign-in, an address suggestion, a
 * ticket with a photo made offline, and its delivery once the signal is back. The steps build on
 * each other, so their order is fixed. The site's session and the phone's recorded calls are noted
 * along the way and compared at the end.
 */
import { base64Of, drawings, thumbnails } from '../images/support/gallery.ts';
import { expect } from '../support/app.ts';
import { test } from '../support/phoneSystem.ts';
import { tap } from '../support/session.ts';
import { makeTicket } from '../tickets/support/ticketList.ts';
import { open } from '../tour/steps.ts';

test('a first day with the app as it is packaged, without push notifications', async ({ phone, system }) => {
  const { page, site } = phone;
  const siteSession = async () => (await page.context().cookies(site.url)).map(({ value }) => value);
  const statusBars = () => system.callsOf('SystemBars.setStyle') as { style: 'DARK' | 'LIGHT' }[];
  // Only the latest style counts, and it may be set a little after the screen changes, hence the
  // poll.
  const statusBarOn = (background: string) => expect.poll(() => statusBars().at(-1)?.style).toBe(background);
  system.notes.androidPush = false;
  await phone.signIn();
  const session = await siteSession();
  expect(session).toHaveLength(1);
  // The first style is for the dark screen at the start. Home then turns it to LIGHT, and the
  // customer form back to DARK.
  expect(statusBars()[0].style).toBe('DARK');
  await statusBarOn('LIGHT');

  await test.step('an address is suggested', async () => {
    await open('member.customers.create')(phone);
    await statusBarOn('DARK');
    await page.locator('#addressInput').pressSequentially('1200 main');
    await page.getByRole('option', { name: '1200 Main Street' }).click();
    await expect(page.locator('#addressInput')).toHaveValue('1200 Main Street');
  });

  await test.step('a ticket is made without a signal, with a photo', async () => {
    system.camera = async () => ({ base64String: base64Of(drawings[0]) });
    await open('member.tickets.list')(phone);
    // The form needs lists that the app reads in advance.
    await phone.untilIdle();
    await system.setConnected(false);
    await makeTicket(phone, 'Flooded boiler room');
    await tap(phone, 'Images');
    await tap(phone, 'Add Photo');
    await page.locator('sv-image-grid').getByRole('button', { name: 'Add Photo' }).click();
    await tap(phone, 'Take Photo');
    await expect(thumbnails(phone)).toHaveCount(1);
    await tap(phone, 'Back');
    await expect(page.getByText('Not sent yet')).toBeVisible();
  });

  await test.step('both reach the server', async () => {
    await system.setConnected(true);
    await expect(page.getByText('Not sent yet')).toHaveCount(0);
    // The notes on the page have gone by now, so both requests must be in the list, each of them
    // once.
    const arrivals = await site.server.arrivals();
    const sentTo = (address: string) => arrivals.filter(({ url }) => url.endsWith(address));
    expect(sentTo('/Tickets/Ticket')).toMatchObject([{ body: { name: 'Flooded boiler room' } }]);
    expect(sentTo('/saveImage.php')).toHaveLength(1);
  });

  // The same cookie value as after the sign-in shows that the session has lasted through the time
  // offline.
  expect(await siteSession()).toEqual(session);
  // With `androidPush` off, the app must not even try to register for notices.
  expect(system.callsOf('PushNotifications.register')).toEqual([]);
});
