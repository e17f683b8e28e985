import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AppEvents } from '@/common/Utils/appEvents';
import { userConst } from '@/wiring/storageKeys';
import { LogoutService } from '../logoutService';
import { sent, startApp, storedUsername } from '../testing/signedInApp';
import { IdleTimeout } from './idleTimeout';

@Component({
  template: '<main svIdleTimeout></main>',
  imports: [IdleTimeout],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Frame {}

const buttons = () => document.querySelectorAll<HTMLButtonElement>('.idleTimeoutModal button');
const patiently = { timeout: 10_000 };
const broken = { status: 500, statusText: 'Broken' };
const refused = { status: 403, statusText: 'Forbidden' };

async function warn() {
  const app = await startApp();
  TestBed.createComponent(Frame);
  const events = TestBed.inject(AppEvents);
  events.emit('IdleStart');
  events.emit('IdleStart');
  await vi.waitFor(() => expect(buttons()).toHaveLength(1), patiently);
  return { ...app, events };
}

async function dialogClosed() {
  await vi.waitFor(() => expect(buttons()).toHaveLength(0), patiently);
  await TestBed.inject(LogoutService).finished();
}

beforeEach(() => vi.spyOn(console, 'error').mockReturnValue());

it('a user who answers goes on with a fresh token', async () => {
  const { http, storage, router } = await warn();
  buttons()[0].click();
  buttons()[0].click();
  (await sent(http, '/session.php')).flush('{"user":{"user_id":7}}');
  (await sent(http, '/refreshJWT')).flush('{"data":"fresh"}');
  await dialogClosed();
  expect(storage.get(userConst)?.token).toBe('fresh');
  expect(router.current.name).toBe('member.home');
});

it.each([
  { session: '{"user":{"user_id":"8"}}', token: '{"data":"fresh"}', error: 'does not match session userId' },
  { session: '{}', token: '{"data":"fresh"}', error: 'does not match session userId' },
  { session: '{"user":{"user_id":"7"}}', token: '', error: 'Failed to refresh token' },
  { session: '', token: '', error: 'Failed to ping the session' },
])('an answer in the session $session ends with "$error"', async ({ session, token, error }) => {
  const { http, router } = await warn();
  buttons()[0].click();
  (await sent(http, '/session.php')).flush(session, session ? {} : broken);
  if (session) (await sent(http, '/refreshJWT')).flush(token, token ? {} : refused);
  await dialogClosed();
  expect(console.error).toHaveBeenLastCalledWith(expect.stringContaining(error));
  expect(router.current.name).toBe('authenticate.login');
  expect(storedUsername()).toBeNull();
});

it('a user who does not answer is logged out', async () => {
  const { events } = await warn();
  events.emit('IdleTimeout');
  await dialogClosed();
  expect(storedUsername()).toBeNull();
});
