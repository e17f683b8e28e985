/*
 * Checks that a page made from counts waits for the count saves under way before it reads. Each
 * case opens a price or proposal store through `openPrice`, with a `CountSaves` whose `settled`
 * takes a while and a server that logs the one read that matters. Both write to `order`, so the
 * sequence of entries is the result.
 */
import type { Provider, Type } from '@angular/core';
import type { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { ActiveBids } from '@/domain/Bids/Opening/activeBids';
import { SampleTemplates } from '@/domain/Bids/Proposals/screens/sampleTemplates';
import { moduleLookupConst, type TradeKey } from '@/wiring/tradeTable';
import { CombinedEditor } from '../../Combined/Proposal/combinedEditor';
import { JanitorialStore } from '../Price/Janitorial/janitorialStore';
import { openPrice } from '../Price/testing/openPrice';
import { WindowWorksheet } from '../Price/Window/windowWorksheet';
import { worksheetProviders } from '../Price/Worksheet/worksheetProviders';
import { ProposalStore } from '../Proposal/proposalStore';
import { ProposalTab } from '../Proposal/proposalTab';
import { TradeProposalStore } from '../Proposal/tradeProposalStore';
import { CountSaves } from './countSaves';

const { window } = moduleLookupConst;
/**
 * `useExisting` makes both tokens give one store, so the tab and whoever asks for `ProposalStore`
 * share its state.
 */
const ofProposal = [
  ProposalTab,
  TradeProposalStore,
  { provide: ProposalStore, useExisting: TradeProposalStore },
];
const activeBids = { selectedTrade: () => window, bidIdOf: () => '5' };
const ofPackage = [CombinedEditor, SampleTemplates, { provide: ActiveBids, useValue: activeBids }];

// prettier-ignore
it.each<[string, string, TradeKey, Type<{ load: PageLoad<unknown> }>, Provider[]]>([
  ['the price of windows', 'getFloorServiceTypesForBid', 'window', WindowWorksheet, worksheetProviders(WindowWorksheet)],
  ['a janitorial price', 'getBidDataForPrice', 'janitorial', JanitorialStore, [JanitorialStore]],
  ['a proposal', 'getCounts_forRecord', 'window', ProposalTab, ofProposal],
  ['a combined proposal', 'getCounts_forRecord', 'window', CombinedEditor, ofPackage],
])('%s is made from the counts that were still being sent', async (_, action, trade, store, providers) => {
  const order: string[] = [];
  // Late on purpose: a page that calls this without awaiting it would log its read first.
  const settled = async () => {
    await new Promise((resolve) => setTimeout(resolve, 20));
    order.push('stored');
  };
  const server = {
    getReportDataForMobile: () => ({ reportid: '5', userAccessId: '12' }),
    proposalExistsForBid: () => '1',
    getProposalSet: () => [
      { userAccess_id: '0', reportid: '0' },
      { userAccess_id: '12', reportid: '5' },
    ],
    getReportForBid: () => ({ id: '1', combinedBidId: '7' }),
    getBaseReport: () => ({ id: '1', combinedBidId: '7' }),
    // Stands last, so it would win over a fixed reply of the same name. It logs the read and
    // returns undefined.
    [action]: () => void order.push('read'),
  };
  await openPrice(trade, store, server, [{ provide: CountSaves, useValue: { settled } }, ...providers]);
  // Later entries do not matter, just that the first read came after the saves.
  expect(order.slice(0, 2)).toEqual(['stored', 'read']);
});
