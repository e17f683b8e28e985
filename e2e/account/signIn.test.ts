/*
 * Drives the sign-in screen in a browser against a test server that can be told to fail, stall or
 * go into maintenance. A test prepares the server or the phone's storage first, then starts the
 * app and types or taps, so a prepared fault has to be in place before the step it should hit. The
 * outcome is read from several sides: the address and message on the screen, the phone's storage,
 * the session at the web site, and the requests the server has counted.
 */
import { expect, test } from '../support/app.ts';
import { stored } from '../support/screens.ts';
import { ageToken, message, signInsAt, tap } from '../support/session.ts';

/**
 * The closing `$` makes this strict: a deeper route, or a query after `home`, does not match.
 */
const home = /#\/member\/home$/;

test('a user signs in, at the app and at the web site, and the password is stored nowhere in the clear', async ({
  phone,
}) => {
  const { page, site } = phone;
  await phone.signIn();
  await expect(page).toHaveURL(home);
  await expect(page.getByRole('heading', { name: 'Brightside Cleaning' })).toBeVisible();
  // Storage is searched as one string, keys and values together, so the password is found
  // whichever key it might be under.
  expect(await page.evaluate(() => JSON.stringify(localStorage))).not.toContain('clean123');
  // `page.request` shares its cookies with the page, so the web site answers here for the session
  // that the app has just opened.
  const session: unknown = await (await page.request.get(`${site.url}/session.php`)).json();
  expect(session).toMatchObject({ user: { user_id: '41' }, mobile: 'Y', mobileApp: 'Y' });
});

