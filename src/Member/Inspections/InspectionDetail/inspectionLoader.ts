import { inject, Injectable, InjectionToken } from '@angular/core';
import type { Transition } from '@uirouter/angular';
import type { ShownInspection } from '@/domain/Inspections/inspection';
import { InspectionTicketRequests } from '@/domain/Inspections/offline/inspectionTicketRequests';
import { TaskEntry } from '@/domain/Tasks/taskEntry';

/** The inspection as it was read before its screen was entered. */
export const LOADED_INSPECTION = new InjectionToken<ShownInspection>('inspectionData');

interface InspectionParams {
  inspectionId?: string | number | null;
  inspectionData?: ShownInspection | null;
}

/** Reads an inspection before its screen is entered, and not again when the user changes tabs. */
@Injectable({ providedIn: 'root' })
export class InspectionLoader {
  private readonly requests = inject(InspectionTicketRequests);
  private readonly entry = inject(TaskEntry);

  /** Entry hook of the inspection screen. */
  enter(change: Transition): Promise<boolean> {
    const { inspectionId, inspectionData } = change.params() as InspectionParams;
    const id = inspectionData?.id ?? inspectionId ?? '';
    const read = this.requests.loadInspection(id);
    // A record from the back history is as old as the first visit.
    const inspection = read.catch(() => inspectionData ?? null);
    return this.entry.enter(change, inspection, {
      state: 'member.inspections.detail',
      token: LOADED_INSPECTION,
      failedText: 'Error: Failed to load inspection',
    });
  }
}
