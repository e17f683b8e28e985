import { inject, Injectable } from '@angular/core';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { historyConst, type HistoryEntry } from '@/wiring/storageKeys';

/** In characters. The rest of local storage stays free for what can't be lost. */
const mostKept = 1_000_000;

/** A copy of the history for a page that is loaded again. When it grows too large, the oldest entries go. */
@Injectable({ providedIn: 'root' })
export class StoredHistory {
  private readonly storage = inject(LocalStorageService);

  read(): HistoryEntry[] {
    const entries = this.storage.get(historyConst);
    return Array.isArray(entries) ? entries : [];
  }

  write(entries: readonly HistoryEntry[]): void {
    for (let limit = mostKept; limit > 1000; limit /= 4) {
      try {
        this.storage.set(historyConst, newestWithin(entries, limit));
        return;
      } catch {
        // The storage is full: try with less.
      }
    }
    this.storage.remove(historyConst);
  }
}

export function newestWithin(entries: readonly HistoryEntry[], limit: number): HistoryEntry[] {
  let first = entries.length;
  let size = 0;
  while (first > 0) {
    size += JSON.stringify(entries[first - 1]).length;
    if (size > limit) break;
    first--;
  }
  return entries.slice(first);
}
