import type { Numeric } from './wire';

/** A floor of a window bid, with its stored counts and prices. */
export interface WindowFloor {
  id: string;
  /** "1st", "2nd" and so on. */
  floorName: string;
  [field: string]: unknown;
}

export type PaneCountField = 'panes' | 'screens' | 'grids' | 'hwd';

/** The counts of one kind of window on one floor. Each may be empty. */
export interface PaneLine extends Record<PaneCountField, Numeric | null> {
  /** Absent until the server has the line. */
  id?: string;
  report_floor_id: string;
  windowtype_id: Numeric;
  description?: string | null;
  /** "Standard", "Sliding door" or "French pane". */
  windowtype?: string;
  [field: string]: unknown;
}

/** A floor with its lines, in the order of their window types. */
export interface CountedFloor extends WindowFloor {
  options: PaneLine[];
}
