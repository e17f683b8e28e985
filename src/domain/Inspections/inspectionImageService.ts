import { inject, Injectable } from '@angular/core';
import { Resource, type Id } from '@/common/Requests/resource';
import type { LiveOptions } from '@/common/Requests/serverClient';
import type { ImageRow } from '@/domain/Images/galleryImage';
import { CachedLists } from '@/offline/cachedLists';
import { withRows } from '@/offline/listRules';

/** Ties a stored photo, by its name, to an entry of an inspection's time line. */
export interface InspectionImage {
  id: string;
  inspectionHistoryId: string;
  name: string;
}

@Injectable({ providedIn: 'root' })
export class InspectionImageService extends Resource<InspectionImage> {
  private readonly lists = inject(CachedLists);

  constructor() {
    super('Janitorial/InspectionImage', ['id', 'inspectionHistoryId', 'name']);
  }

  readonly getImagesForInspection = this.list<{ inspectionId: string }>('getImagesForInspection');
  /** Live-only: sent later, it would take the rows of a second attempt with it. */
  readonly deleteByHistoryId = this.live<{ historyId: string }>('deleteByHistoryId');
  /** No screen calls it. */
  readonly getImagesForHistoryEntry = this.read<object, unknown>('getImagesForInspectionHistory');

  /** The reply names no record, so the new one is looked up among the inspection's photos. */
  createFor(inspectionId: Id, image: ImageRow, options?: LiveOptions) {
    const list = (live?: LiveOptions) =>
      this.getImagesForInspection.liveOnly({ inspectionId: String(inspectionId) }, live);
    return this.liveOnly.addTo(list, image as Partial<InspectionImage>, options);
  }

  /** A create doesn't name the inspection, so its cached list can't follow by itself. Never fails. */
  addToCache(inspectionId: Id, created: ImageRow[]): Promise<void> {
    const rows = created
      .filter(({ id }) => id)
      .map(({ id, inspectionHistoryId, name }) => ({
        id: String(id),
        inspectionHistoryId: String(inspectionHistoryId),
        name,
      }));
    return this.lists
      .patch(this.getImagesForInspection, { inspectionId: String(inspectionId) }, withRows(rows))
      .catch(() => undefined);
  }
}
