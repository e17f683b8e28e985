/*
 * Checks that the price's hours take in the Day Porter's work exactly once, through failures, lost
 * replies, colleagues' changes and a waiting queue. Most tests use `openBid`, which answers
 * requests from a small stored state and can make chosen ones fail. The last test runs the real
 * offline queue against a `FakeServer`. In both, a change first reads the price and then saves, as
 * a screen does. The expected sums follow one rule: the porter's hours times his visits, divided
 * by the building's visits, are added to the user's 6 hours.
 */
import { HttpBackend, HttpErrorResponse, HttpResponse, type HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { defer } from 'rxjs';
import { startApp } from '@/common/Account/testing/signedInApp';
import { openTestSql } from '@/device/testing/openTestSql';
import { FakeServer, sendQueue, setSignal, startApp as startPhone } from '@/offline/testing/fakePhone';
import { UserProposalService } from '../Proposals/userProposalService';
import type { LoadedBid } from '../Records/loadedBid';
import type { Fields } from '../Records/wire';
import { DayPorterHours } from './dayPorterHours';
import type { PorterWork } from './dayPorterRules';

/** A bid with 6 hours a visit that the user has entered, five times a week, as the building and the Day Porter. */
async function openBid() {
  const stored = { dayPorterHrs: '0.0', userhours: 6 };
  const visits = { building: '5', porter: '5' };
  // With `isStored` the server carries out the write and only the reply is lost; without it
  // nothing is changed.
  const faults: { action: string; isStored: boolean }[] = [];
  const answers: Record<string, (body: Fields) => unknown> = {
    getUserHours: () => ({ id: '3', userhours: stored.userhours }),
    getDayPorterHours: () => stored.dayPorterHrs,
    'Report/5': () => ({ reportid: '5', frequencyid: visits.building }),
    getDayPorter: () => ({ frequencyid: visits.porter }),
    // Echoes the id as the number of visits, so a frequency id of '5' simply means five visits a
    // week.
    getBuildingFrequency: ({ frequencyId }) => [{ bfrequency: frequencyId }],
    saveDayPorterHours: ({ dayPorterHrs }) => Object.assign(stored, { dayPorterHrs }),
    setUserHours: ({ userhours }) => Object.assign(stored, { userhours }),
  };
  // `defer` starts the work on subscription, as with a real `HttpBackend`, and turns the thrown
  // error into an error of the observable.
  const handle = ({ url, body }: HttpRequest<unknown>) =>
    defer(async () => {
      const action = url.endsWith('Report/5') ? 'Report/5' : url.split('/').at(-1)!;
      // Only the first fault is looked at, and it is used up when its action is requested. Other
      // requests succeed meanwhile.
      const fault = faults[0]?.action === action ? faults.shift() : undefined;
      const answer = () => answers[action]?.(JSON.parse(String(body ?? '{}')) as Fields) ?? [];
      if (!fault) return new HttpResponse({ body: JSON.stringify({ data: answer() }) });
      if (fault.isStored) answer();
      throw new HttpErrorResponse({ status: 500 });
    });
  TestBed.overrideProvider(HttpBackend, { useValue: { handle } });
  await startApp();
  const service = TestBed.inject(DayPorterHours);
  const bid = { id: '5', userAccessId: '12', frequencyid: '5' } as LoadedBid;
  // `meanwhile` runs between the read and the save, which is when a colleague's change would go
  // unnoticed by the price just read.
  const save = async (change: Partial<PorterWork>, meanwhile = () => {}) => {
    const price = await service.readPriceHours(bid);
    meanwhile();
    return (await service.save(price, change)).outcome;
  };
  const change = (hours: string) => save({ hours });
  const changeDays = (days: string, meanwhile?: () => void) => save({ visits: days }, meanwhile);
  return { stored, visits, faults, change, changeDays };
}

it.each([
  { action: 'saveDayPorterHours', isStored: false },
  { action: 'saveDayPorterHours', isStored: true },
  { action: 'setUserHours', isStored: false },
  { action: 'setUserHours', isStored: true },
])('counts the Day Porter once after a failure, whichever screen goes on: %j', async (fault) => {
  const { stored, faults, change } = await openBid();
  faults.push(fault);
  expect(await change('2.0')).toBe('failed');
  expect(await change('2.0')).toBe('saved');
  // 6 + 2 × 5 / 5 = 8. If the failed `setUserHours` was stored, the next read finds 8 instead of
  // 6, takes the porter as already counted and adds nothing more.
  expect(stored).toEqual({ dayPorterHrs: '2.0', userhours: 8 });

  faults.push(fault);
  expect(await change('0')).toBe('failed');
  expect(await change('1.0')).toBe('saved');
  // 8 − 2 + 1 = 7. Where the 0 was saved but the price stayed at 8, the remembered 2.0 is what
  // gets subtracted; where the price did become 6, 1 is added to that.
  expect(stored).toEqual({ dayPorterHrs: '1.0', userhours: 7 });
});

it('keeps hours that the price lacks when the days are changed next', async () => {
  const { stored, faults, change, changeDays } = await openBid();
  faults.push({ action: 'setUserHours', isStored: false });
  expect(await change('2.0')).toBe('failed');
  expect(await changeDays('10')).toBe('saved');
  // The price still lacks the 2.0 hours, so both changes are counted from zero: 2 × 10 / 5 = 4,
  // and 6 + 4 = 10.
  expect(stored).toEqual({ dayPorterHrs: '2.0', userhours: 10 });
});

it('goes by the days that colleagues have given the Day Porter and the building meanwhile', async () => {
  const { stored, visits, change } = await openBid();
  Object.assign(visits, { building: '2', porter: '3' });
  expect(await change('2.0')).toBe('saved');
  // 2 hours on 3 days make 6 a week, spread over the building's 2 visits: 6 + 3 = 9.
  expect(stored).toEqual({ dayPorterHrs: '2.0', userhours: 9 });
});

it('leaves the hours alone when only the days are changed', async () => {
  const { stored, change, changeDays } = await openBid();
  await change('2.0');
  const hoursOfColleague = () => (stored.dayPorterHrs = '3.0');
  expect(await changeDays('10', hoursOfColleague)).toBe('saved');
  // The colleague's 3.0 stays, because no hours are sent when only the days change. The price goes
  // by the 2.0 that was read: 8 − 2 + 4 = 10.
  expect(stored).toEqual({ dayPorterHrs: '3.0', userhours: 10 });
});

it('adds new hours to a price that still waited after server errors, and to hours that did', async () => {
  const [server, stored] = [new FakeServer(), { dayPorterHrs: '0.0', userhours: 6 }];
  const answers: Record<string, () => unknown> = {
    getUserHours: () => ({ id: '3', userhours: stored.userhours }),
    getDayPorterHours: () => stored.dayPorterHrs,
    getDayPorter: () => ({ frequencyid: '5' }),
    getBuildingFrequency: () => [{ bfrequency: '5' }],
  };
  let isDown = false;
  // Reads get their reply from `answers` even while the server is down, so `isDown` only stops the
  // writes.
  server.trouble = (n, body) => {
    const name = server.addresses[n].split('/').at(-1)!;
    if (answers[name]) return { reply: JSON.stringify({ data: answers[name]() }) };
    // The bid, which is read by its id.
    if (name === '5' && !body.includes('{')) return { reply: '{"data":{"frequencyid":"5"}}' };
    return isDown ? 503 : undefined;
  };
  // Bound before `server.answer` is replaced below; otherwise the wrapper would call itself
  // without end.
  const answer = server.answer.bind(server);
  // Moves the accepted bodies into `stored`, so that later reads see them. Whole bodies are
  // copied, ids included, hence `toMatchObject` in the checks.
  const store = () => server.made.splice(0).forEach((body) => Object.assign(stored, JSON.parse(body)));
  server.answer = (request) => answer(request).finally(store);
  startPhone(openTestSql(), server);
  const service = TestBed.inject(DayPorterHours);
  const bid = { id: '5', userAccessId: '7' } as LoadedBid;
  const change = async (hours: string) =>
    (await service.save(await service.readPriceHours(bid), { hours })).outcome;

  setSignal(server, false);
  await TestBed.inject(UserProposalService).savePrice({ id: '3', userhours: 8 }, { shown: {} });
  setSignal(server, true);
  isDown = true;
  for (let sync = 0; sync < 3; sync++) await sendQueue();
  isDown = false;
  expect(await change('1.0')).toBe('saved');
  // The waiting price of 8 has to be sent before the hours are read: 8 + 1 = 9. Worked out from
  // the old 6, it would be 7.
  expect(stored).toMatchObject({ dayPorterHrs: '1.0', userhours: 9 });

  // Read while there is still a signal, since `readPriceHours` needs live answers; only the save
  // happens offline.
  const price = await service.readPriceHours(bid);
  setSignal(server, false);
  expect((await service.save(price, { hours: '2.0' })).outcome).toBe('queued');
  setSignal(server, true);
  expect(await change('3.0')).toBe('saved');
  // The queued change brings the price to 9 − 1 + 2 = 10 once it is sent, and the new one to 10 −
  // 2 + 3 = 11.
  expect(stored).toMatchObject({ dayPorterHrs: '3.0', userhours: 11 });
});
