/*
 * Runs the shell of an open bid against a fake server and real storage keys: which bid it opens,
 * what it keeps when a later request goes wrong, and how it treats a bid's wage. Each case starts
 * the app, makes a bid current and then creates the shell, because the shell picks its bid when it
 * is created. Requests are answered by hand, so a case must wait for each one before it can go on.
 */
import { TestBed } from '@angular/core/testing';
import { sent } from '@/common/Account/testing/signedInApp';
import { HistoryService } from '@/common/Navigation/historyService';
import { startBidApp } from '@/domain/Bids/testing/startBidApp';
import { bidHistoryConst, bidWageConst } from '@/wiring/storageKeys';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { BidShell } from './bidShell';
import { bidTabs } from './bidTabs';

/**
 * The shell injects its services, so it needs an injection context. Calling this twice gives two
 * separate shells, as when a user opens one bid after another.
 */
const newShell = () => TestBed.runInInjectionContext(() => new BidShell());

// The table's path shows which bid was chosen: the first entry of the history is a maid service
// bid, the current one a disinfecting bid. A key that can't be read counts as not set.
it.each([
  ['set', 'true', 200, '/Maid/Report/', 1],
  ['not set', 'null', 200, '/Janitorial/DisinfectBid/', 2],
  ['not readable', 'Server error', 500, '/Janitorial/DisinfectBid/', 2],
])('with the key of a return %s, the right bid is opened', async (_, value, status, table, bidsLeft) => {
  const { http, storage, active } = await startBidApp();
  active.makeCurrent(moduleLookupConst.disinfecting, '9');
  storage.set(bidHistoryConst, [
    { id: '4', module: 'maidService' },
    { id: '5', module: 'carpet' },
  ]);
  const shell = newShell();
  (await sent(http, '/session.php')).flush(value, { status, statusText: 'Reply' });
  await sent(http, `${table}getReportDataForMobile`);

  // Called twice on purpose: a return takes one entry off the history, and the second call must
  // not take another. Without a return both entries stay.
  shell.finishReturn();
  shell.finishReturn();
  expect(storage.get(bidHistoryConst)).toHaveLength(bidsLeft);
});

it('keeps its bid when a reload fails or finds none', async () => {
  const { http, active } = await startBidApp();
  active.makeCurrent(moduleLookupConst.janitorial, '9');
  const shell = newShell();
  (await sent(http, 'getReportDataForMobile')).flush('{"data":{"reportid":"9","reportname":"Halls"}}');
  await vi.waitFor(() => expect(shell.load.state()).toBe('filled'));

  const reload = shell.reloadBidData();
  // An empty list in place of the record is how the server says that it found no bid.
  (await sent(http, 'getReportDataForMobile')).flush('{"data":[]}');
  await expect(reload).rejects.toThrow();
  // The caller learns of the failure, yet the screen keeps the bid that it had.
  expect([shell.load.state(), shell.bid().id, shell.bid().name]).toEqual(['filled', '9', 'Halls']);
});

it('gives way to a message once a colleague has deleted the bid, but not when the server fails', async () => {
  const { http, active } = await startBidApp();
  active.makeCurrent(moduleLookupConst.carpet, '9');
  const shell = newShell();
  (await sent(http, 'getReportDataForMobile')).flush('{"data":{"id":"9"}}');
  await vi.waitFor(() => expect(shell.load.state()).toBe('filled'));

  const states = [];
  // The 500 has to come first, as the bid must still be there for the 404 to take it away.
  for (const status of [500, 404]) {
    const check = shell.checkExists();
    (await sent(http, 'getReportDataForMobile')).flush('{}', { status, statusText: 'Reply' });
    // Neither status makes the check reject; the outcome shows in the shell's state alone.
    await check;
    states.push(`${shell.load.state()}${shell.isGone() ? ', gone' : ''}`);
  }
  expect(states).toEqual(['filled', 'failed, gone']);
});

// The first shell always sets 21.50 for bid 6. Opened again, bid 6 keeps it although its record
// has no wage; bid 7 must not inherit it and gets null, or 30.00 where its own record says so.
it.each([
  ['the same bid', '6', '', '21.50'],
  ['another bid', '7', '', null],
  ['a bid with a wage', '7', ',"wages":"30.00"', '30.00'],
])('shows %s with its own wage, which its record may lack', async (_, id, fields, wage) => {
  const { http, active, storage } = await startBidApp();
  const open = async (bidId: string, more: string) => {
    active.makeCurrent(moduleLookupConst.disinfecting, bidId);
    const shell = newShell();
    (await sent(http, 'getReportDataForMobile')).flush(`{"data":{"id":"${bidId}"${more}}}`);
    await vi.waitFor(() => expect(shell.load.state()).toBe('filled'));
    // Runs the pending effects, so that what follows from the loaded record has happened before
    // the test goes on.
    TestBed.tick();
    return shell;
  };
  (await open('6', '')).update({ wages: '21.50' });
  TestBed.tick();
  const { wages } = (await open(id, fields)).bid();
  // The stored wage must agree with the one on show, including null for a bid without one.
  expect([wages, storage.get(bidWageConst)]).toEqual([wage, wage]);
});

it('offers no proposal and no follow-up for a bid that is reached from a combined screen', async () => {
  await startBidApp();
  // This entry must be in the history before the shell and its tabs are made, as it is the only
  // sign that the user came from a combined screen.
  TestBed.inject(HistoryService).pushHistory({ name: 'member.combined.proposal', params: {} });
  const shown = bidTabs(moduleLookupConst.janitorial, newShell()).filter((tab) => tab.hasAccess);
  expect(shown.map((tab) => tab.title)).toEqual(['Info', 'Areas', 'Price']);
});
