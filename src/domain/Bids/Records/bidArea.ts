import type { Numeric } from './wire';

/** An area of a bid, or a layout of a moving bid. `areas` of the trade table says which fields its trade uses. */
export interface BidArea {
  id?: string;
  description?: string;
  originalDescription?: string;
  area_id?: string;
  printorder?: string;
  // Moving and disinfecting
  layout_id?: string;
  areaId?: string;
  printOrder?: string;
  // Janitorial
  u_a2b__id?: string;
  area__id?: string;
  area__areadesc?: string;
  areadesc?: string;
  u_a2b__printorder?: string;
  report__id?: string;
  frequency__id?: string;
}

/** Entries of the catalogues that the screens treat specially. */
export const catalogueIds = {
  stairwells: '13',
  otherRequirements: '15',
  residentialOtherRequirements: '141',
  dayPorter: '171',
  otherRequirementsLayout: '4',
} as const;

export type Surface = 'carpet' | 'hardwax' | 'hardnonwax' | 'wood';
export type Density = 'light' | 'average' | 'heavy';

/** A measured room, in feet. In a stairwell entry `qty` counts the stairwells and `sqft` the stories. */
export interface RoomMeasurement {
  id?: string;
  roomid?: string;
  areaid?: string;
  report_area_id?: string;
  report_layout_id?: string;
  bidAreaId?: string;
  description?: string;
  qty?: Numeric;
  length?: Numeric;
  width?: Numeric;
  sqft?: Numeric;
  /** A `Surface`; older rows have other codes. */
  surface?: string;
  density?: Density | null;
  frequencyid?: Numeric | null;
  reportid?: string;
  /** The area's, which the measurement form sends along. */
  printorder?: string;
  printOrder?: string;
}

/** In square feet. */
export interface AreaFootage extends Record<'total' | Surface, Numeric | null> {
  /** Only in a cached answer: the server has taken a room of the area since. */
  isOutdated?: true;
}

/** Some actions name only the bid or the area that they change; a delete may name neither. */
export interface ChangedPlace {
  bidId?: string;
  areaId?: string;
}

/** A cached answer that can't follow the user's changes. */
export interface Lacking {
  /** Where it lacks changes, since they wait or were sent after it was cached. */
  lacks?: ChangedPlace[];
}

export type BidFootage = AreaFootage & Lacking;

/** The reply that has an area's square feet in its first row. */
export type SqftRows = { sqft: Numeric | null }[];
