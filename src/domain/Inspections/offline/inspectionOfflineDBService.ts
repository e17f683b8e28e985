import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ImageService } from '@/domain/Images/imageService';
import { OfflineEntityStore } from '@/domain/Sync/offlineEntityStore';
import type { WaitingHistory } from '@/domain/Tasks/timeLine/timeLine';
import { isoText, unixSeconds } from '@/domain/Tickets/ticketHistory';
import { recordOf, type LocalRow, type LocalTable, type RowUpdate } from '@/offline/localRows';
import { OfflineDatabaseService } from '@/offline/offlineDatabaseService';
import type { InspectionHistory } from '../inspection';
import { asShownEntry, type InspectionEntry } from '../inspectionEntry';
import type { InspectionSignatures, NewSignature } from '../inspectionSignaturesService';
import type { AreaItem, Inspect } from '../rating';
import {
  historyImageTable,
  historyTable,
  inspectTable,
  itemImageTable,
  ratedItemTable,
  signatureTable,
  ticketRequestTable,
} from './inspectionTables';
import type { WaitingRatings } from './waitingRatings';

/** The key of the call that makes an inspect's items, from a screen or from the sync. */
export const itemsKey = (inspectKey: string) => `${inspectKey}.items`;

/** The signatures that wait for one inspection, with their times as ISO texts; null for who hasn't signed. */
export interface WaitingSignature extends InspectionSignatures {
  id: number;
}

/** The rows of the seven tables of inspections on the phone. Screens go through the stores beside it. */
@Injectable({ providedIn: 'root' })
export class InspectionOfflineDBService extends OfflineEntityStore<InspectionHistory> {
  private readonly user = inject(SignedInUser);
  private readonly images = inject(ImageService);
  private readonly database = inject(OfflineDatabaseService);

  constructor() {
    super({ images: { Inspections: historyImageTable, Inspects: itemImageTable }, history: historyTable });
  }

  getHistory(inspectionId: string): Promise<WaitingHistory<InspectionEntry>> {
    const entries = this.waitingHistory('Inspections', { inspectionId }, (row) =>
      asShownEntry(entryOf(row), this.user.record),
    );
    return entries.catch(this.logged('Error: Failed to retrieve offline inspection history'));
  }

  async getSignatureByInspectionId(inspectionId: string): Promise<WaitingSignature | null> {
    const [row] = await this.rows
      .find(signatureTable, { inspectionId: String(inspectionId) })
      .catch(this.logged('Error: Failed to get local inspection signature'));
    return row ? signatureOf(row) : null;
  }

  /** One signer. The others of the inspection stay as they are. */
  async saveSignature(signature: NewSignature): Promise<void> {
    const inspectionId = String(signature.inspectionId);
    const signer = signature.type.toLowerCase();
    const changes = {
      [`${signer}Name`]: signature.name,
      [`${signer}Time`]: unixSeconds(new Date(signature.time)),
    };
    const waiting = await this.getSignatureByInspectionId(inspectionId);
    const updates = waiting ? [{ table: signatureTable, localId: waiting.id, changes }] : [];
    const gone = await this.rows.updateAll(updates);
    // Its row may have been sent just now.
    if (!waiting || gone.length) await this.rows.insert(signatureTable, { inspectionId, ...changes });
  }

  /** All that was rated on the phone and waits: the inspects of one inspection, the items and photos of any. */
  async getRatings(inspectionId: string): Promise<WaitingRatings> {
    const [inspects, items, images] = await Promise.all([
      this.rows.find(inspectTable, { inspectionId }),
      this.rows.find(ratedItemTable),
      this.rows.find(itemImageTable),
    ]).catch(this.logged('Error: Failed to get local inspects'));
    return { inspects, items, images };
  }

  /**
   * Stores an inspect with its rated items. `key` is that of a create that lost its connection, and `serverId` what the
   * server had answered by then.
   */
  async createInspect(
    inspect: Inspect,
    items: readonly AreaItem[],
    { key, serverId }: { key?: string; serverId?: string },
  ): Promise<{ localId: number; itemIds: number[] }> {
    const { id, childIds } = await this.rows.insertWithChildren(
      inspectTable,
      { ...inspect, requestKey: key, serverId },
      items.map(({ itemId, ratingsId, ratingLevelsId }, at) => ({
        itemId,
        ratingsId,
        ratingLevelsId,
        // All of them go in one call, under the key of the first.
        requestKey: key && itemsKey(key) + (at ? `.${at}` : ''),
      })),
    );
    return { localId: id, itemIds: childIds };
  }

  /** In one transaction. Gives those whose rows have left the phone. */
  updateRatings(updates: RowUpdate[]): Promise<RowUpdate[]> {
    return this.rows.updateAll(updates);
  }

  /** With its items, their photos and the files of these. False when its row has left the phone. */
  async deleteInspect(localId: number): Promise<boolean> {
    const removed = await this.rows.remove(inspectTable, { id: localId });
    for (const { name } of removed.filter((row) => 'inspectToItemId' in row)) {
      await this.images.deleteImageFromDevice(String(name)).catch(() => undefined);
    }
    return removed.length > 0;
  }

  /** With the ids of those that were uploaded since they were read. */
  withServerIds(rows: LocalRow[]): Promise<LocalRow[]> {
    const withId = async (row: LocalRow) => ({
      ...row,
      serverId: row.serverId ?? (await this.serverIdOf(inspectTable, Number(row['id']))) ?? null,
    });
    return Promise.all(rows.map(withId));
  }

  async hasRow(table: LocalTable, localId: number): Promise<boolean> {
    return (await this.rows.find(table, { id: localId })).length > 0;
  }

  /** Once the sync has uploaded the row. */
  serverIdOf(table: LocalTable, localId: number): Promise<string | undefined> {
    return this.rows.serverIdOf(table, localId);
  }

  /** Gives the local id. Without a `userAccessId` the ticket counts as made by the app. */
  saveInspectionTicket(request: {
    inspectionId: string;
    userId: string;
    userAccessId: string | null;
    formerTicketId: string;
    requestKey?: string;
  }): Promise<number> {
    return this.rows.insert(ticketRequestTable, { ...request, date: unixSeconds(new Date()) });
  }

  async findInspectionTicket(inspectionId: string): Promise<number | undefined> {
    const [row] = await this.rows.find(ticketRequestTable, { inspectionId });
    return row && Number(row['id']);
  }

  private logged(line: string): (error: unknown) => never {
    return (error) => {
      this.database.logError(line);
      throw error;
    };
  }

  protected override historyColumns(entry: InspectionHistory) {
    const { comment, date } = entry;
    return { ...entry, comment: comment || null, date: unixSeconds(new Date(date)) };
  }
}

export function entryOf(row: LocalRow): InspectionHistory {
  const date = new Date(Number(row['date']) * 1000);
  return { ...recordOf<InspectionHistory>(historyTable, row), date, scheduledDate: null };
}

export function signatureOf(row: LocalRow): WaitingSignature {
  const name = (signer: string) => row[`${signer}Name`] as string | null;
  const time = (signer: string) => (row[`${signer}Time`] ? isoText(Number(row[`${signer}Time`])) : null);
  return {
    id: Number(row['id']),
    inspectionId: String(row['inspectionId']),
    inspectorName: name('inspector'),
    inspectorTime: time('inspector'),
    cleanerName: name('cleaner'),
    cleanerTime: time('cleaner'),
    customerName: name('customer'),
    customerTime: time('customer'),
  };
}
