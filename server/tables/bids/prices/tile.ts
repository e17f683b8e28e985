import { actionsOf } from '../../../api/actions.ts';
import type { Fields } from '../../../store/table.ts';
import { worktypeOf } from '../catalogue/tables.ts';
import { sheetActions } from './sheetLines.ts';

/** "0" for what doesn't matter to a worktype. */
const choices = {
  itemsToMove: '0',
  removeWax: '0',
  buildingCondition: '0',
  waxCoats: '0',
  tileGroutAccess: '0',
  tileGroutCondition: '0',
  sealColor: '0',
};
const floor = { itemsToMove: '2', buildingCondition: '3', wagePercent: 0.01 };
const coats = { minWaxCoats: 3, maxWaxCoats: 5, waxCoatsPercent: 0.08 };

/** By worktype, from stripping to sealing. The prices of the last two are the app's. */
const rates: Record<number, Fields> = {
  34: { ...floor, ...coats, basePrice: 0.42, removeWax: '3', waxCoats: '4' },
  35: { ...floor, ...coats, basePrice: 0.25, minWaxCoats: 1, maxWaxCoats: 3, waxCoats: '2' },
  36: { ...floor, basePrice: 0.06 },
  37: { ...floor, basePrice: 0.1 },
  38: { wagePercent: 0.01, tileGroutAccess: '3', tileGroutCondition: '3' },
  40: { sealColor: '1' },
};

export const tileSheetActions = sheetActions({
  trade: 'Tile',
  surfaces: ['hardwax', 'hardnonwax'],
  choices,
  ratesOf: (worktypeId) => rates[worktypeId],
});

export const tileAdjustmentActions = actionsOf(worktypeOf.Tile, {
  getPriceAdjustment: ({ body }) => [{ priceAdjustment: Number(body['worktypeId']) === 36 ? '1.05' : '1' }],
});
