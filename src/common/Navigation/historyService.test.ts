/*
 * Walks a real router with a handful of states through sequences of steps and compares the trail
 * that `HistoryService` has kept. Each step is a function that takes the app, so the table can
 * list walks before any app exists. `start` builds a fresh app and `trail` writes past and present
 * screens as one line. The last tests cover the stored copy: loading again, data that can't be
 * stored, and its size.
 */
import { TestBed } from '@angular/core/testing';
import {
  StateService,
  TransitionService,
  UIRouterModule,
  UIView,
  type StateDeclaration,
} from '@uirouter/angular';
import type { StateName } from '@/wiring/stateName';
import { HistoryService } from './historyService';
import { newestWithin } from './storedHistory';

/**
 * `id` isn't part of the URL, so a test can pass an object as well as a number; its default of
 * null lets a screen open without one.
 */
const screen = (name: string, params = {}): StateDeclaration => ({
  name,
  url: `/${name.replaceAll('.', '/')}`,
  params: { id: null, ...params },
});
const states = [
  { name: 'authenticate', abstract: true, component: UIView },
  screen('authenticate.login'),
  screen('emptyState'),
  ...['list', 'ticket', 'bid'].map((name) => screen(name)),
];

/**
 * New services each time, while the browser's storage isn't touched here. A second call therefore
 * stands for loading the page again.
 */
function start() {
  location.hash = '';
  TestBed.resetTestingModule();
  TestBed.configureTestingModule({ imports: [UIRouterModule.forRoot({ states, useHash: true })] });
  return { history: TestBed.inject(HistoryService), router: TestBed.inject(StateService) };
}

type App = ReturnType<typeof start>;

/** Where the user has been, as "list, ticket 1", and after the arrow where they are. */
function trail({ history, router }: App): string {
  // An id of null is left out, so a screen without a record shows its name only.
  const place = ({ name, params }: { name?: string; params: { id?: unknown } }) =>
    [name, params.id].filter(Boolean).join(' ');
  const past = history.getHistory().map(place).join(', ');
  return `${past} > ${place({ name: router.current.name, params: { ...router.params } })}`;
}

