/*
 * Lists the sample ticket and the sample inspection made from a bid, both opened by URL with the
 * same query.
 */
import type { Row } from '../row.ts';
import { open } from '../steps.ts';

/**
 * A query string here, not the step maker that other row files call bid.
 */
const bid = '?module=Janitorial&page=proposalReports&bidId=501';

// prettier-ignore
export const rows: Row[] = [
  { name: 'bids/sample-ticket', state: 'member.tickets.templateCreate', user: 'master', shows: 'Select (5) days',
    steps: [open('member.tickets.templateCreate', bid)] },
  { name: 'bids/sample-inspection', state: 'member.inspections.templateCreate', user: 'master', shows: 'Create',
    steps: [open('member.inspections.templateCreate', bid)] },
];
