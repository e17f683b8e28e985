/*
 * Checks how sign-in, referral and password recovery deal with what the server really sends, which
 * may be an answer, an error, a page from somewhere else or PHP output around an answer. Each test
 * starts a call without awaiting it, answers the requests that it makes one after another, and
 * then looks at the result and at what was stored. The ordinary storage and the secure store are
 * checked apart, because a password may stand only in the latter.
 */
import { TestBed } from '@angular/core/testing';
import { PageAddress } from '@/common/Utils/pageAddress';
import { SecureStore } from '@/device/secureStore';
import { passwordConst, referralIdConst } from '@/wiring/storageKeys';
import { AuthenticateService } from './authenticateService';
import { LoginService } from './loginService';
import { sam, sent, startApp } from './testing/signedInApp';

const page = '/member/authenticate.php';
const wifi = '<h1>Welcome to our Wi-Fi</h1>';
const crash = '<br />\n<b>Fatal error</b>:  Out of memory in <b>recovery.php</b> on line <b>12</b><br />\n';
/**
 * Removes all trace of a user before the sign-in begins, so that whatever a test finds afterwards
 * was written by the sign-in itself.
 */
const start = async (isMobileApp: boolean) => {
  const app = await startApp({ screen: 'authenticate.recover' });
  app.storage.clear();
  await TestBed.inject(SecureStore).remove(passwordConst);
  if (!isMobileApp) localStorage.clear();
  // Handed out as a promise, since the sign-in can't finish before the test has answered its first
  // request.
  const result = TestBed.inject(AuthenticateService).completeLogin('sam', 'typed', isMobileApp);
  return { ...app, result, credentials: await sent(app.http, page) };
};

beforeEach(() => vi.spyOn(console, 'error').mockReturnValue());

// The restriction may come as a text or a number and is stored as a text. In the phone app a
// restricted user starts at the list of schedules.
it.each([
  { isMobileApp: true, restricted: '1', state: 'member.schedules.schedule.list', username: 'sam' },
  { isMobileApp: true, restricted: 1, state: 'member.schedules.schedule.list', username: 'sam' },
  { isMobileApp: false, restricted: '0', state: 'member.home', username: null },
])('a sign-in keeps the user (phone app: $isMobileApp)', async (expected) => {
  const { http, credentials, result } = await start(expected.isMobileApp);
  const record = { ...sam, token: 'new', isAppRestricted: expected.restricted };
  // The user typed 'typed' but the server returns 'kept', which shows whose password is stored.
  // The checks below want it in the secure store of the phone app, and nowhere in localStorage.
  credentials.flush(JSON.stringify({ ...record, password: 'kept' }));
  // The web site's own session may fail; the user is in all the same.
  (await sent(http, page)).flush('', { status: 500, statusText: 'Broken' });
  expect(await result).toEqual({ state: expected.state });
  expect(JSON.parse(localStorage.getItem('user')!)).toEqual({
    ...record,
    isAppRestricted: String(expected.restricted),
  });
  expect(localStorage.getItem('username')).toBe(expected.username);
  expect(localStorage.getItem('selectedUser')).toBe('12');
  expect(Object.values(localStorage).join()).not.toContain('kept');
  expect(await TestBed.inject(SecureStore).get(passwordConst)).toBe(expected.isMobileApp ? 'kept' : null);
  expect(TestBed.inject(LoginService).isLoggedIn()).toBe(expected.isMobileApp);
});

// All these replies come with status 200, so success alone proves no sign-in. The failure hands on
// the body as it was received.
it.each(['', 'null', 'false', '{"message":"Wrong password"}', wifi])('%j is no user', async (reply) => {
  const { credentials, result } = await start(true);
  credentials.flush(reply);
  expect((await result).failure).toMatchObject({ body: reply });
  expect(Object.keys(localStorage)).toEqual(['mobileApp']);
  expect(TestBed.inject(LoginService).isLoggedIn()).toBe(false);
});

