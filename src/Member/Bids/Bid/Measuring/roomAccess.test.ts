import { HttpBackend, HttpResponse, type HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { startApp } from '@/common/Account/testing/signedInApp';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { BidShell } from '../bidShell';
import { RoomAccess } from './roomAccess';
import { draftOf } from './roomDraft';
import { Units } from './units';

it('keeps the exact size of a room that a metric user only renames', async () => {
  const area = { id: '1' };
  const room = { id: '7', report_area_id: '1', description: 'Hall', qty: '1', length: '12.5', width: '10.3' };
  const stored = { ...room, sqft: '128.75', surface: 'carpet' };
  let saved: unknown;
  const handle = ({ url, body }: HttpRequest<unknown>) => {
    const isSave = url.endsWith('saveRoom');
    if (isSave) saved = (JSON.parse(String(body)) as { roomInfo: object }).roomInfo;
    return of(new HttpResponse({ body: JSON.stringify({ data: isSave ? 7 : [stored] }) }));
  };
  TestBed.overrideProvider(HttpBackend, { useValue: { handle } });
  const shell = { trade: moduleLookupConst.carpet, bid: () => ({ id: '5' }) };
  TestBed.configureTestingModule({ providers: [RoomAccess, { provide: BidShell, useValue: shell }] });
  await startApp();
  const metres = new Units(true);
  const draft = { ...draftOf(stored, 'rooms', metres), description: 'Main hall' };
  await TestBed.inject(RoomAccess).change(area, stored, draft, metres);
  expect(saved).toEqual({ ...stored, description: 'Main hall' });
});
