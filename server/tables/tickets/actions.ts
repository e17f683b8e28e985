import { actionsOf } from '../../api/actions.ts';
import { listed } from '../customers/links.ts';
import { ticket } from './tables.ts';

export const ticketActions = actionsOf(ticket, {
  getTicketsByUser: (call) => listed(call, ticket, (row, building) => ({ ...row, buildingName: building })),
});
