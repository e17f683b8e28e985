/*
 * Taps an alert notice with a real router and stubbed account and alert services, then looks at
 * which screen is current. One test lets everything succeed and expects the alert's detail screen.
 * The others each break one step of the attempt and expect the login screen to have been opened a
 * second time. The "incomingAlert" entry is watched throughout: present during the sign-in, gone
 * at the end.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { StateService, UIRouterModule } from '@uirouter/angular';
import { AuthenticateService } from '@/common/Account/authenticateService';
import { UserCalendarPreferencesService } from '@/common/Account/Preferences/userCalendarPreferencesService';
import { StoredCredential } from '@/common/Account/storedCredential';
import { UsersService } from '@/common/Account/usersService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { NetworkService } from '@/common/Utils/networkService';
import { EmployeeTimePrefsService } from '@/domain/TimeClock/employeeTimePrefsService';
import type { SessionUser } from '@/wiring/sessionUser';
import { incomingAlertConst, userConst } from '@/wiring/storageKeys';
import { AlertTrigger } from './alertTrigger';
import { EmployeeAlertService } from './employeeAlertService';
import { EmployeeAlertStatusService } from './employeeAlertStatusService';

@Component({ template: '' })
class Screen {}

/**
 * What varies between the tests. Without `state` the sign-in counts as refused; `accessCheck` may
 * be a number or text, since the opener compares it as text.
 */
interface World {
  online?: boolean;
  state?: string;
  accessCheck?: number | string;
  alert?: () => Promise<object>;
}

/** Taps a notice while the login screen shows, and tells how often that screen was opened meanwhile. */
async function tapNotice({ online = true, state, accessCheck, alert }: World) {
  const loginOpened = vi.fn();
  // The order does not matter: the router holds a state back until its parent is registered, so
  // children may stand before their abstract parents.
  const states = [
    { name: 'authenticate.login', component: Screen, onEnter: () => void loginOpened() },
    { name: 'authenticate', abstract: true, component: Screen },
    { name: 'member.alerts.detail', component: Screen, params: { alertData: null, alertTrigger: false } },
    { name: 'member', abstract: true, component: Screen },
    { name: 'member.alerts', abstract: true, component: Screen },
  ];
  // The entry must already be stored when the sign-in starts, which proves that `triggerAlert`
  // sets it before it loads and runs the opener.
  const signIn = vi.fn(async () => {
    expect(TestBed.inject(LocalStorageService).get(incomingAlertConst)).toBe('true');
    return { state };
  });
  TestBed.configureTestingModule({
    imports: [UIRouterModule.forRoot({ states, useHash: true })],
    providers: [
      { provide: StoredCredential, useValue: { read: async () => ({ username: 'ana', password: 'x' }) } },
      { provide: AuthenticateService, useValue: { completeLogin: signIn } },
      { provide: EmployeeAlertStatusService, useValue: { checkAlertAccess: async () => ({ accessCheck }) } },
      { provide: EmployeeAlertService, useValue: { getAlertByAlertStatusId: alert } },
      { provide: EmployeeTimePrefsService, useValue: { getWorkday: async () => '06:00:00' } },
      { provide: UsersService, useValue: { getInspectionsDatePref: async () => 'MM/DD/YYYY' } },
      {
        provide: UserCalendarPreferencesService,
        useValue: { getUserPrefs: async () => ({ phpTimeZone: 'UTC' }) },
      },
    ],
  });
  const storage = TestBed.inject(LocalStorageService);
  // The opener gives up early without a stored user, so this has to be in place before the notice
  // is tapped.
  storage.set(userConst, { userAccessId: '5', userid: '1' } as SessionUser);
  TestBed.inject(NetworkService).setOnline(online);
  const router = TestBed.inject(StateService);
  // This is the first opening of the login screen and so accounts for one of the calls in
  // `loginOpened`.
  await router.go('authenticate.login');
  await TestBed.inject(AlertTrigger).triggerAlert({ id: '9' });
  // Checked for each outcome, because an entry left behind would keep the login screen waiting.
  expect(storage.get(incomingAlertConst)).toBeNull();
  return { screen: router.current.name, params: router.params, loginOpened: loginOpened.mock.calls.length };
}

describe('a tapped alert notice', () => {
  const alert = async () => ({ id: '9', dateCreated: '2024-03-05T14:07:00Z' });

  it('opens the alert', async () => {
    const { screen, params } = await tapNotice({ state: 'member.home', accessCheck: '1', alert });
    expect(screen).toBe('member.alerts.detail');
    expect(params).toMatchObject({ alertTrigger: true, alertData: { id: '9', displayTime: '2:07p' } });
  });

  // The cases follow the order of the steps in the opener. Each one passes the steps before its
  // own, so it is that step which ends the attempt.
  it.each<[string, World]>([
    ['there is no connection', { online: false }],
    ['the sign-in is refused', {}],
    ['the alert is not for this user', { state: 'member.home', accessCheck: 0, alert }],
    [
      'the alert cannot be read',
      { state: 'member.home', accessCheck: 1, alert: () => Promise.reject(new Error('no')) },
    ],
  ])('leaves the login screen free to go on when %s', async (_reason, world) => {
    // Two openings: the one from the test's own `go`, and the one from `reload` after the attempt
    // failed. A count of 1 would mean that the login screen was never started anew.
    expect(await tapNotice(world)).toMatchObject({ screen: 'authenticate.login', loginOpened: 2 });
  });
});
