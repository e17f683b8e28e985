/*
 * Gathers the areas of one checklist with their tasks and image rows. The area list has to come
 * first, as each area's id is the key of the two requests made for it; those then run for all
 * areas side by side. Once everything is in, the image rows go to `PhotoCopies`, which the caller
 * doesn't wait for.
 */
import { inject, Injectable } from '@angular/core';
import { PhotoCopies } from '@/domain/Images/photoCopies';
import type { ChecklistAreaImage, ChecklistTaskRow, ShownChecklistArea } from './checklist';
import { ChecklistOwners } from './checklistOwners';
import {
  ChecklistAreasToChecklistService,
  ChecklistImagesToChecklistAreaService,
  ChecklistTasksToChecklistAreasService,
} from './checklistPartServices';

export interface AreaParts {
  area: ShownChecklistArea;
  /** In their order. */
  tasks: ChecklistTaskRow[];
  /** Those that the server has. */
  images: ChecklistAreaImage[];
}

/** Reads a checklist's areas whole, so that they are in the cache when the signal goes. */
@Injectable({ providedIn: 'root' })
export class ChecklistAreaReader {
  private readonly areas = inject(ChecklistAreasToChecklistService);
  private readonly tasks = inject(ChecklistTasksToChecklistAreasService);
  private readonly images = inject(ChecklistImagesToChecklistAreaService);
  private readonly owners = inject(ChecklistOwners);
  private readonly photoCopies = inject(PhotoCopies);

  /** Areas without tasks are left out. */
  async read(checklistId: string): Promise<AreaParts[]> {
    const key = { checklistId, omitZeroTasks: true } as const;
    const areas = await this.areas.getChecklistAreasToChecklistByChecklistId(key);
    // Keeps the order of the area list, whichever reply comes first. One failed request fails the
    // whole read, and then no photos are fetched.
    const parts = await Promise.all(areas.map((area) => this.readParts(area)));
    void this.photoCopies.fetch(
      'Checklists',
      parts.map(({ area, images }) => ({ id: area.id, images })),
    );
    return parts;
  }

  /**
   * Takes the area row's own `id`, not its `areaId`, which names what the area was made from.
   */
  readTasks(areaId: string): Promise<ChecklistTaskRow[]> {
    return this.tasks.getChecklistTasksByCATCID({ catcId: areaId });
  }

  private async readParts(area: ShownChecklistArea): Promise<AreaParts> {
    // Noted before the images are asked for, since an image row names only its area and its
    // checklist is looked up by that.
    this.owners.noteArea(area);
    const [tasks, images] = await Promise.all([
      this.readTasks(area.id),
      this.images.getImagesForChecklistArea({ checklistAreaId: area.id }),
    ]);
    return { area, tasks, images };
  }
}
