/*
 * Runs the real router, dialogs and history against code that always fails to load, and checks
 * what the user is told and where a reload would lead. The `fetch` of the page is faked, so its
 * text decides whether the server seems to have another build. The reload is only recorded, so the
 * app stays on its screen and one test can go through several failures in a row.
 */
import { ErrorHandler } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { StateRegistry } from '@uirouter/angular';
import { startApp } from '@/common/Account/testing/signedInApp';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { HistoryService } from '@/common/Navigation/historyService';
import { NetworkService } from '@/common/Utils/networkService';
import { PageAddress } from '@/common/Utils/pageAddress';
import { press, shownDialog } from '@/testing/dialogs';
import type { StateName } from '@/wiring/stateName';
import { MissingCode } from './missingCode';

const notFetched = () => Promise.reject(new TypeError('Failed to fetch dynamically imported module'));

/** At home, with screens and dialogs that can't be fetched. The server has the page of that build. */
async function start(page = '') {
  // The router and Angular would otherwise report the failures that these tests cause on purpose.
  const { router } = await startApp();
  router.defaultErrorHandler(() => undefined);
  vi.spyOn(TestBed.inject(ErrorHandler), 'handleError').mockReturnValue();
  const language = { name: 'member.language', url: '/language', params: { to: null }, lazyLoad: notFetched };
  TestBed.inject(StateRegistry).register(language);
  TestBed.inject(MissingCode).listen();
  // The build of this page: `hasNewVersion` takes the `src` of the first module script and looks
  // for it in the fetched text.
  document.head.insertAdjacentHTML('beforeend', '<script type="module" src="main-OLD.js"></script>');
  // A new `Response` for each call, since a body can be read only once.
  vi.spyOn(globalThis, 'fetch').mockImplementation(async () => new Response(page));
  return {
    history: TestBed.inject(HistoryService),
    reload: vi.spyOn(TestBed.inject(PageAddress), 'reload').mockReturnValue(),
    openDialog: () => TestBed.inject(DialogOpener).open(notFetched, { windowClass: 'anyModal' }),
  };
}

afterEach(() => document.querySelector('script[src="main-OLD.js"]')?.remove());

// Offline, the check ends before the page is fetched, so its text doesn't matter. The second page
// names `main-OLD.js`, the same build. The third doesn't name it either, but lacks `<sv-app`, so
// it isn't taken for a new version.
it.each([
  ['offline', false, 'Need internet connection', ''],
  ['after a failure', true, 'could not be opened', '<sv-app></sv-app><script src="main-OLD.js">'],
  ['behind the page of a Wi-Fi', true, 'could not be opened', 'Welcome to the hotel'],
])('a screen or dialog that cannot be fetched says why, %s', async (_, isOnline, reason, page) => {
  const { history, openDialog } = await start(page);
  TestBed.inject(NetworkService).setOnline(isOnline);
  expect(await history.go('member.language')).toBe(false);
  await shownDialog(reason).then(() => press('OK'));
  const dialog = openDialog();
  await shownDialog(reason).then(() => press('OK'));
  expect(dialog.ended).toBe(true);
});

it('offers a new version, which opens with the screen that was asked for', async () => {
  const { history, reload, openDialog } = await start('<sv-app></sv-app><script src="main-NEW.js">');
  const wayBack = () => history.getHistory().map(({ name }) => name);
  openDialog();
  await shownDialog('There is a new version').then(() => press('Not Now'));
  expect(reload).not.toHaveBeenCalled();
  openDialog();
  await shownDialog('There is a new version').then(() => press('Load'));
  // A dialog has no transition, so the reload returns to the screen that is open.
  const home = ['#/member/home', { name: 'member.home', params: {} }];
  // The exact list also shows that "Not Now" caused no later reload.
  await vi.waitFor(() => expect(reload.mock.calls).toEqual([home]));

  await history.go('member.language', { to: 'fr' });
  await shownDialog('There is a new version').then(() => press('Load'));
  await vi.waitFor(() =>
    expect(reload).toHaveBeenLastCalledWith('#/member/language', {
      name: 'member.language',
      params: { to: 'fr' },
    }),
  );
  // The screen that was left is kept as the way back from the one that opens after the reload.
  expect(wayBack()).toEqual(['member.home']);

  // A step back that fails reloads the present screen instead, and the entry it was heading for
  // stays in the history.
  history.pushHistory({ name: 'member.language' as StateName, params: {} });
  await history.goBack();
  await shownDialog('There is a new version').then(() => press('Load'));
  await vi.waitFor(() => expect(reload).toHaveBeenLastCalledWith(...home));
  expect(wayBack()).toEqual(['member.home', 'member.language']);
});
