import type { BidArea } from './bidArea';
import type { Numeric } from './wire';

// The rows of the price worksheets. Each goes back to the server whole, with members that aren't named here.

export interface PricedRow {
  id: string;
  /** The user's own prices: per square foot in the minor currency unit, and per visit. -1 is none. */
  userPriceSqft?: unknown;
  userPriceVisit?: unknown;
  [field: string]: unknown;
}

export interface WorktypeLine extends PricedRow {
  worktype_id: string;
}

/** A layout of a moving bid, with what its price hangs on. */
export type LayoutLine = BidArea & PricedRow;

export interface UpholsteryLine {
  /** Each kind of furniture has one row. */
  name: string;
  /** Each is 1 when chosen. */
  protect: Numeric;
  deodorize: Numeric;
  [field: string]: unknown;
}

/** The window cleaning of a construction bid. It has no id until `addWindowCleaningData` has made it. */
export interface WindowCleaningBlock {
  id?: Numeric;
  condition: Numeric;
  accessibility: Numeric;
}

/** Without an id it is stored anew at each save. */
export interface WindowCleaningFloor {
  id?: Numeric;
  window_cleaning_id?: Numeric;
  floorNumber: string;
  panes: Numeric;
  sqft?: Numeric | null;
}

/** One cleaning type on one floor of a window bid, with a range and a price for each kind of window. */
export interface ProposalFloor {
  /** Absent until the server has the row. */
  id?: string;
  userProposal_id?: string;
  cleaningtype_id: string;
  floor: Numeric;
  [kind: `${string}_${'range' | 'price'}`]: Numeric | null;
}

export interface GutterLine {
  /** Absent until the server has the row. */
  id?: string;
  userProposal_id?: string;
  report_id: string;
  floor: Numeric;
  accessibility: Numeric;
  /** In feet. */
  gutter: Numeric;
  gutter_range: Numeric;
  gutter_price: Numeric;
}

type WindowWork = 'Standard' | 'Sliding' | 'French' | 'Screens' | 'Grids' | 'HWD' | 'Gutters';

/** What the window worksheet saves of the bid's proposal row. */
export interface WindowPrice extends Record<`pricegen_inc${WindowWork}`, '1' | '0'> {
  /** Absent while the bid has no row. */
  id?: string;
  report_id: string;
  userAccess_id: string;
  wages: Numeric;
  pricegen_accessibility: Numeric;
  pricegen_condition: Numeric;
}
