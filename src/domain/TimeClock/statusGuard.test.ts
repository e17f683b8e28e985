/*
 * Checks that `StatusGuard` reads the time again before it refuses a status change, with a
 * `PageLoad` whose answer the test can switch.
 */
import { TestBed } from '@angular/core/testing';
import { startApp } from '@/common/Account/testing/signedInApp';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { press, shownDialog } from '@/testing/dialogs';
import { StatusGuard } from './statusGuard';

it('lets the status change once whoever was checked in has left, though the screen has not heard of it', async () => {
  await startApp();
  let usersCheckedIn = true;
  const time = new PageLoad(() => Promise.resolve({ timesheets: [], usersCheckedIn }));
  await time.reload();
  const guard = TestBed.inject(StatusGuard);
  expect(await guard.isNobodyCheckedIn(time)).toBe(false);
  await shownDialog('Someone is Checked In');
  await press('OK');

  // The load still holds the old answer, so only the guard's own second read can bring the new
  // one.
  usersCheckedIn = false;
  expect(await guard.isNobodyCheckedIn(time)).toBe(true);
});
