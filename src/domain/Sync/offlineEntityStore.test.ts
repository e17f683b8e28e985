import { inject, Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Resource } from '@/common/Requests/resource';
import { openTestSql } from '@/device/testing/openTestSql';
import { LocalRows, type LocalTable } from '@/offline/localRows';
import { RequestQueue } from '@/offline/requestQueue';
import { RequestTable } from '@/offline/requestTable';
import { RowUpload, type UploadSteps } from '@/offline/rowUpload';
import { FakeServer, signIn, startApp } from '@/offline/testing/fakePhone';
import { api } from '@/wiring/settings';
import { OfflineEntityStore } from './offlineEntityStore';

@Injectable({ providedIn: 'root' })
class JobImageService extends Resource<{ id: string }> {
  constructor() {
    super('Tickets/JobImage', ['id']);
  }
  readonly getImages = this.read<Record<string, string | number>, { id: string | number }[]>('getImages');
}

const images: LocalTable = {
  name: 'JobImage',
  id: 'localImageId',
  columns: ['localHistoryId', 'historyId', 'name'],
};
const history: LocalTable = {
  name: 'JobHistory',
  id: 'localHistoryId',
  columns: ['type'],
  children: [{ table: images, localKey: 'localHistoryId', serverKey: 'historyId' }],
};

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
  let server: FakeServer;

  beforeEach(() => {
    server = new FakeServer();
    startApp(openTestSql(), server);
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

  describe('when its entry is uploaded', () => {
    const rowsOf = (table: LocalTable) => TestBed.inject(LocalRows).find(table);

    async function upload(more: Partial<UploadSteps> = {}) {
      const [row] = await rowsOf(history);
      return TestBed.inject(RowUpload).upload(row, {
        table: history,
        parentExists: async () => true,
        toRequest: async ({ type }) => ({ url: `${api}/Tickets/JobHistory`, record: { type } }),
        lines: { checkFailed: 'No check', parentGone: 'Gone', saveFailed: 'Not saved' },
        ...more,
      });
    }

    beforeEach(async () => {
      const localHistoryId = await store.saveHistory({ type: 'image added' });
      await store.saveImage({ name: 'photo', localHistoryId }, 'Tickets');
    });

    it('hands the new id to its pictures, and makes it once although a reply is lost', async () => {
      server.trouble = (n) => (n === 0 ? 'lost reply' : undefined);
      await expect(upload()).rejects.toThrow();
      expect(await TestBed.inject(RequestQueue).hasWaiting('7')).toBe(false);
      expect(await upload()).toBe(1);
      expect([server.made, server.logged]).toEqual([['{"type":"image added"}'], ['Not saved']]);
      expect([await rowsOf(history), await rowsOf(images)]).toMatchObject([[], [{ historyId: 1 }]]);
    });

    it('drops it with its pictures when its job is gone, but not when the check fails', async () => {
      const discard = vi.fn();
      await expect(
        upload({ parentExists: () => Promise.reject(new Error('No answer')), discard }),
      ).rejects.toThrow();
      expect(await rowsOf(images)).toHaveLength(1);
      await upload({ parentExists: async () => false, discard });
      expect(discard.mock.calls).toMatchObject([[[{ type: 'image added' }, { name: 'photo' }]]]);
      expect([await rowsOf(images), server.made, server.logged]).toEqual([[], [], ['No check', 'Gone']]);
    });

    it('keeps it when the server refuses it, and notes that once for its author', async () => {
      server.trouble = () => 422;
      for (let sync = 0; sync < 2; sync++) await expect(upload()).rejects.toThrow();
      expect(await TestBed.inject(RequestQueue).untoldRefusals()).toMatchObject([{ refusal: 'No' }]);
      expect(await rowsOf(history)).toHaveLength(1);
    });
  });
});
