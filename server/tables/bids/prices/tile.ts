/*
 * Describes to the shared worksheet actions how the Tile trade prices floor care. One table by
 * worktype holds both the rates and the starting choices, and a line's area adds up the two
 * surfaces named below. The price adjustment is answered separately and differs from 1 only for
 * worktype 36.
 */
import { actionsOf } from '../../../api/actions.ts';
import type { Fields } from '../../../store/table.ts';
import { worktypeOf } from '../catalogue/tables.ts';
import { sheetActions } from './sheetLines.ts';

interface FloorCare {
  rates?: Fields;
  choices: Fields;
}

const coats = { minWaxCoats: 3, maxWaxCoats: 5, waxCoatsPercent: 0.08 };
const floor = { itemsToMove: '2', buildingCondition: '3' };

/** By worktype, from stripping to sealing. The prices of the last two are the app's. */
const care: Record<number, FloorCare> = {
  34: { rates: { ...coats, basePrice: 0.42 }, choices: { ...floor, removeWax: '3', waxCoats: '4' } },
  35: {
    rates: { ...coats, basePrice: 0.25, minWaxCoats: 1, maxWaxCoats: 3 },
    choices: { ...floor, waxCoats: '2' },
  },
  36: { rates: { basePrice: 0.06 }, choices: floor },
  37: { rates: { basePrice: 0.1 }, choices: floor },
  38: { choices: { tileGroutAccess: '3', tileGroutCondition: '3' } },
  40: { choices: { sealColor: '1' } },
};

export const tileSheetActions = sheetActions({
  trade: 'Tile',
  surfaces: ['hardwax', 'hardnonwax'],
  // "0" is for what doesn't matter to a worktype.
  choices: {
    itemsToMove: '0',
    removeWax: '0',
    buildingCondition: '0',
    waxCoats: '0',
    tileGroutAccess: '0',
    tileGroutCondition: '0',
    sealColor: '0',
  },
  // These replace the zeros above: worktype 40 starts with a sealColor of "1" and "0" for the
  // rest. A worktype added to the trade needs an entry in care, since both lookups go without a
  // fallback.
  choicesOf: (worktypeId) => care[worktypeId].choices,
  ratesOf: (worktypeId) => ({ wagePercent: 0.01, ...care[worktypeId].rates }),
});

export const tileAdjustmentActions = actionsOf(worktypeOf.Tile, {
  getPriceAdjustment: ({ body }) => [{ priceAdjustment: Number(body['worktypeId']) === 36 ? '1.05' : '1' }],
});
