// What stands below an inspection's areas, joined as the app reads it.
import type { UserRecords } from '../../rights/userRecords.ts';
import type { Row, Value } from '../../store/table.ts';
import {
  inspect,
  inspectImage,
  inspection,
  inspectionArea,
  inspectionItem,
  itemOfArea,
  ratedItem,
  ratingLevel,
} from './tables.ts';

const byId = (rows: Row[]) => new Map(rows.map((row) => [row['id'], row]));

/**
 * Areas marked as belonging to a template are left out, so the id is matched against inspections
 * alone.
 */
const areasOf = (records: UserRecords, inspectionId: unknown) =>
  records.find(inspectionArea, { inspectionId: inspectionId ?? null, isTemplate: '0' });

/** The items that an area asks to rate, each with the level that a new inspect starts from. */
export function itemsOfArea(records: UserRecords, areaId: unknown): Row[] {
  return records
    .find(itemOfArea, { inspectionAreaId: areaId ?? null }, { sort: 'printOrder' })
    .map(({ inspectionAreaId, inspectionItemId: itemId, ratingId: ratingsId, itemWeight, printOrder }) => {
      // If the item can't be found, its texts become null and the row stays in the list.
      const item = records.get(inspectionItem, itemId) ?? {};
      const { itemDescription = null, itemDescriptionLang = null, itemDescriptionEn = null } = item;
      return {
        itemId,
        inspectionAreaId,
        itemDescription,
        itemDescriptionLang,
        itemDescriptionEn,
        itemWeight,
        printOrder,
        ratingsId,
        ratingLevelsId: records.first(ratingLevel, { ratingId: ratingsId, isDefault: '1' })?.['id'] ?? null,
      };
    });
}

/**
 * Items keep their printOrder within an area, while the areas follow the order in which they are
 * found.
 */
export const itemsOfInspection = (records: UserRecords, inspectionId: unknown): Row[] =>
  areasOf(records, inspectionId).flatMap(({ id }) => itemsOfArea(records, id));

/** Rated items with their text, weight and place, which their area keeps. All are of one inspection. */
export function ratedItems(records: UserRecords, inspects: Row[]): Row[] {
  // The first inspect decides for all, so a caller must not mix inspections. An empty list has no
  // first one.
  const all = records.forPartsOf(inspection, inspects[0]?.['inspectionId']);
  if (!all) return [];
  const items = byId(records.find(inspectionItem));
  // Serves twice: to keep the rated items of the given inspects, and to find the area whose weight
  // and order apply.
  const areas = new Map(inspects.map((row) => [row['id'], row['inspectionAreaId']]));
  // Joins two ids into one text, as a Map would compare arrays by identity. The space keeps pairs
  // apart: area 1 with item 23 gives '1 23', area 12 with item 3 gives '12 3'.
  const itemKey = (areaId: unknown, itemId: unknown) => `${String(areaId)} ${String(itemId)}`;
  const ofAreas = new Map(
    all.find(itemOfArea).map((row) => [itemKey(row['inspectionAreaId'], row['inspectionItemId']), row]),
  );
  return all
    .find(ratedItem)
    .filter(({ inspectId }) => areas.has(inspectId))
    .map((row) => {
      const ofArea = ofAreas.get(itemKey(areas.get(row['inspectId']), row['itemId']));
      // An item that its area no longer lists counts with weight '1' and has no place in the
      // order.
      const { itemWeight = '1', printOrder = null } = ofArea ?? {};
      // The rated row comes after the item, so `id` stays that of the rated item. itemImages
      // depends on this.
      return { ...items.get(row['itemId']), ...row, itemWeight, printOrder };
    });
}

/** The photos of all rated items of an inspection. */
export function itemImages(records: UserRecords, inspectionId: unknown): Row[] {
  // Photos name their rated item and not the inspection, so the ids of its rated items are
  // collected first.
  const items = new Set(ratedItems(records, inspectsOf(records, inspectionId)).map(({ id }) => id));
  const all = records.forPartsOf(inspection, inspectionId);
  return all?.find(inspectImage).filter((row) => items.has(row['inspectToItemId'])) ?? [];
}

export const inspectsOf = (records: UserRecords, inspectionId: unknown): Row[] =>
  records.find(inspect, { inspectionId: inspectionId ?? null });

export function levelsOfScales(records: UserRecords, ratingIds: (Value | undefined)[]): Row[] {
  // Items often share a scale; the set makes repeated ids harmless, and each level is returned
  // once.
  const wanted = new Set(ratingIds);
  return records.find(ratingLevel).filter(({ ratingId }) => wanted.has(ratingId));
}
