/*
 * Tries the shared code of the offline stores through a small store for jobs, which has two tables
 * of its own and one cached read. The first test follows pictures through the local tables, from
 * saving to deletion. The second changes a stored server answer, which is found by the same call
 * that the screen's read would make.
 */
import { inject, Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Resource } from '@/common/Requests/resource';
import { openTestSql } from '@/device/testing/openTestSql';
import { OFFLINE_SCHEMA } from './offlineDatabaseService';
import { OfflineEntityStore } from './offlineEntityStore';
import { RequestTable } from './requestTable';
import { FakeServer, startApp } from './testing/fakePhone';

@Injectable({ providedIn: 'root' })
class JobImageService extends Resource<{ id: string }> {
  constructor() {
    super('Tickets/JobImage', ['id']);
  }
  readonly getImages = this.read<Record<string, string | number>, { id: string | number }[]>('getImages');
}

/**
 * Has a picture table for `Tickets` only, so that asking for another type can be tried too. The
 * cached read takes its id under the name `jobId`, which must match the call that stored the list.
 */
@Injectable({ providedIn: 'root' })
class JobStore extends OfflineEntityStore {
  constructor() {
    super({
      images: { Tickets: { name: 'JobImage', id: 'localImageId', columns: ['localHistoryId', 'name'] } },
      history: { name: 'JobHistory', id: 'localHistoryId', columns: ['type'] },
      cachedImages: { read: inject(JobImageService).getImages, by: 'jobId' },
    });
  }
}

const schema = [
  'CREATE TABLE JobHistory (localHistoryId INTEGER PRIMARY KEY, type TEXT)',
  'CREATE TABLE JobImage (localImageId INTEGER PRIMARY KEY, localHistoryId INTEGER, name TEXT)',
];

describe('an offline store', () => {
  let store: JobStore;

  beforeEach(() => {
    // These tables are created along with the app's own when the database is opened.
    const providers = [{ provide: OFFLINE_SCHEMA, multi: true, useValue: schema }];
    startApp(openTestSql(), new FakeServer(), { providers });
    store = TestBed.inject(JobStore);
  });

  it('keeps the pictures of an entry until they are deleted', async () => {
    const entry = await store.saveHistory({ type: 'images added' });
    const first = await store.saveImage({ name: '1700000000-1', localHistoryId: entry }, 'Tickets');
    await store.saveImage({ name: '1700000000-2', localHistoryId: entry }, 'Tickets');
    await store.deleteImage(first, 'Tickets');
    const left = await store.getImagesByLocalHistoryId(entry, 'Tickets');
    expect(left.map((row) => row['name'])).toEqual(['1700000000-2']);
    // The table is looked up before there is a promise, so this throws at once and has to be
    // wrapped in a function; `rejects` would not catch it.
    expect(() => store.saveImage({ name: 'x' }, 'Checklists')).toThrow('Error: No type specified.');
  });

  // The list was stored for `jobId` 3 as a number and has the id "7" as text, while the deletion
  // passes '3' and 7. Both must match all the same, which leaves only picture 8.
  it('takes a deleted picture out of the list shown offline, whatever the type of its id', async () => {
    const table = TestBed.inject(RequestTable);
    const call = TestBed.inject(JobImageService).getImages.call({ jobId: 3 });
    await table.saveAnswer(call.url, call.body ?? null, '[{"id":"7"},{"id":"8"}]');
    await store.deleteCachedImage(7, '3');
    expect(await table.getRequest(call.url, call.body ?? null)).toBe('[{"id":"8"}]');
    // No list was stored for this item. There is nothing to patch, and that must not count as a
    // failure.
    await store.deleteCachedImage(7, 'never read');
  });
});
