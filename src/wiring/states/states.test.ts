/*
 * Checks the state table against a real router that keeps its location in memory, so no browser
 * and no screen is needed. All tests share one router, set up once with the app's own rules and
 * states. Most of them ask which state a URL leads to, and the rest look at the parameters.
 */
import { memoryLocationPlugin, servicesPlugin, UIRouter } from '@uirouter/angular';
import { configureRouter } from './configureRouter';
import { states } from './states';
import { stateTable } from './stateTable';
import { addressOf } from './testing/addressOf';

const router = new UIRouter();
router.plugin(servicesPlugin);
router.plugin(memoryLocationPlugin);
configureRouter(router);
// A state whose parent isn't there yet is queued by the router and stays out of its registry until
// the parent comes. A misspelt parent would therefore show up as a missing name in the first test.
states.forEach((state) => router.stateRegistry.register(state));

/** The state that a URL opens, redirects followed. */
function opens(url: string): string | undefined {
  const [path, query = ''] = url.split('?');
  const parts = { path, search: Object.fromEntries(new URLSearchParams(query)), hash: '' };
  // Only finds the best rule for the URL. No change is started, so no screen's code is loaded.
  const best = router.urlService.match(parts);
  // A state's own URL names the state at once. Any other rule has to be asked through its handler.
  if (best.rule.type === 'STATE') return (best.rule as unknown as { state: { name: string } }).state.name;
  const target = best.rule.handler(best.match, parts, router);
  // A string is another URL and is followed in turn, an object names its state, and nothing at all
  // means that the rule leaves the user where they are.
  return typeof target === 'string' ? opens(target) : (target as { state: string } | undefined)?.state;
}

it('registers every state of the table below its parent', () => {
  const names = router.stateRegistry.get().map(({ name }) => name);
  // The router has a nameless root.
  expect(names.toSorted()).toEqual(['', ...Object.keys(stateTable)].toSorted());
});

describe('a URL opens', () => {
  it('the screen of that name', () => {
    const screens = states.filter((state) => !state.abstract).map((state) => state.name ?? '');
    expect(screens.map((name) => opens(addressOf(name)))).toEqual(screens);
  });

  it.each([
    ['/member', 'member.home'],
    ['/member/', 'member.home'],
    ['/login/?app=Y', 'authenticate.login'],
    ['/member/bids', 'member.bids.select'],
    ['/member/bids/', 'member.bids.select'],
    ['/member/tickets/', 'member.tickets.list'],
    ['/member/tickets/ticket/', 'member.tickets.list'],
    ['/member/checklists', 'member.checklists.list.checklists'],
    ['/member/checklists/list/', 'member.checklists.list.checklists'],
    ['/member/combined/', 'member.combined.proposal'],
    ['/member/inspections', 'member.inspections.inspectionList'],
    ['/member/supervisor', 'member.supervisor.settings'],
    ['/member/review/inspection/x.y/', 'member.review.inspection'],
    ['/member/review/inspection/x.yhttp://site/Mobile/', 'member.review.inspection'],
    ['/member/customers/bids/', 'member.customers.customer.bids'],
    ['/member/prospects/bids/', 'member.prospects.prospect.bids'],
  ])('%s → %s', (url, name) => expect(opens(url)).toBe(name));

  // The list holds a wrong case and a trailing slash too, as neither `/Member/home` nor
  // `/member/home/` is the address of a screen.
  it('nothing when it is unknown, unless the app has just started', () => {
    const unknown = ['/registration/account', '/member/schedules', '/member/home/', '/Member/home', ''];
    expect(unknown.map(opens)).toEqual(unknown.map(() => 'authenticate.login'));
    // Stays set for the tests below, since the router is shared.
    router.globals.current = { name: 'member.home' };
    expect(unknown.map(opens)).toEqual(unknown.map(() => undefined));
  });
});

it('reads the options of a review from its URL as numbers', () => {
  const search = { fromView: '1', historyCount: '5' };
  const { match } = router.urlService.match({ path: '/member/review/inspection/123', search, hash: '' });
  expect(match).toMatchObject({ id: '123', fromView: 1, historyCount: 5 });
});

// The router calls a default that is a function and takes its result. `saveFunction` must still be
// a function after that.
it('gives each parameter left out its default', () => {
  const defaults = router.stateRegistry.get('member.viewSelect').$$state!().parameters();
  const values = Object.fromEntries(defaults.map((parameter) => [parameter.id, parameter.value()]));
  expect(values).toMatchObject({ imageList: null, goBack: 'member.home', index: 0 });
  expect(values['saveFunction']).toBeTypeOf('function');
});
