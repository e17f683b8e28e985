/*
 * Lists the kinds of work that each trade sells, with the tasks of each, and the choices peculiar
 * to window bids. `worktype` and `rhythm` build the entries of `worktypesOf`, and `taskList`
 * numbers the tasks by position, which the move in/out layouts use as well. Because ids follow
 * from positions, the order of the strings matters as much as their wording. `tables.ts` answers
 * the lists to the app.
 */
import type { WorkTrade } from '../partTables.ts';

/**
 * Unlike a janitorial task it has no minutes or frequency, just a wording and whether it comes by
 * itself.
 */
export interface WorkTask {
  id: number;
  description: string;
  /** A standard task comes with its worktype; the others can be added. */
  isStandard: boolean;
}

/**
 * Ids are unique only within a trade: 40 is Maid Service in the maid list and Grout Sealing in the
 * tile list. Task ids derive from them and repeat in the same way, so a lookup needs the trade
 * along with the id.
 */
export interface Worktype {
  id: number;
  name: string;
  /**
   * Standard tasks come first, then those that can be added. The list is empty for a rhythm.
   */
  tasks: WorkTask[];
  /** Set on a rhythm of the maid service, which is priced by itself but has no tasks of its own. */
  parentId?: number;
}

/** Numbers the tasks from `firstId` on. */
export function taskList(firstId: number, standard: string[], more: string[]): WorkTask[] {
  // One run of numbers covers both lists. Maid Service has four standard tasks and three more, so
  // 4000 to 4003 are standard and 4004 to 4006 are not. A new string at the end of `more` leaves
  // the other ids alone, but one added to `standard` moves all of `more` up by one.
  return [...standard, ...more].map((description, at) => ({
    id: firstId + at,
    description,
    isStandard: at < standard.length,
  }));
}

/**
 * Multiplying by 100 gives each worktype its own block: 11 has its tasks from 1100 and 12 from
 * 1200. A worktype can have up to 100 tasks before it would run into the next block.
 */
const worktype = (id: number, name: string, standard: string[], more: string[]): Worktype => ({
  id,
  name,
  tasks: taskList(id * 100, standard, more),
});

/**
 * The parent is fixed at 40, Maid Service, so this fits the maid list alone; among the tile
 * worktypes the same id means something else.
 */
const rhythm = (id: number, name: string): Worktype => ({ id, name, tasks: [], parentId: 40 });

/**
 * The same wording gets a different id under each worktype. Moving furniture is 1103 for hot water
 * extraction, after three standard tasks, but 1202 for encapsulation, after two. Match tasks by
 * id, not by text.
 */
const furniture = 'Move light furniture and put it back';
const signs = 'Set out wet floor signs';
/**
 * Used by both maid and tile worktypes, so a new wording changes both trades.
 */
const baseboards = 'Wipe baseboards';

