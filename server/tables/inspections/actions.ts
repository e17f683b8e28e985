import { actionsOf } from '../../api/actions.ts';
import { listRows } from '../customers/places.ts';
import { deficientAreas, deficientInspects, deficientItems } from './deficiencies.ts';
import { inspect, inspectImage, inspection, inspectionArea, ratedItem } from './tables.ts';

export const inspectionActions = actionsOf(inspection, {
  getInspectionsByUser: ({ records }) =>
    listRows(records, inspection, 'building').map((row) => ({ ...row, status: row['inspectionStatus'] })),
});

export const inspectionAreaActions = actionsOf(inspectionArea, {
  getAreasForInspectionTicket: ({ records, body }) => deficientAreas(records, body['ticketId']),
});

export const inspectActions = actionsOf(inspect, {
  getDeficientInspectsByInspectionId: ({ records, body }) => deficientInspects(records, body['inspectionId']),
});

export const ratedItemActions = actionsOf(ratedItem, {
  getDeficientItemsByInspectionId: ({ records, body }) => deficientItems(records, body['inspectionId']),
});

export const inspectImageActions = actionsOf(inspectImage, {
  getImagesForDeficientItems: ({ records, body }) =>
    deficientItems(records, body['inspectionId']).flatMap(({ id }) =>
      records.find(inspectImage, { inspectToItemId: id }),
    ),
});
