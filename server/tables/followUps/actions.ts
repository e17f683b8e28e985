import { actionsOf } from '../../api/actions.ts';
import type { Call } from '../../api/call.ts';
import type { Fields, Row, Table } from '../../store/table.ts';
import { isOn, toUtcIso } from '../../store/values.ts';
import { janitorialBid } from '../bids/tables.ts';
import { customer, customerBuilding } from '../customers/tables.ts';
import { followUpPrefs, followUps } from './tables.ts';

const byDate = { sort: 'sendDate' };

export const followUpsActions = actionsOf(followUps, {
  getScheduledFollowUps: ({ records, body }) =>
    records.find(followUps, { reportId: body['reportId'], selected: '1' }, byDate),
  getFutureFollowUps: ({ records, body }) =>
    records.find(followUps, { reportId: body['reportId'] }, byDate).filter(isStillToSend(body)),
  getFutureFollowUpsByLinkId: (call) => affectedByChange(call, customer, call.body['linkId']),
  getFutureSecondaryBuildingsFollowUpsByBuildingId: (call) =>
    affectedByChange(call, customerBuilding, call.body['buildingId']).filter((row) =>
      isOn(row['useSecondaryBuilding']),
    ),
  removeAllFollowUpsByReportId: (call) => removeOfBid(call, followUps),
});

export const followUpPrefsActions = actionsOf(followUpPrefs, {
  removeAllFollowUpPrefsByReportId: (call) => removeOfBid(call, followUpPrefs),
});

function removeOfBid({ records, body }: Call, table: Table) {
  for (const { id } of records.find(table, { reportId: body['reportId'] })) records.remove(table, id);
}

/** Whoever may change a contact is warned of all follow-ups that will go to it, those of colleagues' bids too. */
function affectedByChange({ records, body }: Call, place: Table, id: unknown): Row[] {
  if (!records.mayChange(place, id)) return [];
  const all = records.forChangeOf(place, id);
  return all
    .find(janitorialBid, place === customer ? { linkId: id } : { customerBuildingId: id })
    .flatMap((bid) => all.find(followUps, { reportId: bid['id'] }, byDate))
    .filter(isStillToSend(body));
}

function isStillToSend(body: Fields) {
  const from = toUtcIso(String(body['sendDate']));
  return ({ selected, sendDate }: Row) => isOn(selected) && sendDate !== null && String(sendDate) >= from;
}
