// The tables below a checklist: its areas, the tasks of these, and their photos.
import { inject, Injectable } from '@angular/core';
import { Resource, type Id } from '@/common/Requests/resource';
import type { LiveOptions } from '@/common/Requests/serverClient';
import { anyRecord } from '@/common/Requests/subject';
import { sameText } from '@/common/Utils/sameText';
import type { ImageRow } from '@/domain/Images/galleryImage';
import { CachedLists } from '@/offline/cachedLists';
import { recordsWithChange } from '@/offline/listRules';
import type { ChecklistArea, ChecklistAreaImage, ChecklistTaskRow, ShownChecklistArea } from './checklist';
import { ChecklistOwners } from './checklistOwners';
import { imagesWithChange } from './editedChecklist';

/**
 * A row here is one area within one checklist. Its `id` is what task and image rows refer to,
 * while `areaId`, `checklistAreaId` and the names beside them tell what it was made from and serve
 * to find the matching area in a copy.
 */
@Injectable({ providedIn: 'root' })
export class ChecklistAreasToChecklistService extends Resource<ChecklistArea> {
  constructor() {
    // The field initialisers below run only once `super` has returned, so they can already use
    // `this.read` and `this.address` from the base class.
    super('Janitorial/ChecklistAreasToChecklist', [
      'id',
      'checklistId',
      'areaId',
      'checklistAreaId',
      'customName',
      'printOrder',
      'originalName',
      'copyId',
      'notes',
      'customNameLang',
      'customNameEn',
      'originalNameLang',
      'originalNameEn',
      'notesLang',
      'notesEn',
    ]);
  }

  /** Without the areas that have no tasks, when `omitZeroTasks` is given. */
  readonly getChecklistAreasToChecklistByChecklistId = inject(CachedLists).follow(
    this.read<{ checklistId: string; omitZeroTasks?: true }, ShownChecklistArea[]>(
      'getChecklistAreasToChecklistByChecklistId',
    ),
    { tables: [this.address], apply: recordsWithChange },
  );
  /** The copy's area that was made from the same as the given one. */
  readonly getChecklistAreaToChecklistCopy = this.live<
    Pick<
      ChecklistArea,
      'checklistId' | 'areaId' | 'checklistAreaId' | 'customName' | 'printOrder' | 'originalName' | 'copyId'
    >,
    ChecklistArea[]
  >('getChecklistAreaToChecklistCopy');

  // No screen calls these.
  readonly view = this.read<object, unknown>('view');
  readonly getChecklistAreasToChecklistById = this.read<object, unknown>('getChecklistAreasToChecklistById');
  readonly copyFromAreasByChecklistId = this.live<object>('copyFromAreasByChecklistId');
  readonly getAllAreasByBuildingType = this.read<object, unknown>('getAllAreasByBuildingType');
  readonly deleteChecklistAreasToChecklist = this.write<object>('deleteChecklistAreasToChecklist', anyRecord);
}

@Injectable({ providedIn: 'root' })
export class ChecklistTasksToChecklistAreasService extends Resource<ChecklistTaskRow> {
  constructor() {
    // `ChecklistService.getAllTasks` follows this table too, by a path written out there. Change
    // the path here and that one has to change with it, or its list no longer hears of changed
    // tasks.
    super('Janitorial/ChecklistTasksToChecklistAreas', [
      'id',
      'checklistTaskId',
      'checklistAreasToChecklistId',
      'taskDesc',
      'printOrder',
      'isDone',
      'taskDescLang',
      'taskDescEn',
    ]);
  }

  /** `catcId` is the id of the checklist's area. */
  readonly getChecklistTasksByCATCID = inject(CachedLists).follow(
    this.read<{ catcId: string }, ChecklistTaskRow[]>('getChecklistTasksByCATCID'),
    { tables: [this.address], apply: recordsWithChange },
  );
  /** No screen calls it. */
  readonly copyTasksFromChecklistToChecklist = this.live<object>('copyTasksFromChecklistToChecklist');
}

/**
 * The same image rows are read in two ways, by area and by checklist. A row carries only its
 * area's id, so each list brings its own test of whether a changed image belongs to it.
 */
@Injectable({ providedIn: 'root' })
export class ChecklistImagesToChecklistAreaService extends Resource<ChecklistAreaImage> {
  /**
   * `ChecklistAreaReader` fills this as it reads areas, and logging out empties it.
   */
  private readonly owners = inject(ChecklistOwners);

  constructor() {
    super('Janitorial/ChecklistImagesToChecklistArea', ['id', 'checklistAreaId', 'name']);
  }

  readonly getImagesForChecklistArea = inject(CachedLists).follow(
    this.read<{ checklistAreaId: string }, ChecklistAreaImage[]>('getImagesForChecklistArea'),
    {
      tables: [this.address],
      // The third argument is the body that the list was asked with. In the list for area '7', an
      // image of area '7' passes the test and one of area '8' doesn't.
      apply: (images, change, { checklistAreaId }) =>
        imagesWithChange(images, change, (areaId) => sameText(areaId, checklistAreaId)),
    },
  );
  readonly getImagesForChecklist = inject(CachedLists).follow(
    this.read<{ checklistId: string }, ChecklistAreaImage[]>('getImagesForChecklist'),
    {
      tables: [this.address],
      // Goes from the image's area to its checklist: if area '7' was noted under checklist '3',
      // its images pass for the list of '3'. An area not noted yet gives undefined in place of a
      // checklist id, so the areas need to be read before this test can place their images.
      apply: (images, change, { checklistId }) =>
        imagesWithChange(images, change, (areaId) => sameText(this.owners.ofArea(areaId), checklistId)),
    },
  );
  /**
   * The body's field is `areaId` here, where `getImagesForChecklistArea` calls it
   * `checklistAreaId`.
   */
  readonly deleteByAreaId = this.live<{ areaId: string }>('deleteByAreaId');

  /** The reply names no record, so the new one is looked up among the area's photos. */
  createFor(areaId: Id, image: ImageRow, options?: LiveOptions) {
    // Made text once, so that the new row and the list it is looked up in name the area alike.
    const checklistAreaId = String(areaId);
    // Asks by `liveOnly`, as a list kept from before the save couldn't hold the new row.
    const list = (live?: LiveOptions) => this.getImagesForChecklistArea.liveOnly({ checklistAreaId }, live);
    // Of the given image only the name is passed on; its other fields stay behind, and the new row
    // is tied to the area by `checklistAreaId`.
    return this.liveOnly.addTo(list, { name: image.name, checklistAreaId }, options);
  }
}
