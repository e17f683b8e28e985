/*
 * Checks when the session is told that a bid was reached from another one, and that a failing
 * request doesn't hold up the page.
 */
import { TestBed } from '@angular/core/testing';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { HistoryService } from '@/common/Navigation/historyService';
import { bidHistoryConst } from '@/wiring/storageKeys';
import { SecondaryBid } from './secondaryBid';

it('tells the web site only of a bid that was opened from a combined proposal, and never fails', async () => {
  const { http, storage } = await startApp();
  const { beforePage } = TestBed.inject(SecondaryBid);
  // The last page was a bid, but no bid history is stored yet, so no request may go out.
  TestBed.inject(HistoryService).pushHistory({ name: 'member.bids.bid.info', params: {} });
  await beforePage();
  http.verify();

  storage.set(bidHistoryConst, [{ id: '9', module: 'carpet' }]);
  const done = beforePage();
  const told = await sent(http, '/session.php');
  expect(told.request.body).toContain('"fromSecondaryBid":true');
  // The 500 must not reach the caller: `done` still has to resolve.
  told.flush('', { status: 500, statusText: 'Error' });
  await done;
});
