import { toFailure, type RequestFailure } from './requestFailure';

/** How a live-only write ended. One that failed is never sent later. */
export type LiveResult<R = unknown> =
  { outcome: 'saved'; data: R } | { outcome: 'failed'; failure: RequestFailure };

/** How any other write ended. Queued means offline: it is safe on the phone and goes out with the next sync. */
export type SaveResult<R = unknown> = LiveResult<R> | { outcome: 'queued' };

/** For a chain of calls that ends with the first failure. */
export function dataOrThrow<R>(result: LiveResult<R>): R {
  if (result.outcome === 'failed') throw result.failure;
  return result.data;
}

/** The other way round: how such a chain ended. */
export function resultOf<R>(chain: () => Promise<R>): Promise<LiveResult<R>> {
  return chain().then(
    (data) => ({ outcome: 'saved', data }),
    (error: unknown) => ({ outcome: 'failed', failure: toFailure(error) }),
  );
}

/** Waits for all of several writes. Failed if any has failed, else queued if any is. */
export async function together(writes: readonly Promise<SaveResult>[]): Promise<SaveResult> {
  const results = await Promise.all(writes);
  const first = (outcome: SaveResult['outcome']) => results.find((result) => result.outcome === outcome);
  return first('failed') ?? first('queued') ?? { outcome: 'saved', data: undefined };
}
