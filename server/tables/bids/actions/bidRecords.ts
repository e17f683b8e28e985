/*
 * Opens, deletes and copies whole bids. Opening and deleting are offered for each trade under its
 * own table, with the trade's column names filled in; copying is there for disinfecting bids.
 */
import { actionsOf } from '../../../api/actions.ts';
import { buildingName } from '../../customers/places.ts';
import { copyBid, deleteBid, requireBid } from '../bids.ts';
import { bidIdIn } from '../spellings.ts';
import { bidsOf } from '../tables.ts';
import { trades } from '../trades.ts';

export const bidRecordActions = trades.map(({ moduleName, columns }) =>
  actionsOf(bidsOf[moduleName], {
    // The record, and its main fields once more under the names that the screens use for every trade.
    getReportDataForMobile: ({ records, body }) => {
      const bid = requireBid(records, moduleName, bidIdIn(body));
      // Trades keep the customer in different columns. The building's name is looked up with it as
      // customerId, so the spread bid alone wouldn't do.
      const customerId = bid[columns.customer];
      return {
        ...bid,
        name: bid[columns.name],
        userAccessId: bid[columns.owner],
        customerId,
        primaryBuilding: buildingName(records, { ...bid, customerId }),
      };
    },
    delete: ({ records, body }) => deleteBid(records, moduleName, bidIdIn(body)),
  }),
);

export const disinfectBidActions = actionsOf(bidsOf.Disinfect, {
  // Answers with the id of the new bid, not with its record.
  createCopy: ({ records, body }) =>
    copyBid(records, 'Disinfect', body['originalBidId'], body['newBidName'])['id'],
  deleteBid: ({ records, body }) => deleteBid(records, 'Disinfect', bidIdIn(body)),
});
