/*
 * Declares the review screen and the typed options its URL can carry.
 */
import { needsReviewLinkOrAccess } from './needs';
import { frame, screen, type StateTable } from './screen';

/**
 * Each name becomes an integer parameter of the query: `fromView` turns into `{fromView:int}`, so
 * `?fromView=1` reaches the screen as the number 1.
 */
const options = [
  'emailId',
  'fromView',
  'fromHistory',
  'performanceToGoal',
  'bestAreas',
  'bestItems',
  'scoreHistory',
  'historyCount',
  'linkToInsp',
  'notesAndImg',
  'useStandard',
];

export const review = {
  'member.review': frame('/review'),
  'member.review.inspection': screen(
    `/inspection/:id?${options.map((name) => `{${name}:int}`).join('&')}`,
    async () => (await import('@/Member/Review/Inspection/reviewCharts')).ReviewViewController,
    { onEnter: needsReviewLinkOrAccess },
  ),
} satisfies StateTable;
