/*
 * Serves the planned follow-ups of janitorial bids and the templates they are written from. Plain
 * lookups go by bid, while a change to a contact or building gathers the follow-ups of all bids
 * that it touches. The grouped list is built anew from selected rows on each call. Templates come
 * in three layers: the site's own, a user's, which have no `reportId`, and a bid's.
 */
import { actionsOf } from '../../api/actions.ts';
import type { Call } from '../../api/call.ts';
import type { UserRecords } from '../../rights/userRecords.ts';
import type { Fields, Row, Table } from '../../store/table.ts';
import { isOn, sameId, toUtcIso } from '../../store/values.ts';
import { janitorialBid, ownerOf } from '../bids/tables.ts';
import { buildingName } from '../customers/places.ts';
import { customer, customerBuilding } from '../customers/tables.ts';
import { todayIn, zoneOf } from '../scheduling/taskDays.ts';
import { followUpPrefs, followUps } from './tables.ts';
import { globalTemplates } from './templates.ts';

const byDate = { sort: 'sendDate' };

export const followUpsActions = actionsOf(followUps, {
  getScheduledFollowUps: ({ records, body }) =>
    records.find(followUps, { reportId: body['reportId'], selected: '1' }, byDate),
  getFutureFollowUps: ({ records, body }) =>
    records.find(followUps, { reportId: body['reportId'] }, byDate).filter(isStillToSend(body)),
  getFutureFollowUpsByLinkId: (call) => affectedByChange(call, customer, call.body['linkId']),
  // These rows come from every bid of the building, so those that don't use the secondary building
  // are taken out afterwards.
  getFutureSecondaryBuildingsFollowUpsByBuildingId: (call) =>
    affectedByChange(call, customerBuilding, call.body['buildingId']).filter((row) =>
      isOn(row['useSecondaryBuilding']),
    ),
  // The group is worked out from today's date and not stored, so all groups are built before one
  // is picked.
  getFollowUpsForGroup: (call) => {
    const { userAccessId, grouping } = call.body;
    return scheduledOf(call, userAccessId).filter((row) => row['grouping'] === grouping);
  },
  // The five reminder fields are written as a whole: one that the body lacks is emptied, so a
  // caller must send those it wants to keep.
  setReminderInfoById: ({ records, body }) => {
    const { followUpId, remindDate, remindEmail, remindText, remindByText, remindByEmail } = body;
    const reminder = { remindDate, remindEmail, remindText, remindByText, remindByEmail };
    records.save(followUps, followUpId, reminder);
  },
  removeAllFollowUpsByReportId: (call) => removeOfBid(call, followUps),
});

export const followUpPrefsActions = actionsOf(followUpPrefs, {
  getGlobalPrefs: () => globalTemplates,
  getUserPrefs: ({ records, body: { userAccessId = null } }) =>
    records.find(followUpPrefs, { userAccessId, reportId: null }),
  // Those of a former estimator stay behind when the bid is handed on.
  getBidPrefs: ({ records, body: { userAccessId = null, reportId = null } }) =>
    records.find(followUpPrefs, { userAccessId, reportId }),
  createDefaultPrefs: ({ records, body: { userAccessId } }) => createUserTemplates(records, userAccessId),
  removeAllFollowUpPrefsByReportId: (call) => removeOfBid(call, followUpPrefs),
});

/**
 * Serves both tables, as each names its bid in `reportId`.
 */
function removeOfBid({ records, body }: Call, table: Table) {
  for (const { id } of records.find(table, { reportId: body['reportId'] })) records.remove(table, id);
}

/** Whoever may change a contact is warned of all follow-ups that will go to it, those of colleagues' bids too. */
function affectedByChange({ records, body }: Call, place: Table, id: unknown): Row[] {
  // A user without the right to change the place gets an empty list, not an error. The wider
  // records are asked for only after this check.
  if (!records.mayChange(place, id)) return [];
  const all = records.forChangeOf(place, id);
  // A customer is matched by the bid's `linkId`, a building by its `customerBuildingId`. Rows are
  // sorted within each bid only.
  return all
    .find(janitorialBid, place === customer ? { linkId: id } : { customerBuildingId: id })
    .flatMap((bid) => all.find(followUps, { reportId: bid['id'] }, byDate))
    .filter(isStillToSend(body));
}

/**
 * Gives a test for `filter`, with the limit worked out once for all rows. A follow-up due exactly
 * at the limit still counts, and one without a date does not.
 */
function isStillToSend(body: Fields) {
  const from = toUtcIso(String(body['sendDate']));
  return ({ selected, sendDate }: Row) => isOn(selected) && sendDate !== null && String(sendDate) >= from;
}

/** Each user starts with the site's texts and the company's logo. */
export function createUserTemplates(records: Pick<UserRecords, 'find' | 'create'>, userAccessId: unknown) {
  // A null `reportId` marks the user's own templates, so those made for single bids don't count as
  // present.
  const own = records.find(followUpPrefs, { userAccessId, reportId: null });
  for (const { id: _, ...template } of globalTemplates) {
    // Only missing types are added: a user who has two of the six gets four more, and a second
    // call adds nothing. The site's `id` is left out above, so it is not written to the new row.
    if (own.some(({ followUpType }) => followUpType === template.followUpType)) continue;
    records.create(followUpPrefs, { ...template, userAccessId });
  }
}

/** What is still to go out for the bids of a user, as the list shows it. */
function scheduledOf(call: Call, userAccessId: unknown): Row[] {
  const { records } = call;
  const today = todayIn(zoneOf(call));
  // Days are compared as "YYYY-MM-DD" text, which sorts like the calendar: with today at
  // "2024-03-10", "2024-03-09" is Overdue and "2024-03-11" Upcoming.
  const groupOf = (day: string) => (day === today ? 'Today' : day < today ? 'Overdue' : 'Upcoming');
  return records.find(followUps, { selected: '1' }, byDate).flatMap((row) => {
    const bid = records.get(janitorialBid, row['reportId']);
    // Rows are skipped when their bid is not returned, when they have no date, or when the bid
    // belongs to someone else. The owner is read from the bid, since a follow-up does not name
    // one.
    if (!bid || !row['sendDate'] || !sameId(ownerOf(bid), userAccessId)) return [];
    // The bid's building is passed on only if the follow-up is meant for it; otherwise the name is
    // looked up with the customer alone.
    const customerBuildingId = isOn(row['useSecondaryBuilding']) ? bid['customerBuildingId'] : null;
    return {
      id: row['id'],
      reportId: bid['id'],
      reportName: bid['reportname'],
      buildingName: buildingName(records, { customerId: bid['linkId'], customerBuildingId }),
      followUpType: row['followUpType'],
      displayDate: row['sendDate'],
      autoSendStatus: isOn(row['autoSend']) ? 'Auto Send' : 'Manual',
      grouping: groupOf(String(row['sendDate']).slice(0, 10)),
    };
  });
}
