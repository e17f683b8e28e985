/*
 * Handles the rating of an inspection's items, from creating them for an inspect to their photos
 * and the lists of what was deficient. Rated items hang on an inspect and photos on a rated item,
 * so reads go down that chain and a deletion works from its far end. The joins are left to the
 * shared helpers, so rows come back with the same texts and weights whichever action returns them.
 * An inspect has to exist before items can be made from its area.
 */
import { actionsOf } from '../../api/actions.ts';
import { Refusal } from '../../refusal.ts';
import type { UserRecords } from '../../rights/userRecords.ts';
import type { Fields, Row } from '../../store/table.ts';
import { deficientAreas, deficientInspects, deficientItems } from './deficiencies.ts';
import {
  inspectsOf,
  itemImages,
  itemsOfArea,
  itemsOfInspection,
  levelsOfScales,
  ratedItems,
} from './ratedItems.ts';
import {
  inspect,
  inspectImage,
  inspection,
  inspectionArea,
  itemOfArea,
  ratedItem,
  ratingLevel,
} from './tables.ts';

export const inspectionAreaActions = actionsOf(inspectionArea, {
  getAreasForInspectionTicket: ({ records, body }) => deficientAreas(records, body['ticketId']),
});

export const itemOfAreaActions = actionsOf(itemOfArea, {
  getInspectionItemsByInspectionId: ({ records, body }) => itemsOfInspection(records, body['inspectionId']),
});

export const ratingLevelActions = actionsOf(ratingLevel, {
  // Starts from what was rated, so a scale that no rated item uses is missing here.
  // getRatingLevelsForInspectionItems starts from what the areas ask for, and so has levels before
  // the first rating.
  getRatingLevelsByInspectionId: ({ records, body }) =>
    levelsInUse(records, ratedItems(records, inspectsOf(records, body['inspectionId']))),
  getRatingLevelsByInspectId: ({ records, body }) =>
    levelsInUse(records, records.find(ratedItem, { inspectId: body['inspectId'] ?? null })),
  getRatingLevelsForInspectionItems: ({ records, body }) =>
    levelsInUse(records, itemsOfInspection(records, body['inspectionId'])),
});

/**
 * Defined below its callers, which works because they run it on a request, long after the module
 * has loaded. It can't be called while the actions above are being set up.
 */
const levelsInUse = (records: UserRecords, items: Row[]) =>
  levelsOfScales(
    records,
    items.map((item) => item['ratingsId']),
  );

export const inspectActions = actionsOf(inspect, {
  getDeficientInspectsByInspectionId: ({ records, body }) => deficientInspects(records, body['inspectionId']),
  isInspectionDeficient: ({ records, body }) => deficientInspects(records, body['inspectionId']).length > 0,
  getInspectForSync: ({ records, body }) => withInspector(records, body['inspectId']),
  deleteInspect: ({ records, body: { inspectId = null } }) => {
    // Photos go first, then their rated item, then the inspect: each is found through the id of
    // its parent, so none is left without one.
    for (const { id: inspectToItemId } of records.find(ratedItem, { inspectId })) {
      for (const { id } of records.find(inspectImage, { inspectToItemId })) records.remove(inspectImage, id);
      records.remove(ratedItem, inspectToItemId);
    }
    records.remove(inspect, inspectId);
  },
});

/** An inspect with the account that its inspection belongs to. */
function withInspector(records: UserRecords, inspectId: unknown): Row | undefined {
  const row = records.get(inspect, inspectId);
  // An inspect that isn't found is passed on as undefined. One whose inspection isn't found still
  // comes back, with a null userId.
  return row && { ...row, userId: records.get(inspection, row['inspectionId'])?.['userId'] ?? null };
}

export const ratedItemActions = actionsOf(ratedItem, {
  getDeficientItemsByInspectionId: ({ records, body }) => deficientItems(records, body['inspectionId']),
  getInspectItemsByInspectionId: ({ records, body }) =>
    ratedItems(records, inspectsOf(records, body['inspectionId'])),
  createInspectToItemsFromArea: ({ records, body: { inspectId, areaId } }) => {
    const row = records.get(inspect, inspectId);
    // Checked before the loop, so that no item is created for an inspect that doesn't exist.
    if (!row) throw new Refusal(404, `There is no inspect ${String(inspectId)}`);
    for (const { itemId, ratingsId, ratingLevelsId } of itemsOfArea(records, areaId))
      records.create(ratedItem, { inspectId, itemId, ratingsId, ratingLevelsId });
    // Reads the inspect's items back instead of returning the created rows, which lack text,
    // weight and order.
    return ratedItems(records, [row]);
  },
  saveMultipleInspectToItems: ({ records, body }) =>
    (body['itemList'] as Fields[]).map(({ localId, ...item }) => {
      // Takes just the table's own columns from what was sent, so joined fields such as
      // itemDescription don't reach the create.
      const fields = Object.fromEntries(ratedItem.columns.map((column) => [column, item[column]]));
      // localId is set aside before saving and put back afterwards, so the sender can tell which
      // of its items got which id.
      return { ...records.create(ratedItem, fields), localId };
    }),
  saveComment: ({ records, body: { id, comment, commentLang, commentEn } }) =>
    records.save(ratedItem, id, { comment, commentLang, commentEn }),
  getInspectToItemForSync: ({ records, body }) => {
    const row = records.get(ratedItem, body['inspectToItemId']);
    // The way leads from the rated item to its inspect and on to the inspection. A break after the
    // first step gives nulls; a missing rated item gives undefined.
    const { inspectionId = null, userId = null } = withInspector(records, row?.['inspectId']) ?? {};
    return row && { ...row, inspectionId, userId };
  },
});

export const inspectImageActions = actionsOf(inspectImage, {
  getImagesByInspectionId: ({ records, body }) => itemImages(records, body['inspectionId']),
  getImagesForDeficientItems: ({ records, body }) =>
    deficientItems(records, body['inspectionId']).flatMap(({ id }) =>
      records.find(inspectImage, { inspectToItemId: id }),
    ),
  deleteByImageName: ({ records, body }) => {
    // All photos with a given name are removed, and a name without a match is passed over.
    for (const name of body['imageNames'] as unknown[])
      for (const { id } of records.find(inspectImage, { name })) records.remove(inspectImage, id);
  },
});
