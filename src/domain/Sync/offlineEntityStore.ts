import { inject } from '@angular/core';
import type { Id, ReadAction } from '@/common/Requests/resource';
import { sameText } from '@/common/Utils/sameText';
import type { SqlRow, SqlValue } from '@/device/localSql';
import { CachedLists } from '@/offline/cachedLists';
import { LocalRows, type LocalTable } from '@/offline/localRows';

/** The kinds of record whose pictures can be taken offline. */
export type OfflineItemType = 'Tickets' | 'Inspections' | 'Inspects' | 'Checklists';

type CachedRead = ReadAction<Record<string, Id>, { id: Id }[]>;

/** What tells one store from another. */
export interface EntityStoreTables {
  images: Partial<Record<OfflineItemType, LocalTable>>;
  history?: LocalTable;
  /** The reads that the screens show, and the name of the id they take. */
  cachedImages: { read: CachedRead; by: string };
  cachedHistory?: { read: CachedRead; by: string };
}

/** One picture taken offline; `name` is its file on the device. */
export interface LocalImage {
  name: string;
  [column: string]: SqlValue | undefined;
}

/**
 * What the offline stores of tickets, inspections and checklists have in common, so that the picture screens
 * can work with any of them.
 */
export abstract class OfflineEntityStore {
  protected readonly rows = inject(LocalRows);
  protected readonly lists = inject(CachedLists);

  protected constructor(private readonly tables: EntityStoreTables) {}

  /** Gives the new local id. */
  async saveImage(image: LocalImage, type: OfflineItemType): Promise<number> {
    return this.rows.insert(this.imageTable(type), image);
  }

  async getImagesByLocalHistoryId(localHistoryId: number, type: OfflineItemType): Promise<SqlRow[]> {
    return this.rows.find(this.imageTable(type), { localHistoryId });
  }

  async deleteImage(localImageId: number, type: OfflineItemType): Promise<void> {
    const table = this.imageTable(type);
    await this.rows.remove(table, { [table.id]: localImageId });
  }

  async deleteByImageName(names: string[], type: OfflineItemType): Promise<void> {
    const table = this.imageTable(type);
    await Promise.all(names.map((name) => this.rows.remove(table, { name })));
  }

  async saveHistory(entry: Record<string, SqlValue>): Promise<number> {
    return this.rows.insert(this.historyTable(), entry);
  }

  /** With its pictures, where the history table names them as its children. */
  async deleteHistory(localHistoryId: number): Promise<void> {
    const table = this.historyTable();
    await this.rows.remove(table, { [table.id]: localHistoryId });
  }

  /** Takes a picture that the server has out of the list that is shown offline. */
  deleteCachedImage(imageId: Id, itemId: Id): Promise<void> {
    return this.removeFrom(this.tables.cachedImages, imageId, itemId);
  }

  async deleteCachedHistory(historyId: Id, itemId: Id): Promise<void> {
    if (this.tables.cachedHistory) await this.removeFrom(this.tables.cachedHistory, historyId, itemId);
  }

  private removeFrom({ read, by }: { read: CachedRead; by: string }, id: Id, itemId: Id): Promise<void> {
    return this.lists.patch(read, { [by]: itemId }, (list) => list.filter((row) => !sameText(row.id, id)));
  }

  private imageTable(type: OfflineItemType): LocalTable {
    const table = this.tables.images[type];
    if (!table) throw new Error('Error: No type specified.');
    return table;
  }

  private historyTable(): LocalTable {
    if (!this.tables.history) throw new Error('This store keeps no history');
    return this.tables.history;
  }
}
