import type { Type } from '@angular/core';
import type { SaveResult } from '@/common/Requests/saveResult';
import { WindowReportService } from '@/domain/Bids/Trades/windowReportService';
import { CustomerService } from '@/domain/Customers/customerService';

/** Any record that has notes. */
export interface NotesRecord {
  id: string;
  notes?: string | null;
  name?: string;
}

/** The table that the record belongs to. Its `save` keeps the cached lists in step. */
export interface NotesTable {
  save(id: string, record: NotesRecord, recordName?: string): Promise<SaveResult>;
}

// Services travel by name, since the history keeps only plain data of a screen that the user comes back to.
export const notesTables = { CustomerService, WindowReportService } satisfies Record<
  string,
  Type<NotesTable>
>;

/** What the notes editor is opened with. */
export interface NotesParams {
  obj: NotesRecord;
  service: keyof typeof notesTables;
}
