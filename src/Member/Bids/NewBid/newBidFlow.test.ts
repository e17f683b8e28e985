/*
 * Plays taps on "Create" against a faked server, to check that a repeated tap opens a bid that was
 * already made instead of making another. Name checks, bid lists and the opening of bids are spied
 * on, while the flow and its dialogs run for real. The last test covers the order of saving and
 * copying in `NewBidRequests`.
 */
import { TestBed } from '@angular/core/testing';
import { RequestFailure } from '@/common/Requests/requestFailure';
import { SitePages } from '@/common/Requests/sitePages';
import { BidOpener } from '@/domain/Bids/Opening/bidOpener';
import { startBidApp } from '@/domain/Bids/testing/startBidApp';
import { press, shownDialog } from '@/testing/dialogs';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { CountSaves } from '../Bid/Measuring/countSaves';
import { NewBidFlow } from './newBidFlow';
import { NewBidLists } from './newBidLists';
import { NewBidRequests } from './newBidRequests';

const lost = new RequestFailure('notReached', 0, '');
/**
 * Unlike a lost reply, an answer makes the flow ask at once whether the name is now in use. That
 * is why these rows have three name checks and the lost ones two.
 */
const answered = (status: number) => new RequestFailure('refused', status, '');

/** Everybody is proposed the same name. What owner 62 has of that name is bid 9. */
it.each([
  ['opens the bid that a lost reply was about', lost, '62', [false, true], '9'],
  [
    'opens the bid that was made though a proxy said otherwise',
    answered(502),
    '62',
    [false, true, true],
    '9',
  ],
  ['keeps the form when a colleague has made it', lost, undefined, [false, true], undefined],
  ['keeps it when a colleague has copied the same bid', answered(500), '62', [false, false, true], undefined],
])('%s', async (_, failure, owner, namesInUse, opened) => {
  TestBed.configureTestingModule({ providers: [NewBidFlow] });
  await startBidApp();
  const isNameInUse = vi.spyOn(TestBed.inject(NewBidRequests), 'isNameInUse');
  // One value for each check in turn: before the first request, after an answered failure, and at
  // the second tap. In the last row the name is still free after the failure, so its later use is
  // put down to somebody else.
  for (const isInUse of namesInUse) isNameInUse.mockResolvedValueOnce(isInUse);
  // Bid 9 has the exact name sent and is listed for owner 62 alone, so it is found when the flow
  // is told of that owner and missed otherwise.
  vi.spyOn(TestBed.inject(NewBidLists), 'bidsToCopy').mockImplementation(async (_trade, of) =>
    of === '62' ? [{ id: '9', name: 'Yoga - 2' }] : [{ id: '8', name: 'Yoga' }],
  );
  const open = vi.spyOn(TestBed.inject(BidOpener), 'openNewBid').mockResolvedValue();
  const flow = TestBed.inject(NewBidFlow);
  // Sending fails each time, so an opened bid can only be one that the flow found in the lists.
  const send = () => Promise.reject(failure);
  const bid = { name: 'Yoga - 2', owner, nameCheckDb: 'Janitorial', messages: [], errorClass: '', send };
  // Not awaited, since the run ends only after the failure dialog is closed, which happens below.
  void flow.run(bid);
  await shownDialog('Failed to Create Bid');
  await press('OK');
  // The same flow must be used again, because it remembers the names whose requests ended
  // unclearly.
  const again = flow.run(bid);
  if (!opened) await shownDialog('Bid Name Already In Use');
  await again;
  expect(open.mock.calls.map(([, id]) => id)).toEqual(opened ? [opened] : []);
});

it('opens the bid that it has made when "Create" is tapped again, and makes no second one', async () => {
  TestBed.configureTestingModule({ providers: [NewBidFlow] });
  await startBidApp();
  // Free at the first check and in use from then on, as the first tap has made the bid.
  vi.spyOn(TestBed.inject(NewBidRequests), 'isNameInUse')
    .mockResolvedValue(true)
    .mockResolvedValueOnce(false);
  const open = vi.spyOn(TestBed.inject(BidOpener), 'openNewBid').mockResolvedValue();
  const send = vi.fn(async () => '9');
  const flow = TestBed.inject(NewBidFlow);
  for (let taps = 0; taps < 2; taps++)
    await flow.run({ name: 'Yoga', nameCheckDb: 'Janitorial', messages: [], errorClass: '', send });
  // One request but two openings of bid 9: the second tap takes the id remembered under the name.
  expect([send.mock.calls.length, open.mock.calls.map(([, id]) => id)]).toEqual([1, ['9', '9']]);
});

it('copies a bid only once its last counts are stored', async () => {
  const order: string[] = [];
  const settled = async () => {
    // The delay lets a copy that didn't wait get ahead, which would turn the order round.
    await new Promise((resolve) => setTimeout(resolve));
    order.push('stored');
  };
  TestBed.configureTestingModule({ providers: [{ provide: CountSaves, useValue: { settled } }] });
  await startBidApp();
  vi.spyOn(TestBed.inject(SitePages), 'postJson').mockImplementation(async () => {
    order.push('copied');
    return '{"id":9}';
  });
  // The reply holds the id as a number, and `copy` gives it back as text.
  expect(await TestBed.inject(NewBidRequests).copy(moduleLookupConst.window, '5', 'Yoga')).toBe('9');
  expect(order).toEqual(['stored', 'copied']);
});
