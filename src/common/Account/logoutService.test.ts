import { TestBed } from '@angular/core/testing';
import { ModalService } from '@/common/Dialogs/modalService';
import { LocalSql } from '@/device/localSql';
import { SecureStore } from '@/device/secureStore';
import { passwordConst, userConst } from '@/wiring/storageKeys';
import { AuthenticateService } from './authenticateService';
import { LogoutService, type Clearing } from './logoutService';
import { SignedOutMarks } from './signedOutMarks';
import { sam, sent, startApp, tokenFor } from './testing/signedInApp';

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

it('closes open questions, and not what a request says that fails by it', async () => {
  await startApp();
  const modals = TestBed.inject(ModalService);
  const logouts = TestBed.inject(LogoutService);
  const question = modals.openOkCancelModal('Delete it?');
  logouts.forceLogout();
  const message = modals.openErrorModal('It could not be saved');
  logouts.forceLogout();
  await logouts.finished();
  expect([question.ended, message.ended]).toEqual([true, false]);
  message.dismiss();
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

describe('on a phone that is full by the time of the next sign-in', () => {
  /** A server gives the same token twice within a second. */
  const token = tokenFor(7200);
  const signIn = async ({ http }: Awaited<ReturnType<typeof startApp>>) => {
    const result = TestBed.inject(AuthenticateService).completeLogin('sam', 'secret', true);
    for (const reply of [JSON.stringify({ ...sam, token, password: 'secret' }), 'true'])
      (await sent(http, '/member/authenticate.php')).flush(reply);
    await result;
  };
  const logOut = async () => {
    TestBed.inject(LogoutService).logout();
    await TestBed.inject(LogoutService).finished();
  };
  const restart = () => TestBed.inject(LogoutService).restoreAfterKill();

  it.each(['this', 'an earlier'])('a log-out from %s version ends no later session', async (version) => {
    const app = await startApp();
    if (version === 'this') await signIn(app);
    await logOut();
    const sql = await TestBed.inject(LocalSql).open('svSessionDB');
    await sql.execute('PRAGMA query_only = ON');
    await signIn(app);
    await restart();
    expect(app.storage.get(userConst)?.token).toBe(token);
    expect((await left()).password).toBe('secret');
  });

  it('a log-out holds after a kill though its token was exchanged or its user has signed in again', async () => {
    const app = await startApp();
    await signIn(app);
    const before = { ...localStorage, user: JSON.stringify({ ...sam, token: tokenFor(9000) }) };
    await logOut();
    await signIn(app);
    localStorage.clear();
    Object.assign(localStorage, before);
    await restart();
    expect(await left()).toEqual({ keys: ['mobileApp'], password: null });
  });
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
