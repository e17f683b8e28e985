import { inject, Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { startBidApp } from '@/domain/Bids/testing/bidApp';
import { navFromProposalOptionsConst } from '@/wiring/storageKeys';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { BidShell } from '../bidShell';
import { PriceTab } from './priceTab';

const { carpet, janitorial } = moduleLookupConst;

it.each([
  ['worksheet', 'from a tab', carpet, false, false],
  ['decision', 'from the proposal’s options', carpet, true, false],
  ['decision', 'from the warning that no price is named', carpet, false, true],
  ['worksheet', 'from both', carpet, true, true],
  ['worksheet', 'from the warning, for a janitorial bid', janitorial, false, true],
])('opens the %s %s', async (view, _, trade, fromOptions, navigateFromModal) => {
  const { storage, router } = await startBidApp();
  if (fromOptions) storage.set(navFromProposalOptionsConst, 'true');
  await router.go('member.bids.bid.price.carpet', { navigateFromModal });
  const shell = { provide: BidShell, useValue: { trade } };
  const newTab = () =>
    TestBed.runInInjectionContext(() =>
      Injector.create({ providers: [MemberFrame, PriceTab, shell], parent: inject(Injector) }).get(PriceTab),
    );
  expect(newTab().view()).toBe(view);

  await router.go('member.bids.bid.info');
  await router.go('member.bids.bid.price.carpet');
  expect(newTab().view()).toBe('worksheet');
});
