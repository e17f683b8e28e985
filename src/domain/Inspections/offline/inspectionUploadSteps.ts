/*
 * Describes, table by table, how a local row becomes a call to the server: how its parent is
 * looked up, what is created, saved or removed, and which line is logged when a stage fails. The
 * upload classes run these steps, and `InspectionSyncService` picks them and sets their order.
 * Calls get the `options` of the upload passed through. Parents are looked up through the one
 * shared `InspectionParents`, and texts that need it are translated just before they are sent.
 */
import { inject, Injectable } from '@angular/core';
import type { Id } from '@/common/Requests/resource';
import { sameText } from '@/common/Utils/sameText';
import { PhotoUpload, type PhotoKind } from '@/domain/Sync/photoUpload';
import { TranslationService } from '@/domain/Translation/translationService';
import { recordOf, type LocalRow } from '@/offline/localRows';
import type { BulkSteps, RecordSteps, UploadSteps } from '@/offline/rowUpload';
import { InspectionHistoryService } from '../inspectionHistoryService';
import { InspectionImageService } from '../inspectionImageService';
import type { Inspect, RatedItem } from '../rating';
import {
  InspectionInspectImageService,
  InspectionInspectService,
  InspectionInspectToItemService,
} from '../ratingServices';
import { entryOf } from './inspectionOfflineDBService';
import { InspectionParents } from './inspectionParents';
import {
  historyImageTable,
  historyTable,
  inspectTable,
  itemImageTable,
  ratedItemTable,
  signatureTable,
  ticketRequestTable,
} from './inspectionTables';

/**
 * Shared by the steps whose parent is the inspection itself.
 */
const checkFailed = 'Error: Failed to check if inspection exists';
const photoLines = {
  prepareFailed: 'Error: Failed to upload image',
  saveFailed: 'Error: Failed to save image to database',
  handOverFailed: 'Error: Failed to delete local image from local db',
};

/** What the upload of each of the seven tables sends, and what it logs. */
@Injectable({ providedIn: 'root' })
export class InspectionUploadSteps {
  private readonly inspects = inject(InspectionInspectService);
  private readonly items = inject(InspectionInspectToItemService);
  private readonly itemImages = inject(InspectionInspectImageService);
  private readonly entries = inject(InspectionHistoryService);
  private readonly historyImages = inject(InspectionImageService);
  private readonly parents = inject(InspectionParents);
  private readonly translations = inject(TranslationService);
  private readonly photos = inject(PhotoUpload);

  /**
   * Spread into the steps below while the fields are being initialised, so it has to stand above
   * them. Turns the inspection that was found, or its absence, into a plain yes or no.
   */
  private readonly ofInspection = {
    parentExists: async (row: LocalRow, options: Parameters<InspectionParents['inspectionOf']>[1]) =>
      !!(await this.parents.inspectionOf(row, options)),
  };

  readonly inspect: RecordSteps = {
    ...this.ofInspection,
    table: inspectTable,
    describe: (row) => `${row.toDelete ? 'Deleting' : 'Adding'} the inspect “${String(row['name'])}”`,
    create: async (row, options) => this.inspects.liveOnly.create(await this.inspectOf(row), options),
    save: async (id, edit, row, options) => {
      // `edit` may lack the inspection, so its id is added from the row for every save.
      const changes: Partial<Inspect> = { ...edit, inspectionId: String(row['inspectionId']) };
      // Only a changed name is translated again. The result of `addTranslations` isn't used: it
      // works on `changes` itself and has to finish before the save.
      if ('name' in changes) await this.translations.addTranslations(changes, { name: null });
      return this.inspects.liveOnly.save(id, changes, options);
    },
    remove: (inspectId, options) => this.inspects.removeInspect({ inspectId }, options),
    lines: {
      checkFailed,
      saveFailed: 'Error: Failed to save inspect',
      unconfirmed: 'Error: Failed to update inspect items with inspectId',
      handOverFailed: 'Error: Failed to delete local inspect',
    },
  };

  /**
   * Unlike the other tables, the ratings are created in bulk: one call takes the items of an
   * inspect, and its answer is matched back to the local rows.
   */
  readonly ratedItems: BulkSteps = {
    table: ratedItemTable,
    describe: () => 'Adding the ratings of an inspect',
    parentExists: async (row, options) => !!(await this.parents.inspectOf(row, options)),
    createAll: async (rows, options) => {
      const itemList = await Promise.all(rows.map((row) => this.itemOf(row)));
      const result = await this.items.saveMultipleInspectToItems({ itemList }, options);
      // A failure goes back as it is, since it has no items to match.
      if (result.outcome === 'failed') return result;
      // Reduces the answer to pairs of server id and local id, which tell which row each saved
      // item stands for.
      return { ...result, data: result.data.map((item) => ({ id: item.id, localId: rowIdOf(item, rows) })) };
    },
    save: async (id, edit, _, options) => {
      // A copy, so that the translations are not written into the caller's `edit`.
      const changes: Partial<RatedItem> = { ...edit };
      if ('comment' in changes) await this.translations.addTranslations(changes, { comment: null });
      return this.items.liveOnly.save(id, changes, options);
    },
    lines: {
      checkFailed: 'Error: Failed to check if inspect exists',
      saveFailed: 'Error: Failed to save inspectToItems',
      unconfirmed: 'Error: Failed to update inspect images with real id',
      handOverFailed: 'Error: Failed to delete local inspectToItem',
    },
  };

