import { actionsOf } from '../../api/actions.ts';
import { listRows } from '../customers/places.ts';
import { checklist } from './tables.ts';

export const checklistActions = actionsOf(checklist, {
  getChecklistsByUser: ({ records }) => listRows(records, checklist, 'buildingname'),
});
