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
const tile = bid(demoBids.tile, 'price.tile');
const window = bid(demoBids.window, 'price.window');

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
  row('tile', 'tile', 'Clean + Seal', tile),
  row('tile-work', 'tile', 'Your price', tile, tap('Show Work')),
  row('window', 'window', 'Includes', window),
  row('window-work', 'window', 'Your total', window, tap('Show Work'), tap('Gutter Cleaning')),
  row('window-includes', 'window', 'Include in Total', window, tap('Includes')),
  row('window-decision', 'window', 'Add Description', window, tap('Decision')),
];
