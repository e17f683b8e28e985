import { inject, Injectable } from '@angular/core';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { listScrollLocationConst, savedFiltersConst, type SavedListState } from '@/wiring/storageKeys';

type ListType = NonNullable<SavedListState['listType']>;

/**
 * The filters and the position of a list while one of its records is open. Tickets, inspections and checklists
 * share the keys: whichever list starts next takes them away.
 */
@Injectable({ providedIn: 'root' })
export class SavedList {
  private readonly storage = inject(LocalStorageService);

  save(state: SavedListState & { listType: ListType }): void {
    this.storage.set(savedFiltersConst, state);
  }

  saveTopIndex(index: number): void {
    this.storage.set(listScrollLocationConst, index);
  }

  /** Nothing when a list of another kind saved it. */
  take<Filters>(listType: ListType): (SavedListState & { filters: Filters }) | undefined {
    const saved = this.storage.takeOnce(savedFiltersConst);
    return saved?.listType === listType ? { ...saved, filters: saved.filters as Filters } : undefined;
  }

  takeTopIndex(): number | null {
    return this.storage.takeOnce(listScrollLocationConst);
  }

  forget(): void {
    this.storage.remove(savedFiltersConst);
    this.storage.remove(listScrollLocationConst);
  }
}
