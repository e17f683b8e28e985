import { TestBed } from '@angular/core/testing';
import { sent } from '@/common/Account/testing/signedInApp';
import { RequestFailure } from '@/common/Requests/requestFailure';
import { BidOpener } from '@/domain/Bids/Opening/bidOpener';
import { startBidApp } from '@/domain/Bids/testing/startBidApp';
import { press, shownDialog } from '@/testing/dialogs';
import { NewBidFlow } from './newBidFlow';
import { NewBidRequests } from './newBidRequests';

it.each([
  ['that a lost reply was about', ['Harbor - 2'], 'The bid was created'],
  ['of a colleague, and keeps the form', ['Harbor'], 'Bid Name Already In Use'],
])('recognises a bid %s', async (_, ownBids, words) => {
  TestBed.configureTestingModule({ providers: [NewBidFlow] });
  const { http, router } = await startBidApp();
  await router.go('member.bids.create');
  const flow = TestBed.inject(NewBidFlow);
  const answer = async (path: string, data: unknown) => (await sent(http, path)).flush({ data });
  const create = () =>
    flow.run({
      name: 'Harbor - 2',
      nameCheckDb: 'Janitorial',
      messages: [],
      errorClass: '',
      send: () => Promise.reject(new RequestFailure('notReached', 0, '')),
    });
  void create();
  await answer('/getReportByName_user', []);
  await shownDialog('Failed to Create Bid');
  await press('OK');

  void create();
  await answer('/getReportByName_user', [{ reportname: 'Harbor - 2' }]);
  await answer(
    '/getBidsForCopy',
    ownBids.map((reportname, at) => ({ reportid: String(at + 1), reportname })),
  );
  await shownDialog(words);
  expect(router.current.name).toBe(words.includes('created') ? 'member.bids.select' : 'member.bids.create');
});

it('opens the bid that it has made when "Create" is tapped again, and makes no second one', async () => {
  TestBed.configureTestingModule({ providers: [NewBidFlow] });
  await startBidApp();
  vi.spyOn(TestBed.inject(NewBidRequests), 'isNameInUse')
    .mockResolvedValue(true)
    .mockResolvedValueOnce(false);
  const open = vi.spyOn(TestBed.inject(BidOpener), 'openNewBid').mockResolvedValue();
  const send = vi.fn(async () => '9');
  const flow = TestBed.inject(NewBidFlow);
  for (let taps = 0; taps < 2; taps++)
    await flow.run({ name: 'Yoga', nameCheckDb: 'Janitorial', messages: [], errorClass: '', send });
  expect([send.mock.calls.length, open.mock.calls.map(([, id]) => id)]).toEqual([1, ['9', '9']]);
});
