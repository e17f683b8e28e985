import { TestBed } from '@angular/core/testing';
import { SecureStore } from '@/device/secureStore';
import { passwordConst } from '@/wiring/storageKeys';
import { AuthenticateService } from './authenticateService';
import { LoginService } from './loginService';
import { sam, sent, startApp } from './testing/signedInApp';

const page = '/member/authenticate.php';
const start = async (isMobileApp: boolean) => {
  const app = await startApp({ screen: 'authenticate.recover' });
  app.storage.clear();
  await TestBed.inject(SecureStore).remove(passwordConst);
  if (!isMobileApp) localStorage.clear();
  const result = TestBed.inject(AuthenticateService).completeLogin('sam', 'typed', isMobileApp);
  return { ...app, result, credentials: await sent(app.http, page) };
};

beforeEach(() => vi.spyOn(console, 'error').mockReturnValue());

it.each([
  { isMobileApp: true, restricted: '1', state: 'member.schedules.schedule.list', username: 'sam' },
  { isMobileApp: false, restricted: '0', state: 'member.home', username: null },
])('a sign-in keeps the user (phone app: $isMobileApp)', async (expected) => {
  const { http, credentials, result } = await start(expected.isMobileApp);
  const record = { ...sam, token: 'new', isAppRestricted: expected.restricted };
  credentials.flush(JSON.stringify({ ...record, password: 'kept' }));
  // The web site's own session may fail; the user is in all the same.
  (await sent(http, page)).flush('', { status: 500, statusText: 'Broken' });
  expect(await result).toEqual({ state: expected.state });
  expect(JSON.parse(localStorage.getItem('user')!)).toEqual(record);
  expect(localStorage.getItem('username')).toBe(expected.username);
  expect(localStorage.getItem('selectedUser')).toBe('12');
  expect(Object.values(localStorage).join()).not.toContain('kept');
  expect(await TestBed.inject(SecureStore).get(passwordConst)).toBe(expected.isMobileApp ? 'kept' : null);
  expect(TestBed.inject(LoginService).isLoggedIn()).toBe(expected.isMobileApp);
});

it.each(['', 'null', 'false', '<h1>Welcome to our Wi-Fi</h1>'])('%j is no user', async (reply) => {
  const { credentials, result } = await start(true);
  credentials.flush(reply);
  expect((await result).failure).toMatchObject({ body: reply });
  expect(Object.keys(localStorage)).toEqual(['mobileApp']);
  expect(TestBed.inject(LoginService).isLoggedIn()).toBe(false);
});
