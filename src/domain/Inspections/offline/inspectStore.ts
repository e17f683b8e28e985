import { inject, Injectable } from '@angular/core';
import { resultOf, together, type LiveResult, type SaveResult } from '@/common/Requests/saveResult';
import { BrowserService } from '@/common/Utils/browserService';
import type { ImageOwner } from '@/domain/Images/imageRecords';
import { TranslationService } from '@/domain/Translation/translationService';
import { CachedLists } from '@/offline/cachedLists';
import type { LocalTable, RowUpdate } from '@/offline/localRows';
import { api } from '@/wiring/settings';
import { toAreas, withDefinitions } from '../ratedAreas';
import { isDeficientInspect, type ShownArea, type ShownInspect, type ShownItem } from '../rating';
import { RatingOwners } from '../ratingOwners';
import {
  InspectionAreasService,
  InspectionInspectImageService,
  InspectionInspectService,
  InspectionInspectToItemService,
  InspectionRatingLevelsService,
} from '../ratingServices';
import { calculateScore } from '../scores';
import { CreateInspectService } from './createInspectService';
import { InspectionOfflineDBService } from './inspectionOfflineDBService';
import { inspectTable, ratedItemTable } from './inspectionTables';
import { withQueued, withWaiting } from './waitingRatings';

const queuedTables = ['InspectionInspect', 'InspectionInspectToItem'].map(
  (table) => `${api}/Janitorial/${table}`,
);

/**
 * Reads and writes what an inspector has rated, wherever it lives, so that no screen has to choose. A `localId` stays
 * good after the sync has uploaded its row.
 */
@Injectable({ providedIn: 'root' })
export class InspectStore {
  private readonly areas = inject(InspectionAreasService);
  private readonly inspects = inject(InspectionInspectService);
  private readonly items = inject(InspectionInspectToItemService);
  private readonly levels = inject(InspectionRatingLevelsService);
  private readonly images = inject(InspectionInspectImageService);
  private readonly creation = inject(CreateInspectService);
  private readonly offline = inject(InspectionOfflineDBService);
  private readonly owners = inject(RatingOwners);
  private readonly translations = inject(TranslationService);
  private readonly browser = inject(BrowserService);
  private readonly lists = inject(CachedLists);
  /**
   * What failed saves have sent, by inspect, and in that by `itemId`, its own fields under an empty one. The server may
   * have some of it, so the next save sends these fields again.
   */
  private readonly unclear = new Map<string, Record<string, object>>();

  /** The areas in their order, with the inspects of the server and of the phone. Throws when a read fails. */
  async load(inspectionId: string): Promise<ShownArea[]> {
    // The phone first: an inspect that is uploaded between the two reads is then in both, not in neither.
    const waiting = await this.waiting(inspectionId);
    const [areas, inspects, items, levels, images, definitions] = await Promise.all([
      this.areas.getAreasByInspectionId({ inspectionId, isTemplate: 0 }),
      this.inspects.getInspectsByInspectionId({ inspectionId }),
      this.items.getInspectItemsByInspectionId({ inspectionId }),
      this.levels.getRatingLevelsByInspectionId({ inspectionId }),
      this.images.getImagesByInspectionId({ inspectionId }),
      waiting && this.creation.readDefinitions(inspectionId).catch(() => ({ items: [], levels: [] })),
    ]);
    const lists = { areas, inspects, items, levels, images };
    const stored = toAreas(definitions ? withDefinitions(lists, definitions) : lists);
    for (const area of stored) area.inspects.forEach((inspect) => this.owners.noteInspect(inspect));
    if (!waiting || !definitions) return stored;
    const inspectRows = await this.offline.withServerIds(waiting.inspects);
    const shown = withWaiting(stored, { ...waiting, inspects: inspectRows }, definitions);
    return withQueued(shown, await this.lists.waitingIn(queuedTables));
  }

  /** A new pass over the area, whose items start at the levels that the area sets. Safe to repeat after a failure. */
  create(area: ShownArea, name: string): Promise<LiveResult<ShownInspect>> {
    return this.creation.createInspect(area, name);
  }

  /**
   * Saves what differs from `before` in the inspect and its items, and what follows from the levels. Gives the inspect as
   * it is afterwards. A save that waits for a signal counts as saved.
   */
  save(inspect: ShownInspect, before: ShownInspect): Promise<LiveResult<ShownInspect>> {
    return resultOf(async () => {
      const { inspectionId, inspectItems } = inspect;
      const areaScore = calculateScore(inspectItems);
      const scores = { areaScore, isDeficient: Number(isDeficientInspect(inspect)) };
      const saved = { ...inspect, ...scores };
      const key = `${inspect.id ?? ''} ${inspect.localId ?? ''}`;
      const unclear = this.unclear.get(key) ?? {};
      const edit = changesOf(inspectTable, inspect, before, unclear['']);
      const rated = changedItems(inspectItems, before.inspectItems, unclear);
      const sent = rated.map(({ item, changes }) => [item.itemId, changes] as const);
      this.unclear.set(key, { ...Object.fromEntries(sent), '': edit });
      const isOnServer = await this.updateRows([
        ...changeOf(inspectTable, saved, { ...edit, ...scores }),
        ...rated.flatMap(({ item, changes }) => changeOf(ratedItemTable, item, changes)),
      ]);

      const writes: Promise<SaveResult>[] = rated
        .filter(({ item }) => isOnServer(ratedItemTable, item))
        .map(async ({ item, changes }) => this.items.save(await this.idOf(ratedItemTable, item), changes));
      if (isOnServer(inspectTable, saved)) {
        const isRenamed = 'name' in edit;
        if (isRenamed) await this.translations.addTranslations<ShownInspect>(saved, { name: before.name });
        const { nameLang, nameEn } = saved;
        const changes = { inspectionId, ...edit, ...scores, ...(isRenamed && { nameLang, nameEn }) };
        writes.push(this.inspects.save(await this.idOf(inspectTable, saved), changes));
      }
      const isQueued = throwIfFailed(await together(writes)) === 'queued';
      this.unclear.delete(key);
      return { ...saved, isQueued: isQueued || before.isQueued };
    });
  }

