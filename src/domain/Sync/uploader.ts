import { inject, InjectionToken } from '@angular/core';
import { SiteCopies } from '@/domain/Bids/Areas/siteCopies';
import { ChecklistSyncService } from '@/domain/Checklists/offline/checklistSyncService';
import { PlacePhotos } from '@/domain/Customers/placePhotos';
import { InspectionSyncService } from '@/domain/Inspections/offline/inspectionSyncService';
import { TicketSyncService } from '@/domain/Tickets/offline/ticketSyncService';
import type { LocalTable } from '@/offline/localRows';
import type { SyncRun } from '@/offline/syncRun';

/** What a kind of record that is made offline adds to every sync. */
export interface Uploader {
  /** A row in one of these starts a sync when the app is opened. */
  readonly tables: readonly LocalTable[];
  /** Sends what was made offline, in its own order, through RowUpload. The quiet retry calls it too. */
  sync(run: SyncRun): Promise<void>;
  /** Reads again what its screens need offline; the answers are kept by themselves. */
  cacheQueries(): Promise<void>;
}

/** Each is injected into this list and not provided in `main.ts`, so that it comes with the sync's code. */
export const UPLOADERS = new InjectionToken<Uploader[]>('UPLOADERS', {
  factory: () => [
    inject(TicketSyncService),
    inject(InspectionSyncService),
    inject(ChecklistSyncService),
    inject(PlacePhotos),
    inject(SiteCopies),
  ],
});
