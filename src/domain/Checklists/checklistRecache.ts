/*
 * Makes reads for the sake of the answers that stay behind in the cache, and returns none of them.
 * `cacheQueries` takes what belongs to the whole account, while `read` takes one checklist with
 * its parts and refreshes the list of checklists as well. Only `cacheQueries` reads the
 * categories, so `read` doesn't replace it.
 */
import { inject, Injectable } from '@angular/core';
import { ChecklistAreaReader } from './checklistAreaReader';
import { ChecklistUserMainCategoryService } from './checklistCatalogue';
import { ChecklistService } from './checklistService';
import { ChecklistEmailTable } from './email/checklistEmailTables';

/** Reads what a checklist's screens need offline; the answers are kept by themselves. */
@Injectable({ providedIn: 'root' })
export class ChecklistRecache {
  private readonly checklists = inject(ChecklistService);
  private readonly areas = inject(ChecklistAreaReader);
  private readonly emails = inject(ChecklistEmailTable);
  private readonly categories = inject(ChecklistUserMainCategoryService);

  async cacheQueries(): Promise<void> {
    const asker = this.checklists.asker();
    await Promise.all([
      this.categories.getCategoriesByUserId({ userId: asker.userId }),
      this.checklists.getChecklistsByUser(asker),
    ]);
  }

  /** With its photos, and the list that it stands in. */
  async read(checklistId: string): Promise<void> {
    const { userAccessId } = this.checklists.asker();
    // None of these needs another's answer, so they start together. The first failure rejects the
    // whole, but requests already sent run on. Tasks are asked for twice on purpose: `getAllTasks`
    // has them by checklist and `areas.read` by area, which are separate requests with separate
    // answers.
    await Promise.all([
      this.checklists.getChecklistsByUser(this.checklists.asker()),
      this.checklists.getChecklistByUserId(this.checklists.keyOf(checklistId)),
      this.checklists.getAllTasks({ checklistId }),
      this.emails.getEmailsByChecklistId({ userAccessId, checklistId }),
      this.areas.read(checklistId),
    ]);
  }
}
