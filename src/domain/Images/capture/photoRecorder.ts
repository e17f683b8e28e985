import { inject } from '@angular/core';
import { RequestFailure } from '@/common/Requests/requestFailure';
import type { Id } from '@/common/Requests/resource';
import { dataOrThrow } from '@/common/Requests/saveResult';
import { NetworkService } from '@/common/Utils/networkService';
import type { GalleryImage, ImageRow, RecordImageType } from '../galleryImage';
import type { ImageKind } from '../imageKinds';
import type { ImageOwner } from '../imageRecords';
import { logged } from '../logged';

/** The photos of one save, and the history entry for them where their kind of record has one. */
export interface Recording {
  owner: ImageOwner;
  entry: object | undefined;
  photos: GalleryImage[];
}

/**
 * A create is repeated under its key, also after a restart, so that nothing is made twice. A row's key is its photo's
 * `draftName`. What is undone needs a new key first: the server would answer the old one as saved.
 */
export interface RecordingKeys {
  entryKey(): string;
  renewRowKey(photo: GalleryImage): Promise<void>;
  renewAll(): Promise<void>;
}

/** Makes the rows for stored photos, all or none. It remembers what a failed attempt has left for the next. */
export class PhotoRecorder {
  private readonly network = inject(NetworkService);
  private historyId?: Id;
  /** The rows of a failed attempt that the server may still have; without an id after a failed create. */
  private readonly strayRows = new Map<GalleryImage, Id | undefined>();

  constructor(
    private readonly kind: ImageKind,
    private readonly type: RecordImageType,
    private readonly keys: RecordingKeys,
  ) {}

  /** Gives the rows. */
  async recordOnServer({ owner, entry, photos }: Recording): Promise<ImageRow[]> {
    const { images, records } = this.kind;
    await this.removeStrayRows();
    const parentId = entry ? (this.historyId ??= await this.createEntry(entry)) : owner.id!;
    const rows = photos.map(({ imageName }) => records.serverRow(imageName, parentId));
    const results = await Promise.all(
      rows.map((row, at) => images.liveOnly.create(row, { key: photos[at].draftName })),
    );
    const failed = results.find((result) => result.outcome === 'failed');
    if (!failed) {
      // The entry belongs to its photos now, and is no longer one to clean up.
      this.historyId = undefined;
      return rows.map((row, at) => ({ ...row, id: dataOrThrow(results[at]).id }));
    }
    results.forEach((result, at) =>
      this.strayRows.set(photos[at], result.outcome === 'saved' ? result.data.id : undefined),
    );
    await this.removeStrayRows().catch(() => undefined);
    return logged('Error: Could not create all image entries')(failed.failure);
  }

  /** Gives the local ids. */
  async recordOnDevice({ owner, entry, photos }: Recording): Promise<number[]> {
    const { store, records } = this.kind;
    if (this.historyId) await this.keys.renewAll();
    await this.discard();
    const localHistoryId =
      entry &&
      (await store
        .saveHistory(entry, unsentUnder(this.keys.entryKey()))
        .catch(logged('Error: There was a problem saving to offline history table')));
    const rowOf = ({ imageName, draftName }: GalleryImage) => ({
      ...records.localRow(imageName, localHistoryId ? { localId: localHistoryId } : owner),
      ...unsentUnder(draftName),
    });
    const rows = await Promise.allSettled(photos.map((photo) => store.saveImage(rowOf(photo), this.type)));
    const failed = rows.find((row) => row.status === 'rejected');
    if (!failed) return rows.flatMap((row) => (row.status === 'fulfilled' ? row.value : []));
    await this.keys.renewAll();
    // By id, since a photo of another record may have the same name.
    for (const row of rows) if (row.status === 'fulfilled') await store.deleteImage(row.value, this.type);
    if (localHistoryId) await store.deleteHistory(localHistoryId);
    return logged('Error: Could not create all offline image entries')(failed.reason);
  }

  /** Removes what failed attempts have left on the server. Offline that is queued. */
  async discard(): Promise<void> {
    const { historyId } = this;
    await this.removeStrayRows().catch(() => undefined);
    this.historyId = undefined;
    if (historyId) await this.kind.history?.remove(historyId);
  }

  private async createEntry(entry: object): Promise<Id> {
    const created = this.kind
      .history!.liveOnly.create(entry, { key: this.keys.entryKey() })
      .then(dataOrThrow);
    return (await created.catch(logged('Error: There was a problem saving history entry'))).id;
  }

  private async removeStrayRows(): Promise<void> {
    const { images } = this.kind;
    if (this.strayRows.size && this.historyId && images.deleteByHistoryId) {
      // Under new keys the rows would be made again beside those that can't be deleted now.
      if (this.network.isOfflineApp()) throw new RequestFailure('offline', 0, 'There is no connection');
      for (const photo of this.strayRows.keys()) await this.keys.renewRowKey(photo);
      dataOrThrow(await images.deleteByHistoryId({ historyId: String(this.historyId) }));
      this.strayRows.clear();
    }
    for (const [photo, id] of this.strayRows) {
      if (!id) continue;
      await this.keys.renewRowKey(photo);
      const result = await images.remove(id);
      if (result.outcome === 'failed') throw result.failure;
      this.strayRows.delete(photo);
    }
  }
}

const unsentUnder = (requestKey?: string) => ({ requestKey, wasSent: 0 as const });
