import type { CrossUserEntry } from '@/common/Utils/appEvents';
import { sameText } from '@/common/Utils/sameText';
import { tradeNamed } from '@/wiring/tradeTable';

export interface Person {
  userAccessId: string;
  firstName: string;
  lastName: string;
}

/** Navigation name of the trade that the header's right text names. */
export function moduleOf(rightText: string): string {
  return rightText === 'Follow-up' ? 'janitorial' : (tradeNamed(rightText)?.navName ?? '');
}

/** Rights to other people's bids are kept page by page, and one page is called otherwise. */
export function pageOf(module: string): string {
  return module === 'constructionCleaning' ? 'construction' : module;
}

/** The signed-in user first, then the others, each once. */
export function entriesOf(user: Person, others: readonly Person[]): CrossUserEntry[] {
  const rest = others.filter(({ userAccessId }) => !sameText(userAccessId, user.userAccessId));
  return [user, ...rest].map(({ userAccessId, firstName, lastName }) => ({
    accessId: String(userAccessId),
    name: `${firstName} ${lastName}`,
  }));
}
