import { bid, demoBids } from '../bidRoutes.ts';
import type { Row } from '../row.ts';
import { inTurn, tap, tapText, type Step } from '../steps.ts';

const row = (name: string, screen: string, shows: string, ...steps: Step[]): Row => ({
  name: `bids/price-${name}`,
  state: `member.bids.bid.price.${screen}`,
  user: 'master',
  shows,
  steps,
});

const carpet = bid(demoBids.carpet, 'price.carpet');

export const rows: Row[] = [
  row('carpet', 'carpet', 'Recalculate', carpet),
  row('carpet-work', 'carpet', 'Your price', carpet, tap('Show Work'), tap('Upholstery')),
  row('carpet-decision', 'carpet', 'Add Description', carpet, tap('Decision')),
  row(
    'carpet-wording',
    'carpet',
    'Select frequency...',
    inTurn(
      carpet,
      tap('Decision'),
      tap('Wording'),
      tapText('Complete Cleaning of Carpet using Dry Shampoo method'),
    ),
  ),
];
