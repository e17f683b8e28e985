import { actionsOf } from '../../api/actions.ts';
import { listRows } from '../customers/places.ts';
import { ticket } from '../tickets/tables.ts';
import { checklist } from './tables.ts';

export const checklistActions = actionsOf(checklist, {
  getChecklistsByUser: ({ records }) => listRows(records, checklist, 'buildingname'),
  // Their tasks aren't kept here yet.
  getInUseChecklistInfoForTicket: ({ records, user, body: { ticketId } }) =>
    records
      .find(checklist, { ticketId, userAccessId: user.accessId, isResults: '0' })
      .map(({ id }) => ({ id, completedTasks: '0', numTasks: '0' })),
  setResultForActiveChecklistsInTicket: ({ records, body: { ticketId } }) => {
    const all = records.forChangeOf(ticket, ticketId);
    for (const { id } of all.find(checklist, { ticketId })) all.save(checklist, id, { isResults: '1' });
  },
});
