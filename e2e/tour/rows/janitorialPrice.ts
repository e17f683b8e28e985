/*
 * Tour rows for the janitorial price tab, as it opens and after changes.
 */
import { bid, demoBids } from '../bidRoutes.ts';
import type { Row } from '../row.ts';
import { fill, tap, type Step } from '../steps.ts';

/**
 * The order of the ids must match the names on the left.
 */
const [oneTime, withoutPrice] = ['503', '512'].map((id) => ({ trade: 'Janitorial', id }) as const);

/**
 * Adds no step of its own, so callers pass the bid first.
 */
const row = (name: string, shows: string, ...steps: Step[]): Row => ({
  name: `bids/price-janitorial${name}`,
  state: 'member.bids.bid.price.janitorial',
  user: 'master',
  shows,
  steps,
});

const price = bid(demoBids.janitorial, 'price.janitorial');

/**
 * In the `-once` row, a price of 300 over 6 hours gives '$50.00'.
 */
export const rows: Row[] = [
  row('', 'Hourly Rate', price),
  row('-changed', 'Hourly Rate', price, fill({ Overhead: '30', 'Enter Price': '900' }), tap('Recalculate')),
  row('-reference', 'Total', price, tap('Reference')),
  row('-average', '# of Cleaners', price, tap('Average Wage')),
  row(
    '-once',
    '$50.00',
    bid(oneTime, 'price.janitorial'),
    fill({ Hours: '6', 'Enter Price': '300' }),
    tap('Recalculate'),
  ),
  row('-inactive', 'Inactive: see', bid(withoutPrice, 'price.janitorial')),
];
