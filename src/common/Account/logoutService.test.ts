import { TestBed } from '@angular/core/testing';
import { LocalSql } from '@/device/localSql';
import { SecureStore } from '@/device/secureStore';
import { passwordConst } from '@/wiring/storageKeys';
import { LogoutService, type Clearing } from './logoutService';
import { SignedOutMarks } from './signedOutMarks';
import { startApp } from './testing/signedInApp';

const left = async () => ({
  keys: Object.keys(localStorage).sort(),
  password: await TestBed.inject(SecureStore).get(passwordConst),
});

it.each<{ clearing: Clearing; keys: string[]; password: string | null }>([
  { clearing: 'full', keys: ['deviceData', 'mobileApp'], password: null },
  {
    clearing: 'partial',
    keys: ['deviceData', 'mobileApp', 'user', 'userId', 'username'],
    password: 'secret',
  },
])('a $clearing log-out leaves its keys alone, whatever is asked meanwhile', async (expected) => {
  const { router } = await startApp();
  localStorage.setItem('deviceData', '{}');
  localStorage.setItem('bids', '{}');
  const logouts = TestBed.inject(LogoutService);
  logouts.logout(undefined, expected.clearing);
  logouts.logout(undefined, expected.clearing === 'full' ? 'partial' : 'full');
  await logouts.finished();
  expect(await left()).toEqual({ keys: expected.keys, password: expected.password });
  expect(router.params).toMatchObject({ logout: 'Y', app: 'Y', desktop: 'N' });
});

it('a log-out that is forced on the sign-in screens does nothing', async () => {
  await startApp({ screen: 'authenticate.recover' });
  const before = await left();
  TestBed.inject(LogoutService).forceLogout();
  await TestBed.inject(LogoutService).finished();
  expect(await left()).toEqual(before);
});

it('ends the session also when the login screen cannot be opened, and can run again', async () => {
  const { router } = await startApp();
  const go = vi.spyOn(router, 'go').mockRejectedValueOnce(new Error('not fetched'));
  const logouts = TestBed.inject(LogoutService);
  logouts.logout();
  await logouts.finished();
  expect((await left()).keys).toEqual(['mobileApp']);
  go.mockRestore();
  logouts.logout();
  await logouts.finished();
  expect(router.current.name).toBe('authenticate.login');
});

it.each<[Clearing, string[]]>([
  ['full', ['mobileApp']],
  ['partial', ['mobileApp', 'user', 'userId', 'username']],
])('after a %s log-out that local storage has forgotten, the next start keeps %j', async (clearing, keys) => {
  await startApp();
  const before = { ...localStorage };
  const logouts = TestBed.inject(LogoutService);
  logouts.logout(undefined, clearing);
  await logouts.finished();
  Object.assign(localStorage, before);
  await logouts.restoreAfterKill();
  expect((await left()).keys).toEqual(keys);
});

it('shows the login screen only once the log-out is in the database', async () => {
  const { router } = await startApp();
  let finishWrite = () => {};
  vi.spyOn(TestBed.inject(SignedOutMarks), 'add').mockReturnValue(
    new Promise((done) => (finishWrite = done)),
  );
  const go = vi.spyOn(router, 'go');
  TestBed.inject(LogoutService).logout();
  await vi.waitFor(async () => expect((await left()).password).toBeNull());
  expect(go).not.toHaveBeenCalled();
  finishWrite();
  await TestBed.inject(LogoutService).finished();
  expect(router.current.name).toBe('authenticate.login');
});

it('a broken database stops no log-out', async () => {
  await startApp();
  vi.spyOn(console, 'error').mockReturnValue();
  vi.spyOn(TestBed.inject(LocalSql), 'openBriefly').mockRejectedValue(new Error('disk full'));
  TestBed.inject(LogoutService).logout();
  await TestBed.inject(LogoutService).finished();
  expect(await left()).toEqual({ keys: ['mobileApp'], password: null });
});
