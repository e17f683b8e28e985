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
let made: number;
let answering: ReturnType<typeof setInterval>;

beforeEach(async () => {
  const { http } = await startApp();
  [ticketId, made] = [null, 0];
  answering = setInterval(() => answerAll(http), 5);
});
afterEach(() => clearInterval(answering));

function answerAll(http: HttpTestingController) {
  const answers: Record<string, () => unknown> = {
    getInspectionById: () => ({ id: '5', ticketId }),
    getUserCategoryList: () => [{ id: '3', category: 'Inspections' }],
    getLateAlerts: () => [],
    getUserPrefs: () => ({ phpTimeZone: 'America/New_York' }),
    getNewTicketNumber: () => ({ ticketNumber: '1050' }),
    Ticket: () => ({ id: `9${made++}` }),
    updateTicketId: () => (ticketId = '90'),
  };
  for (const call of http.match(() => true)) {
    const answer = answers[call.request.url.split('/').at(-1)!];
    call.flush(JSON.stringify({ data: answer?.() ?? { id: '1' } }));
  }
}

const ask = (former: string | null) =>
  TestBed.inject(InspectionTicketsService).createNext(request, former, () => Promise.reject(new Error()));

it('makes one ticket, however often it is asked for before the first is there', async () => {
  expect(await Promise.all([ask(null), ask(null)])).toEqual([
    { ticketId: '90', ticketNumber: '1050' },
    { ticketId: '90' },
  ]);
  expect(made).toBe(1);
});

it('makes another for an inspection that is completed again', async () => {
  ticketId = '70';
  expect(await ask('70')).toMatchObject({ ticketId: '90' });
});
