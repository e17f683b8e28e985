import { inject, Injectable } from '@angular/core';
import type { Id } from '@/common/Requests/resource';
import { BrowserService } from '@/common/Utils/browserService';
import { sameText } from '@/common/Utils/sameText';
import { ImageService } from '@/domain/Images/imageService';
import { OfflineEntityStore } from '@/domain/Sync/offlineEntityStore';
import { CachedLists } from '@/offline/cachedLists';
import { OfflineDatabaseService } from '@/offline/offlineDatabaseService';
import type { ChecklistAreaImage, ShownChecklist, ShownChecklistArea } from '../checklist';
import { ChecklistAreasToChecklistService } from '../checklistPartServices';
import { ChecklistService } from '../checklistService';
import { areaImageTable } from './checklistTables';

/** A photo that waits for the sync. */
export type WaitingAreaImage = Omit<ChecklistAreaImage, 'id'> & { localImageId: number };

/**
 * The photos of checklists on the phone, and the counts in the cached answers. Ticks, notes, photos and deletions get
 * into those answers by themselves, as the services' lists follow every save.
 */
@Injectable({ providedIn: 'root' })
export class ChecklistOfflineDBService extends OfflineEntityStore {
  private readonly checklists = inject(ChecklistService);
  private readonly areas = inject(ChecklistAreasToChecklistService);
  private readonly lists = inject(CachedLists);
  private readonly images = inject(ImageService);
  private readonly database = inject(OfflineDatabaseService);
  private readonly browser = inject(BrowserService);

  constructor() {
    super({ images: { Checklists: areaImageTable } });
  }

  /**
   * After ticks were saved or queued: counts them in the lists of areas and checklists. `tasks` are all of the area's.
   */
  async updateCachedTasks(
    tasks: readonly { isDone: boolean }[],
    areaId: string,
    checklistId: string,
  ): Promise<void> {
    const completedTasks = String(tasks.filter(({ isDone }) => isDone).length);
    const areas = await this.changeAreas(checklistId, (area) =>
      sameText(area.id, areaId) ? { ...area, completedTasks } : area,
    );
    if (!areas) return;
    const count = areas.reduce((sum, area) => sum + Number(area.completedTasks), 0);
    const recount = (rows: ShownChecklist[]) =>
      rows.map((row) => (sameText(row.id, checklistId) ? withCount(row, count) : row));
    await this.lists.patch(this.checklists.getChecklistsByUser, this.checklists.asker(), recount);
    await this.lists.patch(this.checklists.getChecklistByUserId, this.checklists.keyOf(checklistId), recount);
  }

  /** After a checklist was deleted: its photos that wait have nowhere to go. */
  async deleteCachedChecklist(checklistId: string): Promise<void> {
    const areas = await this.changeAreas(checklistId, (area) => area);
    for (const { id } of areas ?? []) await this.deleteImagesByChecklistArea(id);
  }

  /** With their files. What can't be removed is logged. */
  async deleteImagesByChecklistArea(areaId: Id): Promise<void> {
    const waiting = await this.getCachedImages(areaId);
    if (!waiting.length) return;
    await this.rows
      .remove(areaImageTable, { checklistAreaId: String(areaId) })
      .catch(() => this.database.logError('Error: Failed to delete checklist image from localDB'));
    for (const { name } of waiting) {
      await this.images
        .deleteImageFromDevice(name)
        .catch(() => this.database.logError('Error: Failed to delete checklist image from device'));
    }
  }

  /** An area's photos that wait for the sync, in the order taken. */
  async getCachedImages(areaId: Id): Promise<WaitingAreaImage[]> {
    const rows = await this.rows.find(areaImageTable, { checklistAreaId: String(areaId) });
    return rows.map((row) => ({
      localImageId: Number(row['localImageId']),
      checklistAreaId: String(row['checklistAreaId']),
      name: String(row['name']),
    }));
  }

  /** Gives the cached areas as they are now; nothing when they aren't cached. */
  private async changeAreas(
    checklistId: string,
    change: (area: ShownChecklistArea) => ShownChecklistArea,
  ): Promise<ShownChecklistArea[] | undefined> {
    if (!this.browser.isMobileApp()) return undefined;
    let changed: ShownChecklistArea[] | undefined;
    const key = { checklistId, omitZeroTasks: true } as const;
    await this.lists.patch(this.areas.getChecklistAreasToChecklistByChecklistId, key, (areas) => {
      return (changed = areas.map(change));
    });
    return changed;
  }
}

function withCount(row: ShownChecklist, count: number): ShownChecklist {
  const share = count / Number(row.numTasks) || 0;
  return { ...row, completedTasks: String(count), percentTasksCompleted: String(share) };
}
