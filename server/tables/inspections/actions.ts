import { actionsOf } from '../../api/actions.ts';
import { listRows } from '../customers/places.ts';
import { inspection } from './tables.ts';

export const inspectionActions = actionsOf(inspection, {
  getInspectionsByUser: ({ records }) =>
    listRows(records, inspection, 'building').map((row) => ({ ...row, status: row['inspectionStatus'] })),
});
