import type { Call } from '../../api/call.ts';
import { table, type Row, type Table } from '../../store/table.ts';
import { mayOpenBids } from '../account/rights.ts';

/** Whoever may not open a colleague's bids does not see them here either. */
const seenIn = (page: string) => (call: Call, bid: Row) =>
  mayOpenBids(call, bid['userAccess_id'] ?? bid['userAccessId'], page);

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
  isVisible: seenIn('Janitorial'),
});

const disinfectingBid = table('Janitorial/DisinfectBid', {
  columns: `
    userId userAccessId buildingTypeId customerId customerBuildingId bidName dateModified creationMethod
    createdFrom useProposal useWorkSpecs workSpecs useMeasurement wages notes confirmedCase showWorksheet`,
  created: 'dateCreated',
  isVisible: seenIn('Disinfect'),
});

/** Each trade's bids, under the trade's `moduleName`. The others share one layout, but for a few columns. */
export const bidsOf: Record<string, Table> = {
  Janitorial: janitorialBid,
  Disinfect: disinfectingBid,
  Carpet: tradeBids('Carpet', 'bulidingName taskView'),
  Construction: tradeBids('Construction', 'buildingName taskView'),
  Moving: tradeBids('Moving', 'buildingName'),
  Maid: tradeBids('Maid', 'bulidingName taskView bedrooms bathrooms timesToClean securityInfo directions'),
  Tile: tradeBids('Tile', 'bulidingName taskView'),
  Window: tradeBids('Window', 'bulidingName taskView isCommercial'),
};

export const bidTables = Object.values(bidsOf);

function tradeBids(database: string, ownColumns: string): Table {
  return table(`${database}/Report`, {
    columns: `
      user_id userAccess_id buildingType_id reportName address city state zip firstName lastName phone email title
      notes datemodified creationMethod secondary_firstName secondary_lastName secondary_email secondary_title
      phoneType telephone_two phone2type telephone_three phone3type website linkType linkId
      ps_proposal ps_work ps_measurement customerBuildingId createdFrom ${ownColumns}`,
    created: 'datecreated',
    isVisible: seenIn(database),
  });
}

/** The columns that name a bid's customer, which disinfecting bids spell their own way. */
export const customerColumn = (bids: Table) => (bids.columns.includes('linkId') ? 'linkId' : 'customerId');

/** How often a building is cleaned, in visits a week. */
export const buildingFrequency = table('Janitorial/BuildingFrequency', {
  key: 'bfrequencyid',
  columns: 'bfrequencydesc',
  numbers: 'bfrequency printorder',
  shared: true,
});
