/*
 * Checks that a former user's notices are stopped exactly when they should be, and that a refusal
 * does not sign the next user out. The first test runs the app with a simulated server; the table
 * replaces the services and records at which moment each removal was sent.
 */
import { TestBed } from '@angular/core/testing';
import { LogoutService } from '@/common/Account/logoutService';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { UserAccessService } from '@/common/Account/userAccessService';
import { NetworkService } from '@/common/Utils/networkService';
import { SecureStore } from '@/device/secureStore';
import { DeviceUntie } from './deviceUntie';
import { EmployeeAlertStatusService } from './employeeAlertStatusService';

const owner = { userAccessId: '5', deviceId: 'phone' };

it('keeps the next user signed in who may not stop the notices of the one before', async () => {
  const { http, router } = await startApp();
  // Leaves the note that an unfinished log-out would have left, for user 5, while user 12 signs
  // in.
  await TestBed.inject(SecureStore).set('deviceToUntie', JSON.stringify(owner));
  const finished = TestBed.inject(DeviceUntie).finish('12');
  (await sent(http, '/removeDeviceInfo')).flush('{}', { status: 403, statusText: 'Forbidden' });
  await finished;
  // A log-out set off by the 403 could still be under way, so the screen is checked only after
  // waiting for it.
  await TestBed.inject(LogoutService).finished();
  expect(router.current.name).toBe('member.home');
});

it.each([
  ['at once with a connection', true, ['saved'], '6', ['at log-out']],
  ['before the next user gets theirs', false, ['saved'], '6', ['at sign-in']],
  ['again when the server did not hear it', true, ['failed', 'saved'], '6', ['at log-out', 'at sign-in']],
  ['not at all when the same user comes back', false, [], '5', []],
])("stops a user's notices %s", async (_rule, online, outcomes, nextUser, expected) => {
  const sent: string[] = [];
  let moment = 'at log-out';
  const removeDeviceInfo = vi.fn(async (sentOwner: object) => {
    expect(sentOwner).toEqual(owner);
    sent.push(moment);
    // The call was pushed just before, so the first call reads outcome 0 and the second reads
    // outcome 1.
    return { outcome: outcomes[sent.length - 1] };
  });
  const notes = new Map<string, string>();
  const store = {
    get: async (name: string) => notes.get(name) ?? null,
    set: async (name: string, value: string) => void notes.set(name, value),
    remove: async (name: string) => void notes.delete(name),
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: UserAccessService, useValue: { removeDeviceInfo } },
      { provide: EmployeeAlertStatusService, useValue: { pushUnreadAlertCount: vi.fn() } },
      { provide: SecureStore, useValue: store },
    ],
  });
  // The connection stays as set here. `finish` does not ask about it, so the offline case still
  // sends its removal at sign-in.
  TestBed.inject(NetworkService).setOnline(online);
  const untie = TestBed.inject(DeviceUntie);

  await untie.untie(owner);
  moment = 'at sign-in';
  await untie.finish(nextUser);
  // The second call must send nothing: by then the note is gone, either after a saved removal or
  // because the same user returned.
  await untie.finish(nextUser);
  expect(sent).toEqual(expected);
});
