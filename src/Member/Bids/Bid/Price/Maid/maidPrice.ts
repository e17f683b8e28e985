import { isTicked } from '@/domain/Bids/Worksheets/rowFlags';
import { countIn } from '../Worksheet/lineInputs';
import type { LinePrice, LineToPrice, PriceContext } from '../Worksheet/lineWorksheet';
import { amountOf, mapRange, toWhole, wageFactor } from '../figures';
import {
  bathroom,
  bedroomCharge,
  extrasCharge,
  rateFor,
  roomsBeyondFirst,
  wageAboveBase,
} from '../homeCharges';

const halfBathroom = 0.75 * bathroom;
const pet = 4;

/** The wage term grows by its excess over the base wage, divided by this. */
const wageDivisor = 30;

/** Up to this size the price follows a curve; above it a square foot costs the same. */
const curveEnd = 6120;
const rateAboveCurve = 0.025;

const curve = (x: number) =>
  1.5090721656e-20 * x ** 6 -
  4.11920622796139e-16 * x ** 5 +
  4.06864957519123e-12 * x ** 4 -
  1.68646122029673e-8 * x ** 3 +
  2.13531932561822e-5 * x ** 2 +
  0.0415751376541777 * x +
  0.462737652186805;

const baseRate = (squareFeet: number) =>
  squareFeet > curveEnd ? rateAboveCurve : curve(squareFeet) / squareFeet;

/** A half bathroom costs more than half a bathroom. */
function bathroomCharge(bathrooms: unknown): number {
  const more = roomsBeyondFirst(bathrooms);
  return bathroom * Math.floor(more) + (more - Math.floor(more) >= 0.5 ? halfBathroom : 0);
}

export interface Home {
  bedrooms?: unknown;
  bathrooms?: unknown;
}

/** The price of one visit of the maid service, or of another cleaning of the home, in the major currency unit. */
export function maidPrice(
  { row, squareFeet, adjustment }: LineToPrice,
  { wage, bedrooms, bathrooms }: PriceContext & Home,
): LinePrice {
  if (!squareFeet) return { visit: { low: 0, high: 0 } };
  const base = baseRate(squareFeet);
  const rooms = bedroomCharge(bedrooms) + bathroomCharge(bathrooms);
  const extras = extrasCharge(row) + (isTicked(row, 'pets') ? pet * countIn(row, 'petCount') : 0);
  const factor = wageFactor(wage);
  const visit = mapRange({ low: base * 0.95, high: base * 1.05 }, (rate) => {
    const forArea = rateFor(row, rate, wageAboveBase(wage) / wageDivisor) * squareFeet;
    const total = (forArea + rooms) * (amountOf(row['price_multiplier']) ?? 1) + extras;
    // Only above the wage cap are the fractions kept until the end.
    const withWage = factor > 1 ? total * factor : toWhole(total);
    return toWhole(withWage * (adjustment || 1));
  });
  return { visit };
}
