/*
 * Checks which requests saving a worktype sends, by replacing HttpBackend with a handler that
 * records the last segment of the URL and answers at once.
 */
import { HttpBackend, HttpResponse, type HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { startApp } from '@/common/Account/testing/signedInApp';
import { moduleLookupConst } from '@/wiring/tradeTable';
import type { BidWorktype } from '../Records/bidWork';
import type { WorkPlace } from './workPlace';
import { WorkWrites } from './workWrites';

// A name of nothing but spaces sends no description, yet the frequency, going from 1 to 2, is
// still saved.
it.each([
  ['Strip and wax', ['setDescriptionById', 'updateFrequency']],
  [' ', ['updateFrequency']],
])('saves a worktype named "%s" with %j', async (description, actions) => {
  const sent: string[] = [];
  const handle = ({ url }: HttpRequest<unknown>) => {
    sent.push(url.split('/').at(-1)!);
    return of(new HttpResponse({ body: '{"data":1}' }));
  };
  TestBed.overrideProvider(HttpBackend, { useValue: { handle } });
  await startApp();
  const place = { trade: moduleLookupConst.tile, view: 'building' } as unknown as WorkPlace;
  // The worktype needs a frequency of its own, or saveWorktype would skip the new one.
  const worktype = { id: '3', description: 'Wax', frequency_id: '1' } as BidWorktype;
  const saving = TestBed.inject(WorkWrites).saveWorktype(place, worktype, {
    description,
    report_frequency_id: '2',
  });
  expect(await saving).toMatchObject({ outcome: 'saved' });
  expect(sent).toEqual(actions);
});
