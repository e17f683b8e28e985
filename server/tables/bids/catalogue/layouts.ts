/*
 * Lists the layouts that a move in/out bid can price, with their rooms, floor and tasks. The tasks
 * are numbered once by `taskList`, and all layouts but one share the same list object.
 */
import { taskList, type WorkTask } from './worktypes.ts';

/** A kind of home that a move in/out bid prices. */
export interface Layout {
  id: number;
  name: string;
  bedrooms: number;
  bathrooms: number;
  /** As an area's. */
  floorType: number;
  buildingTypes: number[];
  tasks: WorkTask[];
}

export const otherRequirementsLayoutId = 4;

/**
 * Gets ids 1 to 10, the first six of them standard.
 */
const homeTasks = taskList(
  1,
  [
    'Clean cabinets and drawers inside and out',
    'Clean the oven, range and hood',
    'Clean the refrigerator inside and out',
    'Scrub and disinfect tubs, toilets and sinks',
    'Wipe doors, baseboards and switch plates',
    'Vacuum and mop all floors',
  ],
  ['Wash windows from inside', 'Wash blinds', 'Spot wash walls', 'Sweep the balcony or garage'],
);

/**
 * Starts at 101 to stay clear of the ids in `homeTasks`.
 */
const otherTasks = taskList(
  101,
  ['Lock up and return the keys'],
  ['Haul away what was left behind', 'Photograph any damage', 'Replace burnt-out bulbs'],
);

type Size = [bedrooms: number, bathrooms: number];

/**
 * Gives each layout the home tasks; a layout with others has to override them afterwards.
 */
const layout = (
  id: number,
  name: string,
  [bedrooms, bathrooms]: Size,
  floorType: number,
  buildingTypes: number[],
): Layout => ({
  id,
  name,
  bedrooms,
  bathrooms,
  floorType,
  buildingTypes,
  tasks: homeTasks,
});

/**
 * In the fourth entry `tasks` must follow the spread, or the home tasks would win.
 */
export const layouts: Layout[] = [
  layout(1, 'Studio', [0, 1], 3, [22]),
  layout(2, '1 Bed / 1 Bath', [1, 1], 2, [22, 23]),
  layout(3, '2 Bed / 1 Bath', [2, 1], 2, [21, 22, 23]),
  { ...layout(otherRequirementsLayoutId, 'Other Requirements', [1, 1], 5, []), tasks: otherTasks },
  layout(5, '2 Bed / 2 Bath', [2, 2], 2, [21, 22, 23]),
  layout(6, '3 Bed / 2 Bath', [3, 2], 2, [21, 22, 23]),
  layout(7, '4 Bed / 3 Bath', [4, 3], 3, [21]),
];
