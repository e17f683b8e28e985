import type { Type } from '@angular/core';
import type { SaveResult } from '@/common/Requests/saveResult';
import { CustomerOfflineDBService } from '@/domain/Customers/customerOfflineDBService';
import { CustomerService } from '@/domain/Customers/customerService';

/** Any record that has notes. */
export interface NotesRecord {
  id: string;
  notes?: string | null;
}

/** The table that the record belongs to. */
export interface NotesTable {
  save(id: string, record: NotesRecord): Promise<SaveResult>;
}

/** Keeps cached lists in step with notes that wait for a connection. */
export interface NotesCache {
  updateCache(record: NotesRecord): Promise<unknown>;
}

// Services travel by name, since the history keeps only plain data of a screen that the user comes back to.
export const notesTables = { CustomerService } satisfies Record<string, Type<NotesTable>>;
export const notesCaches = { CustomerOfflineDBService } satisfies Record<string, Type<NotesCache>>;

/** What the notes editor is opened with. */
export interface NotesParams {
  obj: NotesRecord;
  service: keyof typeof notesTables;
  offlineService?: keyof typeof notesCaches | null;
}
