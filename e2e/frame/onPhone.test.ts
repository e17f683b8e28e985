/*
 * Runs the app against an imitated phone, `PhoneSystem`, which raises plugin events, records
 * plugin calls and holds the keychain, the connection and the web view. Tests sign in, raise an
 * event or start the app with one, and then compare the screen, the stored keys, the recorded
 * calls and the requests that reached the server. `startApp` stands for a fresh start, so what the
 * app still knows afterwards must come from storage or the keychain. Many steps wait for a request
 * or a closed dialog first, because the next event would otherwise meet the app halfway.
 */
import { activeBid, demoBids } from '../bids/support/demoBids.ts';
import { expect, type Phone } from '../support/app.ts';
import { iPhone, test, type PhoneSystem } from '../support/phoneSystem.ts';
import { expectScreen, openScreen, openSitePage, store, stored } from '../support/screens.ts';
import { rememberStorage } from '../support/session.ts';

const link = (url: string) => ({ event: 'App.appUrlOpen', data: { url } });
/**
 * The count travels as a string, as the other values of a notice do, and the app is expected to
 * turn it into a number for the badge.
 */
const tap = (id: string) => ({
  event: 'PushNotifications.pushNotificationActionPerformed',
  data: { actionId: 'tap', notification: { data: { id, count: '2' } } },
});
const arrival = 'PushNotifications.pushNotificationReceived';
const raise = (system: PhoneSystem, { event, data }: { event: string; data: unknown }) =>
  system.raise(event, data);

const ownAlert = '3';
const ownBid = 'sparvikapp://?bidId=501';

/**
 * Gives the bodies of the requests whose address ends with `action`, in the order of their
 * arrival. A test can count them as well as look into them.
 */
async function callsTo({ site }: Phone, action: string): Promise<unknown[]> {
  return (await site.server.arrivals()).filter(({ url }) => url.endsWith(action)).map(({ body }) => body);
}

async function logOut(phone: Phone): Promise<void> {
  await phone.openFromMenu('Log Out');
  // The stored user may go a moment after the tap, so this polls. A test that went on sooner could
  // still meet the old session.
  await expect.poll(() => stored(phone, 'user')).toBeNull();
}

test.describe('the start', () => {
  test('signs in by itself from the keychain, which also knows the password offline', async ({
    phone,
    system,
  }) => {
    await phone.signIn();
    // The whole of `localStorage` is searched, so the password may not turn up under any key.
    expect(await phone.page.evaluate(() => JSON.stringify(localStorage))).not.toContain('clean123');
    await system.startApp();
    await expectScreen(phone, '/member/home');

    // Without a connection the server cannot check the password, so the typed one has to be
    // compared with what the phone keeps.
    await system.setConnected(false);
    await system.startApp();
    await phone.typeSignIn('master', 'clean123');
    await expectScreen(phone, '/member/home');
  });

  test('does without notices when the user refuses them', async ({ phone, system }) => {
    system.allowsNotices = false;
    await phone.signIn();
    expect(system.callsOf('PushNotifications.createChannel')).toMatchObject([
      { id: 'svalerts', importance: 4 },
    ]);
    // The user is asked once and says no. After that no device data may be stored, since there is
    // nothing to tie to the user.
    expect(system.callsOf('PushNotifications.requestPermissions')).toHaveLength(1);
    expect(await stored(phone, 'deviceData')).toBeNull();
  });
});

test.describe('a tapped notice', () => {
  test('opens its alert in an app that runs, and back leads to where the user was', async ({
    phone,
    system,
  }) => {
    await phone.signIn();
    await openScreen(phone, '/member/language');
    await raise(system, tap(ownAlert));
    await expectScreen(phone, '/member/alerts/details');
    expect(system.callsOf('Badge.set').at(-1)).toEqual({ count: 2 });
    // The back control would close the sync's dialog first.
    await expect(phone.page.getByRole('dialog')).toHaveCount(0);
    await system.raise('App.backButton');
    await expectScreen(phone, '/member/language');
  });

  test('starts the app on its alert, with one sign-in', async ({ phone, system }) => {
    await phone.signIn();
    // Clears the requests of the first sign-in, so that the count of 1 below belongs to the start
    // from the notice.
    await phone.site.server.reset();
    // Long enough for the login screen to go ahead, if it did not wait.
    await phone.site.server.add({ address: 'checkAlertAccess', delay: 1500 });
    await system.startApp(tap(ownAlert));
    await expectScreen(phone, '/member/alerts/details');
    // `Object()` turns a body that is text or null into an object, because `in` throws on anything
    // else.
    const signIns = (await callsTo(phone, 'authenticate.php')).filter(
      (body) => 'saveCredentials' in Object(body),
    );
    expect(signIns).toHaveLength(1);
    // The alert must be forgotten once it has been shown, or a later start would open it again.
    expect(await stored(phone, 'incomingAlert')).toBeNull();
  });

  test("starts the app as usual when the alert is not the user's", async ({ phone, system }) => {
    await phone.signIn();
    await phone.site.server.add({ address: 'checkAlertAccess', delay: 1500 });
    await system.startApp(tap('999999'));
    // Waits until the app has asked about the alert, so that home is the outcome of the answer and
    // not just the screen before it.
    await expect.poll(() => callsTo(phone, 'checkAlertAccess')).toHaveLength(1);
    await expectScreen(phone, '/member/home');
  });
});

