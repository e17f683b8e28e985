import { inject, Injectable } from '@angular/core';
import { AppEvents } from '@/common/Utils/appEvents';
import type { ShownInspect } from './rating';

/** Knows which inspection an inspect or a rated item belongs to, which their writes don't all say. */
@Injectable({ providedIn: 'root' })
export class RatingOwners {
  private readonly ofInspect = new Map<string, string>();
  private readonly ofItem = new Map<string, string>();

  constructor() {
    inject(AppEvents).on('loggedOut', () => {
      this.ofInspect.clear();
      this.ofItem.clear();
    });
  }

  noteInspect({
    id,
    inspectionId,
    inspectItems,
  }: Pick<ShownInspect, 'id' | 'inspectionId' | 'inspectItems'>) {
    if (id) this.ofInspect.set(id, inspectionId);
    for (const item of inspectItems) if (item.id) this.noteItem(item.id, inspectionId);
  }

  noteItem(id: string, inspectionId: string): void {
    this.ofItem.set(id, inspectionId);
  }

  /** The arguments of the lists of one inspection, found by any id that a write has. */
  listOf(ids: { inspectionId?: unknown; inspectId?: unknown; ratedItemId?: unknown }) {
    const inspectionId =
      (ids.inspectionId as string | undefined) ??
      this.ofInspect.get(String(ids.inspectId as string)) ??
      this.ofItem.get(String(ids.ratedItemId as string));
    return inspectionId ? { inspectionId: String(inspectionId) } : undefined;
  }
}
