/*
 * Holds the demo company's work as plain data, dated in days from today and hours of the day, so
 * that it moves along with the calendar. Single jobs stand in `bookings`, recurring ones in
 * `rounds`, where an entry lists the days of its tickets. `demoTickets` turns the rounds into
 * further bookings, puts them behind the single ones and derives ids and numbers from the
 * position, so the order of the entries is part of the data. The breakdown of a job into areas and
 * tasks hangs on it through `work`.
 */
import type { Fields } from '../../store/table.ts';
import * as work from './workLines.ts';

/** What a ticket is about. */
export interface Job {
  /**
   * In a round it names the template and also the tickets generated from it.
   */
  name: string;
  /** A customer's id, and that of one of its further buildings. */
  place: [customer: string, building?: string];
  /**
   * May hold HTML, as the first booking does; the same text is stored as the original and as its
   * English version.
   */
  description: string;
  /**
   * Added to `start` it gives the end: 17 and 2.25 end at 19.25, a quarter past seven in the
   * evening.
   */
  hours: number;
  /** The hour of its start on the company's clock; any time without one. */
  start?: number;
  /**
   * Wins over the category that follows from `work`; a job with neither falls under 'Misc.'.
   */
  category?: string;
  work?: work.Work;
  /**
   * Columns that are spread last and so replace computed ones of the same name: the quarterly
   * walk-through sets its `moduleName` this way, without any `work`.
   */
  more?: Fields;
}

/** A job on its day, counted from today; unscheduled without one. */
export interface Booking extends Job {
  /**
   * Notes and a status other than 'Open' are dated from it, so an entry with either needs a day.
   */
  day?: number;
  /**
   * Counts as 'Open' when left out, even for a past day: the kennels at -3 and the gum at -6 are
   * still open.
   */
  status?: 'Open' | 'Completed' | 'Skipped';
  /** With the hour of that day at which each was written. */
  notes?: [author: string, hour: number, text: string, english?: string][];
  /** Who completed it, and at which hour, if not Luis after its scheduled end. */
  closed?: [by: string, hour: number];
}

/**
 * User ids, as the ticket history stores them. `historyOf` repeats '62' and '64' as the ones who
 * skip or complete a job by default, so a change here has to be made there too.
 */
const [maria, tom, luis, emma] = ['61', '62', '64', '65'];

