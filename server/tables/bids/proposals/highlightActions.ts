/*
 * Answers 1 if usage of highlight pages is recorded for the bid, otherwise 0.
 */
import { actionsOf } from '../../../api/actions.ts';
import { highlightUsage } from '../proposalTables.ts';

export const highlightUsageActions = actionsOf(highlightUsage, {
  checkBidUsage: ({ records, body: { bidId } }) => Number(records.count(highlightUsage, { bidId }) > 0),
});
