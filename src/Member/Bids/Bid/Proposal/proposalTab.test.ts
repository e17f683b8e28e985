/*
 * Runs `ProposalTab` with a real `TradeProposalStore` and a fake shell, while a timer answers the
 * requests. `openTab` returns once the tab is loaded and hands out the very `answers`, `bid` and
 * `shell` objects in use, so a test changes these to play what happens on the server later.
 * Requests that `answers` has no key for stay open, for the test to answer or fail by itself.
 */
import { inject, Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { sent } from '@/common/Account/testing/signedInApp';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { NavigateService } from '@/common/Navigation/navigateService';
import { AppEvents } from '@/common/Utils/appEvents';
import { NetworkService } from '@/common/Utils/networkService';
import { ProposalExit } from '@/domain/Bids/Proposals/screens/proposalExit';
import { startBidApp } from '@/domain/Bids/testing/startBidApp';
import { SendFirst } from '@/domain/Sync/sendFirst';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { press, shownDialog } from '@/testing/dialogs';
import { unsavedChoicesConst } from '@/wiring/storageKeys';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { BidShell } from '../bidShell';
import { ProposalStore } from './proposalStore';
import { ProposalTab } from './proposalTab';
import { TradeProposalStore } from './tradeProposalStore';

const { carpet } = moduleLookupConst;

/**
 * Held outside `openTab` so that the timer is stopped even when a test fails halfway; otherwise it
 * would run on into the tests after it.
 */
let answering: ReturnType<typeof setInterval>;
afterEach(() => clearInterval(answering));

/** The tab of a measured and priced carpet bid, 5, after bid 9 was made the active one. */
async function openTab() {
  const app = await startBidApp();
  const bid = { id: '5', name: 'Halls', linkId: '3' };
  // `bid()` gives the same object each time, so a `linkId` that a test changes is seen at the next
  // call.
  const shell = { trade: carpet, bid: () => bid, reloadBidData: vi.fn(async () => undefined) };
  const answers: Record<string, unknown> = {
    getProposalSettingsByReportId: { ps_proposal: 'Y', ps_measurement: 'Y' },
    buildingMeasurementAreaData_byReport: [{}],
    hasPrice: true,
    getCombinedBids_withSecondary: [],
    setProposalSettingsByReportId: 1,
  };
  // The last part of the URL picks the reply: one ending in `/hasPrice` gets `{"data":true}`. The
  // value is looked up when the request is answered, so a change to `answers` counts from then on.
  const answerAll = () => {
    for (const call of app.http.match(({ url }) => url.split('/').at(-1)! in answers))
      call.flush(JSON.stringify({ data: answers[call.request.url.split('/').at(-1)!] }));
  };
  // Later requests are made only after earlier ones are answered, so flushing once would not reach
  // them all.
  answering = setInterval(answerAll, 5);
  const providers = [
    ProposalTab,
    TradeProposalStore,
    MemberFrame,
    { provide: ProposalStore, useExisting: TradeProposalStore },
    { provide: BidShell, useValue: shell },
  ];
  // A child injector, as the component would have: what isn't listed comes from TestBed, where the
  // tests place their spies.
  const injector = TestBed.runInInjectionContext(() =>
    Injector.create({ providers, parent: inject(Injector) }),
  );
  const tab = injector.get(ProposalTab);
  await vi.waitFor(() => expect(tab.load.state()).toBe('filled'));
  // Made active only after loading, so a test that finds bid 5 active at the end has proved that
  // the tab itself switched back from 9.
  app.active.makeCurrent(carpet, '9');
  const pages = vi.spyOn(TestBed.inject(NavigateService), 'goToSitePage').mockReturnValue(true);
  return { ...app, tab, pages, shell, bid, answers, store: injector.get(TradeProposalStore) };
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
  // `options` waits for the bid to be made active, so this request has to be failed before
  // `opening` can end.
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
  // Neither 'saved' nor 'failed': the choices are kept for later, yet the way on is still barred,
  // and the words must say which of the two happened.
  vi.spyOn(store, 'save').mockResolvedValue({ outcome: 'queued' });
  await tab[way]();
  expect((await shownDialog('Need internet connection')).textContent).toContain(words);
  await press('OK');
  // After OK no second dialog has come up and no page was opened.
  expect([document.querySelector('.svDialog'), pages.mock.calls]).toEqual([null, []]);
});

