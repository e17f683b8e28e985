import type { SaveResult } from '@/common/Requests/saveResult';

/** Any record that has notes. */
export interface NotesRecord {
  id: string;
  notes?: string | null;
}

/** What the notes editor is opened with. */
export interface NotesParams {
  obj: NotesRecord;
  /** The table that the record belongs to. */
  service: { save(id: string, record: NotesRecord): Promise<SaveResult> };
  /** Keeps cached lists in step with notes that wait for a connection. */
  offlineService?: { updateCache(record: NotesRecord): Promise<unknown> } | null;
}
