import { parseAnswer } from '@/common/Requests/answer';
import type { LiveResult } from '@/common/Requests/saveResult';

/** What a create has made that was sent again after an unclear ending. Throws while that is still unclear. */
export function recordOfRetry<T>(result: LiveResult<T>): T | undefined {
  if (result.outcome === 'saved') return result.data;
  // What the server itself refuses doesn't exist, and what was typed since may be the cure.
  if (parseAnswer(result.failure.body)) return undefined;
  throw result.failure;
}
