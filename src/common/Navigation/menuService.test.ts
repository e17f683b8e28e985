/*
 * Checks which account link the menu offers for a role and a phone app flag, and what becomes of
 * page links that aren't a list.
 */
import { TestBed } from '@angular/core/testing';
import { UIRouterModule } from '@uirouter/angular';
import { AppEvents } from '@/common/Utils/appEvents';
import { MenuService } from './menuService';

function menuFor(role: string, mobileApp: string): MenuService {
  // Both entries must be stored before the service is injected, since its constructor already
  // loads the user.
  localStorage.setItem('user', JSON.stringify({ role }));
  localStorage.setItem('mobileApp', mobileApp);
  TestBed.configureTestingModule({ imports: [UIRouterModule.forRoot({ useHash: true })] });
  return TestBed.inject(MenuService);
}

it.each([
  ['Master', 'N', '/Sparvik/#/member/account/company'],
  ['admin', 'N', '/Sparvik/#/member/account-limited/'],
  ['master', 'Y', undefined],
  ['admin', 'Y', undefined],
])('the account link of %s with mobileApp %s leads to %s', (role, mobileApp, address) => {
  expect(menuFor(role, mobileApp).checkAccountLink().address).toBe(address);
});

it('takes anything but a list for no links, and tells each change', () => {
  const menu = menuFor('master', 'N');
  const heard: number[] = [];
  TestBed.inject(AppEvents).on('linksBroadcast', () => heard.push(menu.getMenuLinks().length));
  menu.setMenuLinks([{ text: 'Print' }]);
  menu.setMenuLinks('Print');
  // The list of one link is heard as 1; the bare string then replaces it with an empty list, heard
  // as 0.
  expect(heard).toEqual([1, 0]);
});
