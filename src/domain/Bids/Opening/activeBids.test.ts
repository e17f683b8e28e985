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

it('comes back from the web site to the bid of its own browser tab, or to the one chosen there', () => {
  openTab().makeCurrent(carpet, '5');
  const own = { ...sessionStorage };
  openTab().makeCurrent(tile, '9');
  expect(bidOf(openTab(own))).toEqual([carpet, '5']);

  openTab().makeCurrent(carpet, '6');
  expect(bidOf(openTab())).toEqual([carpet, '6']);
  localStorage.setItem('bids', JSON.stringify({ carpet: { id: '7' } }));
  expect(bidOf(openTab(own))).toEqual([carpet, '7']);
});
