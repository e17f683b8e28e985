/*
 * Lists bids for the screens that choose, export or name them, and for a customer's page. The
 * lists by owner are built for each trade from its own column names and brought into a common form
 * by listRow. Name checks count in the whole account, while the lists go through the user's
 * records. The customer's list adds to each bid its building and whether it is combined with
 * others.
 */
import { actionsOf, type Action } from '../../../api/actions.ts';
import type { Call } from '../../../api/call.ts';
import { atGrantedPlace } from '../../../rights/rules.ts';
import type { UserRecords } from '../../../rights/userRecords.ts';
import type { Fields, Row } from '../../../store/table.ts';
import { buildingName } from '../../customers/places.ts';
import { firstOf } from '../spellings.ts';
import { bidsOf, combinedMember, disinfectPrefs, estimators, janitorialBid } from '../tables.ts';
import { tradeNamed, trades, type Trade } from '../trades.ts';

export const bidListActions = trades.map((trade) => {
  const { columns, moduleName } = trade;
  const bids = bidsOf[moduleName];
  const listed = ({ records }: Call, where: Fields) =>
    records.find(bids, where, { filledOnly: true }).map((bid) => listRow(trade, bid));
  // The owner's id comes under either of two spellings, depending on the request.
  const ofOwner: Action = (call) =>
    listed(call, { [columns.owner]: firstOf(call.body, 'userAccess_id', 'userAccessId') });
  // A name is taken by any bid of the account, also by one that the user doesn't see.
  const countNamed = ({ records, body }: Call, where: Fields = {}) =>
    records.countInAccount(bids, { [columns.name]: body['name'], ...where });

  return actionsOf(bids, {
    getBids_byUserAccessId: ofOwner,
    getBidsByUserAccessId: ofOwner,
    getBidsForCopy: ofOwner,
    // The rows come from listRow, which writes the name as reportname for janitorial bids and as
    // reportName for the others, so one of the two is filled.
    getExportableBids: (call) =>
      listed(call, { [columns.owner]: call.body['userAccess_id'] }).map(({ id, reportname, reportName }) => ({
        id,
        name: reportname ?? reportName,
      })),
    // Gives names without ids, and an empty list to a user who fails the estimators check.
    getAllBidsForUser: ({ records, user }) =>
      estimators(user, bids.empty, records)
        ? records.valuesInAccount(bids, columns.name).map((reportname) => ({ reportname }))
        : [],
    getReportByName_user: (call) => (countNamed(call) ? [{ reportname: call.body['name'] }] : []),
    // Counts the other bids with this name. If the edited bid alone has it, that is 1 - 1 = 0;
    // with one more such bid it is 2 - 1 = 1.
    checkBidNameEdit: (call) => countNamed(call) - countNamed(call, { id: call.body['reportid'] }),
  });
});

/**
 * The spelling of the keys differs by trade, and a janitorial row carries its id twice. A bid
 * without a name field gets null.
 */
function listRow({ moduleName, columns }: Trade, bid: Row): Row {
  const { id, [columns.name]: name = null, [columns.created]: datecreated } = bid;
  return moduleName === 'Janitorial'
    ? { id, reportid: id, reportname: name, datecreated }
    : { id, reportName: name, datecreated };
}

export const reminderActions = actionsOf(disinfectPrefs, {
  // The reminder shows until a record says otherwise.
  getShowReminder: ({ records }) => records.first(disinfectPrefs)?.['showReminder'] ?? '1',
  updateShowReminder: ({ records, user }) => {
    // Turning it off once is enough: a further request finds the record and leaves it as it is.
    if (records.first(disinfectPrefs)) return;
    records.create(disinfectPrefs, { userAccessId: user.accessId, showReminder: '0' });
  },
});

export const customerBidActions = actionsOf(janitorialBid, {
  getBidsForCustomerByAccessAndModule: customerBids,
});

/** A customer's bids of one trade, as far as the asking user may see their owners' bids and their buildings. */
function customerBids({ records, user, body }: Call): Row[] {
  const trade = tradeNamed(body['moduleName']);
  if (!trade) return [];
  const { columns } = trade;
  // The check of places gets the customer under customerId, whatever the trade's own column for it
  // is called.
  return records
    .find(bidsOf[trade.moduleName], { [columns.customer]: body['customerId'] })
    .filter((bid) => atGrantedPlace(user, { ...bid, customerId: bid[columns.customer] }))
    .map((bid) => {
      const customerBuildingId = bid['customerBuildingId'];
      // Older bids keep a building's name of their own instead of naming one of the customer's buildings.
      const savedName = bid['bulidingname'] ?? bid['bulidingName'] ?? bid['buildingName'] ?? null;
      // A bid that names a building of the customer isn't old, even if it also has a saved name.
      // That name is then ignored.
      const isOldBid = Boolean(savedName) && !customerBuildingId;
      return {
        reportId: bid['id'],
        reportname: bid[columns.name],
        dateCreated: bid[columns.created],
        userAccessId: bid[columns.owner],
        module: trade.label,
        buildingName: isOldBid
          ? savedName
          : buildingName(records, { customerId: body['customerId'], customerBuildingId }),
        reportBuildingName: isOldBid ? savedName : null,
        customerBuildingId,
        isOldBid: isOldBid ? '1' : '0',
        isCombined: isCombined(records, trade, bid) ? '1' : '0',
      };
    });
}

/** Whether the bid shares a combined bid with another. Empty slots don't count. */
export function isCombined(records: UserRecords, trade: Trade, bid: Row): boolean {
  // Goes from the bid's own slots to all slots of the same combined bids. The bid itself is among
  // them, so it takes more than one filled slot: a bid beside an empty slot gives 1 and isn't
  // combined.
  return records
    .find(combinedMember, { reportId: bid['id'], module: trade.navName })
    .map(({ combinedBidId }) => records.find(combinedMember, { combinedBidId }))
    .some((members) => members.filter((member) => member['reportId']).length > 1);
}