  async remove(inspect: ShownInspect): Promise<SaveResult> {
    const { localId } = inspect;
    if (localId && (await this.offline.deleteInspect(localId))) return { outcome: 'saved', data: undefined };
    return this.inspects.deleteInspect({ inspectId: await this.idOf(inspectTable, inspect) });
  }

  /** Gives the item with its new note; null removes it. */
  saveComment(item: ShownItem, comment: string | null): Promise<LiveResult<ShownItem>> {
    return resultOf(async () => {
      const saved = { ...item, comment: comment || null };
      const isOnServer = await this.updateRows(changeOf(ratedItemTable, item, { comment: saved.comment }));
      if (!isOnServer(ratedItemTable, item)) return saved;
      await this.translations.addTranslations<ShownItem>(saved, { comment: item.comment });
      const { commentLang, commentEn } = saved;
      const id = await this.idOf(ratedItemTable, item);
      const note = { id, comment: saved.comment, commentLang, commentEn };
      const isQueued = throwIfFailed(await this.items.saveInspectComment(note)) === 'queued';
      return { ...saved, isQueued: isQueued || item.isQueued };
    });
  }

  /** Where an inspect is now: `localId` only while its row waits, `id` once the server has it. */
  locateInspect(inspect: ImageOwner): Promise<ImageOwner> {
    return this.locate(inspectTable, inspect);
  }

  locateItem(item: ImageOwner): Promise<ImageOwner> {
    return this.locate(ratedItemTable, item);
  }

  /** Whether inspects of this inspection are still on the phone. */
  async isWaiting(inspectionId: string): Promise<boolean> {
    return !!(await this.waiting(inspectionId))?.inspects.length;
  }

  /** Changes what waits on the phone. The function given tells which records have no row there, or no longer. */
  private async updateRows(
    updates: RowUpdate[],
  ): Promise<(table: LocalTable, record: ImageOwner) => boolean> {
    const gone = await this.offline.updateRatings(updates);
    return (table, { localId }) =>
      !localId || gone.some((update) => update.table === table && update.localId === localId);
  }

  private async locate(table: LocalTable, record: ImageOwner): Promise<ImageOwner> {
    const { localId } = record;
    if (localId && (await this.offline.hasRow(table, localId))) return { localId };
    return { id: await this.idOf(table, record) };
  }

  private async idOf(table: LocalTable, { id, localId }: ImageOwner): Promise<string> {
    const serverId = id ? String(id) : localId && (await this.offline.serverIdOf(table, localId));
    if (!serverId) throw new Error('The record is neither on the phone nor on the server');
    return serverId;
  }

  /** Without its database the app works as the web site does. */
  private async waiting(inspectionId: string) {
    return this.browser.isMobileApp()
      ? this.offline.getRatings(inspectionId).catch(() => ({ inspects: [], items: [], images: [] }))
      : undefined;
  }
}

function changeOf(table: LocalTable, { localId }: ImageOwner, changes: RowUpdate['changes']): RowUpdate[] {
  return localId ? [{ table, localId, changes }] : [];
}

/** Of the fields that its table has columns for: those that differ, and those that were `sent` before. */
function changesOf<T extends object>(table: LocalTable, record: T, before: T, sent: object = {}): Partial<T> {
  const fields = table.columns as readonly (keyof T & string)[];
  const changed = fields.filter((field) => record[field] !== before[field] || field in sent);
  return Object.fromEntries(changed.map((field) => [field, record[field]])) as Partial<T>;
}

function changedItems(
  items: readonly ShownItem[],
  before: readonly ShownItem[],
  unclear: Record<string, object>,
): { item: ShownItem; changes: Partial<ShownItem> }[] {
  const former = new Map(before.map((item) => [item.itemId, item]));
  return items
    .map((item) => {
      const { itemId } = item;
      return { item, changes: changesOf(ratedItemTable, item, former.get(itemId) ?? item, unclear[itemId]) };
    })
    .filter(({ changes }) => Object.keys(changes).length);
}

function throwIfFailed(result: SaveResult): 'saved' | 'queued' {
  if (result.outcome === 'failed') throw result.failure;
  return result.outcome;
}
