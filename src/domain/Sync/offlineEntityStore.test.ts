/*
 * Runs the shared base store on the job tables through a minimal subclass. One history entry with
 * two pictures goes through saving, the deletion of one picture and then of the entry itself. In
 * between another user signs in and finds nothing under the same local id, as the rows belong to
 * an account.
 */
import { Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FakeServer, signIn, startApp } from '@/offline/testing/fakePhone';
import { history, images, openWithJobTables } from '@/offline/testing/jobTables';
import { OfflineEntityStore } from './offlineEntityStore';

@Injectable({ providedIn: 'root' })
class JobStore extends OfflineEntityStore {
  constructor() {
    super({
      images: { Tickets: images },
      history,
    });
  }
}

describe('an offline store', () => {
  let store: JobStore;

  beforeEach(async () => {
    startApp(await openWithJobTables(), new FakeServer());
    store = TestBed.inject(JobStore);
  });

  it('keeps the pictures of an entry until they are deleted', async () => {
    const entry = await store.saveHistory({ type: 'images added' });
    const first = await store.saveImage({ name: '1700000000-1', localHistoryId: entry }, 'Tickets');
    await store.saveImage({ name: '1700000000-2', localHistoryId: entry }, 'Tickets');
    await store.deleteImage(first, 'Tickets');
    const left = await store.getImagesByLocalHistoryId(entry, 'Tickets');
    expect(left.map((row) => row['name'])).toEqual(['1700000000-2']);
    // `JobStore` gives a table for tickets only, so `imageTable` throws, which the async method
    // turns into a rejection.
    await expect(store.saveImage({ name: 'x' }, 'Checklists')).rejects.toThrow('Error: No type specified.');

    signIn('8');
    expect(await store.getImagesByLocalHistoryId(entry, 'Tickets')).toEqual([]);
    signIn('7');
    await store.deleteHistory(entry);
    expect(await store.getImagesByLocalHistoryId(entry, 'Tickets')).toEqual([]);
  });
});
