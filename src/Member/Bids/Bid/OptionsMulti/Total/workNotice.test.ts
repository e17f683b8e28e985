/*
 * Runs `workNotice` through a table of trades, areas, worktype counts and floor checks, and
 * compares the notice it returns.
 */
import type { FloorCheck } from '@/domain/Bids/Work/workLists';
import { moduleLookupConst, type TradeKey } from '@/wiring/tradeTable';
import { workNotice } from './workNotice';

const unmeasured = 'No measurements entered';

// The fourth row expects a notice despite its 2 worktypes: a floor check, where there is one,
// counts instead of them, and it has 0 measured.
it.each<[TradeKey, string | undefined, number, FloorCheck | undefined, string | undefined]>([
  ['maid', undefined, 0, undefined, unmeasured],
  ['maid', '3', 1, undefined, undefined],
  ['maid', '141', 0, undefined, undefined],
  ['carpet', '3', 2, { measured: 0, floor: 0 }, unmeasured],
  ['carpet', '15', 2, { measured: 0, floor: 0 }, undefined],
  ['carpet', '3', 0, { measured: 90, floor: 10 }, undefined],
  ['tile', '3', 2, { measured: 90, floor: 0 }, 'No waxable or non-wax flooring entered'],
])('%s, area %s, %i worktypes, %j: %s', (key, catalogueArea, count, check, notice) => {
  expect(workNotice({ trade: moduleLookupConst[key], catalogueArea }, count, check)).toBe(notice);
});
