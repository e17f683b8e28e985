import * as to from '../routes.ts';
import type { Row } from '../row.ts';
import { inTurn, tap, type Step } from '../steps.ts';

const list = (name: string, shows: string, ...steps: Step[]): Row => ({
  name: `bids/list${name}`,
  state: 'member.bids.select',
  user: 'master',
  shows,
  steps,
});
const listOf = (trade: string) => inTurn(to.mainMenu, tap('Bids'), tap(trade));

export const rows: Row[] = [
  list('', 'Select Existing', listOf('Move In/Out')),
  list('-open', 'Main Street nightly', listOf('Janitorial'), tap(/^Bid:/)),
  // Shown once to each user, so no other row may take "admin" to this list.
  { ...list('-reminder', 'Important Reminders', listOf('Disinfecting')), user: 'admin' },
];
