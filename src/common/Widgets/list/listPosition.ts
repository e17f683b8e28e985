/*
 * Turns the state of a grouped list into a plain record that a screen can keep, and reads the
 * headers back out of such a record.
 */
import type { ListHeader } from '@/common/Lists/listHeader';
import type { SavedListState } from '@/wiring/storageKeys';

interface SavedHeader {
  name: string;
  limit: number;
}

/** The scroll position and loaded headers of a grouped list, as screens keep it in `SavedListState`. */
export interface ListPosition extends Pick<SavedListState, 'scrollTop' | 'headerCount'> {
  headers: readonly SavedHeader[];
}

export function listPosition<T>(headers: readonly ListHeader<T>[], scrollTop: number): ListPosition {
  // Headers that are waiting, loading or failed are left out, but `headerCount` still counts them:
  // five headers with two loaded give two entries and a count of 5.
  const loaded = headers.filter((header) => header.eventComplete());
  return {
    headers: loaded.map((header) => ({ name: header.name, limit: header.limit() })),
    scrollTop,
    headerCount: headers.length,
  };
}

/**
 * Gives an empty list for a missing record or one whose `headers` is no array; the entries
 * themselves aren't checked.
 */
export function savedHeaders(saved: Partial<SavedListState> | null | undefined): readonly SavedHeader[] {
  return Array.isArray(saved?.headers) ? (saved.headers as SavedHeader[]) : [];
}
