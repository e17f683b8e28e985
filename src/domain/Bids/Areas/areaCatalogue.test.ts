/*
 * Checks which frequency a new janitorial area is sent with, by replacing Angular's HTTP backend
 * with a handler that answers each request and keeps the bodies of the adds.
 */
import { HttpBackend, HttpErrorResponse, HttpResponse, type HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { defer } from 'rxjs';
import { startApp } from '@/common/Account/testing/signedInApp';
import { moduleLookupConst } from '@/wiring/tradeTable';
import type { LoadedBid } from '../Records/loadedBid';
import { AreaCatalogue } from './areaCatalogue';

it.each([
  ['that a colleague has given the bid', { frequencyid: '2.0' }, undefined, '2'],
  ['that the screen knows when no other is to be had', undefined, undefined, '5'],
  ['of its own', { frequencyid: '2.0' }, '3', '3'],
])('a new area gets the frequency %s', async (_, record, own, frequencyId) => {
  const added: unknown[] = [];
  const handle = ({ url, body }: HttpRequest<unknown>) =>
    defer(async () => {
      // With no record given, every request except the add fails with a 500, so the frequency has
      // to come from the loaded bid, which holds '5'.
      if (url.endsWith('/addAreaToReport')) added.push(JSON.parse(String(body)) as object);
      else if (!record) throw new HttpErrorResponse({ status: 500 });
      return new HttpResponse({ body: JSON.stringify({ data: record ?? 1 }) });
    });
  TestBed.overrideProvider(HttpBackend, { useValue: { handle } });
  await startApp();
  const bid = { id: '5', frequencyid: '5' } as LoadedBid;
  await TestBed.inject(AreaCatalogue).add(moduleLookupConst.janitorial, bid, '11', own);
  // The record's '2.0' must arrive as '2'. Further fields of the body are left unchecked by
  // toMatchObject.
  expect(added).toMatchObject([{ reportId: '5', areaId: '11', frequencyId }]);
});
