import { HttpBackend, HttpErrorResponse, HttpResponse, type HttpRequest } from '@angular/common/http';
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { defer } from 'rxjs';
import { sam, startApp } from '@/common/Account/testing/signedInApp';
import { LocalSql } from '@/device/localSql';
import { testLocalSql } from '@/device/testing/openTestSql';
import type { Bid } from '@/domain/Bids/Records/bid';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { DependentWrites } from './dependentWrites';
import { InfoStore } from './infoStore';

const moves: object[] = [];
let isDown = false;

/** Opens the app anew, and in it the Info tab of a bid with that frequency. */
async function open(phone: Partial<LocalSql>, frequencyid: string): Promise<DependentWrites> {
  const handle = ({ url, body }: HttpRequest<unknown>) =>
    defer(async () => {
      if (isDown) throw new HttpErrorResponse({ status: 422, error: '{}' });
      if (url.endsWith('updateFrequencyForBid')) moves.push(JSON.parse(String(body)) as object);
      return new HttpResponse({ body: '{"data":1}' });
    });
  const draft = { stored: (): Bid => ({ frequencyid }) };
  const store = {
    ...{ trade: moduleLookupConst.janitorial, bidId: '5', user: sam, draft },
    page: { value: signal({}) },
  };
  TestBed.resetTestingModule();
  TestBed.overrideProvider(HttpBackend, { useValue: { handle } }).overrideProvider(LocalSql, {
    useValue: phone,
  });
  TestBed.configureTestingModule({ providers: [DependentWrites, { provide: InfoStore, useValue: store }] });
  await startApp();
  const writes = TestBed.inject(DependentWrites);
  TestBed.tick();
  await writes.prepare({}, {});
  return writes;
}

it('moves the tasks of a bid to its new frequency, even if the app was closed before that', async () => {
  const phone = testLocalSql();
  const first = await open(phone, '5.0');
  await first.prepare({ frequencyid: '5.0' }, { frequencyid: '3' });

  isDown = true;
  await open(phone, '3.0');
  isDown = false;
  const third = await open(phone, '3.0');
  const move = { reportId: '5', userAccessId: sam.userAccessId };
  expect(moves.splice(0)).toEqual([{ ...move, oldFrequencyId: '5', frequencyId: '3' }]);

  await third.prepare({ frequencyid: '3.0' }, { frequencyid: '2' });
  expect(await third.sendAfter({ frequencyid: '3.0' }, { frequencyid: '2' })).toBeUndefined();
  await open(phone, '2.0');
  expect(moves).toEqual([{ ...move, oldFrequencyId: '3', frequencyId: '2' }]);
});
