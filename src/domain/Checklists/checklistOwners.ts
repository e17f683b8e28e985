import { inject, Injectable } from '@angular/core';
import { AppEvents } from '@/common/Utils/appEvents';

/** Knows which checklist an area belongs to, which its photos don't say. */
@Injectable({ providedIn: 'root' })
export class ChecklistOwners {
  private readonly checklists = new Map<string, string>();

  constructor() {
    inject(AppEvents).on('loggedOut', () => this.checklists.clear());
  }

  noteArea({ id, checklistId }: { id: string; checklistId: string }): void {
    this.checklists.set(id, checklistId);
  }

  ofArea(areaId: unknown): string | undefined {
    return this.checklists.get(String(areaId));
  }
}
