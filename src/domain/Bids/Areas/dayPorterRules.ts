import type { Numeric } from '../Records/wire';

type Figure = Numeric | null | undefined;

const figure = (value: Figure) => (Number.isFinite(Number(value)) ? Number(value) : 0);
// By way of a text, so that a half such as 1.15 rounds up although its binary value lies just below.
const toTenth = (value: number) => Math.round(Number((value * 10).toPrecision(12))) / 10;

/** Hours per day as they are stored: with one decimal, and "0.0" for none. */
export const hoursText = (hours: Figure) => toTenth(figure(hours)).toFixed(1);

/** A message for hours per day that no day has. */
export const tooManyHours = 'A day has only 24 hours';
export const fitInDay = (hours: Figure) => figure(hours) <= 24;

/** When the Day Porter works. */
export interface PorterWork {
  /** Per day. */
  hours: Figure;
  /** Days per week. */
  visits: Figure;
}

export interface PorterChange {
  before: PorterWork;
  after: PorterWork;
  /** Per week. */
  buildingVisits: Figure;
}

/**
 * The price generator's hours per visit of the building, after a change of the Day Porter's work. Undefined where they
 * are to stay: none were entered, the building has no visits per week, or the work comes to the same.
 */
export function adjustedUserHours(userHours: Figure, change: PorterChange): number | undefined {
  const [hours, building] = [userHours, change.buildingVisits].map(figure);
  if (hours <= 0 || building <= 0) return undefined;
  const perVisit = ({ hours, visits }: PorterWork) => toTenth((figure(hours) * figure(visits)) / building);
  const [before, after] = [change.before, change.after].map(perVisit);
  return before === after ? undefined : Math.max(0, hours - before + after);
}
