import { parseAnswer } from '@/common/Requests/answer';
import type { RequestFailure } from '@/common/Requests/requestFailure';

/** What becomes of a change that failed in a sync. Only a refused one is given up. */
export type Verdict = 'notReached' | 'signedOut' | 'refused' | 'later';

export function verdictOn(failure: RequestFailure, { afterSignIn = false } = {}): Verdict {
  if (failure.kind === 'notReached') return 'notReached';
  // The error pages of a Wi-Fi or a proxy have the same numbers as the server's refusals.
  const isFromServer = !!parseAnswer(failure.body);
  // A 403 ends the session. With a new token it can only mean the change, which would end every session to come.
  if (failure.status === 403 && afterSignIn && isFromServer) return 'refused';
  if (failure.status === 401 || failure.status === 403) return 'signedOut';
  return failure.isFinal && isFromServer ? 'refused' : 'later';
}
