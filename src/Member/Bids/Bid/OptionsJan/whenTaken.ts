import type { SaveResult } from '@/common/Requests/saveResult';

/** Runs `then` once a write is saved or queued, so that a list shows each part of a save that went through. */
export async function whenTaken(write: Promise<SaveResult>, then: () => void): Promise<SaveResult> {
  const result = await write;
  if (result.outcome !== 'failed') then();
  return result;
}
