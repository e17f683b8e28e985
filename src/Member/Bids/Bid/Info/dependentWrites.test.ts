/*
 * Runs DependentWrites against a fake backend, with stubs for the store and the record, and checks
 * which requests follow a save. Opening the app anew resets the test bed, but the phone's storage
 * is passed in, so a note kept in one run is found by the next run with the same phone. The arrays
 * below gather what the fake server receives. They outlive a single test, so leftovers have to be
 * cleared before comparing.
 */
import { HttpBackend, HttpErrorResponse, HttpResponse, type HttpRequest } from '@angular/common/http';
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { defer } from 'rxjs';
import { sam, startApp } from '@/common/Account/testing/signedInApp';
import { RequestFailure } from '@/common/Requests/requestFailure';
import type { SaveResult } from '@/common/Requests/saveResult';
import { NetworkService } from '@/common/Utils/networkService';
import { LocalSql } from '@/device/localSql';
import { testLocalSql } from '@/device/testing/openTestSql';
import type { Bid } from '@/domain/Bids/Records/bid';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { DependentWrites } from './dependentWrites';
import { InfoRecord } from './infoRecord';
import { InfoStore } from './infoStore';

const moves: object[] = [];
let isDown = false;
let onServer: Bid = {};
const removed: string[] = [];

/** Saves another frequency of the bid. */
const save = (writes: DependentWrites, frequencyid: string, result: SaveResult<Bid> = saved) =>
  writes.save({ frequencyid }, () => Promise.resolve(result));
const saved = { outcome: 'saved', data: {} } as const;
const failed = (status: number): SaveResult<Bid> => ({
  outcome: 'failed',
  failure: new RequestFailure('refused', status, 'No'),
});

/** Opens the app anew, and in it the Info tab of a bid with that frequency. */
async function open(phone: Partial<LocalSql>, frequencyid: string): Promise<DependentWrites> {
  // Server and draft start with the same frequency. A test changes onServer afterwards to play a
  // colleague or a save whose reply was lost.
  onServer = { frequencyid };
  const handle = ({ url, body }: HttpRequest<unknown>) =>
    defer(async () => {
      // Read when the request is sent, so a test can switch the server off and on between two
      // runs.
      if (isDown) throw new HttpErrorResponse({ status: 422, error: '{}' });
      // The last part but one of the url tells what is removed, such as 'FollowUps'.
      if (url.includes('/removeAll')) removed.push(url.split('/').at(-2)!);
      if (url.endsWith('updateFrequencyForBid')) moves.push(JSON.parse(String(body)) as object);
      return new HttpResponse({ body: '{"data":1}' });
    });
  const draft = { stored: (): Bid => ({ frequencyid }) };
  const store = {
    trade: moduleLookupConst.janitorial,
    bidId: '5',
    user: sam,
    draft,
    page: { value: signal({}) },
  };
  // Providers can't be overridden once the test bed has created its injector, so the reset has to
  // come before the overrides.
  TestBed.resetTestingModule();
  TestBed.overrideProvider(HttpBackend, { useValue: { handle } }).overrideProvider(LocalSql, {
    useValue: phone,
  });
  const record = { read: () => Promise.resolve(onServer) };
  TestBed.configureTestingModule({
    providers: [
      DependentWrites,
      { provide: InfoStore, useValue: store },
      { provide: InfoRecord, useValue: record },
    ],
  });
  await startApp();
  const writes = TestBed.inject(DependentWrites);
  // Runs the effect of the constructor, which finds the page loaded and starts moving tasks left
  // over from an earlier run.
  TestBed.tick();
  // A save waits for that first move, so after this empty one the catch-up is over. It changes
  // neither frequency nor place and thus causes no request of its own.
  await writes.save({}, () => Promise.resolve(saved));
  return writes;
}

