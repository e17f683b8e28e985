/*
 * Defines the table of planned bid e-mails together with the searches for those still ahead. Each
 * action ends in `future`, which takes one bid's selected rows from the `sendDate` in the body
 * onwards; the other two first find the bids of a contact or building.
 */
import type { Call } from '../api/call.ts';
import { table, type Fields, type Row } from '../store/table.ts';
import { toUtcIso } from '../store/values.ts';
import { bidsOf } from './bids.ts';

/** E-mails that are to go out for a janitorial bid. */
export const followUps = table('Janitorial/FollowUps', {
  columns: `
    reportId followUpType selected autoSend remind remindEmail remindText remindByText remindByEmail
    useSecondaryBuilding`,
  dates: 'sendDate remindDate',
  actions: {
    getFutureFollowUps: (call) => future(call, { reportId: call.body['reportId'] }),
    getFutureFollowUpsByLinkId: (call) => futureOfBids(call, { linkId: call.body['linkId'] }),
    getFutureSecondaryBuildingsFollowUpsByBuildingId: (call) =>
      futureOfBids(call, { customerBuildingId: call.body['buildingId'] }, { useSecondaryBuilding: '1' }),
  },
});

function future({ records, body }: Call, where: Fields): Row[] {
  const from = toUtcIso(String(body['sendDate']));
  const rows = records.find(followUps, { selected: '1', ...where }, { sort: 'sendDate' });
  // Dates are compared as text, so both sides need the same UTC form. A row exactly at the limit
  // stays.
  return rows.filter(({ sendDate }) => sendDate !== null && String(sendDate) >= from);
}

/**
 * Rows are in date order within each bid, but not across bids.
 */
function futureOfBids(call: Call, bidsWhere: Fields, where: Fields = {}): Row[] {
  const bids = call.records.find(bidsOf['Janitorial'], bidsWhere);
  return bids.flatMap(({ id }) => future(call, { reportId: id, ...where }));
}
