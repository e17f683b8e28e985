import type { PricedRow } from '@/domain/Bids/Records/priceRows';
import {
  amountOf,
  cappedWage,
  mapRange,
  perShownArea,
  shareOf,
  shownArea,
  toDecimals,
  toWhole,
  wageFactor,
  type Range,
} from '../figures';
import type { LinePrice, LineToPrice, PriceContext } from '../Worksheet/lineWorksheet';

// Prices of hard floor care, in the major currency unit.

const groutCleaning = '38';
const groutSealing = '40';

/** Larger floors cost less per square foot. */
const sizeShares = [
  { above: 19999, share: -0.689 },
  { above: 14999, share: -0.63 },
  { above: 7499, share: -0.525 },
  { above: 4999, share: -0.42 },
  { above: 3499, share: -0.315 },
  { above: 2499, share: -0.21 },
  { above: 0, share: -0.105 },
];
const firstDiscountedSize = 1500;

// By the key that is stored for each option.
const oldWaxShares = [-0.2, -0.1, 0, 0.1, 0.2];
const conditionShares = [-0.05, -0.025, 0, 0.025, 0.05];
const moveShares = [-0.02, 0, 0.02, 0.04];
const groutShares = [-0.0975, -0.0488, 0, 0.0488, 0.0975];
const accessShares = [-0.05, -0.025, 0, 0.025, 0.05];
/** What sealing costs of the price of cleaning, clear or in color. */
const sealFactors = [0.6, 0.6 * 1.9];

/** The wage that the base prices allow for, and how far the range lies below and above the price. */
const floorCare = { baseWage: 12, rangeShare: 0.081 };
const groutCare = { baseWage: 10.5, rangeShare: 0.05 };
const commercialGroutFactor = 0.8;

export interface TileContext extends PriceContext {
  isResidential: boolean;
}

export const isCleaning = ({ worktype_id: id }: PricedRow): boolean => String(id) === groutCleaning;
export const isSealing = ({ worktype_id: id }: PricedRow): boolean => String(id) === groutSealing;

/** Sealing goes by the price of cleaning the same grout. */
export function tilePrices(lines: readonly LineToPrice[], context: TileContext): LinePrice[] {
  const cleaning = lines.find(({ row }) => isCleaning(row));
  const cleaned = cleaning && floorPrice(cleaning, context);
  return lines.map((line) =>
    isSealing(line.row) ? sealingPrice(line, cleaned, context) : floorPrice(line, context),
  );
}

function floorPrice({ row, squareFeet, adjustment }: LineToPrice, context: TileContext): LinePrice {
  const { wage, isMetric } = context;
  const figure = (field: string) => amountOf(row[field]) ?? 0;
  const { baseWage } = isCleaning(row) ? groutCare : floorCare;
  const shares = [
    shareOf(oldWaxShares, row['removeWax']),
    shareOf(conditionShares, row['buildingCondition']),
    coatsShare(figure),
    shareOf(moveShares, row['itemsToMove']),
    shareOf(groutShares, row['tileGroutCondition']),
    shareOf(accessShares, row['tileGroutAccess']),
    ((cappedWage(wage) - baseWage) / 0.5) * figure('wagePercent'),
  ];
  const base = isCleaning(row)
    ? groutRange(squareFeet, context)
    : floorRange(squareFeet, figure('basePrice'));
  const perFoot = mapRange(
    base,
    (rate) => shares.reduce((price, share) => price + rate * share, rate) * (adjustment || 1),
  );
  const size = shownArea(squareFeet, isMetric);
  const area = mapRange(perFoot, (rate) =>
    size ? toDecimals(perShownArea(rate, isMetric) * wageFactor(wage), isMetric ? 2 : 3) : 0,
  );
  return { area, visit: mapRange(area, (rate) => toWhole(rate * size)) };
}

const rangeAround = (rate: number, share: number): Range => ({
  low: rate - rate * share,
  high: rate + rate * share,
});

function floorRange(squareFeet: number, basePrice: number): Range {
  const isDiscounted = squareFeet >= firstDiscountedSize;
  const share = isDiscounted ? sizeShares.find(({ above }) => squareFeet > above)!.share : 0;
  return mapRange(rangeAround(basePrice, floorCare.rangeShare), (rate) => rate * (1 + share));
}

function groutRange(squareFeet: number, { isResidential }: TileContext): Range {
  const rate = squareFeet < 1000 ? 0.0000009 * squareFeet ** 2 - 0.0019 * squareFeet + 1.5088 : 0.5;
  return mapRange(
    rangeAround(rate, groutCare.rangeShare),
    (end) => end * (isResidential ? 1 : commercialGroutFactor),
  );
}

/** Each coat of wax more or less than usual changes the price. */
function coatsShare(figure: (field: string) => number): number {
  const [coats, least, most] = [figure('waxCoats'), figure('minWaxCoats'), figure('maxWaxCoats')];
  return coats ? (coats - (least + (most - least) / 2)) * figure('waxCoatsPercent') : 0;
}

/** Without a color there is no price, and neither without a line for the cleaning. */
function sealingPrice(
  { row, squareFeet }: LineToPrice,
  cleaned: LinePrice | undefined,
  { isMetric }: TileContext,
): LinePrice {
  const factor = shareOf(sealFactors, row['sealColor']);
  if (!cleaned?.area || !factor) return { visit: { low: 0, high: 0 } };
  const area = mapRange(cleaned.area, (rate) => rate * factor);
  const size = shownArea(squareFeet, isMetric);
  return { area, visit: mapRange(area, (rate) => toWhole((toWhole(rate * 100) * size) / 100)) };
}
