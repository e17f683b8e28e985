import type { Findings } from './ratings.ts';

/** A template, and the days of the inspections made from it, counted from today. */
export interface Round {
  name: string;
  /** A customer's id, and that of one of its further buildings. */
  place: [customer: string, building?: string];
  areas: string[];
  days: number[];
  /** None for one that is only used by hand. */
  frequency?: 'Weekly' | 'Bi-Weekly' | 'Monthly';
  /** The hour of its start on the company's clock; any time without one. */
  start?: number;
  skipped?: number;
  /** Still open though its day is over. */
  late?: number;
  isInternal?: '1';
}

const every = (step: number, first: number, count: number) =>
  Array.from({ length: count }, (_, at) => first + at * step);

export const rounds: Round[] = [
  {
    name: 'Monthly walk-through',
    place: ['12'],
    areas: ['Entrance', 'Reception', 'Exam rooms', 'Restrooms'],
    frequency: 'Monthly',
    // The one between the last two stands on the schedule by itself.
    days: [...every(30, -113, 4), 37],
    start: 16,
  },
  {
    name: 'Gym and lockers',
    place: ['20'],
    areas: ['Gym floor', 'Locker rooms', 'Restrooms'],
    frequency: 'Weekly',
    days: every(7, -74, 13),
    skipped: -32,
    late: -4,
  },
  {
    name: 'Classroom check',
    place: ['21'],
    areas: ['Entrance', 'Classrooms', 'Restrooms'],
    frequency: 'Bi-Weekly',
    days: every(14, -93, 9),
    start: 15.5,
  },
  {
    name: 'Showroom review',
    place: ['120'],
    areas: ['Entrance', 'Showroom'],
    frequency: 'Monthly',
    days: every(30, -82, 4),
  },
  {
    name: 'Training round',
    place: ['19'],
    areas: ['Reception', 'Break room', 'Restrooms'],
    frequency: 'Monthly',
    days: every(30, -55, 4),
    isInternal: '1',
  },
  { name: 'Laboratory check', place: ['12', '13'], areas: ['Exam rooms', 'Break room'], days: [-12] },
  { name: 'After a leak or a storm', place: ['12'], areas: ['Entrance', 'Reception', 'Restrooms'], days: [] },
];

/** What the inspectors wrote, in turn. */
const remarks: Findings[] = [
  { Restrooms: { Mirrors: ['Good'], 'Sinks and taps': ['Fair', 'Lime around the taps.'] } },
  { Entrance: { Mats: ['Good', 'Due for a wash next month.'] }, 'Locker rooms': { Drains: ['Good'] } },
  {
    Entrance: { 'Glass doors': ['Good'], 'All lights work?': ['No', 'The left one flickers.'] },
    'Locker rooms': { Showers: ['Poor', 'Soap scum on the lower tiles.', 'crackedTiles'] },
  },
  { Restrooms: { 'Paper and soap filled?': ['No'] }, Reception: { Floor: ['Good'] } },
  {
    Showroom: { 'Tile floor': ['Fair', 'Tire marks by the door.', 'crackedTiles'] },
    Classrooms: { Carpets: ['Good'], Boards: ['Fair'] },
  },
];

export const remarksOf = (at: number): Findings => remarks[at % remarks.length];

/** The areas of the inspections that stand on the schedule by themselves. */
export const singles: Record<string, string[]> = {
  'Walk-through of the practice': ['Entrance', 'Reception', 'Exam rooms', 'Restrooms'],
  'Showroom before the opening': ['Entrance', 'Showroom', 'Restrooms'],
  'Spot check of the restrooms': ['Restrooms, ground floor', 'Restrooms, upper floor'],
  'Locker rooms': ['Locker rooms'],
};

/** The one that is half done: its first two areas. */
export const inProgress = 'Showroom before the opening';

export const progress: Findings = {
  Entrance: { Mats: ['Good'], 'Glass doors': ['Fair', 'Streaks in the morning sun.'] },
  Showroom: {
    'Tile floor': ['Poor', 'Two cracked tiles by the door, and tire marks.', 'crackedTiles'],
    Windows: ['Good'],
  },
};
