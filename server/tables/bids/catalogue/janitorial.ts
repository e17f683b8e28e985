/*
 * Holds the janitorial tasks and items and sets out, for each kind of area, which of them it
 * starts with and which can be added. Two tables of rows under short names become numbered records
 * when the module loads, and `workOfKind` then picks records by those names. Outside the module
 * the names don't count: `cleaningHours` finds a bid's task in `tasks` by its id and takes the
 * minutes from there. Records are shared, not copied, so one task object stands in the lists of
 * several kinds, and a change to it would show in them all.
 */
import type { AreaKind } from './buildings.ts';
import { words } from './entries.ts';

/**
 * Serves both areas and items, which read `minutes` differently. Vacuuming at 6 minutes takes 15
 * for 2,500 square feet of carpet, while cleaning toilets at 3 minutes takes 12 for four of them.
 */
export interface Task {
  id: number;
  description: string;
  /** One of `taskFrequencies`: how often it is due where the crew comes every day. */
  frequencyId: number;
  /** For 1,000 square feet; in an item's task, for one item. */
  minutes: number;
  /** A floor task applies only where the area has such a floor. */
  floor?: 'carpet' | 'hard';
}

/**
 * Its time depends on the number of pieces and not on the footage, which `cleaningHours`
 * multiplies by the minutes of each task below.
 */
export interface Item {
  id: number;
  description: string;
  /** One is expected for so many square feet. */
  sqftEach: number;
  /**
   * Their ids start at a hundred times the item's own, and their minutes are for one piece.
   */
  tasks: Task[];
}

/**
 * These are ids in `taskFrequencies`, not visits: monthly is id 10, which stands for 0.23 visits a
 * week. A daily task counts in full at each visit, since its share is capped at 1, while a weekly
 * one in a bid of five days counts for 1 / 5 of its minutes.
 */
const [daily, weekly, monthly, quarterly] = [7, 1, 10, 11];

/**
 * The order has to match the destructuring in `toTask`. A row without a floor applies to the whole
 * area, whatever its surfaces.
 */
type TaskRow = [description: string, frequencyId: number, minutes: number, floor?: Task['floor']];

// Stored bids name tasks and items by position, so new ones go at the end.
const taskRows: Record<string, TaskRow> = {
  trash: ['Empty waste baskets and replace liners', daily, 2.5],
  recycle: ['Take recycling to the collection point', daily, 1],
  dust: ['Dust desks, counters and other level surfaces', weekly, 4],
  highDust: ['Dust vents, ledges and light fixtures above six feet', monthly, 5],
  lowDust: ['Dust baseboards and chair legs', monthly, 4],
  vacuum: ['Vacuum carpet', daily, 6, 'carpet'],
  edge: ['Vacuum carpet edges and corners', monthly, 5, 'carpet'],
  spot: ['Remove fresh spots from carpet', weekly, 1.5, 'carpet'],
  sweep: ['Sweep or dust mop hard floors', daily, 4, 'hard'],
  mop: ['Damp mop hard floors', daily, 10, 'hard'],
  sanitize: ['Mop floors with disinfectant', daily, 14, 'hard'],
  burnish: ['Burnish finished floors', monthly, 12, 'hard'],
  scrub: ['Machine scrub hard floors', quarterly, 30, 'hard'],
  touch: ['Disinfect door handles and light switches', daily, 1],
  glass: ['Remove fingerprints from doors and interior glass', daily, 2],
  mats: ['Vacuum entrance mats', daily, 1.5],
  walls: ['Spot clean walls and partitions', weekly, 3],
  counters: ['Clean and disinfect counters and tables', daily, 6],
  refill: ['Refill soap, towel and tissue dispensers', daily, 5],
  drains: ['Flush floor drains', monthly, 2],
  blinds: ['Dust blinds and window sills', monthly, 6],
  chairs: ['Vacuum upholstered furniture', monthly, 5],
  boards: ['Wash whiteboards and trays', weekly, 3],
  rails: ['Wipe handrails', weekly, 4],
  steps: ['Sweep or vacuum steps and landings', daily, 12],
  secure: ['Turn off lights, lock doors and set the alarm', daily, 0],
  closet: ['Leave the janitor’s closet clean and in order', daily, 0],
  report: ['Note damage and needed repairs in the log book', daily, 0],
  rounds: ['Check and restock restrooms through the day', daily, 0],
  spills: ['Attend to spills as they are reported', daily, 0],
  litter: ['Pick up litter at entrances and walkways', daily, 0],
  setUp: ['Reset meeting rooms between uses', daily, 0],
};

/**
 * An item's place sets its id, and a task's place within the row sets the task's id, so a new task
 * goes at the end of its item's row too.
 */
