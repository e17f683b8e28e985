import type { ReadAction } from '@/common/Requests/serverActions';
import type { WorktypeLine } from '@/domain/Bids/Records/priceRows';
import { firstRow } from '@/domain/Bids/replies';
import type { PriceAdjustmentRows } from '@/domain/Bids/Trades/worksheetService';
import { amountOf } from '../figures';

/** Gives each worktype's factor, which is read once and stays the same while the screen is open. */
export function adjustmentReader(read: ReadAction<{ worktypeId: string }, PriceAdjustmentRows>) {
  const known = new Map<string, number | undefined>();
  return async ({ worktype_id: worktypeId }: WorktypeLine): Promise<number | undefined> => {
    if (!known.has(worktypeId)) {
      known.set(worktypeId, amountOf(firstRow(await read({ worktypeId }))?.priceAdjustment));
    }
    return known.get(worktypeId);
  };
}