  readonly itemPhoto: PhotoKind = {
    type: 'Inspects',
    table: itemImageTable,
    description: 'a photo of a rated item',
    // Gives the falsy answer of the lookup when the item isn't there; otherwise the item's server
    // id as text, which `create` receives as `itemId`.
    ownerOf: async (row, options) =>
      (await this.parents.itemOf(row, options)) && String(row['inspectToItemId']),
    create: (row, itemId, options) =>
      this.itemImages.liveOnly.create(
        { inspectToItemId: String(itemId), name: String(row['name']) },
        options,
      ),
    remove: (id, options) => this.itemImages.liveOnly.remove(id, options),
    lines: {
      checkFailed: 'Error: Failed to check if inspectToItem exists',
      ...photoLines,
    },
  };

  readonly entry: RecordSteps = {
    ...this.ofInspection,
    table: historyTable,
    // The type stands in only for a comment that is null or missing; an empty comment is shown as
    // empty quotes.
    describe: (row) =>
      row.toDelete
        ? 'Deleting an entry of an inspection'
        : `Adding the entry “${String(row['comment'] ?? row['historyType'])}” to an inspection`,
    create: (row, options) => this.entries.liveOnly.create(entryOf(row), options),
    remove: (id, options) => this.entries.liveOnly.remove(id, options),
    lines: {
      checkFailed,
      saveFailed: 'Error: Failed to save history entry',
      unconfirmed: 'Error: Failed to update inspection image with historyId',
      handOverFailed: 'Error: Failed to delete local history entry',
    },
  };

  readonly entryPhoto: PhotoKind = {
    type: 'Inspections',
    table: historyImageTable,
    description: 'a photo of an inspection',
    // The owner here is what `create` receives as `inspectionId`, not the history entry. The id of
    // the entry is taken from the row.
    ownerOf: (row, options) => this.parents.entryOf(row, options),
    create: async (row, inspectionId, options) => {
      const image = { inspectionHistoryId: String(row['historyId']), name: String(row['name']) };
      const result = await this.historyImages.createFor(inspectionId, image, options);
      // Only a saved photo goes into the cached list, under the id that the server gave. Every
      // outcome, saved or not, is returned to the upload unchanged.
      if (result.outcome === 'saved')
        await this.historyImages.addToCache(inspectionId, [{ ...image, id: result.data?.id }]);
      return result;
    },
    remove: (id, options) => this.historyImages.liveOnly.remove(id, options),
    lines: {
      checkFailed: 'Error: Failed to check if inspection history exists',
      ...photoLines,
    },
  };

  /**
   * Has no `create`: a row may hold several signers, so `InspectionSyncService` makes the calls
   * for each of them and uses only the parent check, the description and the lines from here.
   */
  readonly signature: UploadSteps = {
    ...this.ofInspection,
    table: signatureTable,
    describe: () => 'Adding the signatures of an inspection',
    lines: {
      checkFailed,
      saveFailed: 'Error: Failed to save signature to database',
      handOverFailed: 'Error: Failed to delete local signature',
    },
  };

  /**
   * Has no `create` either, since making a ticket can take a second call that links it.
   */
  readonly ticketRequest: UploadSteps = {
    ...this.ofInspection,
    table: ticketRequestTable,
    describe: () => 'Making the ticket of an inspection',
    lines: {
      checkFailed,
      saveFailed: 'Error: Failed to sync inspection ticket',
      handOverFailed: 'Error: Failed to delete local inspection ticket',
    },
  };

  /**
   * Builds a new record from the row and translates its name before handing it over, so the server
   * gets both in one call.
   */
  private async inspectOf(row: LocalRow): Promise<Inspect> {
    const inspect = recordOf<Inspect>(inspectTable, row);
    await this.translations.addTranslations(inspect, { name: null });
    return inspect;
  }

  /**
   * The local id travels with the item so that the server's answer can name the row it belongs to.
   */
  private async itemOf(row: LocalRow): Promise<RatedItem & { localId: number }> {
    const item = { ...recordOf<RatedItem>(ratedItemTable, row), localId: Number(row['id']) };
    await this.translations.addTranslations<RatedItem>(item, { comment: null });
    return item;
  }
}

/**
 * The key may be that of the call by which the server has made the items from their area, before the signal went. It
 * then gets the answer to that call, which knows no local ids.
 */
function rowIdOf({ localId, itemId }: { localId?: Id; itemId: string }, rows: LocalRow[]): Id {
  // With rows 7 for item A and 8 for item B, an answer for B without a `localId` gives 8. The
  // first match wins, so an item may occur only once among the rows of a call.
  return localId ?? (rows.find((row) => sameText(row['itemId'] as string, itemId))?.['id'] as Id);
}
