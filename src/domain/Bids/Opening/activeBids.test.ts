/*
 * Checks which bid a browser tab finds after other tabs or the web site have written to the shared
 * local storage. Each openTab acts as a page load: session storage is replaced, local storage
 * stays.
 */
import { TestBed } from '@angular/core/testing';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { ActiveBids } from './activeBids';

const { carpet, tile } = moduleLookupConst;
/** The app as a browser tab loads it, with what that tab had in its session storage. */
function openTab(own: Record<string, string> = {}) {
  sessionStorage.clear();
  Object.assign(sessionStorage, own);
  TestBed.resetTestingModule();
  return TestBed.inject(ActiveBids);
}
const bidOf = (active: ActiveBids) => [active.selectedTrade(), active.bidIdOf(carpet)];

it('leads a browser tab back to its own bid, unless that was another user’s or the web site chose one', () => {
  openTab().makeCurrent(carpet, '5');
  // A copy, since the next openTab clears session storage.
  const own = { ...sessionStorage };
  openTab().makeCurrent(tile, '9');
  expect(bidOf(openTab(own))).toEqual([carpet, '5']);

  localStorage.setItem('user', '{"userAccessId":"12"}');
  openTab().makeCurrent(carpet, '6');
  expect(bidOf(openTab(own))).toEqual([carpet, '6']);
  localStorage.removeItem('user');

  openTab().makeCurrent(carpet, '6');
  expect(bidOf(openTab())).toEqual([carpet, '6']);
  // Written without the service, as the web site would do it, so 7 wins over the tab's own 5.
  localStorage.setItem('bids', JSON.stringify({ carpet: { id: '7' } }));
  expect(bidOf(openTab(own))).toEqual([carpet, '7']);
});