describe('the way back', () => {
  const go = (name: string, id?: unknown) => (app: App) => app.router.go(name, { id });
  const back = (app: App) => app.history.goBack();
  const quietly = (name: string) => (app: App) => app.history.goToNoHistory(name as StateName);
  // The hook's false aborts the change and `go` rejects; the catch then removes the hook, or the
  // next steps would be refused too.
  const refused = (app: App) => {
    const stop = TestBed.inject(TransitionService).onBefore({}, () => false);
    return app.router.go('bid').catch(() => stop());
  };

  /** Steps back, and does the rest while that screen is still loading. */
  const backAnd =
    (...meanwhile: ((app: App) => unknown)[]) =>
    async (app: App) => {
      // The transition to `ticket` waits for this promise, so the steps in between run while the
      // screen is on its way. It holds up only a step back that leads to `ticket`.
      let hasLoaded = () => undefined as void;
      const loading = new Promise<void>((resolve) => (hasLoaded = resolve));
      const stop = TestBed.inject(TransitionService).onStart({ to: 'ticket' }, () => loading);
      const arriving = app.history.goBack();
      await Promise.resolve();
      for (const step of meanwhile) await step(app);
      hasLoaded();
      await arriving;
      stop();
    };

  /** As in a browser that has no copy of the screen's code, without a signal. */
  const failingBack = async (app: App) => {
    // Without a handler of its own, the router would log the expected failure as an error.
    app.router.defaultErrorHandler(() => undefined);
    const notFetched = () => Promise.reject(new TypeError('Failed to fetch'));
    const stop = TestBed.inject(TransitionService).onStart({}, notFetched);
    await back(app);
    stop();
  };

  // Before the arrow stand the screens to go back to, oldest first. When `list` is left by
  // `goToNoHistory` and `ticket` by a plain `go`, only `ticket` is noted: "ticket > bid". Neither
  // the change to `emptyState` nor the one away from it adds an entry, so `ticket 1` is missing
  // there.
  it.each([
    ['starts with the first screen', [go('list')], ' > list'],
    ['keeps the screens left', [go('list'), go('ticket', 1), go('bid')], 'list, ticket 1 > bid'],
    [
      'leads back, and arriving adds nothing',
      [go('list'), go('ticket', 1), go('bid'), back],
      'list > ticket 1',
    ],
    ['tells records of one screen apart', [go('ticket', 1), go('ticket', 2)], 'ticket 1 > ticket 2'],
    ['skips one change only', [go('list'), quietly('ticket'), go('bid')], 'ticket > bid'],
    [
      'still skips it after a refused one',
      [go('list'), (app: App) => app.history.setNoHistory(), refused, go('bid')],
      ' > bid',
    ],
    ['passes over the web site', [go('list'), go('ticket', 1), go('emptyState'), go('bid')], 'list > bid'],
    ['ends in the login screen', [go('list'), back], ' > authenticate.login'],
    [
      'forgets everything at a log-out',
      [go('list'), go('bid'), go('authenticate.login'), go('list')],
      ' > list',
    ],
    [
      'takes no reload for a step',
      [go('list'), go('ticket', 1), (app: App) => app.router.reload()],
      'list > ticket 1',
    ],
    [
      'returns what a screen wrote about itself',
      [go('ticket', 1), (app: App) => app.history.setCurrentParam('id', 5), go('bid'), back],
      ' > ticket 5',
    ],
    [
      'keeps a screen that was still loading when the user went elsewhere',
      [go('list'), go('ticket', 1), go('bid'), backAnd(quietly('list'))],
      'list, ticket 1 > list',
    ],
    [
      'keeps it when the user stayed',
      [go('list'), go('ticket', 1), go('bid'), backAnd((app: App) => app.history.stay())],
      'list, ticket 1 > bid',
    ],
    [
      'loses nothing to a change that was refused meanwhile',
      [go('list'), go('ticket', 1), go('bid'), backAnd(refused)],
      'list > ticket 1',
    ],
    [
      'keeps one that could not be opened',
      [go('list'), go('ticket', 1), go('bid'), failingBack],
      'list, ticket 1 > bid',
    ],
    [
      'passes over it at a second step back',
      [go('list'), go('ticket', 1), go('bid'), backAnd(back)],
      ' > list',
    ],
  ])('%s', async (_rule, walk, expected) => {
    const app = start();
    // One at a time, since a step must have settled before the next one starts from its screen.
    for (const step of walk) await step(app);
    expect(trail(app)).toBe(expected);
  });

  it('is the same after the page was loaded again', async () => {
    const walk = async (app: App) => {
      // In JSON a date becomes a text and a function is dropped. The history has this form even
      // before the page is loaded again, so both readings can be equal.
      const id = { due: new Date(0), save: () => 1 };
      await app.router.go('list');
      await app.router.go('ticket', { id });
      await app.router.go('bid');
      return app.history.getHistory();
    };
    const before = await walk(start());
    expect(before.at(-1)?.params).toEqual({ id: { due: '1970-01-01T00:00:00.000Z' } });
    expect(start().history.getHistory()).toEqual(before);
  });

  it('survives a record that cannot be stored, and a full storage', async () => {
    const app = start();
    // An object that contains itself can't be written as JSON. The entry is expected to stay, but
    // without its id.
    const circle: Record<string, unknown> = {};
    circle['self'] = circle;
    await app.router.go('ticket', { id: circle });
    // Replaced on the prototype, so that local and session storage both refuse to write while
    // `ticket` is being left.
    const full = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
      throw new DOMException('full', 'QuotaExceededError');
    });
    await app.router.go('bid');
    full.mockRestore();
    expect(trail(app)).toBe('ticket > bid');
  });

  it('drops the oldest entries when the stored copy grows too large', () => {
    const entries = ['a', 'b', 'c'].map((id) => ({
      name: 'member' as const,
      params: { id, note: 'x'.repeat(100) },
    }));
    // As JSON each entry takes 147 characters: two fit into 300, three don't, so "a", the oldest,
    // goes.
    expect(newestWithin(entries, 300).map(({ params }) => params['id'])).toEqual(['b', 'c']);
  });
});
