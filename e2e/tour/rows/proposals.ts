/*
 * Tour rows for proposals of several trades, including ones that lack measurements or a price.
 * Janitorial bids use the `proposal` tab, the other trades `proposal2`.
 */
import { bid, demoBids } from '../bidRoutes.ts';
import type { Row } from '../row.ts';
import { see, tap, type Step } from '../steps.ts';

const tab = bid(demoBids.janitorial, 'proposal');

/**
 * Starting point for the combined proposal, which is reached by tapping on from a single bid.
 */
const westgate = bid({ trade: 'Janitorial', id: '512' }, 'proposal');

/**
 * The state is given without its prefix: 'view' becomes 'member.view'. An empty name yields plain
 * 'bids/proposal'.
 */
const row = (name: string, state: string, shows: string, ...steps: Step[]): Row => ({
  name: `bids/proposal${name}`,
  state: `member.${state}`,
  user: 'master',
  shows,
  steps,
});

/**
 * The `-price` row waits for 'Measurement Summary' before tapping Preview, so the tap does not
 * come before the tab has its content.
 */
export const rows: Row[] = [
  row('', 'bids.bid.proposal', 'Area Hours Summary', tab),
  row('-system', 'bids.bid.proposal', 'Our Work Plan', tab, tap(/^System Highlights/)),
  row('-service', 'bids.bid.proposal', 'ID Badges', tab, tap(/^Service Highlights/)),
  row('-page', 'view', '1/7', tab, tap(/^System Highlights/), tap('View Our Work Plan')),
  row('-versions', 'viewSelect', 'Save', tab, tap(/^Service Highlights/), tap('Options of ID Badges')),
  row('-carpet', 'bids.bid.proposal2', 'Measurement Summary', bid(demoBids.carpet, 'proposal2')),
  row(
    '-window',
    'bids.bid.proposal2',
    'Returned',
    bid(demoBids.window, 'proposal2'),
    tap(/^Email Verification/),
  ),
  row(
    '-unmeasured',
    'bids.bid.proposal',
    'To activate, enter measurements',
    bid({ trade: 'Janitorial', id: '511' }, 'proposal'),
    tap('Measurement Summary', 'checkbox'),
  ),
  row(
    '-price',
    'bids.bid.proposal2',
    'No AMOUNT entered on PRICE tab',
    bid({ trade: 'Tile', id: '516' }, 'proposal2'),
    see('Measurement Summary'),
    tap('Preview'),
  ),
  row('-combined', 'combined.proposal', 'Westgate carpets', westgate, tap('Combine')),
];