it('moves the tasks of a bid to its new frequency, even if the app was closed before that', async () => {
  const phone = testLocalSql();
  const first = await open(phone, '5.0');
  // No sendAfter follows, as if the app were closed right here. The note that the tasks are at 5
  // stays on the phone.
  await save(first, '3');

  // The catch-up of this run is refused, so the note must survive for the third one.
  isDown = true;
  await open(phone, '3.0');
  isDown = false;
  const third = await open(phone, '3.0');
  const move = { reportId: '5', userAccessId: sam.userAccessId };
  expect(moves.splice(0)).toEqual([{ ...move, oldFrequencyId: '5', frequencyId: '3' }]);

  await save(third, '2');
  expect(await third.sendAfter({ frequencyid: '2' })).toBeUndefined();
  // The move from 3 to 2 is done and its note is gone, so another start must not repeat it.
  await open(phone, '2.0');
  expect(moves).toEqual([{ ...move, oldFrequencyId: '3', frequencyId: '2' }]);
});

it('moves them from the frequency that a colleague has given them since the tab read the bid', async () => {
  const writes = await open(testLocalSql(), '5.0');
  const before = { frequencyid: '5.0' };
  moves.length = 0;
  // The tab has read 5, but the old frequency is read from the server right before the save, hence
  // the 7 in the result.
  onServer = { frequencyid: '7.0' };
  // Refused and undone, a change moves nothing.
  await save(writes, '10', failed(422));
  await writes.sendAfter(before);
  // A change that waits takes them along when it is sent.
  const network = TestBed.inject(NetworkService);
  // Offline before the save starts, so the server can't have the change and the note is dropped at
  // once.
  network.setOnline(false);
  await save(writes, '10', { outcome: 'queued' });
  await writes.sendAfter({ frequencyid: '10' });
  expect(moves).toEqual([]);
  network.setOnline(true);
  // The server has taken the first try, whose reply was lost.
  await save(writes, '10', failed(504));
  // The note of the unclear try still says 7. The second save must keep it, since reading the
  // server now would give 10 and the tasks would stay behind.
  onServer = { frequencyid: '10.0' };
  await save(writes, '10');
  await writes.sendAfter({ frequencyid: '10' });
  expect(moves).toMatchObject([{ oldFrequencyId: '7', frequencyId: '10' }]);
});

it('moves them too when the signal goes before the reply, since the server may have the change', async () => {
  const writes = await open(testLocalSql(), '5.0');
  moves.length = 0;
  await writes.save({ frequencyid: '10' }, async () => {
    // The network was there when the save began, so "queued" doesn't prove that the server lacks
    // the change. The note stays, and sendAfter moves the tasks.
    TestBed.inject(NetworkService).setOnline(false);
    return { outcome: 'queued' };
  });
  await writes.sendAfter({ frequencyid: '10' });
  expect(moves).toMatchObject([{ oldFrequencyId: '5', frequencyId: '10' }]);
});

it('removes the follow-ups of a bid that it moves, but not those of a colleague who has moved it already', async () => {
  const writes = await open(testLocalSql(), '5.0');
  const moveTo = async (customerBuildingId: string, result: SaveResult<Bid> = saved) => {
    const changes = { linkId: '12', customerBuildingId };
    await writes.save(changes, () => Promise.resolve(result));
    // A failed save gets no sendAfter; what it leaves behind shows only in the next call.
    if (result.outcome !== 'failed') await writes.sendAfter(changes);
    return removed.splice(0);
  };
  const both = ['FollowUpPrefs', 'FollowUps'];
  // The server names building 8 already, so a save that sets 8 moves nothing.
  onServer = { linkId: '12', customerBuildingId: '8' };
  expect(await moveTo('8')).toEqual([]);
  // A save that was refused has moved nothing; of another one only the reply may be lost.
  await moveTo('9', failed(422));
  expect(await moveTo('8')).toEqual([]);
  await moveTo('9', failed(504));
  // By now the server has building 9, and comparing alone would find no move. The mark left by the
  // unclear failure is what still gets the follow-ups removed.
  onServer = { linkId: '12', customerBuildingId: '9' };
  expect(await moveTo('9')).toEqual(both);
  // The removal has cleared the mark, so the same save again sends nothing.
  expect(await moveTo('9')).toEqual([]);
  // The queue sees to it when it sends the save.
  TestBed.inject(NetworkService).setOnline(false);
  expect(await moveTo('7', { outcome: 'queued' })).toEqual([]);
});
