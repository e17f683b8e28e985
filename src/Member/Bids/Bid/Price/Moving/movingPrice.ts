import type { LinePrice, LineToPrice, PriceContext } from '../Worksheet/lineWorksheet';
import { mapRange, shareOf, toWhole, wageFactor } from '../figures';
import {
  bathroom,
  bedroomCharge,
  extrasCharge,
  rateFor,
  roomsBeyondFirst,
  wageAboveBase,
} from '../homeCharges';

/** Per square foot. A larger layout can cost less than one just below a step. */
const baseRates = [
  { above: 4499, rate: 0.04 },
  { above: 3999, rate: 0.045 },
  { above: 3499, rate: 0.05 },
  { above: 2999, rate: 0.055 },
  { above: 2499, rate: 0.06 },
  { above: 1999, rate: 0.07 },
  { above: 1499, rate: 0.08 },
];
const smallestRate = 0.085;

/** For each half unit of wage. */
const wageStep = 0.0125;

/** By the number of units that are expected in a month. */
const unitFactors = [1, 0.97, 0.925, 0.85];

export interface MovingContext extends PriceContext {
  /** The key of `unitsPerMonth`. */
  unitsKey: string;
  /** What the type of building adds, in percent. */
  buildingPercent: number;
}

/** The price of cleaning one unit of a layout when its tenants change, in the major currency unit. */
export function movingPrice(
  { row, squareFeet }: LineToPrice,
  { wage, unitsKey, buildingPercent }: MovingContext,
): LinePrice {
  if (!squareFeet) return { visit: { low: 0, high: 0 } };
  const base = baseRates.find(({ above }) => squareFeet > above)?.rate ?? smallestRate;
  const forArea = rateFor(row, base, (wageAboveBase(wage) / 0.5) * wageStep) * squareFeet;
  const extras =
    bedroomCharge(row['bedrooms']) + bathroom * roomsBeyondFirst(row['bathrooms']) + extrasCharge(row);
  const units = shareOf(unitFactors, unitsKey) || unitFactors[0];
  return {
    visit: mapRange({ low: 0.95, high: 1.05 }, (share) =>
      toWhole((forArea * share + extras) * (1 + buildingPercent / 100) * wageFactor(wage) * units),
    ),
  };
}
