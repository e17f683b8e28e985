// What an account's checklists are made of.
import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';
import type { ChecklistCategory } from './checklist';

@Injectable({ providedIn: 'root' })
export class ChecklistUserMainCategoryService extends Resource<ChecklistCategory> {
  constructor() {
    // The names repeat the fields of `ChecklistCategory` one for one, so a change to either
    // belongs in both.
    super('Janitorial/ChecklistUserMainCategory', ['id', 'userId', 'mainId', 'categoryName', 'printOrder']);
  }

  /**
   * Keyed by `userId` alone, without the `userAccessId` that the checklist lists also send. It
   * isn't passed to `CachedLists.follow` as those are, so no rule for changed records is given
   * here.
   */
  readonly getCategoriesByUserId = this.read<{ userId: string }, ChecklistCategory[]>(
    'getCategoriesByUserId',
  );

  // No screen calls these.
  readonly getCategoryByUserIdAndCategoryName = this.read<object, unknown>(
    'getCategoryByUserIdAndCategoryName',
  );
  readonly createNewCategory = this.live<object>('createNewCategory');
}

/** The names that the account gives its areas. No screen uses it. */
@Injectable({ providedIn: 'root' })
export class ChecklistAreaService extends Resource<{ id: string; userId: string; areaName: string }> {
  constructor() {
    super('Janitorial/ChecklistArea', ['id', 'userId', 'areaName']);
  }

  /**
   * Bodies typed `object` leave their fields unchecked by the compiler, and an `unknown` reply has
   * to be narrowed before it can be used.
   */
  readonly getAreasByUserId = this.read<object, unknown>('getAreasByUserId');
  readonly getAreaByUserIdAndAreaName = this.read<object, unknown>('getAreaByUserIdAndAreaName');
}

/**
 * A definition stands apart from any checklist, so it has no `isDone` and no area; those are on
 * `ChecklistTaskRow`, the task as it stands in one area.
 */
interface TaskDefinition {
  id: string;
  userId: string;
  taskCode: string | null;
  taskDesc: string;
  categoryId: string | null;
  notes: string | null;
  moduleName: string | null;
  /**
   * May come as text, so sort it as a number: as text, '10' would stand before '9'.
   */
  printOrder: string | number | null;
}

/** The tasks that the account has defined. No screen uses it. */
@Injectable({ providedIn: 'root' })
export class ChecklistTaskService extends Resource<TaskDefinition> {
  constructor() {
    super('Janitorial/ChecklistTask', [
      'id',
      'userId',
      'taskCode',
      'taskDesc',
      'categoryId',
      'notes',
      'moduleName',
      'printOrder',
    ]);
  }

  readonly getTasksByUserId = this.read<object, unknown>('getTasksByUserId');
  readonly createNewTask = this.live<object>('createNewTask');
  readonly getStandardAndCustomTasksForUser = this.read<object, unknown>('getStandardAndCustomTasksForUser');
  readonly getTasksForJanitorialMaid = this.read<object, unknown>('getTasksForJanitorialMaid');
}
