/*
 * Checks how a session ends and what may outlive it: by a log-out, a refused or expired token,
 * maintenance, or the removal of the user. The tests bring about a cause through the test server's
 * rules, the token or the clock, and then change the screen so that the app has to make requests.
 * They judge the outcome by the phone's storage, the address, the message shown, and the requests
 * and sign-ins that the server has counted.
 */
import { expect, test, type Phone } from '../support/app.ts';
import { enterAddress, stored } from '../support/screens.ts';
import {
  ageToken,
  changeScreen,
  message,
  rememberStorage,
  signInsAt,
  storedToken,
  tap,
} from '../support/session.ts';

/** Nothing is left that the next person could sign in with. */
async function expectForgotten(phone: Phone) {
  await expect(phone.page).toHaveURL(/#\/login/);
  await expect.poll(() => stored(phone, 'user')).toBeNull();
  await expect(phone.page.getByLabel('Username')).toBeEmpty();
}

test('a user logs out, and the way back stays shut', async ({ phone }) => {
  const { page, site } = phone;
  await phone.signIn();
  await phone.openFromMenu('Log Out');
  await expect(message(phone)).toHaveText('Logged out');
  await expectForgotten(phone);
  // The page's own request context shares its cookies, so this asks the server about the very
  // session that the app had.
  await expect
    .poll(async () => (await page.request.get(`${site.url}/session.php`)).text())
    .not.toContain('user');

  await page.goBack();
  await expectForgotten(phone);
});

test('a log-out holds when the app is killed right after it, and so does the next sign-in', async ({
  phone,
}) => {
  const { page, site } = phone;
  // The blank page in between forces a real start of the app. Going straight to an address that
  // differs only after the # would keep the running one.
  const reopen = async () => {
    await page.goto('about:blank');
    await page.goto(`${site.url}/Mobile/#/member/home`);
  };
  await phone.signIn();
  const forgetLogOut = await rememberStorage(phone);
  await phone.openFromMenu('Log Out');
  await expect(message(phone)).toHaveText('Logged out');
  await forgetLogOut();
  // Clears the earlier requests, so that the check below sees only those made after reopening.
  await site.server.reset();
  await reopen();
  await expectForgotten(phone);
  expect((await site.server.arrivals()).filter(({ url }) => url.startsWith('/api/'))).toEqual([]);

  await phone.signIn();
  await expect(page.getByRole('heading', { name: 'Brightside Cleaning' })).toBeVisible();
  await phone.openFromMenu('Customers');
  await expect(page).toHaveURL(/#\/member\/customers/);
  await reopen();
  await expect(page.getByRole('heading', { name: 'Brightside Cleaning' })).toBeVisible();
});

test('the login screen, reached without a log-out, starts no sync for the former user', async ({ phone }) => {
  const { page, site } = phone;
  await phone.signIn();
  await phone.loseSignal();
  await enterAddress(phone, '/login');
  await expect(page.getByLabel('Username')).toHaveValue('master');
  await site.server.reset();
  await phone.findSignal();
  await page.getByLabel('Username').fill('admin');
  await tap(phone, 'Continue');
  await expect(page.getByLabel('Password', { exact: true })).toBeVisible();
  // The sign-in has got no further than the password here, so a request to the API or to login.php
  // could only be for "master", whose name the screen still offered.
  expect((await site.server.arrivals()).filter(({ url }) => /^\/api\/|login\.php/.test(url))).toEqual([]);
});

test("after a log-out without a signal, a colleague never gets the former user's web site session", async ({
  phone,
}) => {
  const { page, site } = phone;
  await phone.signIn();
  await phone.loseSignal();
  // Listens before the log-out is tapped, as the request may fail before a later listener is in
  // place.
  const logoutFailed = page.waitForEvent('requestfailed', (request) => request.postData() === 'logout=true');
  await phone.openFromMenu('Log Out');
  // The log-out didn't reach the server, so the cookie still belongs to a live session of "master"
  // when the signal returns.
  await logoutFailed;
  await phone.findSignal();
  // The request that would put the colleague's session in its place.
  await site.server.add({ address: 'authenticate.php', bodyHas: '"login"', effect: 'fail' });
  await phone.typeSignIn('custom', 'clean123');
  await expect(page).toHaveURL(/#\/member\/home$/);
  expect(await (await page.request.get(`${site.url}/session.php`)).json()).not.toHaveProperty('user');
});

test('a second tab is told that the first has the database, and gets it when that is closed', async ({
  phone,
  context,
}) => {
  await phone.signIn();
  const second = await context.newPage();
  await second.goto(`${phone.site.url}/Mobile/#/member/home`);
  await expect(second.getByRole('dialog')).toContainText('The local database is open in another tab.');
  await phone.page.close();
  // Lists the locks held by all tabs of this origin, so the second tab can also see that of the
  // first.
  const holders = () =>
    second.evaluate(async () => (await navigator.locks.query()).held?.map(({ name }) => name));
  // Closing a tab doesn't free its lock at once. Trying again too early would meet the same
  // refusal.
  await expect.poll(holders).not.toContain('sql svOfflineDB');
  await second.getByRole('button', { name: 'Try Again' }).click();
  await expect.poll(holders).toContain('sql svOfflineDB');
  await expect(second.getByRole('dialog')).toHaveCount(0);
});

test('a token in its last hour is exchanged without the user noticing', async ({ phone }) => {
  const { server } = phone.site;
  // In seconds: 3000 is 50 minutes, so this token is in its last hour from the start. The 7200 set
  // later tells its successor apart.
  await server.setTokenLife(3000);
  await phone.signIn();
  const old = await storedToken(phone);
  await server.setTokenLife(7200);
  await changeScreen(phone);
  const life = async () => {
    // The middle one of the token's three parts holds its claims, and the difference between these
    // two is its whole life, however old it is by now.
    const { exp, iat } = JSON.parse(
      Buffer.from((await storedToken(phone))!.split('.')[1], 'base64url').toString(),
    ) as Record<string, number>;
    return exp - iat;
  };
  await expect.poll(life).toBe(7200);
  expect(await storedToken(phone)).not.toBe(old);
  await expect(phone.page).toHaveURL(/#\/member\/employees$/);
  // Still the user's own sign-in alone, so the token was exchanged and not got by signing in anew.
  expect(await signInsAt(phone)).toBe(1);
});

// Each cause comes with the function that brings it about, and makes a test of its own.
for (const [cause, bringAbout] of [
  [
    'an expired token',
    async (phone: Phone) => {
      // Without this the app could exchange the token and would have no need to sign in.
      await phone.site.server.add({ address: '/refreshJWT', effect: 'fail', status: 500 });
      await ageToken(phone, -1);
    },
  ],
  ['a token that the server will not exchange', (phone: Phone) => ageToken(phone, 600)],
  [
    'a refusal',
    ({ site }: Phone) => site.server.add({ address: '/api/', effect: 'fail', status: 403, times: 1 }),
  ],
] as const) {
  test(`after ${cause} the app signs in again by itself`, async ({ phone }) => {
    await phone.signIn();
    // Lets the requests of the sign-in finish first. Otherwise one of them could use up the
    // refusal that is meant for the change of screen.
    await phone.untilIdle();
    await bringAbout(phone);
    await changeScreen(phone);
    // The user's sign-in and one by the app.
    await expect.poll(() => signInsAt(phone)).toBe(2);
    await expect(phone.page).toHaveURL(/#\/member\/home$/);
  });
}

// Here the cause persists until it is mended, so signing in again doesn't help, and the app has to
// give up instead of going round for ever.
for (const [cause, reason, bringAbout, mend] of [
  [
    'one URL that is always refused',
    'the server keeps refusing',
    ({ site }: Phone) => site.server.add({ address: '/checkIsUser', effect: 'fail', status: 403 }),
    ({ site }: Phone) => site.server.reset(),
  ],
  [
    'a clock that is a month ahead',
    'Check the date and time',
    ({ page }: Phone) => page.clock.setSystemTime(Date.now() + 30 * 86_400_000),
    ({ page }: Phone) => page.clock.setSystemTime(Date.now()),
  ],
] as const) {
  test(`with ${cause} the app stops after two sign-ins of its own and says why`, async ({ phone }) => {
    await phone.signIn();
    await phone.untilIdle();
    await bringAbout(phone);
    await changeScreen(phone);
    await expect(message(phone)).toContainText(reason);
    // The user's own sign-in and the two that the app may try.
    expect(await signInsAt(phone)).toBe(1 + 2);

    // Mended before the user signs in by hand, or that would fail in the same way. No name or
    // password is typed, so the login screen must still have both.
    await mend(phone);
    await tap(phone, 'Continue');
    await tap(phone, 'Log In');
    await expect(phone.page.getByRole('heading', { name: 'Brightside Cleaning' })).toBeVisible();
  });
}

test('maintenance ends the session and says why', async ({ phone }) => {
  await phone.signIn();
  await phone.untilIdle();
  await phone.site.server.setMaintenance(true);
  await changeScreen(phone);
  await expect(message(phone).filter({ hasText: 'We are improving the service.' })).toBeVisible();
  await expectForgotten(phone);
});

test('a removed user leaves nothing on the phone, also when a refusal comes before the word of it', async ({
  phone,
}) => {
  const { server } = phone.site;
  await phone.signIn('admin');
  await phone.untilIdle();
  // Holds back the answer that tells of the removal by 300 ms, so that other requests are refused
  // before it.
  await server.add({ address: '/checkIsUser', delay: 300 });
  await server.removeUser('admin');
  await phone.openFromMenu('Customers');
  // The name has to go as well, not only the user record.
  await expect.poll(() => stored(phone, 'username')).toBeNull();
  await expect(phone.page).toHaveURL(/#\/login/);
});

test('a user who is removed from the account is logged out and stays out', async ({ phone }) => {
  await phone.signIn('admin');
  await phone.untilIdle();
  await phone.site.server.removeUser('admin');
  // The frame's polls would be refused; here the word of the removal comes first.
  await phone.site.server.add({ address: '/api/Janitorial/Employee', delay: 3000 });
  await changeScreen(phone);
  await expect(message(phone)).toHaveText('Logged out');
  await expectForgotten(phone);
  // The right password no longer helps, as the server doesn't know the user any more.
  await phone.typeSignIn('admin', 'clean123');
  await expect(message(phone)).toHaveText('Incorrect Password');
});
