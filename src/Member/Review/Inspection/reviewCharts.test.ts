/*
 * Opens the review page with faked services and checks where it gets its data, what it puts into
 * the store and when it turns a user away. The helper open() sets up the URL's parameters and an
 * optional signed-in user, then returns the store's page. The template is emptied, so the tests
 * look at the store and at calls to the fakes instead of the screen. Calls are cleared before each
 * test, since the fakes are shared.
 */
import { TestBed } from '@angular/core/testing';
import { UIRouterGlobals } from '@uirouter/angular';
import { LogoutService } from '@/common/Account/logoutService';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { LockPageService } from '@/common/Navigation/lockPageService';
import { RequestFailure } from '@/common/Requests/requestFailure';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import type { InspectionReviewCache } from '@/domain/Inspections/review/inspectionReview';
import { InspectionReviewService } from '@/domain/Inspections/review/inspectionReviewService';
import type { SessionUser } from '@/wiring/sessionUser';
import { userConst } from '@/wiring/storageKeys';
import { CurrentReview } from './currentReview';
import { ReviewViewController } from './reviewCharts';
import { ReviewStore } from './reviewStore';

/**
 * Matches the user below and its own e-mail: userId is '41', and both inspection ids are '2'. The
 * cases that must be turned away change one of these.
 */
const record = {
  inspectionData: { id: '2', score: '82' },
  userData: { userId: '41', inspectionsDatePref: 'd/m/Y' },
  inspectionCompletedDate: '3-7-24',
  emailCacheInspectionId: '2',
  reviewOptions: { bestAreas: '1', scoreHistory: 0 },
  donutRatingsData: [{ name: 'Good', ratingCount: '3', color: '6aa121' }],
} as unknown as InspectionReviewCache;

const sent = vi.fn(async () => record);
const linked = vi.fn(async () => record);
const logout = vi.fn();
const go = vi.fn(async () => true);
const lockPage = vi.fn();

/** Opens the page and gives its data once its first request is answered. */
async function open(params: object, user?: Partial<SessionUser>) {
  TestBed.configureTestingModule({
    providers: [
      { provide: UIRouterGlobals, useValue: { params: { id: '2', ...params } } },
      {
        provide: InspectionReviewService,
        useValue: { readCacheForViewFromEmail: sent, decodeLinkData: linked },
      },
      { provide: LogoutService, useValue: { logout } },
      { provide: HistoryService, useValue: { go } },
      { provide: LockPageService, useValue: { lockPage } },
      { provide: MemberFrame, useValue: { fill: () => undefined } },
    ],
  });
  // The page makes CurrentReview itself with new, so no provider could replace it, and the
  // prototype is spied on instead.
  const current = vi.spyOn(CurrentReview.prototype, 'load').mockResolvedValue(true);
  TestBed.overrideComponent(ReviewViewController, { set: { template: '', imports: [] } });
  // Has to be stored before the page is created, because loading looks the user up.
  if (user) TestBed.inject(LocalStorageService).set(userConst, user as SessionUser);
  const page = TestBed.createComponent(ReviewViewController);
  await page.whenStable();
  // A timer runs after the promise steps already queued, so the answers of the fakes have reached
  // the store by then.
  await new Promise((resolve) => setTimeout(resolve));
  return { page, current, data: page.debugElement.injector.get(ReviewStore).page() };
}

const master = { userid: '41', token: 'abc' };

beforeEach(() => {
  vi.clearAllMocks();
  // Clearing removes the calls but not an answer that a test has set, so the usual record is put
  // back here.
  sent.mockResolvedValue(record);
  vi.spyOn(console, 'error').mockReturnValue();
});

// The first case has both flags, and fromView wins. The last has neither, which makes it a link
// even for a signed-in user.
it.each([
  { params: { fromView: 1, fromHistory: 1 }, mode: 'view' },
  { params: { fromHistory: 1, emailId: 5 }, mode: 'history' },
  { params: { bestItems: 1 }, mode: 'link' },
])('with $params it is in $mode mode', async ({ params, mode }) => {
  const { current } = await open(params, master);
  const asked = { view: current, history: sent, link: linked };
  const used = () => Object.keys(asked).filter((name) => asked[name as keyof typeof asked].mock.calls.length);
  // Waits because view mode imports its code first. Comparing the whole list also proves that no
  // other source was asked.
  await vi.waitFor(() => expect(used()).toEqual([mode]));
  expect(lockPage).toHaveBeenCalledTimes(mode === 'link' ? 1 : 0);
});

// The URL asks for bestItems, but the record's options decide, with '1' turned into 1. Under d/m/Y
// the date 3-7-24, month first, becomes 07/03/2024.
it('shows a customer what the record says, whatever the URL asks for, in the order of the company', async () => {
  const { data } = await open({ bestItems: 1 });
  expect(data).toMatchObject({
    reviewParams: { bestAreas: 1, scoreHistory: 0 },
    inspectionData: { reviewDate: '07/03/2024', historyDate: '3-7-24' },
    buildingData: { buildingCityStateZip: '' },
    totalItemsChecked: 3,
    ratingSlices: ['#6aa121'],
  });
  expect(data.reviewParams).not.toHaveProperty('bestItems');
  expect(logout).not.toHaveBeenCalled();
});

// Each case stops at a different check: no token, account '42' against the record's '41', and
// e-mailed inspection '3' against '2'.
it.each([
  ['nobody is signed in', undefined, record, 'Error: Token is undefined'],
  [
    'the record is of another account',
    { ...master, userid: '42' },
    record,
    'Error: history - Invalid data match',
  ],
  [
    'the e-mail is about another inspection',
    master,
    { ...record, emailCacheInspectionId: '3' },
    'Error: history - Invalid data match',
  ],
])('shows a sent review to no user when %s', async (_, user, answer, reason) => {
  sent.mockResolvedValue(answer);
  const { data } = await open({ fromHistory: 1 }, user);
  expect(logout).toHaveBeenCalledExactlyOnceWith(reason);
  expect(data.reviewData).toBeUndefined();
});

it('says that a review is not found, and logs no body, which may hold a token', async () => {
  linked.mockRejectedValueOnce(new RequestFailure('refused', 404, 'No such link', '{"token":"abc"}'));
  await open({});
  expect(go).toHaveBeenCalledWith('error', { message: 'Inspection not found' }, { location: false });
  // The $ makes the log end right after status and message, so a body appended there would fail
  // the test.
  expect(vi.mocked(console.error).mock.calls.flat().join()).toMatch(/404 No such link\)$/);
});

it('leaves a user alone who went back before the read failed', async () => {
  // The promise's executor runs at once, so fail is assigned before the page starts to read.
  let fail!: (reason: RequestFailure) => void;
  sent.mockReturnValueOnce(new Promise((_, reject) => (fail = reject)));
  const { page } = await open({ fromHistory: 1 }, master);
  page.destroy();
  fail(new RequestFailure('refused', 500, 'Failed'));
  // The log is written just before the page looks whether it is destroyed, so its arrival marks
  // the moment to check go.
  await vi.waitFor(() => expect(console.error).toHaveBeenCalled());
  await Promise.resolve();
  expect(go).not.toHaveBeenCalled();
});
