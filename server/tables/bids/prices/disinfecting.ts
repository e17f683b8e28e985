/*
 * Sets up the price sheet of disinfecting bids, whose lines carry the catalogue's name for their
 * worktype, and reads a bid's `confirmedCase`.
 */
import { actionsOf } from '../../../api/actions.ts';
import { requireBid } from '../bids.ts';
import { worktypesOf } from '../catalogue/worktypes.ts';
import { bidsOf } from '../tables.ts';
import { sheetActions } from './sheetLines.ts';

export const disinfectingSheetActions = sheetActions({
  trade: 'Disinfect',
  storesWholeLines: true,
  readAction: 'getBidWorktype',
  choices: { density: '2', frequency: '1' },
  // A worktype that the catalogue lacks leaves `defaultDescription` undefined.
  ratesOf: (worktypeId) => ({
    // The prices go by it, whatever users call the line.
    defaultDescription: worktypesOf.Disinfect.find(({ id }) => id === worktypeId)?.name,
    wagePercent: 0.015,
  }),
});

export const confirmedCaseActions = actionsOf(bidsOf.Disinfect, {
  getConfirmedCase: ({ records, body }) => requireBid(records, 'Disinfect', body['id'])['confirmedCase'],
});
