/*
 * Tour rows for one bid's follow-up tab and for the two lists of follow-ups.
 */
import { bid } from '../bidRoutes.ts';
import type { Row } from '../row.ts';
import { tap, type Step } from '../steps.ts';

/**
 * `as const` keeps `trade` a literal type instead of widening it to string.
 */
const hilltop = { trade: 'Janitorial', id: '521' } as const;

/**
 * The bid opens first, so extra steps act on its follow-up tab.
 */
const tab = (name: string, shows: string, ...steps: Step[]): Row => ({
  name: `followUps/${name}`,
  state: 'member.bids.bid.followUp',
  user: 'master',
  shows,
  steps: [bid(hilltop, 'followUp'), ...steps],
});

export const rows: Row[] = [
  tab('tab', 'Email Verification'),
  tab('reminder', 'Email addresses', tap('remind me')),
  tab('sent', 'Opened', tap(/^After Walkthrough/)),
  { name: 'followUps/scheduled-list', state: 'member.followUp.scheduled', user: 'master', shows: 'Upcoming' },
  { name: 'followUps/sent-list', state: 'member.followUp.sent', user: 'master', shows: 'Returned' },
];