// Both events leave a half-filled form, so they share one test: the first time the user stays and
// keeps the text, the second time they let it go and arrive at `address`.
for (const [name, event, address] of [
  ['a tapped notice', tap(ownAlert), '/member/alerts/details'],
  ['a link to a bid', link(ownBid), '/member/bids/bid/followUp'],
] as const) {
  test(`${name} asks before it drops what was typed`, async ({ phone, system }) => {
    const { page } = phone;
    await phone.signIn();
    await openScreen(phone, '/member/customers/create');
    await page.getByLabel('Customer', { exact: true }).fill('Maple Street Gym');
    await raise(system, event);
    await page.getByRole('button', { name: 'Go Back' }).click();
    await expectScreen(phone, '/member/customers/create');
    await expect(page.getByLabel('Customer', { exact: true })).toHaveValue('Maple Street Gym');
    await raise(system, event);
    await page.getByRole('button', { name: "Don't Save" }).click();
    await expectScreen(phone, address);
  });
}

test.describe('an alert that arrives on an iPhone', () => {
  test.use(iPhone);

  test('shows a banner until it is swiped away or leads to the list', async ({ phone, system }) => {
    await phone.signIn();
    const banner = phone.page.getByRole('button', { name: 'New Alerts' });
    // A notice with a count and no id only sets the badge. It must not show the banner or vibrate.
    await system.raise(arrival, { data: { count: '3' } });
    await expect.poll(() => system.callsOf('Badge.set')).toEqual([{ count: 3 }]);
    await expect(banner).toHaveCount(0);

    await system.raise(arrival, { data: { id: ownAlert } });
    // Drags the banner 160 pixels to the right, from 60 to 220. The app must take this as a swipe,
    // not as a tap that leads to the list.
    await banner.dragTo(banner, { sourcePosition: { x: 60, y: 20 }, targetPosition: { x: 220, y: 20 } });
    await expect(banner).toHaveCount(0);
    await expectScreen(phone, '/member/home');
    // Exactly one vibration has been recorded by now, for the notice with an id.
    expect(system.callsOf('Haptics.vibrate')).toEqual([{ duration: 1000 }]);

    await system.raise(arrival, { data: { id: ownAlert } });
    // The banner has to outlast a change of screen before it is tapped.
    await openScreen(phone, '/member/language');
    await banner.tap();
    await expectScreen(phone, '/member/alerts/list');
    await expect(banner).toHaveCount(0);
  });
});

test('after a log-out without a connection, the next user gets the notices', async ({ phone, system }) => {
  await phone.signIn();
  // Waits for the last request of the sign-in, so that the phone is tied to the first user before
  // the signal goes.
  await expect.poll(() => callsTo(phone, 'pushUnreadAlertCount')).toHaveLength(1);
  await system.setConnected(false);
  await logOut(phone);
  // Empties the list of arrivals, so the requests below were all sent after the connection came
  // back.
  await phone.site.server.reset();
  await system.setConnected(true);
  await phone.signIn('admin');

  await expect.poll(() => callsTo(phone, 'pushUnreadAlertCount')).toHaveLength(1);
  const ties = (await phone.site.server.arrivals()).filter(({ url }) => url.endsWith('DeviceInfo'));
  // The order matters: the phone is first untied from user 61, which the log-out could not do
  // offline, and then tied to 62. The other way round, the late removal could undo the new tie.
  expect(ties).toMatchObject([
    { url: expect.stringContaining('removeDeviceInfo'), body: { userAccessId: '61' } },
    {
      url: expect.stringContaining('updateDeviceInfo'),
      body: { userAccessId: '62', deviceId: 'this-phone' },
    },
  ]);
});

