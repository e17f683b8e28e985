import { actionsOf } from '../../api/actions.ts';
import type { Call } from '../../api/call.ts';
import type { Fields, Row } from '../../store/table.ts';
import { toUtcIso } from '../../store/values.ts';
import { bidsOf } from '../bids/tables.ts';
import { followUps } from './tables.ts';

export const followUpsActions = actionsOf(followUps, {
  getFutureFollowUps: (call) => future(call, { reportId: call.body['reportId'] }),
  getFutureFollowUpsByLinkId: (call) => futureOfBids(call, { linkId: call.body['linkId'] }),
  getFutureSecondaryBuildingsFollowUpsByBuildingId: (call) =>
    futureOfBids(call, { customerBuildingId: call.body['buildingId'] }, { useSecondaryBuilding: '1' }),
});

function future({ records, body }: Call, where: Fields): Row[] {
  const from = toUtcIso(String(body['sendDate']));
  const rows = records.find(followUps, { selected: '1', ...where }, { sort: 'sendDate' });
  return rows.filter(({ sendDate }) => sendDate !== null && String(sendDate) >= from);
}

function futureOfBids(call: Call, bidsWhere: Fields, where: Fields = {}): Row[] {
  const bids = call.records.find(bidsOf['Janitorial'], bidsWhere);
  return bids.flatMap(({ id }) => future(call, { reportId: id, ...where }));
}
