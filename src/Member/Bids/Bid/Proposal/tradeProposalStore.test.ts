/*
 * Tests `TradeProposalStore` without its tab: how choices are read, merged with a colleague's, put
 * into the preview path and kept between visits. Each `newStore` makes a fresh store in a child
 * injector, while storage, history and kept choices live on in TestBed, so a second store within a
 * test stands for coming back to the tab. `openStore` loads it as well.
 */
import { inject, Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { HttpTestingController } from '@angular/common/http/testing';
import { sent } from '@/common/Account/testing/signedInApp';
import { HistoryService } from '@/common/Navigation/historyService';
import { BidOpener } from '@/domain/Bids/Opening/bidOpener';
import { startBidApp } from '@/domain/Bids/testing/startBidApp';
import { TradeBids } from '@/domain/Bids/Trades/tradeBids';
import { navFromProposalOptionsConst } from '@/wiring/storageKeys';
import { moduleLookupConst, type TradeKey } from '@/wiring/tradeTable';
import { BidShell } from '../bidShell';
import { TradeProposalStore } from './tradeProposalStore';

/**
 * `sent` waits for the request, so this may be called before the store has got round to making it.
 */
const answer = async (http: HttpTestingController, path: string, data: unknown) =>
  (await sent(http, path)).flush(JSON.stringify({ data }));

function newStore(key: TradeKey) {
  const shell = { trade: moduleLookupConst[key], bid: () => ({ id: '5' }) };
  const providers = [TradeProposalStore, { provide: BidShell, useValue: shell }];
  return TestBed.runInInjectionContext(() =>
    Injector.create({ providers, parent: inject(Injector) }).get(TradeProposalStore),
  );
}

async function openStore(http: HttpTestingController, key: TradeKey, stored: object, isMeasured = true) {
  const store = newStore(key);
  const asked = vi.spyOn(TestBed.inject(TradeBids), 'mayBeMeasured').mockResolvedValue(isMeasured);
  // Not awaited yet: loading ends only after the settings request below is answered.
  const loading = store.load();
  await answer(http, 'getProposalSettingsByReportId', stored);
  await loading;
  // `isMeasured` counts for the loading alone. Whoever asks later finds the bid measured, as if
  // that had been done meanwhile.
  asked.mockResolvedValue(true);
  return store;
}

async function loadedStore(key: TradeKey, stored: object, isMeasured = true) {
  const { http } = await startBidApp();
  return { store: await openStore(http, key, stored, isMeasured), http };
}

/**
 * The null view is read as 'B', which is why the first preview path below ends in `taskView=B`.
 */
const usual = { ps_proposal: 'Y', ps_measurement: 'N', ps_work: 'N', taskView: null };

it.each<[TradeKey, string, string]>([
  ['carpet', 'Carpet/Report', '/modules/carpet/proposalReports/'],
  ['construction', 'Construction/Report', '/modules/constructionCleaning/proposalReports/'],
  ['disinfecting', 'Janitorial/DisinfectBid', '/modules/disinfect/proposal/'],
  ['maid', 'Maid/Report', '/modules/maidService/proposalReports/'],
  ['moving', 'Moving/Report', '/modules/moving/proposalReports/'],
  ['tile', 'Tile/Report', '/modules/tile/proposalReports/'],
  ['window', 'Window/Report', '/modules/window/proposalReports/'],
])('a %s proposal is saved to %s and previewed at %s', async (key, table, folder) => {
  // This trade stores its choices under other names and as '1' and '0', yet has to give the same
  // preview path.
  const stored = key === 'disinfecting' ? { useProposal: '1', useWorkSpecs: '0', workSpecs: '' } : usual;
  const { store, http } = await loadedStore(key, stored);
  const preview = () => store.previewPath();
  expect(preview()).toBe(`${folder}?task=preview&proposal=Y&buildingmeasurement=N&workspecs=N&taskView=B`);

  // The other two choices are off in the stored settings, so without the proposal nothing is left
  // to print.
  store.change({ proposal: false });
  expect(store.enableButton()).toBe(false);
  store.change({ work: true, taskView: 'A' });
  expect(store.enableButton()).toBe(true);
  expect(preview()).toMatch(/proposal=N&buildingmeasurement=N&workspecs=Y&taskView=A$/);

  // Not awaited, because saving first reads the settings again and then writes, and both requests
  // are answered below.
  const saving = store.save();
  // A colleague has chosen something else meanwhile.
  await answer(http, 'getProposalSettingsByReportId', {
    ...stored,
    ps_measurement: 'Y',
    useMeasurement: '1',
  });
  // The user never touched the measurement, so the colleague's 'Y' is sent although this store
  // showed 'N'. The proposal, work and view were changed here and win. For disinfecting the view
  // goes out as `workSpecs`.
  const save = await sent(http, `/${table}/setProposalSettingsByReportId`);
  expect(JSON.parse(save.request.body as string)).toEqual(
    key === 'disinfecting'
      ? { reportId: '5', proposal: '0', measurement: '1', useWorkspecs: '1', workSpecs: 'A' }
      : { reportId: '5', proposal: 'N', measurement: 'Y', work: 'Y', taskView: 'A' },
  );
  save.flush('');
  expect((await saving).outcome).toBe('saved');
});

it('shows what is measured, and by area, only once the bid is', async () => {
  const stored = { ps_proposal: 'Y', ps_measurement: 'Y', ps_work: 'Y', taskView: 'A' };
  const { store } = await loadedStore('tile', stored, false);
  // All is stored as chosen, but without measurements the measurement shows as false and the view
  // as 'B'.
  expect(store.data()).toEqual({ proposal: true, work: true, measurement: false, taskView: 'B' });
  // Changed while the two are hidden. The change must build on the full choices and not on the
  // shown ones, or the stored measurement and 'A' would be lost here and could not come back
  // below.
  store.change({ proposal: false });
  await store.measure();
  expect(store.data()).toEqual({ proposal: false, work: true, measurement: true, taskView: 'A' });
});

it('a visit to the options leaves no second step back, unless it leads on to the price', async () => {
  const { storage } = await startBidApp();
  const steps = () => TestBed.inject(HistoryService).getHistory().length;
  newStore('tile').markOptions();
  expect([steps(), storage.get(navFromProposalOptionsConst)]).toEqual([1, 'true']);
  // The new store takes the step back, from 1 to 0, and the second visit adds it again, which
  // makes 1 and not 2.
  newStore('tile').markOptions();
  expect(steps()).toBe(1);
  // Without the mark the store takes no step back, as when the options have led on to another tab.
  storage.remove(navFromProposalOptionsConst);
  newStore('tile');
  expect(steps()).toBe(1);

  // The back arrow of the sections' screen has taken the step already.
  TestBed.inject(HistoryService).setHistory([{ name: 'member.home', params: {} }]);
  // The mark is set, but the last step is another screen's, so it must stay.
  storage.set(navFromProposalOptionsConst, 'true');
  newStore('tile');
  expect(steps()).toBe(1);
});

it('keeps unsaved choices for the next visits, until a bid is opened from a list', async () => {
  const { http, activating } = await startBidApp();
  // Changed but not saved, so only the kept choices know of it.
  (await openStore(http, 'tile', usual)).change({ work: true });
  // Left before it has loaded.
  newStore('tile');
  const colleagues = { ...usual, ps_measurement: 'Y' };
  const after = await openStore(http, 'tile', colleagues);
  // `work` comes from the kept choice and `measurement` from the colleague: only what was unsaved
  // is laid over the newly read settings.
  expect(after.data()).toMatchObject({ proposal: true, work: true, measurement: true });

  await activating(TestBed.inject(BidOpener).openFromList(moduleLookupConst.tile, '5'));
  // The kept `work` is gone, so the stored 'N' shows.
  expect((await openStore(http, 'tile', colleagues)).data().work).toBe(false);
});
