import type { PricedRow } from '@/domain/Bids/Records/priceRows';
import { amountOf, cappedWage, shareOf } from './figures';
import { isTicked } from '@/domain/Bids/Worksheets/rowFlags';
import { countIn } from './Worksheet/lineInputs';

// What the trades that clean homes charge alike, in the major currency unit.

const bedroom = 3.5;
export const bathroom = 6.5;
const stove = 15;
const fridge = 15;
const pane = 1.5;

const difficultyShares = [-0.05, -0.025, 0, 0.025, 0.05];
const expectationShares = [-0.04, -0.02, 0, 0.02, 0.04];

/** The wage that the base rates allow for. */
const baseWage = 11;

export const wageAboveBase = (wage: number): number => cappedWage(wage) - baseWage;

/** A rate with what the state of the home, the customer's expectations and the wage add to it. */
export const rateFor = (row: PricedRow, rate: number, wageShare: number): number =>
  rate +
  rate * shareOf(difficultyShares, row['difficulty']) +
  rate * shareOf(expectationShares, row['expectation']) +
  rate * wageShare;

/** A rate covers the first bedroom and bathroom, which a home of unknown size has. */
export const roomsBeyondFirst = (rooms: unknown): number => (amountOf(rooms) ?? 1) - 1;

export const bedroomCharge = (bedrooms: unknown): number => bedroom * roomsBeyondFirst(bedrooms);

/** For appliances, and for panes that are cleaned from inside. */
export const extrasCharge = (row: PricedRow): number =>
  (isTicked(row, 'stove') ? stove : 0) +
  (isTicked(row, 'fridge') ? fridge : 0) +
  (isTicked(row, 'panes') ? pane * countIn(row, 'paneCount') : 0);
