import type { Numeric } from '../Records/wire';

type Figure = Numeric | null | undefined;

const figure = (value: Figure) => (Number.isFinite(Number(value)) ? Number(value) : 0);
// By way of a text, so that a half such as 1.15 rounds up although its binary value lies just below.
const toTenth = (value: number) => Math.round(Number((value * 10).toPrecision(12))) / 10;

/** Hours per day as they are stored: with one decimal, and "0.0" for none. */
export const hoursText = (hours: Figure) => toTenth(figure(hours)).toFixed(1);

export interface PorterChange {
  /** The Day Porter's hours per day. */
  before: Figure;
  after: Figure;
  /** Visits per week. */
  porterVisits: Figure;
  buildingVisits: Figure;
}

/**
 * The price generator's hours per visit of the building, after a change of the Day Porter's hours. Undefined where
 * they are to stay: none were entered, or one of the frequencies has no visits per week.
 */
export function adjustedUserHours(userHours: Figure, change: PorterChange): number | undefined {
  const [hours, porter, building] = [userHours, change.porterVisits, change.buildingVisits].map(figure);
  if (hours <= 0 || porter <= 0 || building <= 0) return undefined;
  const perVisit = (perDay: Figure) => toTenth((figure(perDay) * porter) / building);
  return Math.max(0, hours - perVisit(change.before) + perVisit(change.after));
}
