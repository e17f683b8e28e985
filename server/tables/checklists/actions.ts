import { actionsOf } from '../../api/actions.ts';
import { listed } from '../customers/links.ts';
import { checklist } from './tables.ts';

export const checklistActions = actionsOf(checklist, {
  getChecklistsByUser: (call) =>
    listed(call, checklist, (row, building) => ({ ...row, buildingname: building })),
});
