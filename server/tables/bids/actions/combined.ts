/*
 * Keeps combined bids, which tie bids of several trades together through member rows that share a
 * combinedBidId. The member at position 1 is the base and the others are secondaries; a member
 * without a reportId is an empty slot. Asking for a bid's base row can create the combination, so
 * that request may write. Rows for display pass through withBid, which looks up the bid, its
 * customer and its building type, while the bids on offer are found through the base's customer.
 */
import { actionsOf } from '../../../api/actions.ts';
import type { Call } from '../../../api/call.ts';
import type { UserRecords } from '../../../rights/userRecords.ts';
import type { Row } from '../../../store/table.ts';
import { sameId } from '../../../store/values.ts';
import { customer, customerBuilding } from '../../customers/tables.ts';
import { buildingFrequencies } from '../catalogue/frequencies.ts';
import { janitorialBuildingType } from '../catalogue/tables.ts';
import { bidsOf, combinedBid, combinedMember } from '../tables.ts';
import { tradeNamed, trades, type Trade } from '../trades.ts';
import { highlightTexts } from '../proposals/settings.ts';
import { isCombined } from './bidLists.ts';

/**
 * Number lets a stored '1' and a numeric 1 both mark the base. A null position becomes 0, so such
 * a row counts as a secondary.
 */
const isBase = (member: Row) => Number(member['position']) === 1;
const ofBid = ({ body }: Call) => ({ reportId: body['reportId'], module: body['module'] });

/**
 * The sort matters to the callers: getNextPosition takes the last row as the highest, and
 * updatePositions numbers the rows in the order they arrive.
 */
const membersOf = (records: UserRecords, combinedBidId: unknown) =>
  records.find(combinedMember, { combinedBidId }, { sort: 'position' });
const secondariesOf = (records: UserRecords, combinedBidId: unknown) =>
  membersOf(records, combinedBidId).filter((member) => !isBase(member));

export const combinedBidActions = actionsOf(combinedBid, {
  // Searches the combined bids that were begun from this bid and gives the id of the first with a
  // filled secondary. The empty slot that baseRowOf adds has no reportId, so a combination that
  // was merely opened still answers with an empty list.
  checkForNonEmptyCombinedBid: (call) =>
    call.records
      .find(combinedBid, ofBid(call))
      .find(({ id }) => secondariesOf(call.records, id).some((member) => member['reportId']))?.['id'] ?? [],
});

export const combinedMemberActions = actionsOf(combinedMember, {
  // An empty string stands for no base row, as it does in getBaseReport.
  getReportForBid: (call) => baseRowOf(call) ?? '',
  getBaseReport: ({ records, body }) => {
    const base = membersOf(records, body['combinedBidId']).find(isBase);
    return base ? withBid(records, base) : '';
  },
  getSecondaryReports: ({ records, body }) =>
    secondariesOf(records, body['combinedBidId']).map((member) => withBid(records, member)),
  // Goes from a secondary back to its base: takes the member rows where this bid isn't the base,
  // then the base of each of those combinations. A bid that is itself a base gets nothing from its
  // own combination.
  getCombinedBids_withSecondary: (call) =>
    call.records
      .find(combinedMember, ofBid(call))
      .filter((member) => !isBase(member))
      .flatMap(({ combinedBidId }) => membersOf(call.records, combinedBidId).filter(isBase))
      .map((base) => withBid(call.records, base)),
  getAvailableReports: availableBids,
  // One more than the highest position, so gaps aren't filled: positions 1, 2 and 4 give 5.
  // Without members the answer is 1.
  getNextPosition: ({ records, body }) =>
    Number(membersOf(records, body['combinedBidId']).at(-1)?.['position'] ?? 0) + 1,
  // Closes gaps while keeping the order: positions 1, 3 and 4 become 1, 2 and 3. Whichever row
  // sorts first becomes the base.
  updatePositions: ({ records, body }) =>
    membersOf(records, body['combinedBidId']).forEach(({ id }, at) =>
      records.save(combinedMember, id, { position: at + 1 }),
    ),
  // The id is looked up among the secondaries of the named combination, so neither the base nor a
  // member of another combination can be removed this way. An id that doesn't match changes
  // nothing.
  removeCombinedBid: ({ records, body }) => {
    const member = secondariesOf(records, body['combinedBidId']).find(({ id }) => sameId(id, body['id']));
    if (member) records.remove(combinedMember, member['id']);
  },
});

/**
 * The row of a bid as the base of its combined bid, which begins when it is first asked for: with this bid and an
 * empty slot. A bid that has joined another one can't have its own.
 */
