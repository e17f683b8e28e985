import { actionsOf } from '../../api/actions.ts';
import { listed } from '../customers/links.ts';
import { inspection } from './tables.ts';

export const inspectionActions = actionsOf(inspection, {
  getInspectionsByUser: (call) =>
    listed(call, inspection, (row, building) => ({ ...row, building, status: row['inspectionStatus'] })),
});
