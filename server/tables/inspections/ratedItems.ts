// What stands below an inspection's areas, joined as the app reads it.
import type { UserRecords } from '../../rights/userRecords.ts';
import type { Row, Value } from '../../store/table.ts';
import { inspect, inspectionArea, inspectionItem, itemOfArea, ratedItem, ratingLevel } from './tables.ts';

const byId = (rows: Row[]) => new Map(rows.map((row) => [row['id'], row]));

const areasOf = (records: UserRecords, inspectionId: unknown) =>
  records.find(inspectionArea, { inspectionId: inspectionId ?? null, isTemplate: '0' });

/** The items that an area asks to rate, each with the level that a new inspect starts from. */
export function itemsOfArea(records: UserRecords, areaId: unknown): Row[] {
  return records
    .find(itemOfArea, { inspectionAreaId: areaId ?? null }, { sort: 'printOrder' })
    .map(({ inspectionAreaId, inspectionItemId: itemId, ratingId: ratingsId, itemWeight, printOrder }) => {
      const item = records.get(inspectionItem, itemId) ?? {};
      const { itemDescription = null, itemDescriptionLang = null, itemDescriptionEn = null } = item;
      return {
        ...{ itemId, inspectionAreaId, itemDescription, itemDescriptionLang, itemDescriptionEn },
        ...{ itemWeight, printOrder, ratingsId },
        ratingLevelsId: records.first(ratingLevel, { ratingId: ratingsId, isDefault: '1' })?.['id'] ?? null,
      };
    });
}

export const itemsOfInspection = (records: UserRecords, inspectionId: unknown): Row[] =>
  areasOf(records, inspectionId).flatMap(({ id }) => itemsOfArea(records, id));

/** Rated items with their text, weight and place, which their area keeps. */
export function ratedItems(records: UserRecords, inspects: Row[]): Row[] {
  const items = byId(records.find(inspectionItem));
  const ofAreas = new Map<string, Row>();
  for (const areaId of new Set(inspects.map((row) => row['inspectionAreaId'])))
    for (const row of records.find(itemOfArea, { inspectionAreaId: areaId }))
      ofAreas.set(`${areaId} ${row['inspectionItemId']}`, row);

  return inspects.flatMap(({ id: inspectId, inspectionAreaId }) =>
    records.find(ratedItem, { inspectId }).map((row) => {
      const { itemWeight = '1', printOrder = null } =
        ofAreas.get(`${inspectionAreaId} ${row['itemId']}`) ?? {};
      return { ...items.get(row['itemId']), ...row, itemWeight, printOrder };
    }),
  );
}

export const inspectsOf = (records: UserRecords, inspectionId: unknown): Row[] =>
  records.find(inspect, { inspectionId: inspectionId ?? null });

export function levelsOfScales(records: UserRecords, ratingIds: (Value | undefined)[]): Row[] {
  const wanted = new Set(ratingIds);
  return records.find(ratingLevel).filter(({ ratingId }) => wanted.has(ratingId));
}
