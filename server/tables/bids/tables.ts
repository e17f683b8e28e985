import { tradeFlags } from '../../rights/accessFlags.ts';
import {
  allOf,
  anyOf,
  managers,
  officeStaff,
  withRight,
  ownLogin,
  whoChanges,
  whoSees,
  type Rule,
} from '../../rights/rules.ts';
import { table, type Row, type Table } from '../../store/table.ts';
import { sameId } from '../../store/values.ts';
import { crossUserAccess } from '../account/tables.ts';
import { tradeNamed, type TradeName } from './trades.ts';

/** Who may work on bids. Any trade will do: a customer's bids tab opens bids of the others too. */
export const estimators = allOf(officeStaff, withRight(...tradeFlags));

/** The access id of the user that a bid is assigned to. */
export const ownerOf = (bid: Row) => bid['userAccess_id'] ?? bid['userAccessId'];

/** The bids of a trade, named by its `moduleName`, are open to their owner and to whoever may act for them. */
function bidRules(page: TradeName): Record<'seenBy' | 'changedBy' | 'deletedBy', Rule> {
  const ownerOrManagers: Rule = (user, bid) => managers(user) || sameId(ownerOf(bid), user.accessId);
  const actingForOwner: Rule = (user, bid, records) =>
    records.count(crossUserAccess, { userAccessId: user.accessId, userToAccessId: ownerOf(bid), page }) > 0;
  return {
    seenBy: anyOf(ownerOrManagers, actingForOwner),
    changedBy: estimators,
    deletedBy: allOf(estimators, ownerOrManagers),
  };
}

export const janitorialBid = table('Janitorial/Report', {
  key: 'reportid',
  columns: `
    userid userAccess_id buildingtypeid frequencyid reportname bulidingname address city state zip
    contact contactlastname telephone email title notes datemodified creationMethod
    secondary_contact secondary_contactlastname secondary_email secondary_title
    phoneType telephone_two phone2type telephone_three phone3type website dayPorterHrs linkType linkId
    ps_proposal ps_area ps_building ps_job ps_task ps_measurement customerBuildingId createdFrom
    includeTicket ticketPromo ticketId includeInspection inspectionPromo inspectionid promoType
    includeTimesheet timesheetPromo jobPromo screeningData supervisionData badgeData uniformData suppliesData
    samedayData testingData disinfectData showSystem showService`,
  created: 'datecreated',
  ...bidRules('Janitorial'),
});

const disinfectingBid = table('Janitorial/DisinfectBid', {
  columns: `
    userId userAccessId buildingTypeId customerId customerBuildingId bidName dateModified creationMethod
    createdFrom useProposal useWorkSpecs workSpecs useMeasurement wages notes confirmedCase showWorksheet`,
  created: 'dateCreated',
  ...bidRules('Disinfect'),
});

/** Each trade's bids, under the trade's `moduleName`. The others share one layout, but for a few columns. */
export const bidsOf: Record<TradeName, Table> = {
  Janitorial: janitorialBid,
  Disinfect: disinfectingBid,
  Carpet: tradeBids('Carpet', 'bulidingName'),
  Construction: tradeBids('Construction', 'buildingName'),
  Moving: tradeBids('Moving', 'buildingName'),
  Maid: tradeBids('Maid', 'bulidingName bedrooms bathrooms timesToClean securityInfo directions'),
  Tile: tradeBids('Tile', 'bulidingName'),
  Window: tradeBids('Window', 'bulidingName isCommercial'),
};

export const bidTables = Object.values(bidsOf);

function tradeBids(database: TradeName, ownColumns: string): Table {
  return table(`${database}/Report`, {
    columns: `
      user_id userAccess_id buildingType_id reportName address city state zip firstName lastName phone email title
      notes datemodified creationMethod secondary_firstName secondary_lastName secondary_email secondary_title
      phoneType telephone_two phone2type telephone_three phone3type website linkType linkId
      ps_proposal ps_work ps_measurement taskView customerBuildingId createdFrom ${ownColumns}`,
    created: 'datecreated',
    ...bidRules(database),
  });
}

/** The columns that name a bid's customer, which disinfecting bids spell their own way. */
export const customerColumn = (bids: Table) => (bids.columns.includes('linkId') ? 'linkId' : 'customerId');

const baseBids = (combined: Row) => bidsOf[tradeNamed(combined['module'])?.moduleName ?? 'Janitorial'];

/** One proposal for several bids. It belongs to its base bid, which `reportId` and `module` name. */
export const combinedBid = table('Janitorial/CombinedBid', {
  columns: 'reportId module',
  seenBy: (_user, row, records) => Boolean(records.get(baseBids(row), row['reportId'])),
  changedBy: (_user, row, records) => records.mayChange(baseBids(row), row['reportId']),
  actionsOnly: true,
});

/** The base bid has position 1. A member without `reportId` is an empty slot. */
export const combinedMember = table('Janitorial/CombinedBid_Report', {
  columns: `
    combinedBidId reportId module proposal areahours buildinghours jobspecs buildingmeasurement taskhours
    workspecs layoutmeasurement taskView includeTicket ticketPromo ticketId includeInspection inspectionPromo
    inspectionId promoType includeTimesheet timesheetPromo jobPromo screeningData supervisionData badgeData
    uniformData suppliesData samedayData testingData disinfectData showSystem showService`,
  numbers: 'position',
  seenBy: whoSees(combinedBid, 'combinedBidId'),
  changedBy: whoChanges(combinedBid, 'combinedBidId'),
});

export const disinfectPrefs = table('Janitorial/DisinfectUserPrefs', {
  columns: 'userAccessId showReminder',
  seenBy: ownLogin('userAccessId'),
  changedBy: ownLogin('userAccessId'),
});
