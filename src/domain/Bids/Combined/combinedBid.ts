import { highlightFields } from '../Records/bid';
import { names, type Numeric } from '../Records/wire';

export const combinedBidFields = [
  ...names(
    'id combinedBidId reportId module position proposal areahours buildinghours jobspecs buildingmeasurement',
    'taskhours workspecs layoutmeasurement taskView includeTicket ticketPromo ticketId includeInspection',
    'inspectionPromo inspectionId promoType includeTimesheet timesheetPromo jobPromo',
  ),
  ...highlightFields,
  ...names('showSystem showService'),
];

/** One member of a combined bid: the base bid at position 1, or a secondary bid. An empty slot has no `reportId`. */
export type CombinedBid_Report = {
  [Field in (typeof combinedBidFields)[number]]?: (Field extends 'position' ? Numeric : string) | null;
};

/** A member as the server lists it, with fields of its bid. */
export interface CombinedMember extends CombinedBid_Report {
  reportname?: string;
  customerName?: string;
  customerBuildingId?: string | null;
  customerBuildingName?: string | null;
  linkId?: string;
  isResidential?: Numeric;
  frequencyStr?: string;
  moduleStr?: string;
  buildingtypedesc?: string;
  bedrooms?: Numeric;
  bathrooms?: Numeric;
}

/** The base bid of a combined bid, as its secondary members know it. */
export interface BaseBid {
  combinedBidId: string;
  reportId: string;
  /** The trade's navigation name. */
  module: string;
  reportname: string;
}

/** Both are unset for a bid that stands alone. */
export interface CombinedStatus {
  /** Set when the bid is the base of a combined bid that has other members. */
  combinedBidId?: string;
  /** Set when the bid is a secondary member. */
  primaryBid?: BaseBid;
}
