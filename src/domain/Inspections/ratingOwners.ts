import { inject, Injectable } from '@angular/core';
import { AppEvents } from '@/common/Utils/appEvents';
import type { ShownInspect } from './rating';

/** Knows which inspection an inspect or a rated item belongs to, which their writes don't all say. */
@Injectable({ providedIn: 'root' })
export class RatingOwners {
  private readonly inspects = new Map<string, string>();
  private readonly items = new Map<string, string>();

  constructor() {
    inject(AppEvents).on('loggedOut', () => {
      this.inspects.clear();
      this.items.clear();
    });
  }

  noteInspect({
    id,
    inspectionId,
    inspectItems,
  }: Pick<ShownInspect, 'id' | 'inspectionId' | 'inspectItems'>) {
    if (id) this.inspects.set(id, inspectionId);
    for (const item of inspectItems) if (item.id) this.noteItem(item.id, inspectionId);
  }

  noteItem(id: string, inspectionId: string): void {
    this.items.set(id, inspectionId);
  }

  /** The arguments of its inspection's lists. There are none for one that isn't known. */
  ofInspect(id: unknown): { inspectionId: string } {
    return { inspectionId: this.inspects.get(String(id)) ?? '' };
  }

  ofItem(id: unknown): { inspectionId: string } {
    return { inspectionId: this.items.get(String(id)) ?? '' };
  }
}