function baseRowOf(call: Call): Row | undefined {
  const { records } = call;
  const { reportId, module } = ofBid(call);
  const trade = tradeNamed(module);
  const rows = records.find(combinedMember, ofBid(call));
  // This is falsy for an unknown trade, for Disinfect and for a bid that isn't found. Nothing is
  // created in those cases.
  const bid = trade && trade.moduleName !== 'Disinfect' && records.get(bidsOf[trade.moduleName], reportId);
  // A bid that is a secondary somewhere stops here too, before begin could make it a base. What
  // comes back is a base row that exists already, or undefined.
  if (!bid || rows.some((row) => !isBase(row))) return rows.find(isBase);
  const base = rows.find(isBase) ?? begin(records, trade, bid);
  const { combinedBidId } = base;
  // Checked for an existing base as well as a new one: once the last secondary has been removed,
  // the next request puts an empty slot back at position 2.
  if (!secondariesOf(records, combinedBidId).length) {
    records.create(combinedMember, { combinedBidId, position: 2 });
  }
  return base;
}

/**
 * The combined bid is created first because its member needs the new id. Both rows carry the same
 * reportId and module, the pair by which ofBid finds them again.
 */
function begin(records: UserRecords, { moduleName, navName }: Trade, bid: Row): Row {
  const ofBase = { reportId: bid['id'], module: navName };
  const { id: combinedBidId } = records.create(combinedBid, ofBase);
  // The name of this setting depends on the trade: Janitorial starts with jobspecs '1', every
  // other trade with workspecs '1'.
  const work = moduleName === 'Janitorial' ? 'jobspecs' : 'workspecs';
  const usual = { proposal: '1', [work]: '1', taskView: 'B' };
  return records.create(combinedMember, { ...ofBase, ...usual, combinedBidId, position: 1 });
}

/** An empty slot has no bid to add fields from. */
function withBid(records: UserRecords, member: Row): Row {
  const trade = tradeNamed(member['module']);
  const bid = trade && records.get(bidsOf[trade.moduleName], member['reportId']);
  if (!trade || !bid) return member;
  const { columns } = trade;
  // The defaults turn rooms that a trade's bids don't have into null, so the answer has the same
  // keys for each trade.
  const { customerBuildingId, frequencyid, bedrooms = null, bathrooms = null } = bid;
  const type = records.get(janitorialBuildingType, bid[columns.buildingType]);
  // The member is spread first, so a looked-up value replaces a member column of the same name.
  // Lookups that find nothing give null, and isResidential falls back to '0'.
  return {
    ...member,
    ...highlightTexts(member),
    reportname: bid[columns.name],
    moduleStr: trade.label,
    linkId: bid[columns.customer],
    customerName: records.get(customer, bid[columns.customer])?.['name'] ?? null,
    customerBuildingId,
    customerBuildingName: records.get(customerBuilding, customerBuildingId)?.['buildingname'] ?? null,
    buildingtypedesc: type?.['buildingtypedesc'] ?? null,
    isResidential: type?.['residential'] ?? '0',
    frequencyStr: buildingFrequencies.find(({ id }) => sameId(id, frequencyid))?.name ?? null,
    bedrooms,
    bathrooms,
  };
}

/** The bids of the base bid's customer that are in no combined bid. Disinfecting bids can't be combined. */
function availableBids({ records, body }: Call) {
  const members = membersOf(records, body['combinedBidId']);
  const base = members.find(isBase);
  // The customer is known only through the base's bid. Without a base or a customer there is
  // nothing to choose from, and the answer is an empty object.
  const linkId = base && withBid(records, base)['linkId'];
  if (!linkId) return {};
  // Trade and id are compared together, because each trade's bids are looked up in a table of
  // their own and an id alone doesn't tell which trade is meant.
  const isMember = (module: string, id: unknown) =>
    members.some((member) => member['module'] === module && sameId(member['reportId'], id));
  // The answer is keyed by navName. A trade whose bids are all taken keeps its key, with an empty
  // list.
  return Object.fromEntries(
    trades
      .filter(({ moduleName }) => moduleName !== 'Disinfect')
      .map((trade) => {
        const { navName, moduleName, columns } = trade;
        return [
          navName,
          records
            .find(bidsOf[moduleName], { linkId })
            .filter((bid) => !isMember(navName, bid['id']) && !isCombined(records, trade, bid))
            .map((bid) => ({ reportid: bid['id'], reportname: bid[columns.name] })),
        ];
      }),
  );
}
