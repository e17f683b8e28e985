import { TestBed } from '@angular/core/testing';
import { sent } from '@/common/Account/testing/signedInApp';
import { heard, startFramed } from '@/common/Frame/testing/framedApp';
import { HistoryService } from '@/common/Navigation/historyService';
import { NavigateService } from '@/common/Navigation/navigateService';
import { NetworkService } from '@/common/Utils/networkService';
import { press, shownDialog } from '@/testing/dialogs';
import { bidHistoryConst } from '@/wiring/storageKeys';
import type { TabMenuTab } from './tab';
import { TabBar } from './tabBar';

const tabs: TabMenuTab[] = [
  { title: 'Info', state: 'member.info', stateList: ['member.notes'], hasAccess: true },
  { title: 'Secret', state: 'member.secret', hasAccess: false },
  { title: 'Bids', state: 'member.bids', hasAccess: true, disableOffline: true },
  { title: 'Tickets', state: 'member.tickets', href: '/tickets', hasAccess: true },
  { title: 'Price', href: '/price', hasAccess: true },
];

/** On a page below the first tab of record 4, which was opened from the home screen. */
async function openRecord() {
  const states = ['info', 'notes', 'bids', 'tickets'].map((name) => `member.${name}`);
  const app = await startFramed(TabBar, states, { tabs });
  await app.router.go('member.notes', { id: 4 });
  app.frame.reset({ state: 'member.notes', fromButton: false });
  return { ...app, history: TestBed.inject(HistoryService), previews: heard('preview') };
}

it("moves among a record's pages with its parameters, and leaves no step on the way back", async () => {
  const { tap, buttonNames, router, history, previews } = await openRecord();
  expect(buttonNames()).toEqual(['Info', 'Bids', 'Tickets', 'Price']);
  await tap('Tickets');
  await vi.waitFor(() => expect(router.is('member.tickets', { id: 4 })).toBe(true));
  expect(history.getHistory().map(({ name }) => name)).toEqual(['member.home']);
  expect(previews).toEqual(['To Other']);
});

it('does nothing on the current tab, nor while the screen has disabled it', async () => {
  const { tap, frame, router, previews } = await openRecord();
  await tap('Info');
  frame.fill({ tabSettings: { disableTabs: true } });
  await tap('Tickets');
  expect([router.current.name, previews]).toEqual(['member.notes', []]);
});

it('refuses offline only the tabs that need the server', async () => {
  const { tap, router } = await openRecord();
  TestBed.inject(NetworkService).setOnline(false);
  await tap('Bids');
  await shownDialog('Need internet connection');
  await press('OK');
  expect(router.current.name).toBe('member.notes');
  await tap('Tickets');
  await vi.waitFor(() => expect(router.current.name).toBe('member.tickets'));
});

it('tells the web site first when its page is opened for a bid of a combined proposal', async () => {
  const { tap, http, storage, history } = await openRecord();
  const open = vi.spyOn(TestBed.inject(NavigateService), 'goToSitePage').mockReturnValue(true);
  await tap('Price');
  expect(open.mock.calls).toEqual([['/price']]);

  history.pushHistory({ name: 'member.bids.bid.info', params: {} });
  storage.set(bidHistoryConst, [{ id: '9', module: 'carpet' }]);
  await tap('Price');
  const told = await sent(http, '/session.php');
  expect(told.request.body).toContain('"fromSecondaryBid":true');
  expect(open).toHaveBeenCalledTimes(1);
  told.flush('', { status: 500, statusText: 'Error' });
  await vi.waitFor(() => expect(open).toHaveBeenCalledTimes(2));
});
