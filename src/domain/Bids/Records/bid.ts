/*
 * Lists the field names of each trade's bid record and derives the `Bid` type from those lists.
 * Groups that several trades share are spread into each list at their place, so moving a name
 * within a group reorders every record that uses it. `Bid` makes each field optional and nullable,
 * which lets one type describe the record of any trade.
 */
import { names, type Numeric } from './wire';

// The fields of each trade's bid record, in the order in which they travel. The odd spellings are the server's.

const head = names('id user_id userAccess_id buildingType_id reportName');
/**
 * The building's name comes between `head` and this group, and its spelling differs by trade, so
 * the two can't be joined.
 */
const place = names(
  'address city state zip firstName lastName phone email title notes datecreated datemodified',
);
/**
 * Apart from `contacts` because janitorial records share these names but not those of the
 * secondary contact.
 */
const phones = names('phoneType telephone_two phone2type telephone_three phone3type website');
const contacts = [
  ...names('creationMethod secondary_firstName secondary_lastName secondary_email secondary_title'),
  ...phones,
];
const tail = names('linkType linkId ps_proposal ps_work ps_measurement customerBuildingId createdFrom');
const maid = names('bedrooms bathrooms timesToClean securityInfo directions');

/** Carpet and tile. */
export const commonBidFields = [...head, 'bulidingName', ...place, 'taskView', ...contacts, ...tail] as const;
/**
 * Without `as const` the bare literals, such as 'buildingName', would widen to `string`, and
 * `BidField` with them.
 */
export const constructionBidFields = [
  ...head,
  'buildingName',
  ...place,
  'taskView',
  ...contacts,
  ...tail,
] as const;
/**
 * The one list built on `head` that has no `taskView`.
 */
export const movingBidFields = [...head, 'buildingName', ...place, ...contacts, ...tail] as const;
export const maidBidFields = [
  ...head,
  'bulidingName',
  ...place,
  'taskView',
  ...contacts,
  ...maid,
  ...tail,
] as const;
export const windowBidFields = [
  ...head,
  'bulidingName',
  ...place,
  'taskView',
  ...contacts,
  'isCommercial',
  ...tail,
] as const;

/** The eight service highlights of a janitorial proposal, each stored as JSON text. */
export const highlightFields = names(
  'screeningData supervisionData badgeData uniformData suppliesData samedayData testingData disinfectData',
);

/**
 * Has lower-case ids and names, such as `reportid` and `reportname`, and `ps_job` where other
 * trades have `ps_work`. Code for several trades has to look such fields up in the trade's
 * `record`.
 */
export const janitorialBidFields = [
  ...names(
    'reportid userid userAccess_id buildingtypeid frequencyid reportname bulidingname address city state zip',
    'contact contactlastname telephone email title notes datecreated datemodified creationMethod',
    'secondary_contact secondary_contactlastname secondary_email secondary_title',
  ),
  ...phones,
  ...names(
    'dayPorterHrs linkType linkId ps_proposal ps_area ps_building ps_job ps_task ps_measurement',
    'customerBuildingId createdFrom includeTicket ticketPromo ticketId includeInspection inspectionPromo',
    'inspectionid promoType includeTimesheet timesheetPromo jobPromo',
  ),
  ...highlightFields,
  ...names('showSystem showService'),
];

export const disinfectBidFields = names(
  'id userId userAccessId buildingTypeId customerId customerBuildingId bidName dateCreated dateModified',
  'creationMethod createdFrom useProposal useWorkSpecs workSpecs useMeasurement wages notes confirmedCase',
  'showWorksheet',
);

/**
 * Carpet, tile and moving need no entry: the maid and construction lists already contain all their
 * fields. A field added only to `commonBidFields` or `movingBidFields` would be missing from
 * `Bid`.
 */
export type BidField = (
  | typeof maidBidFields
  | typeof windowBidFields
  | typeof constructionBidFields
  | typeof janitorialBidFields
  | typeof disinfectBidFields
)[number];

/** The bid of any trade. `record` of the trade table says which fields hold its id, name and customer. */
export type Bid = {
  [Field in BidField]?: (Field extends 'bedrooms' | 'bathrooms' ? Numeric : string) | null;
};
