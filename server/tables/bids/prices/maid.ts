/*
 * Feeds the Maid trade's rules into the shared worksheet actions, and answers the price adjustment
 * with a fixed 1.00. Because whole lines are stored, the rates below become part of each saved
 * line, and a stored rate wins over the one worked out here when the line is read again.
 */
import { actionsOf } from '../../../api/actions.ts';
import { entry } from '../catalogue/entries.ts';
import { worktypeOf } from '../catalogue/tables.ts';
import { worktypesOf } from '../catalogue/worktypes.ts';
import { sheetActions } from './sheetLines.ts';

/** How much more than a weekly visit each worktype takes. */
const multipliers: Record<number, number> = { 45: 1.15, 46: 1.35, 41: 1.6, 42: 1.9, 43: 2.2 };

const whole = { forCarpet: 'Y', forWaxSurface: 'Y', forNonWaxSurface: 'Y', forWood: 'Y' };

export const maidSheetActions = sheetActions({
  trade: 'Maid',
  storesWholeLines: true,
  startsWithoutArea: true,
  choices: {
    difficulty: '3',
    expectation: '3',
    panes: '0',
    paneCount: '0',
    pets: '0',
    petCount: '0',
    stove: '0',
    fridge: '0',
  },
  // A worktype that isn't in the table of multipliers counts as 1.
  ratesOf: (worktypeId) => ({
    ...whole,
    parent_id: entry(worktypesOf.Maid, worktypeId).parentId ?? '0',
    price_multiplier: multipliers[worktypeId] ?? 1,
  }),
});

export const maidAdjustmentActions = actionsOf(worktypeOf.Maid, {
  getPriceAdjustment: () => [{ priceAdjustment: '1.00' }],
});
