import { inject, Injectable } from '@angular/core';
import { ImageService } from '@/domain/Images/imageService';
import type { ShownChecklistArea } from './checklist';
import { ChecklistOwners } from './checklistOwners';
import {
  ChecklistAreasToChecklistService,
  ChecklistImagesToChecklistAreaService,
  ChecklistTasksToChecklistAreasService,
} from './checklistPartServices';
import { ChecklistService } from './checklistService';
import { ChecklistEmailService } from './email/checklistEmailService';
import { ChecklistUserMainCategoryService } from './checklistCatalogue';

/** Reads what a checklist's screens need offline; the answers are kept by themselves. */
@Injectable({ providedIn: 'root' })
export class ChecklistRecache {
  private readonly checklists = inject(ChecklistService);
  private readonly areas = inject(ChecklistAreasToChecklistService);
  private readonly tasks = inject(ChecklistTasksToChecklistAreasService);
  private readonly images = inject(ChecklistImagesToChecklistAreaService);
  private readonly emails = inject(ChecklistEmailService);
  private readonly categories = inject(ChecklistUserMainCategoryService);
  private readonly pictures = inject(ImageService);
  private readonly owners = inject(ChecklistOwners);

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
    await Promise.all([
      this.checklists.getChecklistsByUser(this.checklists.asker()),
      this.checklists.getChecklistByUserId(this.checklists.keyOf(checklistId)),
      this.checklists.getAllTasks({ checklistId }),
      this.emails.getEmailsByChecklistId({ userAccessId, checklistId }),
      this.areas
        .getChecklistAreasToChecklistByChecklistId({ checklistId, omitZeroTasks: true })
        .then((areas) => Promise.all(areas.map((area) => this.readArea(area)))),
    ]);
  }

  private async readArea(area: ShownChecklistArea): Promise<void> {
    this.owners.noteArea(area);
    const [tasks, images] = await Promise.all([
      this.tasks.getChecklistTasksByCATCID({ catcId: area.id }),
      this.images.getImagesForChecklistArea({ checklistAreaId: area.id }),
    ]);
    this.owners.noteTasks(area.id, tasks);
    await this.pictures.getImageData(area.id, images, 'Checklists');
  }
}
