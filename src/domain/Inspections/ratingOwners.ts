import { inject, Injectable } from '@angular/core';
import type { Id } from '@/common/Requests/resource';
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

  note({ id, inspectionId, inspectItems }: ShownInspect): void {
    if (id) this.ofInspect.set(id, inspectionId);
    for (const item of inspectItems) if (item.id) this.ofItem.set(item.id, inspectionId);
  }

  /** `concerns` of the lists of one inspection: without its id, the write is noted for every list. */
  concerns(rated: { inspectionId?: unknown; inspectId?: unknown; itemId?: unknown }) {
    const inspectionId =
      rated.inspectionId ??
      this.ofInspect.get(String(rated.inspectId as Id)) ??
      this.ofItem.get(String(rated.itemId as Id));
    return inspectionId ? { inspectionId: String(inspectionId as Id) } : 'all';
  }
}