test('a cleaner lands on the schedule', async ({ phone }) => {
  await phone.signIn('staff');
  await expect(phone.page).toHaveURL(/#\/member\/schedules/);
});

test('an unknown username and a wrong password are told apart, and the user tries again', async ({
  phone,
}) => {
  const { page } = phone;
  await phone.start();
  await page.getByLabel('Username').fill('nobody');
  await tap(phone, 'Continue');
  await expect(message(phone)).toHaveText('Sorry, no match for Username');

  await phone.typeSignIn('master', 'clean124');
  await expect(message(phone)).toHaveText('Incorrect Password');
  // A refused password must leave no user behind in the storage.
  expect(await stored(phone, 'user')).toBeNull();
  await expect(page.getByLabel('Password', { exact: true })).toBeFocused();

  await tap(phone, 'Change username');
  // The username is not typed again, so Continue only works here if the field has kept `master`.
  await tap(phone, 'Continue');
  await expect(page.getByLabel('Password', { exact: true })).toBeEmpty();
  // These keys go to whatever has the focus. The step passes only if the password field took it by
  // itself.
  await page.keyboard.type('clean123');
  await tap(phone, 'Log In');
  await expect(page).toHaveURL(home);
});

test('a server that is down is not blamed on the password', async ({ phone }) => {
  const { server } = phone.site;
  const notReached = 'The server could not be reached. Please try again.';
  // Both faults strike once: the first breaks the check of the username, the second the sign-in
  // itself. The next attempt at either step gets through.
  await server.add({ address: '/validation.php', effect: 'cut', times: 1 });
  await server.add({ address: '/authenticate.php', bodyHas: 'saveCredentials', effect: 'fail', times: 1 });
  await phone.start();
  await phone.page.getByLabel('Username').fill('master');
  await tap(phone, 'Continue');
  await expect(message(phone)).toHaveText(notReached);

  await phone.typeSignIn('master', 'clean123');
  // Both failures show the same text, so the message from the username step could still satisfy
  // the next check. Waiting for the counted sign-in makes sure that the second failure is under
  // way.
  await expect.poll(() => signInsAt(phone)).toBe(1);
  await expect(message(phone)).toHaveText(notReached);
  await tap(phone, 'Log In');
  await expect(phone.page).toHaveURL(home);
});

test('the app signs in by itself, and a slow end of the former session does not end the new one', async ({
  phone,
}) => {
  const { page, site } = phone;
  await phone.signIn();
  await site.server.add({ address: '/authenticate.php', bodyHas: 'logout', delay: 1500 });
  // The wait is set up before the start, because it sees only responses that arrive after it was
  // called.
  const ended = page.waitForResponse((reply) => reply.request().postData() === 'logout=true');
  await phone.start();
  // From here on the delayed logout has been answered, so the checks below would notice if it had
  // ended the new session.
  await ended;
  await expect(page).toHaveURL(home);
  // One sign-in was by hand, the other came from the restart.
  expect(await signInsAt(phone)).toBe(2);
  expect(await (await page.request.get(`${site.url}/session.php`)).json()).toHaveProperty('user');
});

test("a sign-in takes over the phone's notices, and clears the mark of an unfinished search for the position", async ({
  phone,
}) => {
  // An init script runs before the page's own scripts, so it has to be registered before `signIn`
  // for the app to find these values when it loads.
  await phone.page.addInitScript(() => {
    localStorage.setItem('deviceData', '{"id":"phone-1","isFCM":true}');
    localStorage.setItem('gatheringGPS', '1');
  });
  await phone.signIn();
  await expect
    .poll(() => phone.site.server.outbox())
    .toContainEqual(expect.objectContaining({ kind: 'push', to: 'phone-1' }));
  // The mark was planted as `1`, so a `0` can only have been written by the app.
  expect(await stored(phone, 'gatheringGPS')).toBe('0');
});

test('the web site keeps no password and never signs in by itself', async ({ phone }) => {
  const { page, site } = phone;
  await page.goto(`${site.url}/Mobile/`);
  await phone.typeSignIn('master', 'clean123');
  await expect(page).toHaveURL(home);
  // Unlike the phone app, whose session says `Y`, the web site stores `N` and leaves no username.
  expect([await stored(phone, 'username'), await stored(phone, 'mobileApp')]).toEqual([null, 'N']);
});

test.describe('without a connection', () => {
  // Signing in while there still is a connection gives the phone a last user to recognise later.
  // The tests below depend on it.
  test.beforeEach(({ phone }) => phone.signIn());

  test('the last user signs in, and the web site learns of it once the connection is back', async ({
    phone,
  }) => {
    const { page, site } = phone;
    await phone.loseSignal();
    await phone.start();
    await expect(page.getByLabel('Username')).toHaveValue('master');
    // Without a connection, a name other than the last user's is refused just like an unknown one.
    await page.getByLabel('Username').fill('admin');
    await tap(phone, 'Continue');
    await expect(message(phone)).toHaveText('Sorry, no match for Username');
    await phone.typeSignIn('master', 'clean124');
    await expect(message(phone)).toHaveText('Incorrect Password');
    await page.getByLabel('Password', { exact: true }).fill('clean123');
    await tap(phone, 'Log In');
    await expect(page).toHaveURL(home);

    await phone.findSignal();
    const addresses = async () => (await site.server.arrivals()).map(({ url }) => url);
    // The report follows some time after the signal returns, so the server's log is polled.
    await expect.poll(addresses).toContain('/member/login.php');
  });

  test('a look at the recovery screen locks nobody out', async ({ phone }) => {
    await phone.loseSignal();
    await phone.start();
    await tap(phone, 'Forgot Username?');
    await tap(phone, 'Back To Login');
    await expect(phone.page.getByLabel('Username')).toHaveValue('master');
    await phone.typeSignIn('master', 'clean123');
    await expect(phone.page).toHaveURL(home);
  });

  test('the last user also signs in once the token has expired', async ({ phone }) => {
    await phone.loseSignal();
    // The token is aged before the start, so that the app already finds it expired when it loads.
    await ageToken(phone, -1);
    await phone.start();
    await phone.typeSignIn('master', 'clean123');
    await expect(phone.page).toHaveURL(home);
  });
});

test('in maintenance the screen says so, and signs in by itself when the user comes back after it', async ({
  phone,
}) => {
  const { page, site } = phone;
  await phone.signIn();
  await site.server.setMaintenance(true);
  await phone.start();
  await expect(message(phone)).toContainText('We are improving the service.');
  // The only sign-in counted is the one made by hand before the maintenance.
  expect(await signInsAt(phone)).toBe(1);

  await site.server.setMaintenance(false);
  // The event alone stands for the user's return. Nothing is tapped or loaded anew, so the app has
  // to react to it.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(page).toHaveURL(home);
});
