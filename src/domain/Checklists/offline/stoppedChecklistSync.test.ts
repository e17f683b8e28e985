/*
 * Tests that a sync cut off at any step neither loses a photo nor records it twice. Five photos
 * are taken without a signal, and `stopAtEachStep` then repeats the upload with its stops, using
 * `check` to compare what the server and the device hold.
 */
import { openTestSql } from '@/device/testing/openTestSql';
import { startPhone } from '@/domain/Sync/testing/recordPhone';
import { stopAtEachStep, troubled } from '@/domain/Sync/testing/stoppedSync';
import { setSignal } from '@/offline/testing/fakePhone';
import { ChecklistSyncService } from './checklistSyncService';
import { addAreaPhotos, ChecklistServer } from './testing/checklistPhone';

it.each([
  ['a sound server', () => new ChecklistServer()],
  ['a server in trouble', () => troubled(new ChecklistServer())],
])('gives %s each photo of a checklist once, wherever the sync is stopped', async (_, newServer) => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  const [sql, files] = [openTestSql(), new Map<string, string>()];
  // Serves only while the photos are taken, with its signal off. The uploads go to servers made by
  // `newServer`.
  const noServer = new ChecklistServer();
  startPhone(sql, noServer, files);
  setSignal(noServer, false);
  await addAreaPhotos('51', 'a', 'b', 'c', 'd');
  await addAreaPhotos('52', 'e');

  const check = ({ tables, pictures }: ChecklistServer) => {
    // Joins each record with its picture: a record without one would end in "undefined", and a
    // photo recorded twice would make a sixth line.
    const photos = tables['ChecklistImagesToChecklistArea'].map(({ checklistAreaId, name }) => {
      const place = `${String(checklistAreaId)}/${String(name)}`;
      return `${place} ${String(pictures.get(place))}`;
    });
    expect(photos.sort()).toEqual([
      '51/a picture a',
      '51/b picture b',
      '51/c picture c',
      '51/d picture d',
      '52/e picture e',
    ]);
    // Compares file names without their folders, so a file may have moved or lie in two places,
    // but none of the five may be gone.
    expect(new Set([...files.keys()].map((name) => name.split('/').at(-1))).size).toBe(5);
  };
  const stops = await stopAtEachStep({ sql, files, uploader: ChecklistSyncService, newServer, check });
  // Each photo is at least marked, sent, recorded and removed, with a stop before and after each.
  expect(stops).toBeGreaterThan(5 * 8);
});