test.describe('a log-out that first tells the server to stop the notices', () => {
  // Each test starts with one `pushUnreadAlertCount` already received, so the one sent by the
  // log-out is the second.
  test.beforeEach(async ({ phone }) => {
    await phone.signIn();
    await expect.poll(() => callsTo(phone, 'pushUnreadAlertCount')).toHaveLength(1);
  });

  test('holds when that is refused', async ({ phone, system }) => {
    await phone.site.server.add({ address: 'removeDeviceInfo', effect: 'fail', status: 403 });
    await logOut(phone);
    // Even when the server refuses, the password must be gone from the keychain, or the next start
    // would sign in again.
    expect([...system.keychain.values()].join()).not.toContain('clean123');
  });

  test('holds when the app is killed while the server is slow', async ({ phone, system }) => {
    // Only the next request hangs. The app is started anew while it is still waiting for the
    // answer, and must finish the log-out that was under way.
    await phone.site.server.add({ address: 'pushUnreadAlertCount', effect: 'hang', times: 1 });
    await phone.openFromMenu('Log Out');
    await expect.poll(() => callsTo(phone, 'pushUnreadAlertCount')).toHaveLength(2);
    await system.startApp();
    await expect.poll(() => stored(phone, 'user')).toBeNull();
  });
});

test.describe('a link to a bid', () => {
  test('opens its follow-ups in an app that runs, with the bids behind them', async ({ phone, system }) => {
    await phone.signIn();
    // A link without a bid must do nothing. The single `setActiveReport.php` request below
    // therefore belongs to the second link.
    await raise(system, link('sparvikapp://?user=x'));
    await raise(system, link(ownBid));
    await expectScreen(phone, '/member/bids/bid/followUp');
    expect(await callsTo(phone, 'setActiveReport.php')).toHaveLength(1);
    await expect(phone.page.locator('sv-follow-up')).toBeVisible();
    // The back control would close the sync's dialog first.
    await expect(phone.page.getByRole('dialog')).toHaveCount(0);
    await system.raise('App.backButton');
    await expectScreen(phone, '/member/bids/select');
  });

  test('that starts the app waits for the sign-in, typed or not, and serves once', async ({
    phone,
    system,
  }) => {
    await system.startApp(link(ownBid));
    await phone.typeSignIn('master', 'clean123');
    await expectScreen(phone, '/member/bids/bid/followUp');
    // This time the keychain signs in, so the link has to wait for that instead of a typed
    // password. The start after it has no link and must lead home, which shows that the link was
    // not kept.
    await system.startApp(link(ownBid));
    await expectScreen(phone, '/member/bids/bid/followUp');
    await system.startApp();
    await expectScreen(phone, '/member/home');
  });

  test('of another company opens nothing', async ({ phone, system }) => {
    await system.startApp(link(ownBid));
    await phone.typeSignIn('other', 'clean123');
    // The same link works for `master`. For a user of another company the app must carry on as if
    // there were none.
    await expectScreen(phone, '/member/home');
  });
});

