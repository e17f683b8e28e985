/*
 * Finds the inspection behind a waiting row with live requests and remembers the answers in one
 * map. The lookups differ in the column they read and the service they ask, and share `once` for
 * the remembering. On the way, `RatingOwners` learns whose inspects and items these are, and
 * `InspectionRecache` which inspections were met. `forget` has to come first in a sync, or answers
 * of the previous one are used again.
 */
import { inject, Injectable } from '@angular/core';
import type { LiveOptions } from '@/common/Requests/serverClient';
import type { LocalRow } from '@/offline/localRows';
import { InspectionHistoryService } from '../inspectionHistoryService';
import { InspectionService } from '../inspectionService';
import { RatingOwners } from '../ratingOwners';
import { InspectionInspectService, InspectionInspectToItemService } from '../ratingServices';
import { InspectionRecache } from './inspectionRecache';

/**
 * Asks the server whether what a row hangs on still exists, once in each sync: an hour's work has hundreds of rows of
 * one inspection. Each gives the id of that inspection, or null when the server answers with no record.
 */
@Injectable({ providedIn: 'root' })
export class InspectionParents {
  private readonly inspections = inject(InspectionService);
  private readonly entries = inject(InspectionHistoryService);
  private readonly inspects = inject(InspectionInspectService);
  private readonly items = inject(InspectionInspectToItemService);
  private readonly owners = inject(RatingOwners);
  private readonly recache = inject(InspectionRecache);
  /**
   * The keys name the kind of record too, so that inspect 12 and item 12 don't share an answer. A
   * null is an answer as well.
   */
  private readonly found = new Map<string, string | null>();

  /** At the start of a sync. */
  forget(): void {
    this.found.clear();
  }

  inspectionOf(row: LocalRow, options: LiveOptions): Promise<string | null> {
    const inspectionId = String(row['inspectionId']);
    return this.once(`inspection ${inspectionId}`, async () =>
      (await this.inspections.getInspectionForSync.liveOnly({ inspectionId }, options)) ? inspectionId : null,
    );
  }

  entryOf(row: LocalRow, options: LiveOptions): Promise<string | null> {
    const historyId = String(row['historyId']);
    return this.once(`entry ${historyId}`, async () => {
      const entry = await this.entries.getHistoryEntryForSync.liveOnly({ historyId }, options);
      return entry && String(entry.inspectionId);
    });
  }

  inspectOf(row: LocalRow, options: LiveOptions): Promise<string | null> {
    const inspectId = String(row['inspectId']);
    return this.once(`inspect ${inspectId}`, async () => {
      const inspect = await this.inspects.getInspectForSync.liveOnly({ inspectId }, options);
      if (!inspect) return null;
      const inspectionId = String(inspect.inspectionId);
      // The list of items is empty because they aren't read here; `itemOf` notes an item when a
      // row asks for it.
      this.owners.noteInspect({ id: inspectId, inspectionId, inspectItems: [] });
      return inspectionId;
    });
  }

  itemOf(row: LocalRow, options: LiveOptions): Promise<string | null> {
    const inspectToItemId = String(row['inspectToItemId']);
    return this.once(`item ${inspectToItemId}`, async () => {
      const item = await this.items.getInspectToItemForSync.liveOnly({ inspectToItemId }, options);
      if (!item) return null;
      this.owners.noteItem(inspectToItemId, String(item.inspectionId));
      return String(item.inspectionId);
    });
  }

  private async once(record: string, read: () => Promise<string | null>): Promise<string | null> {
    let inspectionId = this.found.get(record);
    // With three rows of inspection 7, one after the other, the first asks and the others find '7'
    // in the map. A null is kept the same way, while a read that throws stores nothing, so the
    // next row asks again.
    if (inspectionId === undefined) this.found.set(record, (inspectionId = await read()));
    // This runs for remembered answers too, not just after a read.
    if (inspectionId) this.recache.storeUpdatedInspection(inspectionId);
    return inspectionId;
  }
}
