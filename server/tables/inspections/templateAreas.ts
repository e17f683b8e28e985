import type { Records } from '../../store/records.ts';
import {
  historyImage,
  inspect,
  inspectImage,
  inspectionArea,
  inspectionHistory,
  inspectionSignatures,
  itemOfArea,
  ratedItem,
} from './tables.ts';

/** Gives an inspection its own copy of its template's areas and of what they ask to rate. */
export function copyTemplateAreas(all: Records, templateId: unknown, inspectionId: unknown): void {
  for (const area of all.find(inspectionArea, { inspectionId: templateId, isTemplate: '1' })) {
    const { id } = all.create(inspectionArea, { ...area, inspectionId, isTemplate: '0' });
    for (const item of all.find(itemOfArea, { inspectionAreaId: area['id'] }))
      all.create(itemOfArea, { ...item, inspectionAreaId: id });
  }
}

/** Deletes all that hangs on an inspection but its history entries' own rows. */
export function removeInspectionParts(all: Records, inspectionId: unknown): void {
  for (const { id } of all.find(inspectionArea, { inspectionId, isTemplate: '0' }))
    all.remove(itemOfArea, { inspectionAreaId: id });
  all.remove(inspectionArea, { inspectionId, isTemplate: '0' });
  for (const { id: inspectId } of all.find(inspect, { inspectionId })) {
    for (const { id } of all.find(ratedItem, { inspectId }))
      all.remove(inspectImage, { inspectToItemId: id });
    all.remove(ratedItem, { inspectId });
  }
  all.remove(inspect, { inspectionId });
  for (const { id } of all.find(inspectionHistory, { inspectionId }))
    all.remove(historyImage, { inspectionHistoryId: id });
  all.remove(inspectionSignatures, { inspectionId });
}
