import type { Numeric } from './wire';

// The rows below an area or a building. They go back to the server with whatever else they came with.

/** A task frequency. Janitorial ones have `frequencyid` and `frequencydesc`. */
export interface Frequency {
  id?: string;
  name?: string;
  frequencyid?: string;
  frequencydesc?: string;
}

/** A worktype that a bid includes for its whole building or for one area. */
export interface BidWorktype {
  id: string;
  description: string;
  /** The bid's own row for it, which holds the description. A window bid has only that row. */
  Report_Worktype__id?: string;
  /** Its entry in the catalogue: `worktypeId` in disinfecting bids and in the areas of maid bids. */
  worktype_id?: string;
  worktypeId?: string;
  /** Set when it has a frequency; the one chosen is `report_frequency_id`. */
  frequency_id?: string | null;
  report_frequency_id?: string | null;
  [field: string]: unknown;
}

/** Among the tasks that can be added, a negative id marks one of the user's own; its own id is the absolute value. */
export interface BidWorktypeTask {
  id: string;
  description: string;
  /** This bid's own wording. */
  report_description?: string | null;
  [field: string]: unknown;
}

/** A task of a moving layout. */
export interface LayoutTask {
  id: string;
  description: string;
  /** The order of those that can still be added. */
  taskcode?: Numeric;
}

/** A task of a janitorial area's item. */
export interface ItemTask {
  id: string;
  taskdesc: string;
  frequencyid: string;
  /** "0" while the task has its standard frequency. */
  userfrequencyid: string;
  /** Set on the phone: `taskdesc` comes from an edit that is newer than any cached wording. */
  isReworded?: boolean;
}

/** A task of a janitorial area. `id` is its link to that area. */
export interface AreaTask extends ItemTask {
  /** In the catalogue; 0 for a task that the user wrote. */
  taskid: Numeric;
  /** Both name the bid's record of the task, which all of its areas share. */
  user_taskid: string;
  usertaskid: string;
  /** Its area's id in the catalogue. */
  areaid: string;
  minutes: Numeric | null;
}

/** A standard or custom task that can still be added to a janitorial area. */
export interface NewTask {
  taskid: Numeric | null;
  user_taskid: string | null;
  taskdesc: string;
  taskcode: Numeric;
  userAccess_id?: string;
}

/** A fixture of a janitorial area. */
export interface AreaItem {
  id: string;
  itemid: string;
  itemdesc: string;
  [field: string]: unknown;
}

/** An item that can still be added to a janitorial area. */
export interface NewItem {
  itemid: string;
  itemdesc: string;
  areaid: string;
  standard: string;
}
