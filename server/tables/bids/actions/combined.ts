import { actionsOf } from '../../../api/actions.ts';
import type { Call } from '../../../api/call.ts';
import type { UserRecords } from '../../../rights/userRecords.ts';
import type { Row } from '../../../store/table.ts';
import { sameId } from '../../../store/values.ts';
import { customer, customerBuilding } from '../../customers/tables.ts';
import { buildingFrequencies } from '../catalogue/frequencies.ts';
import { janitorialBuildingType } from '../catalogue/tables.ts';
import { bidsOf, combinedBid, combinedMember } from '../tables.ts';
import { tradeNamed, trades } from '../trades.ts';

const isBase = (member: Row) => Number(member['position']) === 1;
const ofBid = ({ body }: Call) => ({ reportId: body['reportId'], module: body['module'] });

const membersOf = (records: UserRecords, combinedBidId: unknown) =>
  records.find(combinedMember, { combinedBidId }, { sort: 'position' });
const secondariesOf = (records: UserRecords, combinedBidId: unknown) =>
  membersOf(records, combinedBidId).filter((member) => !isBase(member));

export const combinedBidActions = actionsOf(combinedBid, {
  checkForNonEmptyCombinedBid: (call) =>
    call.records
      .find(combinedBid, ofBid(call))
      .find(({ id }) => secondariesOf(call.records, id).some((member) => member['reportId']))?.['id'] ?? [],
});

export const combinedMemberActions = actionsOf(combinedMember, {
  getReportForBid: (call) => call.records.find(combinedMember, ofBid(call)).find(isBase) ?? '',
  getBaseReport: ({ records, body }) => {
    const base = membersOf(records, body['combinedBidId']).find(isBase);
    return base ? withBid(records, base) : '';
  },
  getSecondaryReports: ({ records, body }) =>
    secondariesOf(records, body['combinedBidId']).map((member) => withBid(records, member)),
  getCombinedBids_withSecondary: (call) =>
    call.records
      .find(combinedMember, ofBid(call))
      .filter((member) => !isBase(member))
      .flatMap(({ combinedBidId }) => membersOf(call.records, combinedBidId).filter(isBase))
      .map((base) => withBid(call.records, base)),
  getAvailableReports: availableBids,
  getNextPosition: ({ records, body }) =>
    Number(membersOf(records, body['combinedBidId']).at(-1)?.['position'] ?? 0) + 1,
  updatePositions: ({ records, body }) =>
    membersOf(records, body['combinedBidId']).forEach(({ id }, at) =>
      records.save(combinedMember, id, { position: at + 1 }),
    ),
  removeCombinedBid: ({ records, body }) => {
    const member = secondariesOf(records, body['combinedBidId']).find(({ id }) => sameId(id, body['id']));
    if (member) records.remove(combinedMember, member['id']);
  },
});

/** An empty slot has no bid to add fields from. */
function withBid(records: UserRecords, member: Row): Row {
  const trade = tradeNamed(member['module']);
  const bid = trade && records.get(bidsOf[trade.moduleName], member['reportId']);
  if (!trade || !bid) return member;
  const { columns } = trade;
  const { customerBuildingId, frequencyid, bedrooms = null, bathrooms = null } = bid;
  const type = records.get(janitorialBuildingType, bid[columns.buildingType]);
  return {
    ...member,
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

/** The bids of the base bid's customer that are no members yet. Disinfecting bids can't be combined. */
function availableBids({ records, body }: Call) {
  const members = membersOf(records, body['combinedBidId']);
  const base = members.find(isBase);
  const linkId = base && withBid(records, base)['linkId'];
  if (!linkId) return {};
  const isMember = (module: string, id: unknown) =>
    members.some((member) => member['module'] === module && sameId(member['reportId'], id));
  return Object.fromEntries(
    trades
      .filter(({ moduleName }) => moduleName !== 'Disinfect')
      .map(({ navName, moduleName, columns }) => [
        navName,
        records
          .find(bidsOf[moduleName], { linkId })
          .filter(({ id }) => !isMember(navName, id))
          .map((bid) => ({ reportid: bid['id'], reportname: bid[columns.name] })),
      ]),
  );
}
