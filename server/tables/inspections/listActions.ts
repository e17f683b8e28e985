/*
 * Sets up the lists of inspections: taskListActions builds the handlers from the table and the
 * names of its columns, and they are then exposed under the action names that clients call.
 */
import { actionsOf } from '../../api/actions.ts';
import { taskListActions } from '../taskListActions.ts';
import { inspection } from './tables.ts';

const list = taskListActions({
  table: inspection,
  columns: ['inspectionNumber', 'score', 'isInternal'],
  status: 'inspectionStatus',
  number: 'inspectionNumber',
  building: 'building',
  filter: { field: 'internalFilter', column: 'isInternal' },
});

export const inspectionListActions = actionsOf(inspection, {
  getInspectionsByUser: list.all,
  getInspectionsByUserByRowNum: list.page,
  getInspectionsForGroup: list.group,
  getHeadersForStatus: list.headers,
});
