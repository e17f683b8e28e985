/*
 * Sends the checklist photos that wait on the phone to the server. `sync` lets the recovery of
 * photos finish, reads the waiting rows and passes them with `photo` to the shared upload, which
 * learns from it whose a photo is and how its record is created or removed. Filling the cache is
 * left to `ChecklistRecache`.
 */
import { inject, Injectable } from '@angular/core';
import { PhotoRecovery } from '@/domain/Images/capture/photoRecovery';
import { PhotoUpload, type PhotoKind } from '@/domain/Sync/photoUpload';
import { RowsInTurn } from '@/domain/Sync/rowsInTurn';
import type { SyncRun } from '@/offline/syncRun';
import { ChecklistImagesToChecklistAreaService } from '../checklistPartServices';
import { ChecklistRecache } from '../checklistRecache';
import { areaImageTable } from './checklistTables';

/** Uploads the photos of checklists that were taken offline. Ticks and notes are in the queue. */
@Injectable({ providedIn: 'root' })
export class ChecklistSyncService {
  private readonly rows = inject(RowsInTurn);
  private readonly photos = inject(PhotoUpload);
  private readonly recovery = inject(PhotoRecovery);
  private readonly images = inject(ChecklistImagesToChecklistAreaService);
  private readonly recache = inject(ChecklistRecache);

  readonly tables = [areaImageTable];

  private readonly photo: PhotoKind = {
    type: 'Checklists',
    table: areaImageTable,
    description: 'a photo of a checklist',
    // No read tells whether an area still exists. The server refuses the photo of one that is gone.
    ownerOf: async (row) => String(row['checklistAreaId']),
    // Of the row only the name is sent along with the area, as `localImageId` means nothing
    // outside this phone.
    create: (row, checklistAreaId, options) =>
      this.images.createFor(checklistAreaId, { name: String(row['name']) }, options),
    remove: (id, options) => this.images.liveOnly.remove(id, options),
    lines: {
      prepareFailed: 'Error: Failed to upload image',
      saveFailed: 'Error: Failed to save image to database',
      handOverFailed: 'Error: Failed to delete local image from local db',
    },
  };

  async sync(run: SyncRun): Promise<void> {
    // Awaited before the rows are read, so that any it adds go up in the same run.
    await this.recovery.recoverPutOff(run);
    const failedLine = 'Error: Failed to get local images for checklist';
    // The empty condition takes the waiting photos of all areas, not those of one.
    await this.photos.upload(run, await this.rows.read(run, areaImageTable, {}, failedLine), this.photo);
  }

  cacheQueries(): Promise<void> {
    return this.recache.cacheQueries();
  }
}
