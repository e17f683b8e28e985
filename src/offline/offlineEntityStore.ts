import { inject } from '@angular/core';
import type { ReadAction } from '@/common/Requests/resource';
import { sameText } from '@/common/Utils/sameText';
import type { SqlRow, SqlValue } from '@/device/localSql';
import { CachedLists } from './cachedLists';
import { OfflineDatabaseService } from './offlineDatabaseService';

/** The kinds of record whose pictures can be taken offline. */
export type OfflineItemType = 'Tickets' | 'Inspections' | 'Inspects' | 'Checklists';

type Id = string | number;
type CachedRead = ReadAction<Record<string, Id>, { id: Id }[]>;

interface LocalTable {
  name: string;
  /** Column of its own local id. */
  id: string;
  /** Columns that an entry may fill; the others are the table's own matter. */
  columns: readonly string[];
}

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
  protected readonly database = inject(OfflineDatabaseService);
  protected readonly lists = inject(CachedLists);

  protected constructor(private readonly tables: EntityStoreTables) {}

  /** Gives the new local id. */
  saveImage(image: LocalImage, type: OfflineItemType): Promise<number> {
    return this.insert(this.imageTable(type), image);
  }

  async getImagesByLocalHistoryId(localHistoryId: number, type: OfflineItemType): Promise<SqlRow[]> {
    return (await this.database.getBy(this.imageTable(type).name, { localHistoryId })).rows;
  }

  async deleteImage(localImageId: number, type: OfflineItemType): Promise<void> {
    const table = this.imageTable(type);
    await this.database.deleteBy(table.name, { [table.id]: localImageId });
  }

  async deleteByImageName(names: string[], type: OfflineItemType): Promise<void> {
    const table = this.imageTable(type);
    await Promise.all(names.map((name) => this.database.deleteBy(table.name, { name })));
  }

  saveHistory(entry: Record<string, SqlValue>): Promise<number> {
    return this.insert(this.historyTable(), entry);
  }

  async deleteHistory(localHistoryId: number): Promise<void> {
    const table = this.historyTable();
    await this.database.deleteBy(table.name, { [table.id]: localHistoryId });
  }

  /** Takes a picture that the server has out of the list that is shown offline. */
  deleteCachedImage(imageId: Id, itemId: Id): Promise<void> {
    return this.removeFrom(this.tables.cachedImages, imageId, itemId);
  }

  async deleteCachedHistory(historyId: Id, itemId: Id): Promise<void> {
    if (this.tables.cachedHistory) await this.removeFrom(this.tables.cachedHistory, historyId, itemId);
  }

  protected async insert(table: LocalTable, entry: Record<string, SqlValue | undefined>): Promise<number> {
    const marks = table.columns.map(() => '?').join(', ');
    const { insertId } = await this.database.execute(
      `INSERT INTO ${table.name} (${table.columns.join(', ')}) VALUES (${marks})`,
      table.columns.map((column) => entry[column] ?? null),
    );
    return insertId;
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
