import { inject, Injectable } from '@angular/core';
import {
  dataOrThrow,
  resultOf,
  together,
  type LiveResult,
  type SaveResult,
} from '@/common/Requests/saveResult';
import { TranslationService } from '@/domain/Translation/translationService';
import { InspectionService } from '../inspectionService';
import { toAreas, toInspect, withLevels } from '../ratedAreas';
import type { Inspect, ShownArea, ShownInspect, ShownItem } from '../rating';
import { isDeficientInspect } from '../rating';
import {
  InspectionAreasService,
  InspectionInspectImageService,
  InspectionInspectService,
  InspectionInspectToItemService,
  InspectionRatingLevelsService,
} from '../ratingServices';
import { calculateScore } from '../scores';

/** Reads and writes what an inspector has rated, wherever it lives, so that no screen has to choose. */
@Injectable({ providedIn: 'root' })
export class InspectStore {
  private readonly inspections = inject(InspectionService);
  private readonly areas = inject(InspectionAreasService);
  private readonly inspects = inject(InspectionInspectService);
  private readonly items = inject(InspectionInspectToItemService);
  private readonly levels = inject(InspectionRatingLevelsService);
  private readonly images = inject(InspectionInspectImageService);
  private readonly translations = inject(TranslationService);

  /** The areas in their order, with their inspects. Throws when a read fails. */
  async load(inspectionId: string): Promise<ShownArea[]> {
    const [areas, inspects, items, levels, images] = await Promise.all([
      this.areas.getAreasByInspectionId({ inspectionId, isTemplate: 0 }),
      this.inspects.getInspectsByInspectionId({ inspectionId }),
      this.items.getInspectItemsByInspectionId({ inspectionId }),
      this.levels.getRatingLevelsByInspectionId({ inspectionId }),
      this.images.getImagesByInspectionId({ inspectionId }),
    ]);
    return toAreas({ areas, inspects, items, levels, images });
  }

  /** A new pass over the area, whose items start at the levels that the area sets. Safe to repeat after a failure. */
  create({ id: inspectionAreaId, inspectionId }: ShownArea, name: string): Promise<LiveResult<ShownInspect>> {
    return resultOf(async () => {
      const inspect: Inspect = { inspectionId, inspectionAreaId, name, areaScore: null, isDeficient: 0 };
      await this.translations.addTranslations(inspect, { name: null });
      const inspectId = String(dataOrThrow(await this.inspects.liveOnly.create(inspect)).id);
      const items = dataOrThrow(
        await this.items.createInspectToItemsFromArea({ inspectId, areaId: inspectionAreaId }),
      );
      const levels = await this.levels.getRatingLevelsByInspectId({ inspectId });
      const inspectItems = withLevels(items, levels).map((item) => ({ ...item, images: [] }));
      return { ...toInspect(inspect), id: inspectId, inspectItems };
    });
  }

  /**
   * Saves the name, the levels that differ from `before`, and what follows from them. Gives the inspect as it is
   * afterwards. A save that waits for a signal counts as saved.
   */
  save(inspect: ShownInspect, before: ShownInspect): Promise<LiveResult<ShownInspect>> {
    return resultOf(async () => {
      const { inspectItems } = inspect;
      const saved: ShownInspect = {
        ...inspect,
        areaScore: calculateScore(inspectItems),
        isDeficient: Number(isDeficientInspect(inspect)),
      };
      await this.translations.addTranslations(saved, { name: before.name });
      const result = await together([
        ...changedItems(inspectItems, before.inspectItems).map((item) => this.items.save(item.id!, item)),
        this.inspects.save(saved.id!, saved),
      ]);
      if (result.outcome === 'failed') throw result.failure;
      return saved;
    });
  }

  remove({ id }: ShownInspect): Promise<SaveResult> {
    return this.inspects.deleteInspect({ inspectId: id! });
  }

  /** Gives the item with its new note; null removes it. */
  saveComment(item: ShownItem, comment: string | null): Promise<LiveResult<ShownItem>> {
    return resultOf(async () => {
      const saved = { ...item, comment: comment || null };
      await this.translations.addTranslations(saved, { comment: item.comment });
      const { commentLang, commentEn } = saved;
      const result = await this.items.saveInspectComment({
        id: item.id!,
        comment: saved.comment,
        commentLang,
        commentEn,
      });
      if (result.outcome === 'failed') throw result.failure;
      return saved;
    });
  }

  saveScore(id: string, score: number | null): Promise<SaveResult> {
    return this.inspections.save(id, { id, score });
  }
}

function changedItems(items: readonly ShownItem[], before: readonly ShownItem[]): ShownItem[] {
  const levels = new Map(before.map((item) => [item.id, item.ratingLevelsId]));
  return items.filter(({ id, ratingLevelsId }) => levels.get(id) !== ratingLevelsId);
}
