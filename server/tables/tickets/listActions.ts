/*
 * Builds the list reads of tickets from the shared task list actions and sets each ticket's
 * category name beside its categoryId. The three ticket lists pass through withCategories, while
 * the status headers go out as they come.
 */
import { actionsOf } from '../../api/actions.ts';
import type { Call } from '../../api/call.ts';
import type { Row } from '../../store/table.ts';
import { taskListActions } from '../taskListActions.ts';
import { ticket, ticketCategory } from './tables.ts';

const list = taskListActions({
  table: ticket,
  columns: ['ticketNumber', 'categoryId'],
  status: 'status',
  number: 'ticketNumber',
  building: 'buildingName',
  filter: { field: 'categoryFilter', column: 'categoryId' },
});

const withCategories = (read: (call: Call) => Row[]) => (call: Call) => {
  // Read once per call, so a long list needs no lookup per ticket. A categoryId without a match
  // gives null.
  const categories = new Map(call.records.find(ticketCategory).map((row) => [row['id'], row['category']]));
  return read(call).map((row) => ({ ...row, category: categories.get(row['categoryId']) ?? null }));
};

export const ticketListActions = actionsOf(ticket, {
  getTicketsByUser: withCategories(list.all),
  getTicketsByUserByRowNum: withCategories(list.page),
  getTicketsForGroup: withCategories(list.group),
  getHeadersForStatus: list.headers,
});
