/*
 * Runs `checkUser` with a signed-in user and a faked server answer, and tells three endings apart:
 * logged out, asked but staying, and not asked at all.
 */
import { TestBed } from '@angular/core/testing';
import { LogoutService } from '@/common/Account/logoutService';
import { UsersService } from '@/common/Account/usersService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import type { SessionUser } from '@/wiring/sessionUser';
import { userConst } from '@/wiring/storageKeys';
import { UserCheck } from './userCheck';

// A flag other than 1 ends the session, as text or as a number, and `accountSwitch` alone is
// enough. A missing answer, a missing field or a failed request doesn't.
it.each([
  ['member.home', { isUser: '0' }, 'logged out'],
  ['member.home', { isUser: 0 }, 'logged out'],
  ['member.home', { isUser: '1', accountSwitch: '0' }, 'logged out'],
  ['member.home', { isUser: '1' }, 'stays'],
  ['member.home', { isUser: 1 }, 'stays'],
  ['member.home', {}, 'stays'],
  ['member.home', undefined, 'stays'],
  ['member.home', new Error('no connection'), 'stays'],
  ['authenticate.login', { isUser: '0' }, 'not asked'],
  ['authenticate.recover', { isUser: '0' }, 'not asked'],
])('on %s a user with the answer %o is %s', async (screen, answer, outcome) => {
  const checkIsUser = vi.fn(async () => {
    if (answer instanceof Error) throw answer;
    return answer;
  });
  const logout = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: UsersService, useValue: { checkIsUser } },
      { provide: LogoutService, useValue: { logout, finished: async () => {} } },
    ],
  });
  // Without an id and a token `checkUser` would return before it asks.
  TestBed.inject(LocalStorageService).set(userConst, { userAccessId: '5', token: 't' } as SessionUser);
  await TestBed.inject(UserCheck).checkUser(screen);
  const isAsked = checkIsUser.mock.calls.length > 0;
  // The log-out is looked at first, since a user who is logged out was asked as well.
  expect(logout.mock.calls.length ? 'logged out' : isAsked ? 'stays' : 'not asked').toBe(outcome);
});
