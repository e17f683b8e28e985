import { inject, Injectable } from '@angular/core';
import { AppEvents } from '@/common/Utils/appEvents';

/** Knows which checklist an area belongs to, and which area a task, since their saves name only the row. */
@Injectable({ providedIn: 'root' })
export class ChecklistOwners {
  private readonly checklists = new Map<string, string>();
  private readonly areas = new Map<string, string>();

  constructor() {
    inject(AppEvents).on('loggedOut', () => {
      this.checklists.clear();
      this.areas.clear();
    });
  }

  noteArea({ id, checklistId }: { id: string; checklistId: string }): void {
    this.checklists.set(id, checklistId);
  }

  noteTasks(areaId: string, tasks: readonly { id: string }[]): void {
    for (const { id } of tasks) this.areas.set(id, areaId);
  }

  ofArea(areaId: unknown): string | undefined {
    return this.checklists.get(String(areaId));
  }

  areaOfTask(taskId: unknown): string | undefined {
    return this.areas.get(String(taskId));
  }
}
