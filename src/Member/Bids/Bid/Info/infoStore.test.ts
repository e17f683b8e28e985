/*
 * Checks that the Info tab's store still fills its page when the follow-ups cannot be read for
 * want of a signal. The other reads that the load waits for are stubs that answer at once, so the
 * follow-ups are the one thing that can fail.
 */
import { TestBed } from '@angular/core/testing';
import { startApp } from '@/common/Account/testing/signedInApp';
import { UserAccessService } from '@/common/Account/userAccessService';
import { RequestFailure } from '@/common/Requests/requestFailure';
import { CombinedBidReportsService } from '@/domain/Bids/Combined/combinedBidReportsService';
import { FollowUpsService } from '@/domain/FollowUps/followUpsService';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { BidShell } from '../bidShell';
import { BidPlaces } from './bidPlaces';
import { InfoRecord } from './infoRecord';
import { InfoStore } from './infoStore';
import { TradeFactsReader } from './tradeFacts';

it('shows a bid without a signal on a day whose follow-ups were never asked for, and says that there may be some', async () => {
  // Rejects only when called, so no rejected promise lies unhandled before the store asks.
  const offline = () => Promise.reject(new RequestFailure('notReached', 0, 'No cached answer'));
  const bid = { id: '501', bidname: 'Hilltop' };
  TestBed.configureTestingModule({
    providers: [
      InfoStore,
      { provide: BidShell, useValue: { trade: moduleLookupConst.janitorial, bid: () => bid } },
      { provide: InfoRecord, useValue: { read: async () => bid, readAssignee: async () => '12' } },
      { provide: BidPlaces, useValue: { read: async () => ({}) } },
      { provide: TradeFactsReader, useValue: { read: async () => ({}) } },
      { provide: CombinedBidReportsService, useValue: { statusOf: async () => ({}) } },
      { provide: UserAccessService, useValue: { getUsersWithModuleAccess: async () => [] } },
      { provide: FollowUpsService, useValue: { getFutureFollowUps: offline } },
    ],
  });
  await startApp();
  const { page } = TestBed.inject(InfoStore);
  // Nothing here hands out the load's promise, so the test polls until the page is no longer busy.
  await vi.waitFor(() => expect(page.busy()).toBe(false));
  // 'filled' shows that the failure did not spoil the page, and true that it was not taken for
  // "none". The trade must have follow-ups: for one without them the stub is not asked and the
  // answer is false.
  expect([page.state(), page.value()?.hasFollowUps]).toEqual(['filled', true]);
});
