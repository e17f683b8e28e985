/*
 * Lets Ann sign on a phone without a signal, gives the server Tom's signature for the same
 * inspection and type, and then syncs. Whichever signature has the later time must win, in the
 * merged view before the sync as well as on the server after it.
 */
import { TestBed } from '@angular/core/testing';
import { openTestSql } from '@/device/testing/openTestSql';
import { startPhone } from '@/domain/Sync/testing/recordPhone';
import { setSignal } from '@/offline/testing/fakePhone';
import { countWaiting, InspectionServer, syncInspections } from '../offline/testing/inspectionPhone';
import { SignatureStore } from './signatureStore';

it.each([
  ['keeps the signature of a colleague who has signed since', '2024-05-10T09:30:00.000Z', 'Tom'],
  ['replaces that of a colleague who has signed before', '2024-05-10T08:30:00.000Z', 'Ann'],
])('%s, when one that was drawn offline is sent', async (_, time, last) => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  const [sql, server] = [openTestSql(), new InspectionServer()];
  startPhone(sql, server, new Map());
  setSignal(server, false);
  const [inspectionId, type] = ['57', 'Inspector'] as const;
  const store = TestBed.inject(SignatureStore);
  await store.sign({ inspectionId, type, name: 'Ann', time: '2024-05-10T09:00:00.000Z' }, 'drawn by Ann');
  setSignal(server, true);
  // Ann's is from 09:00, so Tom's wins at 09:30 and loses at 08:30.
  server.tables['InspectionSignatures'].push({ inspectionId, type, name: 'Tom', time });
  server.pictures.set('57/Inspector', 'drawn by Tom');

  // Nothing is sent yet, so this name comes from merging the phone's copy with the server's.
  expect((await store.load('57')).Inspector?.name).toBe(last);
  await syncInspections();
  expect((await store.load('57')).Inspector?.name).toBe(last);
  expect(server.pictures.get('57/Inspector')).toBe(`drawn by ${last}`);
  // A signature that lost must leave the queue too.
  expect(await countWaiting(sql)).toBe(0);
});
