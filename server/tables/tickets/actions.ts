import { actionsOf } from '../../api/actions.ts';
import { listRows } from '../customers/places.ts';
import { ticket } from './tables.ts';

export const ticketActions = actionsOf(ticket, {
  getTicketsByUser: ({ records }) => listRows(records, ticket, 'buildingName'),
});
