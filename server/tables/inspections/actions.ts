import { actionsOf } from '../../api/actions.ts';
import type { UserRecords } from '../../rights/userRecords.ts';
import type { Row } from '../../store/table.ts';
import { listRows } from '../customers/places.ts';
import { customer } from '../customers/tables.ts';
import { deficientAreas, deficientInspects, deficientItems } from './deficiencies.ts';
import {
  inspect,
  inspectImage,
  inspection,
  inspectionArea,
  inspectionTemplate,
  ratedItem,
} from './tables.ts';

const findings = (records: UserRecords, row: Row) => ({
  isStarted: records.count(inspect, { inspectionId: row['id'] }) ? '1' : '0',
  isDeficient: deficientInspects(records, row['id']).length ? '1' : '0',
  autoTicketCreation: records.get(customer, row['customerId'])?.['autoTicketCreation'] ?? '0',
});

export const inspectionActions = actionsOf(inspection, {
  getInspectionsByUser: ({ records }) =>
    listRows(records, inspection, 'building').map((row) => ({ ...row, status: row['inspectionStatus'] })),
  getInspectionById: ({ records, body }) => {
    const row = records.get(inspection, body['id']);
    if (!row) return null;
    const minutes = Math.round(Number(row['budgetHours']) * 60);
    const template = records.get(inspectionTemplate, row['inspectionTemplateId']);
    return {
      ...row,
      ...findings(records, row),
      isTemplateScheduled: template?.['scheduled'] ?? '0',
      timeHrs: String(Math.floor(minutes / 60)),
      timeMin: String(minutes % 60),
    };
  },
  getInspectionToMark: ({ records, body }) => {
    const row = records.get(inspection, body['id']);
    return row && { ...row, ...findings(records, row) };
  },
  updateTicketId: ({ records, body: { inspectionId, ticketId } }) => {
    records.save(inspection, inspectionId, { ticketId });
  },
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
