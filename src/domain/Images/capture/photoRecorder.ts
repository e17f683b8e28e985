import type { Id } from '@/common/Requests/resource';
import { dataOrThrow } from '@/common/Requests/saveResult';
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

/** A row whose create has gone out: the server may have it, whatever came back. */
interface SentRow {
  itemId: Id;
  row: ImageRow;
  key: string | undefined;
  id?: Id;
}

/**
 * Makes the rows for stored photos. Each create goes under its key, a row's under its photo's `draftName`, on the server
 * as on the phone. So a failed attempt undoes nothing: the next one goes on from there, also after a restart.
 */
export class PhotoRecorder {
  private historyId?: Id;
  private readonly sentRows = new Map<GalleryImage, SentRow>();

  /** `wasSent`: the server may know the keys, from an app that was closed. */
  constructor(
    private readonly kind: ImageKind,
    private readonly type: RecordImageType,
    private readonly entryKey: () => string,
    private wasSent: boolean,
  ) {}

  /** Gives the rows. */
  async recordOnServer({ owner, entry, photos }: Recording): Promise<ImageRow[]> {
    this.wasSent = true;
    const parentId = entry ? (this.historyId ??= await this.createEntry(entry)) : owner.id!;
    for (const photo of this.deletedSince(photos)) await this.removeRow(photo);
    const rows = await Promise.allSettled(photos.map((photo) => this.createRow(photo, owner.id!, parentId)));
    const failed = rows.find((row) => row.status === 'rejected');
    if (failed) return logged('Error: Could not create all image entries')(failed.reason);
    this.forget();
    return rows.flatMap((row) => (row.status === 'fulfilled' ? row.value : []));
  }

  /** Gives the local ids. */
  async recordOnDevice({ owner, entry, photos }: Recording): Promise<number[]> {
    const { store, records } = this.kind;
    const wasSent = Number(this.wasSent);
    // The sync learns the ids of deleted ones by their keys, and removes them.
    const deleted = this.deletedSince(photos);
    const rows = [...photos, ...deleted].map((photo) => ({
      ...records.localRow(photo.imageName, entry ? {} : owner),
      requestKey: this.sentRows.get(photo)?.key ?? photo.draftName,
      wasSent,
    }));
    const localIds = await store
      .saveImages(rows, this.type, entry && { entry, requestKey: this.entryKey(), wasSent })
      .catch(logged('Error: Could not create all offline image entries'));
    this.forget();
    for (const localId of localIds.splice(photos.length)) await store.deleteImage(localId, this.type);
    return localIds;
  }

  /** Removes what failed attempts have left on the server. Offline that is queued. */
  async discard(): Promise<void> {
    const { historyId } = this;
    await Promise.allSettled(this.deletedSince([]).map((photo) => this.removeRow(photo)));
    this.forget();
    if (historyId) await this.kind.history?.remove(historyId);
  }

  private async createEntry(entry: object): Promise<Id> {
    const created = this.kind.history!.liveOnly.create(entry, { key: this.entryKey() }).then(dataOrThrow);
    return (await created.catch(logged('Error: There was a problem saving history entry'))).id;
  }

  private async createRow(photo: GalleryImage, itemId: Id, parentId: Id): Promise<ImageRow> {
    const row = this.kind.records.serverRow(photo.imageName, parentId);
    if (!this.sentRows.has(photo)) this.sentRows.set(photo, { itemId, row, key: photo.draftName });
    return { ...row, id: await this.idOf(this.sentRows.get(photo)!) };
  }

  /** Sends the create again unless its reply has come: the key tells the id. */
  private async idOf(sent: SentRow): Promise<Id | undefined> {
    const { itemId, row, key } = sent;
    return (sent.id ??= dataOrThrow(await this.kind.images.createFor(itemId, row, { key }))?.id);
  }

  /** The photos with sent rows that the user has deleted from the gallery, after a failed attempt. */
  private deletedSince(photos: GalleryImage[]): GalleryImage[] {
    return [...this.sentRows.keys()].filter((photo) => !photos.includes(photo));
  }

  private async removeRow(photo: GalleryImage): Promise<void> {
    const id = await this.idOf(this.sentRows.get(photo)!);
    const result = id && (await this.kind.images.remove(id));
    // It is gone already when the reply to an earlier try was lost.
    if (result && result.outcome === 'failed' && result.failure.status !== 404) throw result.failure;
    this.sentRows.delete(photo);
  }

  private forget(): void {
    this.historyId = undefined;
    this.sentRows.clear();
  }
}
