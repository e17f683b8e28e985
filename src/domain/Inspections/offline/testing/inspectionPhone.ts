/*
 * Plays the server for tests of inspections on a phone, and offers helpers that do what the app
 * would do there. `InspectionServer` keeps its rows in `tables`, and `act` answers a request by
 * reading or changing them, so that a later request sees what an earlier one wrote. `addPhoto`
 * leaves a picture and its row on the phone, `syncInspections` runs the sync, and `countWaiting`
 * counts the rows that wait for it. The helpers take their services from `TestBed` when they are
 * called, so the phone has to be started first.
 */
import { TestBed } from '@angular/core/testing';
import type { SqlDatabase } from '@/device/localSql';
import { ImageFiles } from '@/domain/Images/deviceTextStore';
import { RecordServer, user, type Row } from '@/domain/Sync/testing/recordPhone';
import { countWaiting as countRows } from '@/domain/Sync/testing/stoppedSync';
import { newRun } from '@/offline/testing/fakePhone';
import type { SyncRun } from '@/offline/syncRun';
import { newInspectionEntry } from '../../inspectionEntry';
import { InspectionOfflineDBService } from '../inspectionOfflineDBService';
import { InspectionSyncService } from '../inspectionSyncService';

/**
 * Two inspections. Each has a lobby with a floor to rate "Good" (the default), "Poor" or N/A, and one inspect, in which
 * it is "Good". Their records are numbered from 570 and from 580.
 */
export class InspectionServer extends RecordServer {
  /**
   * Ids are built from the inspection's: 57 has the area 570, the inspect 571 and the rated item
   * 572. The rows are made anew for each server, since `act` changes some of them in place and one
   * server must not see the changes of another.
   */
  override readonly tables: Record<string, Row[]> = {
    Inspections: of((id) => ({
      id,
      name: `Round ${id}`,
      building: 'Acme',
      inspectionStatus: 'Open',
      score: null,
    })),
    InspectionAreas: of((inspectionId) => ({
      id: `${inspectionId}0`,
      inspectionId,
      areaDescription: 'Lobby',
    })),
    InspectionInspect: of((inspectionId) => ({
      id: `${inspectionId}1`,
      inspectionId,
      inspectionAreaId: `${inspectionId}0`,
      name: 'Lobby 1',
      areaScore: '100',
      isDeficient: '0',
    })),
    InspectionInspectToItem: of((id) => ({
      ...rated,
      id: `${id}2`,
      inspectId: `${id}1`,
      ratingLevelsId: '1',
    })),
    InspectionItemsToInspectionAreas: of((id) => ({
      ...rated,
      inspectionAreaId: `${id}0`,
      ratingLevelsId: '1',
    })),
    InspectionRatingLevels: [
      { id: '1', ratingId: '4', name: 'Good', levelPercent: '100', deficient: '0' },
      { id: '2', ratingId: '4', name: 'Poor', levelPercent: '40', deficient: '1' },
    ],
    InspectionInspectImage: [],
    InspectionHistory: [],
    InspectionImage: [],
    InspectionSignatures: [],
    Ticket: [],
  };

  /** With all that hangs on it, as the server does. */
  deleteInspection(id: string): void {
    // An inspection is found by its own id, and its inspects and history by `inspectionId`. The
    // rated item stays in its table, but without its inspect it no longer leads to an inspection.
    for (const table of ['Inspections', 'InspectionInspect', 'InspectionHistory'])
      this.tables[table] = this.tables[table].filter((row) => row['inspectionId'] !== id && row['id'] !== id);
  }