it('keeps no choice that was changed after the options failed to open', async () => {
  const { http, tab, store, activating } = await openTab();
  store.change({ work: true });
  const opening = tab.options();
  (await sent(http, '/setActiveReport.php')).flush('', { status: 500, statusText: 'Failed' });
  await opening;
  await shownDialog('could not be opened');
  await press('OK');

  store.change({ work: false });
  // The mocked save skips the store's own bookkeeping, so the empty entry expected below can't
  // come from a save.
  vi.spyOn(store, 'save').mockResolvedValue({ outcome: 'saved', data: undefined });
  await activating(tab.preview());
  expect(TestBed.inject(LocalStorageService).get(unsavedChoicesConst)).toEqual({ 'carpet 5': {} });
});

it('takes no bid for unmeasured without a signal, and asks again after a sync', async () => {
  const { tab, store, answers } = await openTab();
  // `measured` in `answers` tells the helper what to wait for: unset, it waits for 'measurement'
  // to be locked, and true, for nothing to be locked.
  const afterSync = async () => {
    TestBed.inject(AppEvents).emit('syncComplete');
    await vi.waitFor(() => expect(store.locked()).toEqual(answers['measured'] ? [] : ['measurement']));
    return store.data().measurement;
  };
  const { buildingMeasurementAreaData_byReport: rooms } = answers;
  // No measured areas: although 'Y' is stored for the measurement, the tab has to show it as
  // false.
  answers['buildingMeasurementAreaData_byReport'] = [];
  expect(await afterSync()).toBe(false);

  // Measured on this phone since.
  TestBed.inject(NetworkService).setOnline(false);
  // The server's list is still empty, but offline that is no proof. Nothing is locked, and the
  // stored 'Y' shows again.
  await tab.load.reload();
  expect([store.locked(), store.data().measurement]).toEqual([[], true]);

  // Written into the existing object, since the timer's function reads that one.
  Object.assign(answers, { measured: true, buildingMeasurementAreaData_byReport: rooms });
  TestBed.inject(NetworkService).setOnline(true);
  expect(await afterSync()).toBe(true);
});

it('goes by what the bid is when the proposal is asked for', async () => {
  const { tab, store, answers, shell, bid } = await openTab();
  // With false the changes were not sent, and the first `email()` has to stop in its check, before
  // anything is saved.
  const sending = vi.spyOn(TestBed.inject(SendFirst), 'runQueue').mockResolvedValue(false);
  const composer = vi.spyOn(TestBed.inject(ProposalExit), 'toComposer').mockResolvedValue();
  const save = vi.spyOn(store, 'save');
  await tab.email();
  expect(save).not.toHaveBeenCalled();

  sending.mockResolvedValue(true);
  // From here the check gets as far as the price. OK in the warning counts as going on, so the
  // composer still opens, for customer 3.
  answers['hasPrice'] = false;
  const email = tab.email();
  await shownDialog('No AMOUNT entered');
  await press('OK');
  await email;
  expect(composer).toHaveBeenLastCalledWith(expect.objectContaining({ customerId: '3' }), expect.anything());

  answers['hasPrice'] = true;
  // The customer changes during the check itself. Getting '4' shows that the link is read after
  // the reload and not when `email` was called.
  shell.reloadBidData.mockImplementation(async () => void (bid.linkId = '4'));
  await tab.email();
  expect(composer).toHaveBeenLastCalledWith(expect.objectContaining({ customerId: '4' }), expect.anything());
});
