/*
 * Shows one review screen twice, with its sections requested and without them.
 */
import type { Row } from '../row.ts';
import { open } from '../steps.ts';

/**
 * The score row passes only `fromView=1`, leaving out these section flags.
 */
const everything =
  '?fromView=1&performanceToGoal=1&bestAreas=1&bestItems=1&scoreHistory=1&historyCount=12&linkToInsp=1';

// prettier-ignore
export const rows: Row[] = [
  { name: 'reviews/review', state: 'member.review.inspection', user: 'master', shows: 'Items Checked',
    steps: [open('member.review.inspection', everything)] },
  { name: 'reviews/score', state: 'member.review.inspection', user: 'master', shows: '82%',
    steps: [open('member.review.inspection', '?fromView=1')] },
];
