/*
 * Runs the tab bar inside a framed app with a real router and checks where a tap leads. Each test
 * starts through openRecord, which goes to a state below the first tab and returns the helpers for
 * tapping and inspecting. Outcomes are read from the router, the history, the heard previews or a
 * spy. Since a tap's navigation may finish later, expected moves are awaited with waitFor.
 */
import { TestBed } from '@angular/core/testing';
import { TransitionService } from '@uirouter/angular';
import type { TabSettings } from '@/common/Frame/headerContract';
import { heard, startFramed } from '@/common/Frame/testing/framedApp';
import { HistoryService } from '@/common/Navigation/historyService';
import { NavigateService } from '@/common/Navigation/navigateService';
import { pause } from '@/common/Utils/pause';
import { NetworkService } from '@/common/Utils/networkService';
import { press, shownDialog } from '@/testing/dialogs';
import type { TabMenuTab } from './tab';
import { TabBar } from './tabBar';

const beforePage = vi.fn<() => Promise<void>>();
/**
 * The tabs cover the separate cases: a current tab matched through its stateList, one without
 * access, one refused offline, one with both a state and a path, and one with only a path and work
 * to do first.
 */
const tabs: TabMenuTab[] = [
  { title: 'Info', state: 'member.language', stateList: ['member.view'], hasAccess: true },
  { title: 'Secret', state: 'member.employees', hasAccess: false },
  { title: 'Bids', state: 'member.bids', hasAccess: true, disableOffline: true },
  { title: 'Tickets', state: 'member.tickets', href: '/tickets', hasAccess: true },
  { title: 'Price', href: '/price', beforePage, hasAccess: true },
];

/** On a page below the first tab of record 4, which was opened from the home screen. */
async function openRecord(settings?: Partial<TabSettings>) {
  const states = ['language', 'view', 'bids', 'tickets'].map((name) => `member.${name}`);
  const app = await startFramed(TabBar, states, { tabs, settings });
  await app.router.go('member.view', { id: 4 });
  app.frame.reset({ state: 'member.view', fromButton: false });
  return { ...app, history: TestBed.inject(HistoryService), previews: heard('preview') };
}

it("moves among a record's pages with its parameters, and leaves no step on the way back", async () => {
  const { tap, buttonNames, router, history, previews } = await openRecord();
  expect(buttonNames()).toEqual(['Info', 'Bids', 'Tickets', 'Price']);
  await tap('Tickets');
  await vi.waitFor(() => expect(router.is('member.tickets', { id: 4 })).toBe(true));
  // The record's earlier page, member.view, must not be in the history, or going back would pass
  // through each tab visited.
  expect(history.getHistory().map(({ name }) => name)).toEqual(['member.home']);
  expect(previews).toEqual(['To Other']);
});

it('does nothing on the current tab, nor while the screen has disabled it', async () => {
  const { tap, frame, router, previews, history } = await openRecord();
  const loaded = vi.fn();
  // Registered after openRecord, so that the transition which opened the record isn't counted.
  TestBed.inject(TransitionService).onSuccess({}, loaded);
  history.setCurrentParam('id', 5);
  await tap('Info');
  // Something that must not happen can't be awaited, so this leaves time for an unwanted
  // transition to succeed.
  await pause(20);
  expect(loaded).not.toHaveBeenCalled();
  frame.fill({ tabSettings: { disableTabs: true } });
  await tap('Tickets');
  expect([router.current.name, previews]).toEqual(['member.view', []]);
});

it("follows settings of its own, whatever the frame's are", async () => {
  // The frame both hides and disables its tabs below, yet the tap must still navigate, because the
  // bar was given settings itself.
  const { tap, frame, router } = await openRecord({ hideTabs: false });
  frame.fill({ tabSettings: { hideTabs: true, disableTabs: true } });
  await tap('Tickets');
  await vi.waitFor(() => expect(router.current.name).toBe('member.tickets'));
});

it('refuses offline only the tabs that need the server', async () => {
  const { tap, router } = await openRecord();
  TestBed.inject(NetworkService).setOnline(false);
  await tap('Bids');
  await shownDialog('Need internet connection');
  await press('OK');
  expect(router.current.name).toBe('member.view');
  // Tickets has no disableOffline, so it still opens while the network is off; Bids has just left
  // the router on member.view.
  await tap('Tickets');
  await vi.waitFor(() => expect(router.current.name).toBe('member.tickets'));
});

it('opens a page of the web site only when what comes before it is done', async () => {
  const { tap } = await openRecord();
  // The stub stands in for the real navigation and records the path it is called with.
  const open = vi.spyOn(TestBed.inject(NavigateService), 'goToSitePage').mockReturnValue(true);
  let finish!: () => void;
  // A promise runs its executor at once, so finish is assigned before the tap; until it is called,
  // beforePage stays pending.
  beforePage.mockReturnValue(new Promise((resolve) => (finish = resolve)));
  await tap('Price');
  expect(open).not.toHaveBeenCalled();
  finish();
  await vi.waitFor(() => expect(open.mock.calls).toEqual([['/price']]));
});
