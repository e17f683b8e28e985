import { inject, Injectable } from '@angular/core';
import { RequestFailure } from '@/common/Requests/requestFailure';
import type { Id } from '@/common/Requests/resource';
import { dataOrThrow, type LiveResult } from '@/common/Requests/saveResult';
import type { LiveOptions } from '@/common/Requests/serverClient';
import { limitConcurrency } from '@/common/Utils/limitConcurrency';
import { ImageFiles } from '@/domain/Images/deviceTextStore';
import type { ImageRow, RecordImageType } from '@/domain/Images/galleryImage';
import { ImageService, uploadsAtOnce } from '@/domain/Images/imageService';
import type { LocalRow, LocalTable } from '@/offline/localRows';
import { OfflineDatabaseService } from '@/offline/offlineDatabaseService';
import { Rests } from '@/offline/rests';
import { restKeyOf, RowUpload, type UploadLines } from '@/offline/rowUpload';
import type { SyncRun } from '@/offline/syncRun';

/** What tells the photos of one kind of record from those of another. All calls are live-only. */
export interface PhotoKind {
  type: RecordImageType;
  table: LocalTable;
  /** A photo in words that its author recognises. */
  description: string;
  /** The record that the picture is stored under. Nothing when the server answers with no parent of the photo. */
  ownerOf(row: LocalRow, options: LiveOptions): Promise<Id | null | undefined>;
  /** Makes the server's row that names the picture, and gives it if it can be found. */
  create(row: LocalRow, ownerId: Id, options: LiveOptions): Promise<LiveResult<{ id: Id } | undefined>>;
  remove(id: string, options: LiveOptions): Promise<LiveResult>;
  lines: UploadLines;
  /** Those that differ for a deletion mark. */
  deletionLines?(row: LocalRow): Partial<UploadLines>;
}

/** Sends photos taken offline: the picture, then the row that names it. The file becomes the device's copy. */
@Injectable({ providedIn: 'root' })
export class PhotoUpload {
  private readonly rowUpload = inject(RowUpload);
  private readonly images = inject(ImageService);
  private readonly files = inject(ImageFiles);
  private readonly database = inject(OfflineDatabaseService);
  private readonly rests = inject(Rests);
  /** Around a photo's whole chain, so that those in line see when the run has ended. */
  private readonly inUploadSlot = limitConcurrency(uploadsAtOnce);
  private readonly oneAtATime = limitConcurrency(1);

  /** Waits for all even when one fails: the next sync would meet the others still at work. */
  async upload(run: SyncRun, rows: LocalRow[], kind: PhotoKind): Promise<void> {
    const inTurn = run.kind === 'quiet' ? this.oneAtATime : this.inUploadSlot;
    const uploads = rows.map((row) => inTurn(() => this.uploadOne(run, row, kind)));
    if ((await Promise.allSettled(uploads)).every(({ status }) => status === 'fulfilled')) return;
    this.database.logError(kind.lines.saveFailed);
    run.needsRetry = true;
  }

  /** Fetches the photos that the device lacks. Each is let go before the next is read. */
  async keepOnDevice(ownerId: Id, rows: ImageRow[], type: RecordImageType): Promise<void> {
    for (const row of rows) await this.oneAtATime(() => this.images.getImageData(ownerId, [row], type));
  }

  private async uploadOne(run: SyncRun, row: LocalRow, kind: PhotoKind): Promise<void> {
    // Pictures are too large to be sent in vain again and again, as by each full sync while the signal comes and goes.
    const failures = run.failures.get(kind.table.name) ?? 0;
    if (failures >= uploadsAtOnce && this.rests.has(restKeyOf(row))) return void (run.needsRetry = true);
    let typeId: Id = '';
    const upload = await this.rowUpload.upload(run, row, {
      table: kind.table,
      lines: { ...kind.lines, ...(row.toDelete ? kind.deletionLines?.(row) : {}) },
      describe: () => `${row.toDelete ? 'Deleting' : 'Adding'} ${kind.description}`,
      parentExists: async (_, options) => !!(typeId = (await kind.ownerOf(row, options)) ?? ''),
      prepare: async (_, options) =>
        dataOrThrow(await this.images.uploadImage(kind.type, { name: String(row['name']), typeId }, options)),
      create: async (_, options) => {
        const made = await kind.create(row, typeId, options);
        const isLost = row.toDelete && made.outcome === 'saved' && !made.data;
        return isLost ? { outcome: 'failed', failure: notFound() } : made;
      },
      remove: (id, options) => kind.remove(id, options),
    });
    if (upload.outcome === 'sent') await this.files.release(String(row['name']));
  }
}

const notFound = () => new RequestFailure('notAnAnswer', 200, 'The photo to delete was not found');
