/*
 * Lists the proposal previews: a single bid's, the same with its layout settings open, and that of
 * a combined bid. The combined one has a state outside member.bids.bid, so it gets there by a step
 * of its own.
 */
import { openCombinedPreview } from '../../bids/support/demoBids.ts';
import { bid, demoBids } from '../bidRoutes.ts';
import type { Row } from '../row.ts';
import { tap } from '../steps.ts';

const preview = bid(demoBids.janitorial, 'preview');

export const rows: Row[] = [
  {
    name: 'bids/preview',
    state: 'member.bids.bid.preview',
    user: 'master',
    shows: 'Proposal for janitorial service',
    steps: [preview],
  },
  {
    name: 'bids/preview-layout',
    state: 'member.bids.bid.preview',
    user: 'master',
    shows: 'Start NEW Page:',
    steps: [preview, tap('Set Layout')],
  },
  {
    name: 'bids/preview-combined',
    state: 'member.combined.preview',
    user: 'master',
    shows: 'Proposal for janitorial service',
    steps: [openCombinedPreview],
  },
];
