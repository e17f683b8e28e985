/*
 * Tests that the notice about uncounted changes follows the reads of the price and not the
 * network. The faked areas lack changes as long as the network service is offline, which is the
 * state at the start.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NetworkService } from '@/common/Utils/networkService';
import { BidAreas } from '@/domain/Bids/Areas/bidAreas';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { BidShell } from '../bidShell';
import { PriceTab } from './priceTab';
import { UncountedChanges } from './uncountedChanges';

it('stays on show when the signal returns, until the price has been read anew', async () => {
  const lacksChanges = async () => !TestBed.inject(NetworkService).isOnline();
  const reading = signal(Promise.resolve());
  TestBed.configureTestingModule({
    providers: [
      UncountedChanges,
      { provide: BidShell, useValue: { trade: moduleLookupConst.carpet, bid: () => ({ id: '5' }) } },
      { provide: PriceTab, useValue: { reading } },
      { provide: BidAreas, useValue: { lacksChanges } },
    ],
  });
  const changes = TestBed.inject(UncountedChanges);
  // The tick runs the effect, and the two awaits let the check that it started set its signal.
  const settle = async () => {
    TestBed.tick();
    await Promise.resolve();
    await Promise.resolve();
    return changes.areThere();
  };
  expect(await settle()).toBe(true);
  TestBed.inject(NetworkService).setOnline(true);
  expect(await settle()).toBe(true);
  // A new promise is a new value for the signal, so the effect runs again.
  reading.set(Promise.resolve());
  expect(await settle()).toBe(false);
});
