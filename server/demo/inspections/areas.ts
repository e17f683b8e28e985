// What the company inspects, and the scales on which it rates.
import type { Records } from '../../store/records.ts';
import type { Fields } from '../../store/table.ts';
import { inspectionArea, inspectionItem, itemOfArea, ratingLevel } from '../../tables/inspections/tables.ts';

type Level = [name: string, color: string, percent: number, more?: Fields];

const deficient = { deficient: '1' };

/** The first has no default level, so that its items start as N/A. */
const scales: Record<string, Level[]> = {
  '1': [
    ['Excellent', '1b7a3d', 100],
    ['Good', '6aa121', 85],
    ['Fair', 'e09b00', 60, deficient],
    ['Poor', 'b3261e', 25, deficient],
  ],
  '2': [
    ['Yes', '1b7a3d', 100, { isDefault: '1' }],
    ['No', 'b3261e', 0, deficient],
  ],
};

/** Each item with its weight. A question is answered with yes or no. */
export const areaItems: Record<string, Record<string, number>> = {
  Entrance: { 'Glass doors': 2, Mats: 1, 'Trash cans': 1, 'All lights work?': 1 },
  Reception: { Counter: 2, Chairs: 1, Floor: 2 },
  'Exam rooms': { 'Sinks and counters': 3, 'Exam tables': 3, Floor: 2, 'Sharps box below the line?': 2 },
  Restrooms: { Mirrors: 1, 'Toilets and urinals': 3, 'Sinks and taps': 2, 'Paper and soap filled?': 2 },
  'Locker rooms': { Lockers: 1, Showers: 3, Drains: 2, 'Smells fresh?': 1 },
  'Gym floor': { Mirrors: 1, 'Rubber mats': 2, 'Machines wiped?': 2 },
  Showroom: { 'Tile floor': 3, Windows: 2, 'Dust on the displays': 1 },
  Classrooms: { Desks: 2, Carpets: 2, Boards: 1, 'Bins emptied?': 1 },
  'Break room': { Counters: 1, 'Fridge and microwave': 2, Floor: 1 },
};

export const inEnglish = (column: string, text: string) => ({
  [column]: text,
  [`${column}Lang`]: 'en',
  [`${column}En`]: text,
});

export function addScales(records: Records) {
  // Data folders from before the scales get them with the rounds.
  if (records.count(ratingLevel, { ratingId: '1' })) return;
  for (const [ratingId, levels] of Object.entries(scales))
    for (const [name, color, levelPercent, more] of levels)
      records.create(ratingLevel, {
        ratingId,
        color,
        levelPercent,
        deficient: '0',
        isDefault: '0',
        ...inEnglish('name', name),
        ...more,
      });
  const items = new Set(Object.values(areaItems).flatMap((each) => Object.keys(each)));
  for (const item of items) records.create(inspectionItem, inEnglish('itemDescription', item));
}

/** Of a template, or with `isTemplate` 0 of an inspection. */
export function addAreas(records: Records, owner: Fields, names: string[]) {
  const itemIds = new Map(records.find(inspectionItem).map((row) => [row['itemDescription'], row['id']]));
  names.forEach((name, at) => {
    const { id: inspectionAreaId } = records.create(inspectionArea, {
      ...owner,
      ...inEnglish('areaDescription', name),
      printOrder: at + 1,
    });
    // "Restrooms, floor 2" has the items of any restroom.
    Object.entries(areaItems[name.split(',')[0]]).forEach(([item, itemWeight], place) =>
      records.create(itemOfArea, {
        inspectionAreaId,
        inspectionItemId: itemIds.get(item),
        ratingId: item.endsWith('?') ? '2' : '1',
        printOrder: place + 1,
        itemWeight,
      }),
    );
  });
}
