import { ErrorHandler } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { StateRegistry } from '@uirouter/angular';
import { startApp } from '@/common/Account/testing/signedInApp';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { HistoryService } from '@/common/Navigation/historyService';
import { NetworkService } from '@/common/Utils/networkService';
import { press, shownDialog } from '@/testing/dialogs';
import { MissingCode } from './missingCode';

const notFetched = () => Promise.reject(new TypeError('Failed to fetch dynamically imported module'));

it.each([
  ['offline', false, 'Need internet connection'],
  ['after a failure', true, 'could not be opened'],
])('a screen or dialog that cannot be fetched says why, %s', async (_, isOnline, reason) => {
  const { router } = await startApp();
  router.defaultErrorHandler(() => undefined);
  TestBed.inject(StateRegistry).register({ name: 'member.language', lazyLoad: notFetched });
  TestBed.inject(MissingCode).listen();
  TestBed.inject(NetworkService).setOnline(isOnline);

  expect(await TestBed.inject(HistoryService).go('member.language')).toBe(false);
  await shownDialog(reason).then(() => press('OK'));

  vi.spyOn(TestBed.inject(ErrorHandler), 'handleError').mockReturnValue();
  const dialog = TestBed.inject(DialogOpener).open(notFetched, { windowClass: 'anyModal' });
  await shownDialog(reason).then(() => press('OK'));
  expect(dialog.ended).toBe(true);
});
