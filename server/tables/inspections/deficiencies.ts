// What an inspection found wanting, which is the work of its ticket.
import type { UserRecords } from '../../rights/userRecords.ts';
import type { Row } from '../../store/table.ts';
import { isOn } from '../../store/values.ts';
import { inspect, inspection, inspectionArea, inspectionItem, ratedItem, ratingLevel } from './tables.ts';

/**
 * Relies on the flag stored with the inspect, not on the levels of its items. A missing id is
 * searched for as null.
 */
export const deficientInspects = (records: UserRecords, inspectionId: unknown): Row[] =>
  records.find(inspect, { inspectionId: inspectionId ?? null, isDeficient: '1' });

export function deficientAreas(records: UserRecords, ticketId: unknown): Row[] {
  const source = ticketId ? records.first(inspection, { ticketId }) : undefined;
  // The areas are filtered by these ids, not mapped from the inspects, so an area with two
  // deficient inspects is still listed once.
  const areaIds = deficientInspects(records, source?.['id']).map((row) => row['inspectionAreaId']);
  return records
    .find(inspectionArea, { inspectionId: source?.['id'] ?? null })
    .filter(({ id }) => areaIds.includes(id))
    .map((area) => ({
      id: area['id'],
      printOrder: area['printOrder'],
      areadesc: area['areaDescription'],
      areadescLang: area['areaDescriptionLang'],
      areadescEn: area['areaDescriptionEn'],
    }));
}

export function deficientItems(records: UserRecords, inspectionId: unknown): Row[] {
  return deficientInspects(records, inspectionId)
    .flatMap(({ id }) => records.find(ratedItem, { inspectId: id }))
    .flatMap((rated) => {
      const level = records.get(ratingLevel, rated['ratingLevelsId']);
      // An inspect marked deficient can also hold items with a good level. Those, and items
      // without a level, are dropped by the empty array.
      if (!level || !isOn(level['deficient'])) return [];
      const { name: ratingName, nameLang: ratingNameLang, nameEn: ratingNameEn, color } = level;
      const item = records.get(inspectionItem, rated['itemId']);
      // The rated row is spread over the item, so `id` is that of the rated item.
      // getImagesForDeficientItems looks up photos by it.
      return { ...item, ...rated, ratingName, ratingNameLang, ratingNameEn, color };
    });
}