  protected override act(action: string, table: string, body: Row): unknown {
    const rows = this.tables[table];
    const { inspectionId, inspectId } = body;
    // A rated item names only its inspect, so its inspection is found through that: item 572 names
    // inspect 571, which names 57. It is undefined once the inspect is gone.
    const inspectionOf = (inspect: unknown) => this.byId('InspectionInspect', inspect)?.['inspectionId'];
    const itemsOf = (id: unknown) =>
      this.tables['InspectionInspectToItem'].filter((row) => row['inspectId'] === id);
    switch (action) {
      case 'getInspectionForSync':
      case 'getInspectionById':
        return this.byId(table, inspectionId ?? body['id']);
      case 'getHistoryEntryForSync':
        return this.byId(table, body['historyId']);
      case 'getInspectForSync':
        return this.byId(table, inspectId);
      // After inspection 58 is deleted, item 582 still has a row, but its inspect 581 is missing.
      // The answer is then null, as for an item that doesn't exist.
      case 'getInspectToItemForSync': {
        const item = this.byId(table, body['inspectToItemId']);
        const owner = inspectionOf(item?.['inspectId']);
        return owner ? { ...item, inspectionId: owner } : null;
      }
      case 'getInspectionsByUser':
      case 'getRatingLevelsByInspectionId':
      case 'getRatingLevelsForInspectionItems':
      case 'getRatingLevelsByInspectId':
        return rows;
      case 'getInspectionItemsByInspectionId':
        // These rows carry no `inspectionId`, so the area's id is derived from it, 570 for 57.
        return rows.filter((row) => row['inspectionAreaId'] === `${String(inspectionId)}0`);
      case 'getAreasByInspectionId':
      case 'getInspectsByInspectionId':
      case 'getHistoryByInspectionId':
        return rows.filter((row) => row['inspectionId'] === inspectionId);
      case 'getInspectItemsByInspectionId':
        // The description, weight and print order come from `rated`, as a created row may lack
        // them. The row is spread last, so its own level and comment win.
        return rows
          .filter((row) => inspectionOf(row['inspectId']) === inspectionId)
          .map((row) => ({ ...rated, ...row }));
      case 'getImagesByInspectionId':
      case 'getImagesForInspection':
        return rows;
      // The area has a single item to rate, so one row is made, at level 1, which is "Good". The
      // answer holds all items of the inspect, including any that it had before.
      case 'createInspectToItemsFromArea':
        this.create(table, {
          inspectId,
          itemId: rated.itemId,
          ratingsId: rated.ratingsId,
          ratingLevelsId: '1',
          comment: null,
        });
        return itemsOf(inspectId).map((row) => ({ ...rated, ...row }));
      case 'saveMultipleInspectToItems':
        return (body['itemList'] as Row[]).map((item) => this.create(table, item));
      case 'saveComment':
        // Changes the stored row itself. An unknown id throws here, as there is nothing to assign
        // to.
        return Object.assign(this.byId(table, body['id'])!, body);
      case 'deleteInspect':
        this.tables['InspectionInspectToItem'] = this.tables['InspectionInspectToItem'].filter(
          (row) => row['inspectId'] !== inspectId,
        );
        // An array is truthy even when it is empty, so the answer is true whether or not the
        // inspect was there.
        return !!(this.tables[table] = rows.filter((row) => row['id'] !== inspectId));
      // Joins the rows of an inspection into one record, with the signer's type in the field
      // names: a row of type "Customer" gives `customerName` and `customerTime`. Without a
      // signature it is null, not an empty record.
      case 'getSignatureByInspectionId': {
        const signed = rows.filter((row) => row['inspectionId'] === inspectionId);
        const fieldsOf = ({ type, name, time }: Row) => {
          const signer = String(type).toLowerCase();
          return [[`${signer}Name`, name] as const, [`${signer}Time`, time] as const];
        };
        return signed.length ? Object.fromEntries(signed.flatMap(fieldsOf)) : null;
      }
      case 'addSignature':
        return this.create(table, body);
      case 'createInspectionTicket':
        return this.create(table, body['ticketData'] as Row)['id'];
      case 'updateTicketId':
        return !!Object.assign(this.byId(table, inspectionId)!, { ticketId: body['ticketId'] });
    }
    return undefined;
  }
}

/**
 * A constant declared below the class is enough here, since `tables` is filled when a server is
 * constructed, after the module has run.
 */
const of = (record: (inspectionId: string) => Row) => ['57', '58'].map(record);
const rated = {
  itemId: '3',
  ratingsId: '4',
  itemDescription: 'Floor',
  itemWeight: '1',
  printOrder: '1',
  comment: null,
};

/** As the gallery does without a signal. */
export async function addPhoto(
  name: string,
  where: { inspectionId: string } | { localInspectToItemId: number } | { inspectToItemId: string },
) {
  const store = TestBed.inject(InspectionOfflineDBService);
  // The picture is written before the row that names it, so there is no moment at which a row
  // waits without its file.
  await TestBed.inject(ImageFiles).write(name, `picture ${name}`);
  if (!('inspectionId' in where)) return store.saveImage({ ...where, name }, 'Inspects');
  // A photo of the inspection itself hangs on a history entry, which must be saved first to give
  // the local id that the photo's row needs.
  const entry = newInspectionEntry(where.inspectionId, user, { historyType: 'image added' });
  return store.saveImage({ localHistoryId: await store.saveHistory(entry), name }, 'Inspections');
}

/**
 * A sync that fails doesn't throw here. The run is returned either way, so a test can look at what
 * it has noted.
 */
export async function syncInspections(kind?: SyncRun['kind']): Promise<SyncRun> {
  const run = newRun(kind);
  await TestBed.inject(InspectionSyncService)
    .sync(run)
    .catch(() => undefined);
  return run;
}

export const countWaiting = (sql: SqlDatabase) => countRows(sql, TestBed.inject(InspectionSyncService));
