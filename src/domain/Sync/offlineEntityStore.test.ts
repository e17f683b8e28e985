import { inject, Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Resource } from '@/common/Requests/resource';
import { RequestTable } from '@/offline/requestTable';
import { FakeServer, signIn, startApp } from '@/offline/testing/fakePhone';
import { history, images, openWithJobTables } from '@/offline/testing/jobTables';
import { OfflineEntityStore } from './offlineEntityStore';

@Injectable({ providedIn: 'root' })
class JobImageService extends Resource<{ id: string }> {
  constructor() {
    super('Tickets/JobImage', ['id']);
  }
  readonly getImages = this.read<Record<string, string | number>, { id: string | number }[]>('getImages');
}

@Injectable({ providedIn: 'root' })
class JobStore extends OfflineEntityStore {
  constructor() {
    super({
      images: { Tickets: images },
      history,
      cachedImages: { read: inject(JobImageService).getImages, by: 'jobId' },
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
    await expect(store.saveImage({ name: 'x' }, 'Checklists')).rejects.toThrow('Error: No type specified.');

    signIn('8');
    expect(await store.getImagesByLocalHistoryId(entry, 'Tickets')).toEqual([]);
    signIn('7');
    await store.deleteHistory(entry);
    expect(await store.getImagesByLocalHistoryId(entry, 'Tickets')).toEqual([]);
  });

  it('takes a deleted picture out of the list shown offline, whatever the type of its id', async () => {
    const table = TestBed.inject(RequestTable);
    const call = TestBed.inject(JobImageService).getImages.call({ jobId: 3 });
    await table.saveAnswer(call.url, call.body ?? null, '[{"id":"7"},{"id":"8"},{"id":"9"}]');
    await Promise.all([store.deleteCachedImage(7, '3'), store.deleteCachedImage('9', 3)]);
    expect(await table.getRequest(call.url, call.body ?? null)).toBe('[{"id":"8"}]');
    await store.deleteCachedImage(7, 'never read');
  });
});