/** The app relies on the order and ids of the maid list, on tile 38 fifth and 40 sixth, and on construction 2 to 4. */
// prettier-ignore
export const worktypesOf: Record<WorkTrade | 'Window', Worktype[]> = {
  Maid: [
    worktype(40, 'Maid Service',
      ['Dust furniture, shelves and sills', 'Clean counters, sinks and fixtures', 'Vacuum and mop floors', 'Empty waste baskets'],
      ['Make beds and change linens', 'Load the dishwasher', 'Water house plants']),
    rhythm(44, 'Weekly'),
    rhythm(45, 'Bi-Weekly'),
    rhythm(46, 'Monthly'),
    worktype(41, 'Initial Cleaning',
      ['Remove built-up soap scum and grease', 'Wash doors, frames and switch plates', 'Vacuum and mop floors'],
      [baseboards, 'Remove cobwebs']),
    worktype(42, 'Deep Cleaning',
      ['Wash baseboards and woodwork by hand', 'Clean behind and under furniture', 'Dust fans, vents and blinds'],
      ['Clean inside the oven', 'Clean inside the refrigerator']),
    worktype(43, 'Annual Cleaning',
      ['Empty and wipe out cabinets', 'Wash light fixtures', 'Wash windows from inside'],
      ['Turn and vacuum mattresses', 'Spot wash walls']),
  ],
  Carpet: [
    worktype(11, 'Hot Water Extraction',
      ['Vacuum thoroughly', 'Pre-spray and agitate traffic lanes', 'Rinse and extract with hot water'],
      [furniture, 'Groom the pile', 'Set up air movers']),
    worktype(12, 'Encapsulation',
      ['Vacuum thoroughly', 'Brush in encapsulating solution'],
      [furniture, 'Vacuum again when dry']),
    worktype(13, 'Bonnet Cleaning',
      ['Vacuum thoroughly', 'Mist with solution and buff with absorbent pads'],
      [furniture, 'Clean edges by hand']),
    worktype(14, 'Spot & Stain Treatment',
      ['Test for color fastness', 'Treat, blot and rinse each spot'],
      ['Remove gum', 'Apply enzyme odor treatment']),
    worktype(15, 'Carpet Protector',
      ['Spray protector evenly on clean carpet', 'Rake in and let dry'],
      ['Put tabs under furniture legs']),
  ],
  Tile: [
    worktype(34, 'Strip & Refinish',
      ['Strip the old finish', 'Rinse and neutralize', 'Apply four coats of finish'],
      [furniture, baseboards, 'Apply a coat of sealer first']),
    worktype(35, 'Scrub & Recoat',
      ['Scrub off the top layer of finish', 'Rinse and let dry', 'Apply two coats of finish'],
      [furniture, baseboards]),
    worktype(36, 'Buff / Burnish',
      ['Dust mop and damp mop', 'Burnish to an even shine'],
      ['Apply restorer', 'Remove heel marks']),
    worktype(37, 'Machine Scrub',
      ['Scrub with neutral cleaner', 'Pick up the solution and rinse'],
      [signs, 'Scrub corners by hand']),
    worktype(38, 'Ceramic Tile & Grout',
      ['Apply cleaner and brush grout lines', 'Rinse under pressure and extract'],
      [signs, 'Acid wash stained grout']),
    worktype(40, 'Grout Sealing',
      ['Apply penetrating sealer to grout lines', 'Wipe the excess off the tile'],
      ['Apply a second coat']),
  ],
  Construction: [
    worktype(2, 'Rough Clean',
      ['Remove debris and leftover material', 'Knock down heavy dust', 'Sweep and mop floors'],
      ['Haul debris off the site', 'Vacuum duct openings']),
    worktype(3, 'Final Clean',
      ['Remove labels, tape and paint specks', 'Wipe walls, trim and cabinets', 'Polish fixtures and appliances', 'Vacuum and mop floors'],
      ['Clean light fixtures and vents', 'Clean window tracks']),
    worktype(4, 'Touch-up Clean',
      ['Remove settled dust and fingerprints', 'Vacuum and mop traffic paths'],
      ['Polish glass and mirrors', 'Sweep the entrance']),
  ],
  Disinfect: [
    worktype(1, 'Hand/Backpack Sprayer',
      ['Clean visibly soiled surfaces first', 'Disinfect handles, switches and rails', 'Keep surfaces wet for the labeled contact time'],
      ['Disinfect keyboards and telephones', 'Disinfect chair arms']),
    worktype(2, 'Electrostatic Sprayer',
      ['Cover food, papers and electronics', 'Spray all exposed surfaces'],
      ['Post re-entry times at the doors', 'Rinse food contact surfaces']),
    worktype(3, 'Fogger',
      ['Clear the space and turn off air handling', 'Fog from the far end to the exit', 'Air out before re-entry'],
      ['Cover smoke detectors', 'Leave a record of the treatment']),
  ],
  Window: [
    worktype(1, 'Window Cleaning',
      ['Wash and squeegee the glass', 'Dry edges and wipe sills'],
      ['Scrape off paint and stickers', 'Wipe frames', 'Vacuum tracks']),
    worktype(2, 'Screen Cleaning', ['Take out, wash and refit screens'], ['Report torn screens']),
    worktype(3, 'Grid Cleaning', ['Take out, wipe and refit grids'], ['Report broken clips']),
    worktype(4, 'Hard Water Removal', ['Polish off mineral deposits'], ['Apply glass sealant']),
    worktype(5, 'Gutter Cleaning', ['Clear gutters by hand', 'Flush downspouts'], ['Wash gutter faces']),
  ],
};

/** Every window bid has this worktype; each additional service brings another. */
export const windowCleaningWorktypeId = 1;

/**
 * Says which sides of the glass are washed. A creation request sends the choice as a
 * `Cleaningtype_` field, and `planOf` puts it in the plan's `work`, while additional services go
 * to `services`.
 */
export const cleaningTypes = [
  { id: 1, name: 'Inside & Outside' },
  { id: 2, name: 'Outside Only' },
  { id: 3, name: 'Inside Only' },
];

/**
 * A service's own id is one less than that of its worktype, since worktype 1 is the window
 * cleaning itself. Use `worktypeId` to find the tasks: service 3 is for hard water deposits, but
 * worktype 3 is Grid Cleaning.
 */
export const serviceTypes = [
  { id: 1, name: 'Screens', worktypeId: 2 },
  { id: 2, name: 'Grids', worktypeId: 3 },
  { id: 3, name: 'Hard Water Deposits', worktypeId: 4 },
  { id: 4, name: 'Gutters', worktypeId: 5 },
];

/**
 * These ids count within this list alone; 2 is a sliding door here but Outside Only among the
 * cleaning types.
 */
export const windowTypes = [
  { id: 1, name: 'Standard' },
  { id: 2, name: 'Sliding door' },
  { id: 3, name: 'French pane' },
];
