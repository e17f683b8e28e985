/*
 * Handles the prices of construction bids, from the phase behind each sheet line to the windows
 * that a bid includes. The window block has to exist first, since its floors link to its id.
 * Totals and panes by floor are then saved by separate requests, and neither is worked out from
 * the other here.
 */
import { actionsOf } from '../../../api/actions.ts';
import type { UserRecords } from '../../../rights/userRecords.ts';
import type { Fields } from '../../../store/table.ts';
import { requireBid } from '../bids.ts';
import { worktypeOf } from '../catalogue/tables.ts';
import { siteWindowFloors, siteWindows } from '../priceTables.ts';
import { bidIdIn } from '../spellings.ts';
import { sheetActions } from './sheetLines.ts';

/** By worktype, from the rough clean to the touch-up. */
const phases: Record<number, number> = { 2: 1, 3: 2, 4: 3 };

export const constructionSheetActions = sheetActions({
  trade: 'Construction',
  choices: { difficulty: '3', buildingCondition: '3', expectation: '3' },
  ratesOf: (worktypeId) => ({ phase: phases[worktypeId], wagePercent: 0.04 }),
});

export const constructionAdjustmentActions = actionsOf(worktypeOf.Construction, {
  // The app has factors of its own for the others.
  getPriceAdjustments_byWorktypeId: ({ body }) => (Number(body['worktypeId']) === 4 ? '1.1' : ''),
});

export const siteWindowActions = actionsOf(siteWindows, {
  // A bid has one.
  addWindowCleaningData: ({ records, body }) => {
    const { id: report_id } = requireBid(records, 'Construction', bidIdIn(body));
    // Asking again returns the same block, so a repeated call neither adds a second one nor resets
    // what was saved.
    const block =
      records.first(siteWindows, { report_id }) ??
      records.create(siteWindows, { report_id, condition: 1, accessibility: 1 });
    return Number(block['id']);
  },
  updateWindowCleaningData: ({ records, body }) => {
    const { id, condition, accessibility, paneTotal, sqftTotal, firstFloorPanes, firstFloorSqft } = body[
      'data'
    ] as Fields;
    const totals = { paneTotal, sqftTotal, firstFloorPanes, firstFloorSqft };
    records.save(siteWindows, id, { condition, accessibility, ...totals });
  },
});

/**
 * The block and the floor number together identify a row, so a floor sent twice ends with the
 * later panes. An update writes the panes alone and leaves the stored `sqft` as it was.
 */
function saveFloor(records: UserRecords, { window_cleaning_id, floorNumber, panes }: Fields) {
  const floor = { window_cleaning_id, floorNumber };
  const saved = records.first(siteWindowFloors, floor);
  if (saved) records.save(siteWindowFloors, saved['id'], { panes });
  else records.create(siteWindowFloors, { ...floor, panes });
}

export const siteWindowFloorActions = actionsOf(siteWindowFloors, {
  updateCleaningFloorPanes: ({ records, body }) => {
    // A single floor may come without a list around it, and no floors at all save nothing.
    for (const floor of [body['floors'] ?? []].flat() as Fields[]) saveFloor(records, floor);
  },
});
