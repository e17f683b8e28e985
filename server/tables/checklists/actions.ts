import { actionsOf } from '../../api/actions.ts';
import { listRows } from '../customers/places.ts';
import { ticket } from '../tickets/tables.ts';
import { checklist } from './tables.ts';

export const checklistActions = actionsOf(checklist, {
  getChecklistsByUser: ({ records }) => listRows(records, checklist, 'buildingname'),
  setResultForActiveChecklistsInTicket: ({ records, body: { ticketId } }) => {
    const all = records.forChangeOf(ticket, ticketId);
    for (const { id } of all.find(checklist, { ticketId })) all.save(checklist, id, { isResults: '1' });
  },
});
