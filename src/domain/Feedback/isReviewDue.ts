import type { UserStats } from '@/common/Account/Preferences/userStatsService';
import { readMoment } from '@/common/Time/dateLibrary';

const aDay = 24 * 60 * 60 * 1000;

/** Thirty days after the first sign-in, then every sixty days, until the user has agreed to review the app. */
export function isReviewDue(stats: UserStats, now: Date): boolean {
  const daysSince = (moment: string) => Math.floor((now.getTime() - readMoment(moment).getTime()) / aDay);
  const { reviewedApp, appLoginFirstFormatted: first, appLoginLastFormatted: lastAsked } = stats;
  if (Number(reviewedApp) !== 0) return false;
  if (lastAsked) return daysSince(lastAsked) >= 60;
  return Boolean(first) && daysSince(first) >= 30;
}
