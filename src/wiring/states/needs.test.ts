import { TestBed } from '@angular/core/testing';
import { UIRouter, UIRouterModule, UIView, type Ng2StateDeclaration } from '@uirouter/angular';
import { HistoryService } from '@/common/Navigation/historyService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import type { StateName } from '../stateName';
import { ticketViewAttachConst } from '../storageKeys';
import { configureRouter } from './configureRouter';
import { needsEmail, needsOrStored, needsReviewAccess, needsReviewLinkOrAccess } from './needs';

let framesLeft = 0;
/**
 * The names that the hooks redirect to must exist here, such as member.home, authenticate.login
 * and the schedule list, or else the redirects would fail.
 */
const states: Ng2StateDeclaration[] = [
  { name: 'authenticate', abstract: true, component: UIView },
  { name: 'authenticate.login', url: '/login', component: UIView },
  { name: 'list', url: '/list', component: UIView },
  { name: 'member', component: UIView },
  { name: 'member.home', url: '/home', component: UIView },
  ...['member.schedules', 'member.schedules.schedule', 'member.schedules.schedule.list'].map((name) => ({
    name,
    component: UIView,
  })),
  { name: 'reviews', url: '/reviews', component: UIView, onEnter: needsReviewAccess },
  { name: 'member.review', component: UIView },
  {
    name: 'member.review.inspection',
    url: '/review?{fromView:int}',
    component: UIView,
    onEnter: needsReviewLinkOrAccess,
  },
  {
    name: 'ticket',
    url: '/ticket',
    component: UIView,
    params: { ticketId: null, ticketData: null },
    onEnter: needsOrStored(ticketViewAttachConst, 'ticketId', 'ticketData'),
    // The void turns the number into undefined, which a hook may return.
    onExit: () => void framesLeft++,
  },
  {
    name: 'email',
    url: '/email',
    component: UIView,
    params: { emailPref: null, emailData: null },
    onEnter: needsEmail,
  },
  { name: 'ticket.info', url: '/info', component: UIView },
  { name: 'ticket.notes', url: '/notes', component: UIView },
];

function start() {
  // The signed-in user and the stored ids live here and would carry over from one test to the
  // next.
  localStorage.clear();
  framesLeft = 0;
  // The real configuration is part of the test: it gives the parameters without a place in the URL
  // the comparison that keeps the ticket's frame.
  TestBed.configureTestingModule({
    imports: [UIRouterModule.forRoot({ states, useHash: true, config: configureRouter })],
  });
  return { history: TestBed.inject(HistoryService), router: TestBed.inject(UIRouter) };
}

/** The screen that the user ends on. */
async function open(router: UIRouter, name: string, params = {}): Promise<string | undefined> {
  // A cancelled or replaced change rejects. That is expected here, as only the final screen
  // counts.
  await router.stateService.go(name, params).catch(() => undefined);
  // Going back starts a change of its own that the hook doesn't wait for, so the first promise may
  // settle before the user has arrived.
  await vi.waitFor(() => expect(router.globals.transition).toBeNull());
  return router.globals.current.name;
}

it('a screen without its record goes back, or else home, or to the login screen for a stranger', async () => {
  const { history, router } = start();
  expect(await open(router, 'ticket.info')).toBe('authenticate.login');
  localStorage.setItem('user', '{}');
  expect(await open(router, 'ticket.info')).toBe('member.home');
  // Without an emailPref the e-mail data alone is not enough.
  expect(await open(router, 'email', { emailData: {} })).toBe('member.home');
  // Only an empty history leads a signed-in user home; otherwise the hook would go back.
  history.clearHistory();
  localStorage.setItem('user', '{"isAppRestricted":"1"}');
  expect(await open(router, 'ticket.info')).toBe('member.schedules.schedule.list');
  history.clearHistory();
  history.pushHistory({ name: 'list' as StateName, params: {} });
  expect(await open(router, 'ticket.info')).toBe('list');
});

it('the frame around a ticket stays when the user comes back to a tab with a changed ticket', async () => {
  const { router } = start();
  // The id is a number here and a string in the next entry, and the status differs. Both still
  // count as the same ticket.
  await open(router, 'ticket.info', { ticketData: { id: 7, status: 'Open' } });
  expect(await open(router, 'ticket.notes', { ticketData: { id: '7', status: 'Done' } })).toBe(
    'ticket.notes',
  );
  expect(framesLeft).toBe(0);
  // Another id is another ticket, so the parent is left and entered again.
  await open(router, 'ticket.notes', { ticketData: { id: 8 } });
  expect(framesLeft).toBe(1);
});

// Without parameters the stored 7 is used. A given id of 8 wins over it, and a given record wins
// too, which leaves the id null.
it.each([
  [{}, '7'],
  [{ ticketId: '8' }, '8'],
  [{ ticketData: { localId: 1 } }, null],
])('with ticket 7 stored, an entry with %j opens the id %s and uses the stored one up', async (given, id) => {
  const { router } = start();
  TestBed.inject(LocalStorageService).set(ticketViewAttachConst, '7');
  expect(await open(router, 'ticket.notes', given)).toBe('ticket.notes');
  expect(router.globals.params['ticketId']).toBe(id);
  // The key is gone in all three cases, also where the stored id was not used.
  expect(localStorage.getItem('ticketViewAttachId')).toBeNull();
});

// The first value is the user's right and the second the screen on which they end.
it.each([
  ['1', 'reviews'],
  ['0', 'member.home'],
])('the URL of the reviews leads with the right "%s" to %s', async (access_inspections_full, screen) => {
  const { router } = start();
  localStorage.setItem('user', JSON.stringify({ access_inspections_full }));
  expect(await open(router, 'reviews')).toBe(screen);
  // With fromView the review counts as opened from within the app, so the same right decides.
  // Without it, as below, even the user with "0" gets in.
  expect(await open(router, 'member.review.inspection', { fromView: 1 })).toBe(
    screen === 'reviews' ? 'member.review.inspection' : screen,
  );
  // As a customer opens it from an e-mail.
  expect(await open(router, 'member.review.inspection')).toBe('member.review.inspection');
});
