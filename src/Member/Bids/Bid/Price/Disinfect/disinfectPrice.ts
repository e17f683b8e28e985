import {
  amountOf,
  mapRange,
  perShownArea,
  polynomial,
  shareOf,
  shownArea,
  visitAtQuotedRate,
} from '../figures';
import type { LinePrice, LineToPrice, PriceContext } from '../Worksheet/lineWorksheet';

// Prices of disinfecting, in the major currency unit.

/** What a job costs by its square feet, and the flat rate per square foot of larger ones. */
interface MethodPrice {
  curve: readonly number[];
  largeRate: number;
}

interface BuildingPrices {
  /** The smallest job at the flat rates. */
  largeFrom: number;
  /** By the method's name in the catalogue. */
  methods: Record<string, MethodPrice>;
}

const homes: BuildingPrices = {
  largeFrom: 3500,
  methods: {
    'Hand/Backpack Sprayer': {
      curve: [6.72428882669557e-9, -5.48464491899885e-5, 0.203892556732384, -13.3133242393464],
      largeRate: 0.09,
    },
    'Electrostatic Sprayer': {
      curve: [6.72428882669514e-9, -5.4846449189985e-5, 0.193892556732393, -13.3133242393541],
      largeRate: 0.08,
    },
    Fogger: {
      curve: [6.72428882669472e-9, -5.48464491899885e-5, 0.183892556732399, -13.3133242393627],
      largeRate: 0.07,
    },
  },
};

// prettier-ignore
const otherBuildings: BuildingPrices = {
  largeFrom: 35_860,
  methods: {
    'Hand/Backpack Sprayer': {
      curve: [2.105929e-19, -2.14277286032e-14, 8.08009587194649e-10, -1.44265350620591e-5, 0.186231493940166, 50.920161151465],
      largeRate: 0.069,
    },
    'Electrostatic Sprayer': {
      curve: [2.105929e-19, -2.14277286036e-14, 8.08009587213299e-10, -1.44265350623928e-5, 0.176231493942796, 50.9201611540231],
      largeRate: 0.059,
    },
    Fogger: {
      curve: [2.105929e-19, -2.14277286028e-14, 8.08009587187011e-10, -1.44265350621422e-5, 0.166231493941436, 50.9201611608121],
      largeRate: 0.049,
    },
  },
};

const densityShares = [-0.25, 0, 0.25];
const frequencyShares = [0, -0.15, -0.25];

/** The wage that the base prices allow for, and that of a bid without one. */
export const baseWage = 18;
/** The least for a visit. */
export const minimumOf = (isResidential: boolean): number => (isResidential ? 275 : 175);

export interface DisinfectContext extends PriceContext {
  isResidential: boolean;
  /** Somebody in the building was infected. */
  isConfirmedCase: boolean;
}

/** Per square foot. It is below zero for a home of less than about 70 square feet. */
export function disinfectRate(squareFeet: number, method: unknown, isResidential: boolean): number {
  const { largeFrom, methods } = isResidential ? homes : otherBuildings;
  const price = methods[String(method)];
  if (!squareFeet || !price) return 0;
  return squareFeet < largeFrom ? polynomial(squareFeet, price.curve) / squareFeet : price.largeRate;
}

export function disinfectPrice(
  { row, squareFeet }: LineToPrice,
  { wage, isMetric, isResidential, isConfirmedCase }: DisinfectContext,
): LinePrice {
  const base = disinfectRate(squareFeet, row['defaultDescription'], isResidential);
  const wageShare = ((wage - baseWage) / 0.5) * (amountOf(row['wagePercent']) ?? 0);
  const area = mapRange({ low: base * 0.92, high: base * 1.08 }, (rate) => {
    const withShares =
      rate +
      rate * shareOf(densityShares, row['density']) +
      rate * shareOf(frequencyShares, row['frequency']) +
      rate * wageShare;
    return perShownArea(withShares, isMetric) * (isConfirmedCase ? 2 : 1);
  });
  const size = shownArea(squareFeet, isMetric);
  return { area, visit: mapRange(area, (rate) => visitAtQuotedRate(rate, size, isMetric)) };
}
