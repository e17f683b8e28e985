/** An area's tasks; one in another language comes with its English. */
type Task = string | { text: string; language: string; english: string };

/**
 * `category` has to be spelled as in `categories`, because `addAreas` and `addBlueprint` look it
 * up by name and would store no category id for an unknown one.
 */
export interface Blueprint {
  name: string;
  category: string;
  /**
   * The order of the keys becomes the print order, so a key that is a whole number would jump to
   * the front. A name can occur only once per blueprint, which is why the treatment rooms are
   * numbered.
   */
  areas: Record<string, Task[]>;
}

/**
 * Print order follows this list, from 1 for 'Nightly' to 5 for 'Opening'.
 */
export const categories = ['Nightly', 'Weekly', 'Restrooms', 'Move-out', 'Opening'];

/** The areas that were named in Spanish, with their English. */
export const inSpanish: Record<string, string> = { Almacén: 'Storeroom' };

const entrance = [
  'Sweep and mop the floor',
  'Wipe the door handles',
  'Clean the glass of both doors',
  'Shake out and vacuum the mats',
  'Empty the ash tray outside',
];
/**
 * Used by several blueprints. The move-out takes the first three through `slice(0, 3)`, so
 * reordering these lines changes its bathroom too.
 */
const restrooms = [
  'Disinfect toilets and urinals',
  'Clean and dry the sinks',
  'Polish the mirrors',
  'Refill soap, paper towels and toilet paper',
  'Empty the bins and change their bags',
  'Mop the floor with disinfectant, from the far corner to the door',
];
/**
 * The move-out takes the second and third line, the counters and the microwave, by position. The
 * last line is worded exactly as one in `entrance`, so both areas share a single `checklistTask`
 * row.
 */
const kitchen = [
  'Load and start the dishwasher',
  'Wipe the counters and the table',
  'Clean the microwave inside and out',
  'Empty the coffee machine',
  'Sweep and mop the floor',
];

/**
 * The number of tasks decides what a ticking rule in `checklistWork` leaves open: `clinic` has 20
 * and `nightly` 23, counted across their areas. `empty` has one area without tasks and gives a
 * checklist with nothing to tick.
 */
export const blueprints: Record<'nightly' | 'clinic' | 'restrooms' | 'moveOut' | 'empty', Blueprint> = {
  nightly: {
    name: 'Nightly round',
    category: 'Nightly',
    areas: {
      Entrance: entrance,
      'Open-plan office': [
        'Empty all bins',
        'Vacuum the carpet, also under the desks',
        'Dust the window sills',
        'Leave the papers on the desks as they are',
      ],
      Kitchen: kitchen,
      Restrooms: restrooms,
      'Before you leave': ['Close all windows', 'Turn off the lights', 'Set the alarm'],
    },
  },
  clinic: {
    name: 'Practice deep clean',
    category: 'Weekly',
    areas: {
      'Waiting room': [
        'Wipe the chairs, arm rests included',
        'Disinfect the toys in the corner',
        'Vacuum the carpet',
        'Wash the leaves of the plants',
      ],
      'Treatment room 1': [
        'Disinfect the chair and the lamp',
        'Wipe the cupboard fronts',
        'Empty the yellow bin only with gloves',
        'Mop the floor with disinfectant',
      ],
      'Treatment room 2': [
        'Disinfect the chair and the lamp',
        'Wipe the cupboard fronts',
        'Empty the yellow bin only with gloves',
        'Mop the floor with disinfectant',
      ],
      Almacén: [
        {
          text: 'Barrer y trapear el piso',
          language: 'es-MX',
          english: 'Sweep and mop the floor',
        },
        {
          text: 'Ordenar los productos de limpieza',
          language: 'es-MX',
          english: 'Put the cleaning products in order',
        },
      ],
      Restrooms: restrooms,
    },
  },
  restrooms: {
    name: 'Restroom check',
    category: 'Restrooms',
    areas: { 'Ground floor': restrooms, 'Upper floor': restrooms },
  },
  moveOut: {
    name: 'Move-out of an apartment',
    category: 'Move-out',
    areas: {
      Kitchen: [...kitchen.slice(1, 3), 'Clean the oven and its racks', 'Defrost and wipe the refrigerator'],
      Bathroom: ['Descale the shower head', 'Scrub the grout', ...restrooms.slice(0, 3)],
      'Living room': ['Wash the windows', 'Wipe the baseboards', 'Vacuum the carpet twice'],
    },
  },
  empty: { name: 'Spring cleaning', category: 'Weekly', areas: { 'Whole building': [] } },
};
