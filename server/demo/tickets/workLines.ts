/*
 * Describes what is to be done on a job as nested lines, and writes them as rows of linked tables.
 * A `Work` pairs its lines with `levels`, which name the table, parent column and text column for
 * each depth of nesting. The small helpers build lines and works of the common shapes;
 * `addWorkLines` then walks lines and levels down together. It changes neither, so one `Work` can
 * serve many tickets, as `office` does for two rounds.
 */
import type { Records } from '../../store/records.ts';
import type { Fields } from '../../store/table.ts';
import {
  janitorialWork,
  movingWork,
  workByArea,
  workByWorktype,
  type WorkLevel,
} from '../../tables/tickets/workTables.ts';

/** A description, with the lines below it or further columns. */
type Line = string | [text: string, below: Line[], more?: Fields];

export interface Work {
  /**
   * Also the name by which a ticket without a `category` of its own finds its category.
   */
  moduleName: string;
  /**
   * Ends up in the ticket or template as JSON text, not in the rows of the lines.
   */
  extendedData?: object;
  /**
   * Needs an entry for each depth that `lines` reaches: two for `moveOut`, three for `turnover`.
   */
  levels: WorkLevel[];
  lines: Line[];
}

/**
 * One bit a day: 62 = 2 + 4 + 8 + 16 + 32 sets five. The smaller masks below pick from these, such
 * as 42 = 2 + 8 + 32 for three days a week or 20 = 4 + 16 for two.
 */
const weekdays = 62;
const on = (text: string, daysofweek: number): Line => [text, [], { daysofweek, frequencydesc: 'Weekly' }];
/**
 * Sets no `daysofweek`, as a monthly task isn't tied to days of the week.
 */
const monthly = (text: string): Line => [text, [], { frequencydesc: 'Monthly' }];

const janitorial = (lines: Line[]): Work => ({
  moduleName: 'Janitorial',
  extendedData: { scheduledDays: weekdays, frequencyid: 5 },
  levels: janitorialWork,
  lines,
});

/**
 * Three deep: area, type of work, task. `trade` is both the module name and the key of its levels,
 * so it must be spelled as in `workByArea`.
 */
const byArea = (trade: string, lines: Line[]): Work => ({
  moduleName: trade,
  extendedData: { displayAreas: true },
  levels: workByArea[trade],
  lines,
});

/**
 * Two deep, without areas: the type of work, then its tasks.
 */
const byWorktype = (trade: string, lines: Line[]): Work => ({
  moduleName: trade,
  levels: workByWorktype[trade],
  lines,
});

export const practice = janitorial([
  [
    'Reception',
    [
      on('Empty the trash and change liners', weekdays),
      on('Vacuum the carpet', 42),
      on('Wipe the counter and the phones', weekdays),
      monthly('Dust the blinds'),
    ],
    { notes: 'The fish tank light stays on.' },
  ],
  [
    'Treatment rooms',
    [
      on('Disinfect chairs and lamps', weekdays),
      on('Mop with the hospital-grade cleaner', weekdays),
      on('Refill towels and soap', 34),
      on('Wipe the cabinet fronts', 8),
      on('Clean the sinks and taps', weekdays),
      on('Wipe switches and door handles', weekdays),
      on('Spot clean the walls', 2),
      on('Clean the glass partitions', 20),
      monthly('Wash the trash cans'),
      monthly('Dust the vents'),
      monthly('Scrub the baseboards'),
      monthly('Buff the floor'),
    ],
    { notes: 'Never touch the sharps containers.' },
  ],
  [
    'Restrooms',
    [on('Clean toilets and sinks', weekdays), on('Polish the mirrors', 42), monthly('Descale the taps')],
  ],
]);

export const office = janitorial([
  ['Offices', [on('Empty the trash', weekdays), on('Vacuum', 42)]],
  ['Kitchen', [on('Wipe the counters', weekdays), monthly('Clean out the fridge')]],
]);

export const moveOut: Work = {
  moduleName: 'Move In/Out',
  levels: movingWork,
  lines: [
    [
      'Kitchen',
      ['Clean the oven inside and out', 'Wipe all cabinets', 'Defrost the freezer'],
      { notes: 'The oven cleaner needs an hour.' },
    ],
    ['Bathroom', ['Descale the shower', 'Scrub the grout']],
    ['Bedrooms', ['Wipe the closets', 'Vacuum and mop']],
  ],
};

export const turnover = byArea('Maid', [
  ['Kitchen', [['Standard clean', ['Wipe the counters', 'Clean the microwave', 'Mop the floor']]]],
  [
    'Bedroom',
    [
      ['Standard clean', ['Dust', 'Vacuum']],
      ['Linen', ['Change the sheets', 'Set out towels']],
    ],
  ],
]);

export const carpets = byArea('Carpet', [
  [
    'Front waiting room',
    [
      ['Hot water extraction', ['Move the chairs', 'Pre-spray', 'Extract twice']],
      ['Protector', ['Apply and groom']],
    ],
    { notes: 'Red stain by the toy box.' },
  ],
  ['Hallway', [['Bonnet cleaning', ['Vacuum', 'Buff the traffic lanes']]]],
]);

export const building = byArea('Construction', [
  [
    'Spray booth',
    [
      ['Rough clean', ['Haul out the debris', 'Sweep']],
      ['Final clean', ['Peel the labels', 'Wash the walls']],
    ],
  ],
]);

export const tiles = byWorktype('Tile', [
  ['Clean tile and grout', ['Pre-treat the tire marks', 'Scrub and rinse']],
  ['Seal', ['Apply two coats']],
]);

export const windows = byWorktype('Window', [
  ['Interior glass', ['Wash and squeegee', 'Wipe the sills']],
  ['Screens', ['Take out, wash and refit']],
]);

/** Writes the lines for a ticket, or with `isTemplate` in `top` for a template. */
export function addWorkLines(
  records: Records,
  { levels, lines }: Pick<Work, 'levels' | 'lines'>,
  parentId: unknown,
  top: Fields = {},
) {
  // The first level is for these lines, the rest for those below them. Lines nested deeper than
  // the levels would throw here.
  const [{ table, parent, text }, ...lower] = levels;
  lines.forEach((line, at) => {
    // A bare string is a line with nothing below it and no further columns.
    const [words, below = [], more] = typeof line === 'string' ? [line] : line;
    // The column names are built from the level's text column, whose name differs by table; the
    // text is English already and so is its own translation.
    const texts = { [text]: words, [`${text}Lang`]: 'en', [`${text}En`]: words };
    // `printorder` starts at 1 again under each parent. `more` comes last and so wins over the
    // other columns.
    const { id } = records.create(table, {
      [parent]: parentId,
      printorder: at + 1,
      ...texts,
      ...top,
      ...more,
    });
    // The new row's id becomes the parent of the next level. `top` isn't handed on, so
    // `isTemplate` is set on the uppermost rows alone.
    if (below.length) addWorkLines(records, { levels: lower, lines: below }, id);
  });
}