it('a secure store that takes nothing stops no sign-in, and leaves no password of the former user', async () => {
  const { http } = await startApp({ screen: 'authenticate.login' });
  const secrets = TestBed.inject(SecureStore);
  // Only writing fails here. A null at the end therefore means that the old password was removed,
  // not merely replaced.
  vi.spyOn(secrets, 'set').mockRejectedValue(new Error('locked'));
  const result = TestBed.inject(AuthenticateService).completeLogin('kim', 'typed', true);
  (await sent(http, page)).flush(JSON.stringify({ ...sam, token: 'new', password: 'typed' }));
  (await sent(http, page)).flush('true');
  expect(await result).toEqual({ state: 'member.home' });
  expect(await secrets.get(passwordConst)).toBeNull();
});

// A referral is dropped only on a clear no, such as 'null'. A 500 or a foreign page says nothing
// about it, so the id is kept. The ids '0' and 'abc' need no reply: their check settles without
// one.
it.each([
  { id: '41', reply: '{"valid":"1"}', isKept: true },
  { id: '41', reply: 500, isKept: true },
  { id: '41', reply: wifi, isKept: true },
  { id: '41', reply: 'null', isKept: false },
  { id: '0', isKept: false },
  { id: 'abc', isKept: false },
])('the referral $id, answered with $reply', async ({ id, reply, isKept }) => {
  const { http, storage } = await startApp({ screen: 'authenticate.login' });
  const leave = vi.spyOn(TestBed.inject(PageAddress), 'leaveFor').mockReturnValue();
  // allSettled, because the check may reject; the test looks only at the stored id and at whether
  // the page was left.
  const check = Promise.allSettled([TestBed.inject(AuthenticateService).checkValidReferral(id)]);
  if (typeof reply === 'string') (await sent(http, page)).flush(reply);
  else if (reply) (await sent(http, page)).flush('', { status: reply, statusText: 'Broken' });
  await check;
  expect(storage.get(referralIdConst)).toBe(isKept ? id : null);
  expect(leave).toHaveBeenCalledTimes(isKept ? 0 : 1);
});

/**
 * The keys serve both as test names and as the type of the tables below, so a misspelt name in the
 * second table doesn't compile.
 */
const calls = {
  'a sent code': (service: AuthenticateService) => service.sendRecoveryCode('email', '61', '3'),
  'a first password': (service: AuthenticateService) => service.setupPassword('61', 'shine6'),
  'an unknown user': (service: AuthenticateService) => service.lookupUser('ana'),
  'a wrong code': (service: AuthenticateService) => service.verifyRecoveryCode('61', '123456'),
  'an expired link': (service: AuthenticateService) => service.getUserByHash('abc'),
};

// The text 'false' is tried for two calls, the sign-in page and the crash for all five: 2 + 5 × 2
// = 12 cases.
it.each([
  ['false', 'a sent code'],
  ['false', 'a first password'],
  ...Object.keys(calls).flatMap((name) => [
    [wifi, name],
    [crash, name],
  ]),
] as [string, keyof typeof calls][])('does not take %j for %s', async (reply, name) => {
  const { http } = await startApp({ screen: 'authenticate.recover' });
  const answer = calls[name](TestBed.inject(AuthenticateService)).then(
    () => 'taken',
    () => 'failed',
  );
  (await sent(http, '.php')).flush(reply);
  expect(await answer).toBe('failed');
});

// After a first password nothing follows the notice, and that counts as success, while the equally
// bare fatal error above does not. So the two kinds of PHP output must be told apart.
it.each([
  ['a sent code', 'true', 'true'],
  ['a first password', '', ''],
  ['a wrong code', '[{"username":"ana"}]', [{ username: 'ana' }]],
  ['an expired link', '{"UserAccess__userAccessId":"61"}', '{"UserAccess__userAccessId":"61"}'],
] as const)('takes the answer to %s from behind a notice of its server', async (name, reply, result) => {
  const { http } = await startApp({ screen: 'authenticate.recover' });
  const answer = calls[name](TestBed.inject(AuthenticateService));
  const notice = '<br />\n<b>Notice</b>: No language in <b>recovery.php</b> on line <b>12</b><br />\n';
  (await sent(http, '.php')).flush(notice + reply);
  expect(await answer).toEqual(result);
});
