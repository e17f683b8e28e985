import { entry } from './entries.ts';

// All trades share these ids, so an imported bid keeps its building type and its areas.

/** What is done in an area of a janitorial bid; `janitorial.ts` has the tasks and items of each kind. */
export type AreaKind =
  | 'office' | 'lobby' | 'hall' | 'restroom' | 'kitchen' | 'clinic' | 'classroom' | 'gym' | 'shower'
  | 'shop' | 'storage' | 'home' | 'stairs' | 'other' | 'porter'; // prettier-ignore

export interface Area {
  id: number;
  name: string;
  kind: AreaKind;
  /** What express entry proposes: 1 all carpet, 2 to 4 less and less of it, 5 all tile, 6 all wood. */
  floorType: number;
  /** Of its hard floor. */
  surface: 'hardwax' | 'hardnonwax';
  /** Square feet that one cleaner does in an hour; 0 where the time doesn't follow the footage. */
  productionRate: number;
}

/** The ids that the app knows. */
export const specialAreas = { stairwells: 13, other: 15, otherResidential: 141, dayPorter: 171 };

// prettier-ignore
const areaRows: [id: number, name: string, AreaKind, floorType: number, productionRate: number][] = [
  [1, 'Entrance & Lobby', 'lobby', 4, 3500],
  [2, 'General Offices', 'office', 1, 4200],
  [3, 'Private Offices', 'office', 1, 3600],
  [4, 'Conference Rooms', 'office', 1, 4500],
  [5, 'Hallways', 'hall', 2, 7000],
  [6, 'Restrooms', 'restroom', 5, 900],
  [7, 'Break Room', 'kitchen', 5, 2000],
  [8, 'Copy & Mail Room', 'office', 3, 4000],
  [9, 'Storage', 'storage', 5, 8000],
  [10, 'Elevators', 'hall', 3, 600],
  [11, 'Waiting Room', 'lobby', 2, 3200],
  [12, 'Exam Rooms', 'clinic', 5, 1500],
  [13, 'Stairwells', 'stairs', 5, 0],
  [14, 'Laboratory', 'clinic', 5, 1800],
  [15, 'Other Requirements', 'other', 5, 0],
  [16, 'Nurses’ Station', 'clinic', 4, 2400],
  [17, 'Classrooms', 'classroom', 3, 3400],
  [18, 'Cafeteria', 'kitchen', 5, 3000],
  [19, 'Gymnasium', 'gym', 6, 9000],
  [20, 'Library', 'classroom', 1, 4800],
  [21, 'Locker Rooms', 'shower', 5, 1100],
  [22, 'Workout Floor', 'gym', 5, 3800],
  [23, 'Studios', 'gym', 6, 6000],
  [24, 'Sales Floor', 'shop', 4, 6500],
  [25, 'Fitting Rooms', 'shop', 1, 2500],
  [26, 'Teller Line', 'office', 2, 3000],
  [27, 'Dining Room', 'kitchen', 3, 2600],
  [28, 'Commercial Kitchen', 'kitchen', 5, 1000],
  [29, 'Showroom', 'shop', 5, 6000],
  [30, 'Shop Floor', 'storage', 5, 10000],
  [31, 'Sanctuary', 'lobby', 1, 5000],
  [32, 'Fellowship Hall', 'kitchen', 5, 4500],
  [131, 'Kitchen', 'kitchen', 5, 400],
  [132, 'Bathrooms', 'shower', 5, 200],
  [133, 'Bedrooms', 'home', 1, 900],
  [134, 'Living Room', 'home', 2, 1000],
  [135, 'Dining Area', 'home', 6, 1100],
  [136, 'Entry & Halls', 'home', 4, 1400],
  [137, 'Laundry Room', 'storage', 5, 700],
  [138, 'Home Office', 'home', 1, 900],
  [139, 'Basement', 'storage', 3, 1600],
  [140, 'Garage', 'storage', 5, 2000],
  [141, 'Other Requirements', 'other', 5, 0],
  [171, 'Day Porter', 'porter', 5, 0],
];

const unwaxed: AreaKind[] = ['restroom', 'shower', 'gym', 'storage'];

export const areas: Area[] = areaRows.map(([id, name, kind, floorType, productionRate]) => ({
  id,
  name,
  kind,
  floorType,
  surface: unwaxed.includes(kind) ? 'hardnonwax' : 'hardwax',
  productionRate,
}));

export interface BuildingType {
  id: number;
  name: string;
  isResidential: boolean;
  /** Square feet in an hour, over the whole building. */
  productionRate: number;
  /** The areas that a new bid starts with. */
  usualAreas: number[];
  /** Those that can be added as well. */
  moreAreas: number[];
}

type TypeRow = [id: number, name: string, productionRate: number, usual: number[], more: number[]];

const commercial: TypeRow[] = [
  [1, 'Office Building', 3800, [1, 2, 3, 4, 5, 6, 7], [8, 9, 10]],
  [2, 'Medical / Dental Office', 2300, [11, 12, 3, 5, 6, 7], [1, 14, 16, 9, 10]],
  [3, 'School / Day Care', 3300, [1, 17, 2, 5, 6, 18], [19, 20, 21, 9]],
  [4, 'Bank / Credit Union', 3200, [1, 26, 3, 6, 7], [4, 5, 9]],
  [5, 'Retail Store', 5200, [24, 2, 6, 9], [1, 25, 7]],
  [6, 'Fitness Center', 2800, [1, 22, 21, 6], [23, 19, 2, 5]],
  [7, 'Restaurant / Bar', 1900, [1, 27, 28, 6], [2, 9]],
  [8, 'Auto Dealer / Repair Shop', 4400, [29, 11, 3, 6, 7], [30, 21, 9]],
  [9, 'Warehouse / Plant', 6000, [2, 30, 6, 7], [1, 4, 21, 9]],
  [10, 'Place of Worship', 4000, [1, 31, 32, 5, 6], [17, 2, 28]],
];

const residential: TypeRow[] = [
  [21, 'House', 650, [131, 132, 133, 134, 135, 136], [137, 138, 139, 140]],
  [22, 'Apartment', 600, [131, 132, 133, 134], [135, 136, 137]],
  [23, 'Condo / Townhouse', 620, [131, 132, 133, 134, 136], [135, 137, 138, 140]],
];

export const buildingTypes: BuildingType[] = [...commercial, ...residential].map((row) => {
  const [id, name, productionRate, usualAreas, moreAreas] = row;
  return { id, name, isResidential: residential.includes(row), productionRate, usualAreas, moreAreas };
});

/** The areas on offer for a type of building, without the special ones. */
export function areasOfType(buildingTypeId: unknown): Area[] {
  const { usualAreas, moreAreas } = entry(buildingTypes, buildingTypeId);
  return [...usualAreas, ...moreAreas].map((id) => entry(areas, id));
}
