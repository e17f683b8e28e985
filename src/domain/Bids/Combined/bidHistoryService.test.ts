/*
 * Checks how jumps between the bids of a combined bid are recorded and retraced, in a started app
 * whose web site is played by the test. Each test begins with `onMember`, then jumps and goes back
 * through `BidHistoryService`. `activating` answers the pending activation, with an error status
 * where one is given, while it waits for the promise. The results are read from the router, the
 * stored bids, both histories and `entered`, which lists the bids that were loaded.
 */
import { TestBed } from '@angular/core/testing';
import { sent } from '@/common/Account/testing/signedInApp';
import { HistoryService } from '@/common/Navigation/historyService';
import { press, shownDialog } from '@/testing/dialogs';
import { bidsConst } from '@/wiring/storageKeys';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { startBidApp } from '../testing/startBidApp';
import { BidHistoryService } from './bidHistoryService';

const info = 'member.bids.bid.info';
const combined = 'member.combined.proposal';
/**
 * Its module name differs from the trade's key, `construction`, so the tests can tell under which
 * of the two a bid is stored. It also shares its id with `other`, so an id alone doesn't identify
 * a bid.
 */
const member = { id: '9', module: 'constructionCleaning' };
const primary = { id: '1', module: 'janitorial' };
const other = { id: '9', module: 'carpet' };

/**
 * Passing through the select screen leaves it at the bottom of the screen history, where the tests
 * expect to find it once all jumps are undone.
 */
async function onMember() {
  const app = await startBidApp();
  const history = TestBed.inject(HistoryService);
  app.active.makeCurrent(moduleLookupConst.construction, member.id);
  await history.go('member.bids.select');
  await history.go(info);
  return { ...app, history, bids: TestBed.inject(BidHistoryService) };
}

it.each(['records itself', 'does not'])(
  'back retraces the jumps through a combined screen that %s',
  async (way) => {
    const { router, history, bids, entered, storage, activating } = await onMember();
    await activating(bids.saveBidToHistory(member, primary, combined));
    // With its own name on top, the jump must not record the screen again; otherwise the jump
    // records it. Either way there is one entry to go back to.
    if (way === 'records itself') history.pushHistory({ name: combined, params: {} });
    await activating(bids.saveBidToHistory(primary, other, info));

    expect(await activating(bids.goBack())).toEqual({ moduleName: 'janitorial', reportId: '1' });
    expect(router.current.name).toBe(combined);
    await activating(bids.goBack());
    // Going back to the combined screen makes janitorial 1 active but opens no bid shell, so it
    // isn't listed.
    expect(entered).toEqual(['construction 9', 'carpet 9', 'construction 9']);
    expect(storage.get(bidsConst)?.['constructionCleaning']).toEqual({ id: '9' });
    expect(bids.getBidHistory()).toEqual([]);
    expect(history.getHistory().at(-1)?.name).toBe('member.bids.select');
  },
);

it.each([info, 'member.bids.bid.followUp'] as const)(
  'a jump inside the shell, and back from %s, load their bids',
  async (tab) => {
    const { router, history, bids, entered, activating } = await onMember();
    await activating(bids.saveBidToHistory(member, primary, info));
    // The screen recorded by the jump is then no longer the one on show, yet both lie in the same
    // shell, which must still be renewed.
    if (tab !== info) await history.goToNoHistory(tab);
    await activating(bids.goBack());
    expect(entered).toEqual(['construction 9', 'janitorial 1', 'construction 9']);
    expect([router.current.name, history.getHistory().at(-1)?.name]).toEqual([info, 'member.bids.select']);
  },
);

it.each(['jump', 'step back'])(
  'a %s that the web site refuses changes nothing, and says so',
  async (move) => {
    const { router, bids, activating } = await onMember();
    // Gives the step back a bid to ask for, and a bid screen on top of the history. Without that
    // screen, a failure would lead out instead of showing the dialog.
    await activating(bids.saveBidToHistory(other, member, info));
    const before = { ...localStorage };
    await activating(move === 'jump' ? bids.saveBidToHistory(member, primary, combined) : bids.goBack(), 500);
    expect({ ...localStorage }).toEqual(before);
    expect(router.current.name).toBe(info);
    await shownDialog('could not be opened');
    await press('OK');
  },
);

it.each([
  ['is gone', 404, []],
  ["can't be asked for", 500, [other]],
])('back is not blocked by a bid of an earlier visit that %s', async (_, status, bidsLeft) => {
  const { router, bids, active, activating } = await onMember();
  // A leftover with no jump in this visit: the screen history leads to the select screen, not to a
  // bid. After a 404 the entry is dropped, after a 500 it stays, as the bid may still exist.
  bids.setHistory([other]);
  await activating(bids.goBack(), status);
  expect([router.current.name, active.selectedTrade()?.key]).toEqual(['member.bids.select', 'construction']);
  expect(bids.getBidHistory()).toEqual(bidsLeft);
});

it('back skips a bid that was deleted since it was left', async () => {
  const { router, bids, entered, activating } = await onMember();
  await activating(bids.saveBidToHistory(member, primary, info));
  await activating(bids.saveBidToHistory(primary, other, info));
  // Not awaited yet, because this one step asks the web site twice: the 404 drops janitorial 1
  // together with its recorded screen, and the next answer opens construction 9.
  const back = bids.goBack();
  await activating(Promise.resolve(), 404);
  expect(await activating(back)).toEqual({ moduleName: 'constructionCleaning', reportId: '9' });
  expect([router.current.name, entered.length, bids.getBidHistory()]).toEqual([info, 4, []]);
});

it('asks the web site nothing without a screen to go to, or a bid to go back to', async () => {
  const { http, bids, active } = await onMember();
  await bids.goBack();
  // Without a screen the other bid still becomes current and the left one is recorded, but no
  // activation is sent.
  await bids.saveBidToHistory(member, other, null);
  expect([bids.getBidHistory(), active.selectedTrade()?.key]).toEqual([[member], 'carpet']);
  http.verify();
});

it('returns to the bid where the jumps began, and leaves it to the shell to shorten the history', async () => {
  const { http, router, bids, entered, storage, activating } = await onMember();
  await activating(bids.saveBidToHistory(member, primary, info));
  await activating(bids.saveBidToHistory(primary, other, info));
  // Held back because it waits for two requests in turn, the activation and then the session, and
  // each has to be answered before it goes on.
  const returning = bids.returnToFirst();
  expect(await activating(Promise.resolve())).toEqual({ moduleName: 'constructionCleaning', reportId: '9' });
  const told = await sent(http, '/session.php');
  expect(told.request.body).toContain('"fromSecondaryBid":true');
  told.flush('');
  await returning;
  expect([router.current.name, entered.at(-1)]).toEqual([info, 'construction 9']);
  // The bid is stored under the trade's key and under the module name.
  expect(storage.get(bidsConst)).toMatchObject({
    construction: { id: '9' },
    constructionCleaning: { id: '9' },
  });
  // Both entries remain, since the return reads the first one and removes nothing.
  expect(bids.getBidHistory()).toEqual([member, primary]);
});