const itemRows: Record<string, [description: string, sqftEach: number, ...TaskRow[]]> = {
  toilet: ['Toilets', 60, ['Clean and disinfect toilets', daily, 3], ['Descale bowls', monthly, 2]],
  urinal: ['Urinals', 160, ['Clean and disinfect urinals', daily, 2]],
  sink: ['Sinks', 120, ['Clean sinks and polish faucets', daily, 1.5]],
  mirror: ['Mirrors', 150, ['Polish mirrors', daily, 1]],
  shower: ['Showers', 140, ['Clean and disinfect showers', daily, 5], ['Scrub shower grout', monthly, 10]],
  changing: ['Baby Changing Stations', 400, ['Disinfect changing stations', daily, 1.5]],
  microwave: ['Microwaves', 300, ['Wipe microwaves inside and out', daily, 2]],
  fridge: [
    'Refrigerators',
    500,
    ['Wipe refrigerator doors', daily, 1],
    ['Clean out refrigerators', monthly, 15],
  ],
  coffee: ['Coffee Makers', 500, ['Rinse and wipe coffee makers', daily, 2]],
  fountain: ['Drinking Fountains', 1500, ['Clean and polish drinking fountains', daily, 1]],
  phone: ['Telephones', 180, ['Disinfect telephones', weekly, 0.5]],
  door: ['Glass Doors', 400, ['Wash glass doors on both sides', daily, 3]],
  table: ['Exam Tables', 120, ['Disinfect exam tables and their bases', daily, 3]],
  machine: ['Exercise Machines', 90, ['Wipe down exercise machines', daily, 1.5]],
  locker: ['Lockers', 15, ['Wipe locker fronts and tops', weekly, 0.3]],
  rail: ['Fire Extinguisher Cabinets', 2000, ['Dust extinguisher cabinets', monthly, 1]],
};

/**
 * The caller chooses the id, because area tasks and item tasks are numbered in different ways.
 */
const toTask = (id: number, [description, frequencyId, minutes, floor]: TaskRow): Task => ({
  id,
  description,
  frequencyId,
  minutes,
  floor,
});

/**
 * Ids count from 1 in the order of the rows: trash is 1 and vacuum is 6. Id 0 stays free, as
 * `cleaningHours` takes it for a task that a user wrote. A row's name must not look like a whole
 * number, since JavaScript lists such keys first and the ids after it would shift.
 */
const taskNamed = Object.fromEntries(
  Object.entries(taskRows).map(([name, row], at) => [name, toTask(at + 1, row)]),
);

/**
 * The first two values of a row describe the item, and the rest are its tasks.
 */
const itemNamed = Object.fromEntries(
  Object.entries(itemRows).map(([name, [description, sqftEach, ...rows]], at): [string, Item] => {
    const id = at + 1;
    // The refrigerators are the eighth item, so their tasks are 800 and 801. Item tasks thus begin
    // at 100, which keeps them apart from area tasks as long as there are fewer than 100 of those
    // and no item has more than 100 tasks.
    return [name, { id, description, sqftEach, tasks: rows.map((row, n) => toTask(id * 100 + n, row)) }];
  }),
);

export const items = Object.values(itemNamed);

/** The tasks of areas and those of items; no two share an id. */
export const tasks = [...Object.values(taskNamed), ...items.flatMap((item) => item.tasks)];

/** What an area starts with, and what can be added to it. */
export interface AreaWork {
  /**
   * Tasks for carpet and for hard floors can stand side by side, as each is timed just for the
   * rooms with its surface.
   */
  tasks: Task[];
  moreTasks: Task[];
  items: Item[];
  moreItems: Item[];
}

/**
 * Names are separated by spaces and must be spelled as the keys of the rows. The compiler takes
 * any string here, and an unknown name would put `undefined` into the list.
 */
const work = (usualTasks: string, moreTasks: string, usualItems = '', moreItems = ''): AreaWork => ({
  tasks: words(usualTasks).map((name) => taskNamed[name]),
  moreTasks: words(moreTasks).map((name) => taskNamed[name]),
  items: words(usualItems).map((name) => itemNamed[name]),
  moreItems: words(moreItems).map((name) => itemNamed[name]),
});

/**
 * The type demands an entry for each `AreaKind`, so a new kind won't compile until its work is set
 * out here. No kind has the same name among both its usual and its additional work. Mind that
 * `rails` is the handrail task but `rail` the item for extinguisher cabinets. What `other` and
 * `porter` start with has 0 minutes and adds nothing to the cleaning hours.
 */
export const workOfKind: Record<AreaKind, AreaWork> = {
  office: work(
    'trash dust highDust vacuum mop',
    'recycle lowDust edge spot touch blinds chairs',
    'phone',
    'door coffee',
  ),
  lobby: work(
    'trash dust glass mats vacuum mop',
    'highDust spot burnish touch chairs',
    'door',
    'fountain phone coffee',
  ),
  hall: work('vacuum sweep mop walls', 'highDust lowDust edge burnish touch', '', 'fountain door rail'),
  restroom: work(
    'trash refill walls sweep sanitize',
    'highDust touch drains scrub',
    'toilet urinal sink mirror',
    'changing shower',
  ),
  kitchen: work(
    'trash counters vacuum sweep mop',
    'recycle refill walls drains scrub',
    'sink microwave',
    'fridge coffee',
  ),
  clinic: work(
    'trash counters touch refill vacuum sanitize',
    'highDust walls blinds burnish',
    'table sink',
    'phone fridge',
  ),
  classroom: work('trash counters boards vacuum mop', 'recycle highDust touch blinds', '', 'sink fountain'),
  gym: work('trash touch vacuum sweep mop', 'highDust walls scrub', 'machine', 'mirror fountain'),
  shower: work(
    'trash refill walls sanitize',
    'drains highDust scrub',
    'shower toilet sink mirror',
    'locker urinal',
  ),
  shop: work('trash dust glass vacuum sweep mop', 'highDust mats spot burnish', 'door', 'mirror phone'),
  storage: work('trash vacuum sweep', 'mop highDust scrub', '', 'sink rail'),
  home: work('trash dust vacuum mop', 'highDust lowDust blinds chairs', '', 'mirror door'),
  stairs: work('steps rails', 'walls highDust', 'rail', 'door'),
  other: work('secure closet', 'report recycle'),
  porter: work('rounds spills litter', 'setUp trash glass touch'),
};
