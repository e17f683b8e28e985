/*
 * Checks that createNext makes one ticket for each round of an inspection. A fake backend answers
 * the waiting requests on a timer, and its answers share state with the tests: a posted ticket
 * lands in made, and linking it sets ticketId, which the next reading of the inspection returns.
 */
import type { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { startApp } from '@/common/Account/testing/signedInApp';
import { InspectionTicketsService } from './inspectionTicketsService';

const request = {
  userId: '41',
  userAccessId: null,
  inspectionId: '5',
  inspectionName: 'Monthly walk-through',
  customerId: '12',
  customerBuildingId: null,
  description: null,
};

let ticketId: string | null;
let made: object[];
let answering: ReturnType<typeof setInterval>;

beforeEach(async () => {
  const { http } = await startApp();
  [ticketId, made] = [null, []];
  // The service sends some requests only after earlier ones are answered, so flushing once
  // wouldn't be enough.
  answering = setInterval(() => answerAll(http), 5);
});
afterEach(() => clearInterval(answering));

function answerAll(http: HttpTestingController) {
  const answers: Record<string, () => unknown> = {
    getInspectionById: () => ({ id: '5', ticketId }),
    getUserCategoryList: () => [{ id: '3', category: 'Inspections' }],
    getLateAlerts: () => [{ id: '7', userid: '41', lateAlert: '1', lateAlertMin: '15' }],
    getUserPrefs: () => ({ phpTimeZone: 'America/New_York' }),
    getNewTicketNumber: () => ({ ticketNumber: '1050' }),
    Ticket: () => ({ id: `9${made.length - 1}` }),
    updateTicketId: () => (ticketId = '90'),
  };
  // A ticket is counted before its answer is worked out, so the first gets id 90 and a second
  // would get 91.
  for (const call of http.match(() => true)) {
    const action = call.request.url.split('/').at(-1)!;
    if (action === 'Ticket') made.push(JSON.parse(call.request.body as string) as object);
    const answer = answers[action];
    call.flush(JSON.stringify({ data: answer?.() ?? { id: '1' } }));
  }
}

const ask = (former: string | null) =>
  TestBed.inject(InspectionTicketsService).createNext(request, former, () => Promise.reject(new Error()));

// The second call waits its turn, then finds 90 linked instead of the former null and returns it
// without a number.
it('makes one ticket, however often it is asked for before the first is there', async () => {
  expect(await Promise.all([ask(null), ask(null)])).toEqual([
    { ticketId: '90', ticketNumber: '1050' },
    { ticketId: '90' },
  ]);
  expect(made).toHaveLength(1);
});

it("takes the account's alerts for late starts over, and not the id of their row", async () => {
  await ask(null);
  expect(made).toMatchObject([{ lateAlert: '1', lateAlertMin: '15' }]);
  expect(made[0]).not.toHaveProperty('id');
});

it('makes another for an inspection that is completed again', async () => {
  // The linked ticket equals the former one, so it doesn't stop a new one.
  ticketId = '70';
  expect(await ask('70')).toMatchObject({ ticketId: '90' });
});
