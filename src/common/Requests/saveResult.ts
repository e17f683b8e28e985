import type { RequestFailure } from './requestFailure';

/** How a save ended. A queued one is safe on the phone and goes out with the next sync. */
export type SaveResult<R = unknown> =
  { outcome: 'saved'; data: R } | { outcome: 'queued' } | { outcome: 'failed'; failure: RequestFailure };
