/*
 * Gives an account its standard ticket categories: two fixed ones, then one for each trade.
 */
import type { Records } from '../../store/records.ts';
import { trades } from '../bids/trades.ts';
import { ticketCategory } from './tables.ts';

const standardNames = ['Misc.', 'Inspection', ...trades.map(({ label }) => label)];

/** Adds those that the account lacks. */
export function addStandardCategories(records: Records) {
  standardNames.forEach((category, at) => {
    if (records.first(ticketCategory, { category })) return;
    // Numbered by place in the full list, so skipped categories leave their numbers free.
    records.create(ticketCategory, { category, editable: '0', printOrder: at + 1, defaultId: at + 1 });
  });
}