test.describe('a page of the web site', () => {
  // The web view opens some time after the request for it, so this waits until `shown` is set.
  // Only then is there a page to return.
  async function visit(phone: Phone, { webView }: PhoneSystem, path: string) {
    await openSitePage(phone, path);
    await expect.poll(() => !!webView.shown).toBe(true);
    return webView.shown!;
  }

  // The app's screen can be right while the web view still covers it, so both are checked.
  async function expectBackOn(phone: Phone, { webView }: PhoneSystem, address: string) {
    await expectScreen(phone, address);
    await expect.poll(() => webView.isOpen).toBe(false);
  }

  test('gets the shared keys, and gives back what it changed but nothing used up', async ({
    phone,
    system,
  }) => {
    await phone.signIn();
    // The address holds an apostrophe, a backslash and a double quote, so a handover that quotes
    // or escapes wrongly would change the string.
    const recipient = JSON.stringify({ email: `o'neil\\"@example.com`, source: 'cust' });
    await store(phone, { recipient, ...activeBid(demoBids.janitorial) });
    let site = await visit(phone, system, '/modules/info');
    const given = await system.webView.storageOf(phone.site.url);
    expect(given).toMatchObject({ recipient, user: await stored(phone, 'user') });
    // The data of the device belongs to the app alone and must not reach the site.
    expect(given).not.toHaveProperty('deviceData');
    await site.getByRole('link', { name: 'Change shared keys' }).click();
    // The web view closes on this click, so waiting for its page to finish loading could fail or
    // hang.
    await site.getByRole('link', { name: 'Back to the bid' }).click({ noWaitAfter: true });
    await expectBackOn(phone, system, '/member/bids/bid/info');
    expect([await stored(phone, 'viewUser'), await stored(phone, 'recipient')]).toEqual(['62', recipient]);

    // Removes the key in the app only. If the first visit had left a copy with the site, the
    // second would bring it back.
    await store(phone, { recipient: null });
    site = await visit(phone, system, '/modules/info');
    await site.getByRole('link', { name: 'Back to the app' }).click({ noWaitAfter: true });
    await expectBackOn(phone, system, '/member/home');
    expect(await stored(phone, 'recipient')).toBeNull();
  });

  test('keeps no shared key after a visit, however it ends, and nothing after a log-out', async ({
    phone,
    system,
  }) => {
    const siteStorage = () => system.webView.storageOf(phone.site.url);
    await phone.signIn();
    const site = await visit(phone, system, '/modules/info?do=change-keys');
    // A key of the site's own, to tell the two kinds apart: shared keys go after a visit, this one
    // stays until the log-out.
    await site.evaluate(() => localStorage.setItem('draft', 'of the site'));
    await site.getByRole('link', { name: 'Back to the app' }).click({ noWaitAfter: true });
    await expect.poll(siteStorage).toEqual({ draft: 'of the site' });

    await expectBackOn(phone, system, '/member/home');
    await visit(phone, system, '/modules/info');
    expect(await siteStorage()).toHaveProperty('user');
    // Closing the web view gives the page no chance to clear up after itself, so the app has to
    // remove the shared keys.
    await system.webView.close();
    await expect.poll(siteStorage).toEqual({ draft: 'of the site' });

    await logOut(phone);
    // A log-out empties the site's storage, `draft` included, while the app keeps its data about
    // this phone.
    await expect.poll(siteStorage).toEqual({});
    expect(await stored(phone, 'deviceData')).toContain('this-phone');
  });

  test('that could not be cleared for want of a signal is cleared at the next start', async ({
    phone,
    system,
  }) => {
    const siteStorage = () => system.webView.storageOf(phone.site.url);
    await phone.signIn();
    await visit(phone, system, '/modules/info');
    await system.setConnected(false);
    await system.webView.close();
    await expectScreen(phone, '/member/home');
    const forgetLogOut = await rememberStorage(phone);
    await logOut(phone);
    // Whatever `forgetLogOut` does to the storage, the next start must still end without a user.
    await forgetLogOut();
    await system.startApp();
    await expect.poll(() => stored(phone, 'user')).toBeNull();
    // Still offline, the site's storage keeps the user. The debt has to outlast this start too and
    // be settled at the next one with a signal.
    expect(await siteStorage()).toHaveProperty('user');

    await system.setConnected(true);
    await system.startApp();
    await expect.poll(siteStorage).toEqual({});
  });

  test('names the ticket to come back to, once', async ({ phone, system }) => {
    await phone.signIn();
    const site = await visit(phone, system, '/modules/attachment');
    // The site names a ticket and then goes to an address of the app, which is the sign for the
    // app to take over.
    await site.evaluate(() => {
      localStorage.setItem('ticketViewAttachId', '701');
      location.assign('/Mobile/#/member/tickets/ticket/ticketHistory');
    });
    await expectBackOn(phone, system, '/member/tickets/ticket/ticketHistory');
    // The app uses the key up on arrival, so that a later visit to the history does not open the
    // same ticket.
    expect(await stored(phone, 'ticketViewAttachId')).toBeNull();
  });

  test('that is closed, fails or wanders off ends in the app and gives nothing away', async ({
    phone,
    system,
  }) => {
    await phone.signIn();
    await openScreen(phone, '/member/language');
    await visit(phone, system, '/modules/info');
    await system.webView.close();
    await expectBackOn(phone, system, '/member/language');

    // The closed page above needs no message, but these two do. The dialog must be gone before the
    // next round, or its message could be taken for a new one.
    for (const mishap of ['fail', 'leave']) {
      await openSitePage(phone, `/modules/info?do=${mishap}`);
      await expect(phone.page.getByText('The page could not be opened.')).toBeVisible();
      await phone.page.getByRole('button', { name: 'OK' }).click();
      await expect(phone.page.getByRole('dialog')).toHaveCount(0);
      await expectBackOn(phone, system, '/member/language');
    }
    expect(await system.webView.storageOf(phone.site.url.replace('localhost', '127.0.0.1'))).toEqual({});
  });

  test('makes way for a tapped alert', async ({ phone, system }) => {
    await phone.signIn();
    await visit(phone, system, '/modules/info');
    // The web view lies over the app, so it has to close for the alert to be seen.
    await raise(system, tap(ownAlert));
    await expectBackOn(phone, system, '/member/alerts/details');
  });
});
