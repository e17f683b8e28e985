/*
 * Creates an inspect and its items through CreateOrKeep, which gets one function that sends them
 * to the server and one that stores them on the phone. Both return the same shape, so the caller
 * needn't know which one ran. They share the request key and the map of server ids: if the inspect
 * was made but its items failed, the phone's copy is stored with the server's id.
 */
import { inject, Injectable } from '@angular/core';
import { dataOrThrow, resultOf, type LiveResult } from '@/common/Requests/saveResult';
import { CreateOrKeep } from '@/domain/Sync/createOrKeep';
import { TranslationService } from '@/domain/Translation/translationService';
import { toInspect, withLevels, type RatingDefinitions } from '../ratedAreas';
import { isDeficientInspect, type Inspect, type ShownArea, type ShownInspect } from '../rating';
import { RatingOwners } from '../ratingOwners';
import {
  InspectionInspectService,
  InspectionInspectToItemService,
  InspectionItemsToInspectionAreasService,
  InspectionRatingLevelsService,
} from '../ratingServices';
import { InspectionOfflineDBService, itemsKey } from './inspectionOfflineDBService';

/** Makes inspects with an item for each one of their area, on the server or on the phone. */
@Injectable({ providedIn: 'root' })
export class CreateInspectService {
  private readonly inspects = inject(InspectionInspectService);
  private readonly items = inject(InspectionInspectToItemService);
  private readonly areaItems = inject(InspectionItemsToInspectionAreasService);
  private readonly levels = inject(InspectionRatingLevelsService);
  private readonly owners = inject(RatingOwners);
  private readonly offline = inject(InspectionOfflineDBService);
  private readonly creation = inject(CreateOrKeep);
  private readonly translations = inject(TranslationService);
  /** The server's ids of inspects whose items may be missing, by request key. */
  private readonly made = new Map<string, string>();

  /** Its items start at the levels that the area sets. Safe to repeat after a failure. */
  createInspect({ id, inspectionId }: ShownArea, name: string): Promise<LiveResult<ShownInspect>> {
    const inspect: Inspect = { inspectionId, inspectionAreaId: id, name, areaScore: null, isDeficient: 0 };
    return resultOf(async () => {
      const created = await this.creation.run({
        table: 'Janitorial/InspectionInspect',
        content: inspect,
        send: (key) => this.createInspectOnline(inspect, key),
        keep: (key) => this.createInspectOffline(inspect, key),
      });
      // The inspect goes out with isDeficient 0; the caller gets the value judged from the created
      // inspect and its items.
      return { ...created, isDeficient: Number(isDeficientInspect(created)) };
    });
  }

  /** What the areas ask to rate. It is read on every visit, so that it is cached when the signal goes. */
  async readDefinitions(inspectionId: string): Promise<RatingDefinitions> {
    const [items, levels] = await Promise.all([
      this.areaItems.getInspectionItemsByInspectionId({ inspectionId }),
      this.levels.getRatingLevelsForInspectionItems({ inspectionId }),
    ]);
    return { items, levels };
  }

  private async createInspectOnline(inspect: Inspect, key: string): Promise<ShownInspect> {
    // A copy, because addTranslations works on the record it is given, while inspect itself may
    // still be stored on the phone.
    const sent = { ...inspect };
    await this.translations.addTranslations(sent, { name: null });
    const inspectId = String(dataOrThrow(await this.inspects.liveOnly.create(sent, { key })).id);
    // Must come before the request for the items: when that one fails, createInspectOffline looks
    // the id up here.
    this.made.set(key, inspectId);
    const created = { ...toInspect(sent), id: inspectId, inspectItems: [] };
    this.owners.noteInspect(created);
    // The key for the items derives from the inspect's key, so a repeated try sends both requests
    // under the same keys as before.
    const items = dataOrThrow(
      await this.items.createInspectToItemsFromArea(
        { inspectId, areaId: inspect.inspectionAreaId },
        { key: itemsKey(key) },
      ),
    );
    const levels = await this.levels.getRatingLevelsByInspectId({ inspectId });
    const inspectItems = withLevels(items, levels).map((item) => ({ ...item, images: [] }));
    // Noted a second time, now with the items; the first note covers the case that their request
    // fails.
    this.owners.noteInspect({ ...created, inspectItems });
    return { ...created, inspectItems };
  }

  private async createInspectOffline(inspect: Inspect, key?: string): Promise<ShownInspect> {
    const { items, levels } = await this.readDefinitions(inspect.inspectionId);
    // Compared as text, so that 570 and "570" count as the same area.
    const asked = items.filter((item) => String(item.inspectionAreaId) === String(inspect.inspectionAreaId));
    // Set only if an earlier try with this key got as far as the server's id.
    const serverId = key && this.made.get(key);
    const { localId, itemIds } = await this.offline.createInspect(inspect, asked, { key, serverId });
    // Matched by position: itemIds[0] belongs to asked[0], so withLevels has to keep the order.
    const inspectItems = withLevels(asked, levels).map((item, at) => ({
      ...item,
      localId: itemIds[at],
      inspectId: '',
      comment: null,
      images: [],
    }));
    return { ...toInspect(inspect), id: serverId, localId, inspectItems };
  }
}
