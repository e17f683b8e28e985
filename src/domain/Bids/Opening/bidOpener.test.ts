/*
 * Drives BidOpener through its ways into a bid and checks which shells were entered, what was
 * stored, which session keys were unset and where going back leads. An opening is started first
 * and then handed to activating, which sees it through, with a reply status where the case needs
 * one.
 */
import { TestBed } from '@angular/core/testing';
import { SessionService } from '@/common/Account/sessionService';
import { HistoryService } from '@/common/Navigation/historyService';
import { press, shownDialog } from '@/testing/dialogs';
import { bidHistoryConst, bidsConst } from '@/wiring/storageKeys';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { startBidApp } from '../testing/startBidApp';
import { BidOpener } from './bidOpener';

const { janitorial, construction, maid } = moduleLookupConst;
const wayBack = () =>
  TestBed.inject(HistoryService)
    .getHistory()
    .map(({ name }) => name);

it.each(['info', 'followUp'])(
  "a link opened on a bid's %s tab enters the shell of its own bid",
  async (tab) => {
    const { router, active, entered, activating } = await startBidApp();
    // Bid 1 has to be in the shell already. On the followUp tab the link leads to the very state
    // that is showing, so only the reload in withNewShell makes the shell load bid 2.
    active.makeCurrent(janitorial, '1');
    await router.go(`member.bids.bid.${tab}`, { emailHistoryId: 'of bid 1' });

    await activating(TestBed.inject(BidOpener).navToFollowUp('2'));
    expect(entered).toEqual(['janitorial 1', 'janitorial 2']);
    expect(router.current.name).toBe('member.bids.bid.followUp');
    // withNewShell turns inheriting off, or the mail of bid 1 would stay in the parameters of bid
    // 2.
    expect(router.params['emailHistoryId']).toBeNull();
    expect(wayBack()).toEqual(['member.bids.select']);
  },
);

it('a listed bid is stored under its key, activated under its navigation name, and has no origin', async () => {
  const { http, storage, entered, activating } = await startBidApp();
  const body = await activating(TestBed.inject(BidOpener).openFromList(construction, '9'));
  expect(body).toEqual({ moduleName: 'constructionCleaning', reportId: '9' });
  expect(entered).toEqual(['construction 9']);
  // With nothing stored yet, storeBid lays out an empty slot for each trade before it fills one,
  // so a single bid leaves eight keys.
  expect(Object.keys(storage.get(bidsConst)!)).toHaveLength(8);
  // These requests are still open although the shell was entered: without a bid history, the
  // opener waits for none of them.
  const unset = http.match(({ url }) => url.endsWith('/session.php'));
  expect(unset.map(({ request }) => (JSON.parse(request.body as string) as { key: string }).key)).toEqual([
    'fromProspect',
    'fromCustomer',
    'fromSecondaryBid',
  ]);
});

it.each([
  ['a new bid', (opener: BidOpener) => opener.openNewBid(maid, '9')],
  ["a customer's bid", (opener: BidOpener) => opener.openFromCustomer(maid, '9', 'customer')],
])('%s is not taken for the return from a combined bid that was left unfinished', async (_, open) => {
  const { storage, activating } = await startBidApp();
  const session = TestBed.inject(SessionService);
  vi.spyOn(session, 'setSession').mockResolvedValue(undefined as never);
  const unset = vi.spyOn(session, 'unsetSessionKey').mockResolvedValue(undefined as never);
  // One entry is enough to make forgetSecondaryBid wait for the key to be unset before the shell
  // is entered.
  storage.set(bidHistoryConst, [{ module: 'carpet', id: '1' }]);
  await activating(open(TestBed.inject(BidOpener)));
  expect(unset).toHaveBeenCalledWith('fromSecondaryBid');
});

it('a late activation does not fetch the user from another screen', async () => {
  const { router, entered, activating } = await startBidApp();
  const opening = TestBed.inject(BidOpener).openFromList(maid, '9');
  // The screen changes before the reply comes, so activate finds another name than it started with
  // and gives false.
  await router.go('member.review');
  await activating(opening);
  expect([router.current.name, entered]).toEqual(['member.review', []]);
});

it.each([
  [200, 'member.bids.bid.info'],
  [500, 'member.bids.select'],
])('the form of a new bid is left for good when its activation ends with %i', async (status, state) => {
  const { router, activating } = await startBidApp();
  await router.go('member.bids.create.copy');
  // A 200 leads into the shell, a 500 to the list by way of showNewBidInList. Both go through
  // goToNoHistory, so the form is not left among the states to go back to.
  await activating(TestBed.inject(BidOpener).openNewBid(maid, '9'), status);
  expect(router.current.name).toBe(state);
  expect(wayBack()).not.toContain('member.bids.create.copy');
  if (status === 200) return;
  await shownDialog('The bid was created');
  await press('OK');
});
