import { inject, Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { sent } from '@/common/Account/testing/signedInApp';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { NavigateService } from '@/common/Navigation/navigateService';
import { NetworkService } from '@/common/Utils/networkService';
import { startBidApp } from '@/domain/Bids/testing/startBidApp';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { press, shownDialog } from '@/testing/dialogs';
import { unsavedChoicesConst } from '@/wiring/storageKeys';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { BidShell } from '../bidShell';
import { ProposalStore } from './proposalStore';
import { ProposalTab } from './proposalTab';
import { TradeProposalStore } from './tradeProposalStore';

const { carpet } = moduleLookupConst;

/** The tab of carpet bid 5, after bid 9 was made the active one. */
async function openTab() {
  const app = await startBidApp();
  const shell = { trade: carpet, bid: () => ({ id: '5', name: 'Halls', customerId: '3' }) };
  const providers = [
    ProposalTab,
    TradeProposalStore,
    MemberFrame,
    { provide: ProposalStore, useExisting: TradeProposalStore },
    { provide: BidShell, useValue: shell },
  ];
  const injector = TestBed.runInInjectionContext(() =>
    Injector.create({ providers, parent: inject(Injector) }),
  );
  const tab = injector.get(ProposalTab);
  const answers = {
    getProposalSettingsByReportId: { ps_proposal: 'Y' },
    buildingMeasurementAreaData_byReport: [{}],
    hasPrice: true,
    getCombinedBids_withSecondary: [],
  };
  for (const [path, data] of Object.entries(answers))
    (await sent(app.http, `/${path}`)).flush(JSON.stringify({ data }));
  await vi.waitFor(() => expect(tab.load.state()).toBe('filled'));
  app.active.makeCurrent(carpet, '9');
  const pages = vi.spyOn(TestBed.inject(NavigateService), 'goToSitePage').mockReturnValue(true);
  return { ...app, tab, pages, store: injector.get(TradeProposalStore) };
}

it.each(['preview', 'options'] as const)('opens its own bid for the %s', async (way) => {
  const { tab, pages, active, activating } = await openTab();
  expect(await activating(tab[way]())).toEqual({ moduleName: 'carpet', reportId: '5' });
  expect(active.bidIdOf(carpet)).toBe('5');
  expect(pages).toHaveBeenCalledOnce();
});

it('opens no page when the web site has failed to open the bid', async () => {
  const { http, tab, pages } = await openTab();
  const opening = tab.options();
  (await sent(http, '/setActiveReport.php')).flush('', { status: 500, statusText: 'Failed' });
  await opening;
  await shownDialog('could not be opened');
  await press('OK');
  expect(pages).not.toHaveBeenCalled();
});

it.each([
  ['email', 'the e-mail was not sent'],
  ['preview', 'Your choices are saved'],
] as const)('says without a signal what became of the choices, for the %s', async (way, words) => {
  const { tab, pages, store } = await openTab();
  TestBed.inject(NetworkService).setOnline(false);
  vi.spyOn(store, 'save').mockResolvedValue({ outcome: 'queued' });
  await tab[way]();
  expect((await shownDialog('Need internet connection')).textContent).toContain(words);
  await press('OK');
  expect([document.querySelector('.svDialog'), pages.mock.calls]).toEqual([null, []]);
});

it('keeps no choice that was changed after the options failed to open', async () => {
  const { http, tab, store, activating } = await openTab();
  store.change({ measurement: true });
  const opening = tab.options();
  (await sent(http, '/setActiveReport.php')).flush('', { status: 500, statusText: 'Failed' });
  await opening;
  await shownDialog('could not be opened');
  await press('OK');

  store.change({ measurement: false });
  vi.spyOn(store, 'save').mockResolvedValue({ outcome: 'saved', data: undefined });
  await activating(tab.preview());
  expect(TestBed.inject(LocalStorageService).get(unsavedChoicesConst)).toEqual({ 'carpet 5': {} });
});
