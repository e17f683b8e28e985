import { inject } from '@angular/core';
import type { Id } from '@/common/Requests/resource';
import type { SqlValue } from '@/device/localSql';
import type { RecordImageType } from '@/domain/Images/galleryImage';
import type { WaitingHistory } from '@/domain/Tasks/timeLine/timeLine';
import { LocalRows, type LocalRow, type LocalTable } from '@/offline/localRows';

/** What tells one store from another. */
export interface EntityStoreTables {
  images: Partial<Record<RecordImageType, LocalTable>>;
  history?: LocalTable;
}

/** One picture taken offline; `name` is its file on the device. */
export interface LocalImage {
  name: string;
  [column: string]: SqlValue | undefined;
}

/**
 * What the offline stores of tickets, inspections and checklists have in common, so that the picture screens
 * can work with any of them. A local id stays good after the upload of its row.
 */
export abstract class OfflineEntityStore<Entry extends object = object> {
  protected readonly rows = inject(LocalRows);

  protected constructor(private readonly tables: EntityStoreTables) {}

  /** Gives the new local id. */
  async saveImage(image: LocalImage, type: RecordImageType): Promise<number> {
    return this.rows.insert(this.imageTable(type), image);
  }

  /**
   * The photos of one visit to a gallery, under the history entry that they bring where their kind has one. All are
   * stored or none. Gives their local ids.
   */
  async saveImages(
    images: LocalImage[],
    type: RecordImageType,
    parent?: { entry: object; requestKey: string; wasSent: number },
  ): Promise<number[]> {
    const table = this.imageTable(type);
    if (!parent) return this.rows.insertAll(table, images);
    const { entry, ...key } = parent;
    const row = { ...this.historyColumns(entry as Entry), ...key };
    return (await this.rows.insertWithChildren(this.historyTable(), row, images)).childIds;
  }

  async getImagesByLocalHistoryId(localHistoryId: number, type: RecordImageType): Promise<LocalRow[]> {
    return this.rows.find(this.imageTable(type), { localHistoryId });
  }

  /** Its file is left to the caller. */
  async deleteImage(localImageId: number, type: RecordImageType): Promise<void> {
    await this.deleteRow(this.imageTable(type), localImageId);
  }

  async deleteByImageName(names: string[], type: RecordImageType): Promise<void> {
    const table = this.imageTable(type);
    await Promise.all(names.map((name) => this.rows.remove(table, { name })));
  }

  /** Gives the new local id. For `key`, see `LocalRows.insert`. */
  async saveHistory(entry: Entry, key?: { requestKey?: string }): Promise<number> {
    return this.rows.insert(this.historyTable(), { ...this.historyColumns(entry), ...key });
  }

  /** With the rows of its pictures; their files are left to the caller. */
  async deleteHistory(localHistoryId: number): Promise<void> {
    await this.deleteRow(this.historyTable(), localHistoryId);
  }

  /** The part of a record's time line that waits. */
  protected async waitingHistory<Shown extends object>(
    type: 'Tickets' | 'Inspections',
    where: Record<string, SqlValue>,
    toEntry: (row: LocalRow) => Shown,
  ): Promise<WaitingHistory<Shown>> {
    const [history, images] = [this.historyTable(), this.imageTable(type)];
    const [rows, imageRows, deletedEntries, deletedImages] = await Promise.all([
      this.rows.find(history, where),
      this.rows.find(images),
      this.markedIds(history),
      this.markedIds(images),
    ]);
    return {
      entries: rows.map((row) => ({ ...toEntry(row), localHistoryId: Number(row['id']) })),
      sent: new Set(rows.filter(({ wasSent }) => wasSent).map((row) => Number(row['id']))),
      images: imageRows.map((row) => ({
        name: String(row['name']),
        localImageId: Number(row['localImageId']),
        localHistoryId: Number(row['localHistoryId']),
        [type === 'Tickets' ? 'ticketHistoryId' : 'inspectionHistoryId']: row['historyId'],
      })),
      deletedEntries,
      deletedImages,
    };
  }

  /** For a store whose columns aren't the entry's own fields. */
  protected historyColumns(entry: Entry): Record<string, SqlValue | undefined> {
    return entry as Record<string, SqlValue>;
  }

  /** The sync deletes that record of the server. */
  protected async markDeleted(table: LocalTable, serverId: Id): Promise<void> {
    await this.rows.insert(table, { serverId: String(serverId), toDelete: 1 });
  }

  /** The server ids that wait to be deleted, and are no longer shown. */
  protected async markedIds(table: LocalTable): Promise<Set<string | null | undefined>> {
    const marks = await this.rows.findWaiting(table, { toDelete: 1 });
    return new Set(marks.flatMap(({ serverId }) => serverId ?? []));
  }

  private async deleteRow(table: LocalTable, localId: number): Promise<void> {
    if ((await this.rows.remove(table, { [table.id]: localId })).length) return;
    const serverId = await this.rows.serverIdOf(table, localId);
    if (serverId) await this.markDeleted(table, serverId);
  }

  private imageTable(type: RecordImageType): LocalTable {
    const table = this.tables.images[type];
    if (!table) throw new Error('Error: No type specified.');
    return table;
  }

  private historyTable(): LocalTable {
    if (!this.tables.history) throw new Error('This store keeps no history');
    return this.tables.history;
  }
}
