import { newRequestKey } from '@/common/Requests/requestKey';
import type { Id } from '@/common/Requests/resource';
import { dataOrThrow } from '@/common/Requests/saveResult';
import type { RecordImageType } from '../galleryImage';
import type { ImageKind } from '../imageKinds';
import { logged } from '../logged';

/** The photos of one save, by name, and the history entry for them where their kind of record has one. */
export interface Recording {
  ownerId: Id | null;
  entry: object | undefined;
  names: string[];
}

/** Makes the rows for stored photos, all or none. It remembers what a failed attempt has left for the next. */
export class PhotoRecorder {
  private historyId?: Id;
  /** By name, the rows of a failed attempt that the server may still have; without an id after a failed create. */
  private readonly strayRows = new Map<string, Id | undefined>();
  /** A create whose reply was lost is repeated under its key, so that the server makes nothing twice. */
  private readonly rowKeys = new Map<string, string>();
  private readonly entryKey = newRequestKey();

  constructor(
    private readonly kind: ImageKind,
    private readonly type: RecordImageType,
  ) {}

  async recordOnServer({ ownerId, entry, names }: Recording): Promise<void> {
    const { images, records } = this.kind;
    await this.removeStrayRows();
    const parentId = entry ? (this.historyId ??= await this.createEntry(entry)) : ownerId!;
    const results = await Promise.all(
      names.map((name) =>
        images.liveOnly.create(records.serverRow(name, parentId), { key: this.keyOf(name) }),
      ),
    );
    const failed = results.find((result) => result.outcome === 'failed');
    if (!failed) {
      // The entry belongs to its photos now, and is no longer one to clean up.
      this.historyId = undefined;
      return;
    }
    results.forEach((result, at) =>
      this.strayRows.set(names[at], result.outcome === 'saved' ? result.data.id : undefined),
    );
    await this.removeStrayRows().catch(() => undefined);
    logged('Error: Could not create all image entries')(failed.failure);
  }

  async recordOnDevice({ ownerId, entry, names }: Recording): Promise<void> {
    const { store, records } = this.kind;
    const localHistoryId =
      entry &&
      (await store
        .saveHistory(entry)
        .catch(logged('Error: There was a problem saving to offline history table')));
    const rows = await Promise.allSettled(
      names.map((name) => store.saveImage(records.localRow(name, localHistoryId ?? ownerId!), this.type)),
    );
    const failed = rows.find((row) => row.status === 'rejected');
    if (!failed) return this.discard();
    // By id, since a photo of another record may have the same name.
    for (const row of rows) if (row.status === 'fulfilled') await store.deleteImage(row.value, this.type);
    if (localHistoryId) await store.deleteHistory(localHistoryId);
    logged('Error: Could not create all offline image entries')(failed.reason);
  }

  /** Removes what failed attempts have left on the server. Offline that is queued. */
  async discard(): Promise<void> {
    const { historyId } = this;
    await this.removeStrayRows().catch(() => undefined);
    this.historyId = undefined;
    if (historyId) await this.kind.history?.remove(historyId);
  }

  private async createEntry(entry: object): Promise<Id> {
    const created = this.kind.history!.liveOnly.create(entry, { key: this.entryKey }).then(dataOrThrow);
    return (await created.catch(logged('Error: There was a problem saving history entry'))).id;
  }

  private async removeStrayRows(): Promise<void> {
    const { images } = this.kind;
    if (this.strayRows.size && this.historyId && images.deleteByHistoryId) {
      dataOrThrow(await images.deleteByHistoryId({ historyId: String(this.historyId) }));
      this.strayRows.clear();
      this.rowKeys.clear();
    }
    for (const [name, id] of this.strayRows) {
      if (!id) continue;
      const result = await images.remove(id);
      if (result.outcome === 'failed') throw result.failure;
      this.strayRows.delete(name);
      this.rowKeys.delete(name);
    }
  }

  private keyOf(name: string): string {
    if (!this.rowKeys.has(name)) this.rowKeys.set(name, newRequestKey());
    return this.rowKeys.get(name)!;
  }
}