/** Ids 701 and up, numbers 1001 and up. `e2e/tickets/support/demoTickets.ts` names those that tests rely on. */
export const bookings: Booking[] = [
  {
    name: 'Strip and wax the lobby',
    place: ['12'],
    description: 'Use the quiet machine.<br>Put up the <b>wet floor</b> signs at both doors.',
    day: -1,
    start: 18,
    hours: 2.5,
    notes: [
      [maria, 9.25, 'Dr. Wong asked for a matte finish this time.'],
      [luis, 20.3, 'Falta cera. Termino mañana.', 'We are out of wax. I will finish tomorrow.'],
      [tom, 20.6, 'Two more cans are in the van.'],
    ],
  },
  {
    name: 'Wash the windows',
    place: ['12', '13'],
    description: 'Inside only.',
    day: 0,
    start: 9,
    hours: 2,
    work: work.windows,
    more: { reportId: '505' },
  },
  {
    name: 'Turnover of House B',
    place: ['112', '14'],
    description: 'Keys at the desk.',
    day: 1,
    start: 10,
    hours: 4,
    work: work.turnover,
    more: { reportId: '507' },
  },
  {
    name: 'Deep clean of the practice',
    place: ['12'],
    description: 'The alarm must be set by 10 pm.',
    day: 0,
    start: 18.5,
    hours: 3,
    work: work.practice,
    more: { reportId: '501' },
  },
  {
    name: 'Move-out of House C',
    place: ['112', '15'],
    description: 'The deposit depends on it: take photos of every room.',
    day: 2,
    start: 8,
    hours: 6,
    work: work.moveOut,
    more: { reportId: '508' },
  },
  {
    name: 'Waiting room carpets',
    place: ['12'],
    description: 'Leave the fans running overnight.',
    day: 3,
    start: 17,
    hours: 2.25,
    work: work.carpets,
    more: { reportId: '504' },
  },
  {
    name: 'Showroom tiles',
    place: ['120'],
    description: 'The cars are moved out by noon.',
    day: -4,
    start: 13,
    hours: 5,
    work: work.tiles,
    status: 'Completed',
    notes: [[tom, 13.1, 'Three cracked tiles by the door were there before we came.']],
    closed: [tom, 15.75],
  },
  {
    name: 'Final clean of the paint shop',
    place: ['120', '16'],
    description: 'Hard hats until the site is signed off.',
    day: 9,
    start: 7,
    hours: 8,
    work: work.building,
  },
  {
    name: 'Quarterly walk-through',
    place: ['12'],
    description: 'Put right what the inspection found.',
    day: 1,
    hours: 1,
    category: 'Inspection',
    more: { moduleName: 'Inspections', isInspectionTicket: '1' },
  },
  {
    name: 'Coffee stain in room 2',
    place: ['19'],
    description: 'Under the conference table.',
    day: 0,
    hours: 0.5,
  },
  {
    name: 'Restock paper and soap',
    place: ['20'],
    description: 'Both locker rooms.',
    day: 0,
    start: 14,
    hours: 0.75,
  },
  {
    name: 'Pressure wash the entrance',
    place: ['22'],
    description: 'The tap is behind the ATM.',
    hours: 1.5,
  },
  { name: 'Dust the high vents', place: ['26'], description: 'Needs the tall ladder.', hours: 2 },
  { name: 'Polish the brass signs', place: ['25'], description: '', hours: 0 },
  {
    name: 'Disinfect the kennels',
    place: ['23'],
    description: 'Only the pet-safe product.',
    day: -3,
    start: 19,
    hours: 2,
    notes: [[maria, 18.5, 'Postponed: they had an emergency patient.']],
  },
  { name: 'Gum under the desks', place: ['21'], description: 'Classrooms 1 to 4.', day: -6, hours: 3 },
  {
    name: 'Water leak in the stairwell',
    place: ['112', '14'],
    description: 'Wet vacuum, then fans.',
    day: -8,
    start: 7,
    hours: 2,
    status: 'Completed',
    notes: [[emma, 12.25, 'Dry by noon. The plumber has been.']],
  },
  {
    name: 'Clean up after the open house',
    place: ['27'],
    description: 'About 80 guests.',
    day: -12,
    start: 20,
    hours: 3,
    status: 'Completed',
  },
  {
    name: 'Wash the awnings',
    place: ['30'],
    description: 'Only in dry weather.',
    day: -9,
    hours: 2,
    status: 'Skipped',
    notes: [[tom, 16, 'Rain all day.']],
  },
  {
    name: 'Shampoo the lobby chairs',
    place: ['31'],
    description: 'Twelve chairs, one sofa.',
    day: -38,
    start: 18,
    hours: 3,
    status: 'Completed',
  },
  {
    name: 'Scrub the pool deck',
    place: ['32'],
    description: 'After closing.',
    // The night shift: past midnight, and still today's work.
    day: 0,
    start: 25,
    hours: 2.5,
  },
  {
    name: 'Holiday break floor care',
    place: ['33'],
    description: 'The whole ground floor.',
    day: 34,
    start: 8,
    hours: 8,
  },
];

/** A template, and the days of the tickets that it has generated. */
export interface Round extends Job {
  /**
   * Stored on the template as it stands. The tickets follow `days` instead, so 'Bi-Weekly' needs a
   * step of 14 there.
   */
  frequency: string;
  /**
   * Ascending and not empty, as the first one also gives the template its start date.
   */
  days: number[];
  /**
   * One of `days`; a number that isn't among them has no effect.
   */
  skipped?: number;
}

/**
 * Both ends count: every(7, -42, 14) runs from -42 to -42 + 13 * 7 = 49, and its seventh day is 0,
 * today.
 */
const every = (step: number, first: number, count: number) =>
  Array.from({ length: count }, (_, at) => first + at * step);

/**
 * They make 14 + 12 + 12 + 10 = 48 tickets. The third and the fourth round meet on some days, such
 * as -24, and there the order of this list decides whose ticket gets the lower number.
 */
export const rounds: Round[] = [
  {
    name: 'Weekly office clean',
    place: ['19'],
    description: 'Leave the papers on the desks as they are.',
    start: 19,
    hours: 2,
    work: work.office,
    frequency: 'Weekly',
    days: every(7, -42, 14),
    skipped: -21,
  },
  {
    name: 'Clinic floors',
    place: ['12', '12'],
    description: 'Side door, code at the office.',
    start: 20,
    hours: 1.5,
    work: work.office,
    frequency: 'Weekly',
    days: every(7, -33, 12),
    more: { reportId: '502' },
  },
  {
    name: 'Stairs and laundry room',
    place: ['112', '14'],
    description: 'Top floor first.',
    hours: 1.25,
    frequency: 'Weekly',
    days: every(7, -31, 12),
    skipped: -10,
  },
  {
    name: 'Storefront glass',
    place: ['28'],
    description: 'Before the branch opens.',
    start: 7,
    hours: 1,
    work: work.windows,
    frequency: 'Bi-Weekly',
    days: every(14, -52, 10),
  },
];
