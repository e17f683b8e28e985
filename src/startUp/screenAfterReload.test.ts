/*
 * Checks that parameters kept in the history state reach only the screen that opens first after a
 * reload, and only once.
 */
import { TestBed } from '@angular/core/testing';
import { StateService, UIRouterModule } from '@uirouter/angular';
import { ScreenAfterReload } from './screenAfterReload';

const states = [
  { name: 'bids', url: '/bids', params: { trade: null } },
  { name: 'login', url: '/login' },
];

/**
 * A new TestBed stands for the reloaded page: the services start afresh, while `history.state`
 * lives on.
 */
function loadPage() {
  TestBed.resetTestingModule();
  TestBed.configureTestingModule({ imports: [UIRouterModule.forRoot({ states, useHash: true })] });
  TestBed.inject(ScreenAfterReload).giveParameters();
  return TestBed.inject(StateService);
}

it.each([
  ['the first screen', ['bids'], 'carpet'],
  ['no later one', ['login', 'bids'], null],
])('gives the parameters from before the reload to %s', async (_, screens, trade) => {
  history.replaceState({ kept: { name: 'bids', params: { trade: 'carpet' } } }, '');
  const router = loadPage();
  for (const screen of screens) await router.go(screen);
  expect(router.params['trade']).toBe(trade);

  // The first screen that opened has cleared the kept entry, so a second reload finds no trade.
  const next = loadPage();
  await next.go('bids');
  expect(next.params['trade']).toBeNull();
});
