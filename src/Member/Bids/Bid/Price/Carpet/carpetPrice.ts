import { isTicked } from '@/domain/Bids/Worksheets/rowFlags';
import type { LinePrice, LineToPrice, PriceContext } from '../Worksheet/lineWorksheet';
import {
  amountOf,
  cappedWage,
  mapRange,
  perShownArea,
  shareOf,
  shownArea,
  toWhole,
  wageFactor,
  type Range,
} from '../figures';

// Prices of carpet and upholstery cleaning, in the major currency unit.

/** Larger areas cost less per square foot: from each size on, this share of the worktype's discount. */
const sizeDiscounts = [
  { above: 9999, share: 1 },
  { above: 4999, share: 0.723 },
  { above: 3999, share: 0.445 },
  { above: 1999, share: 0.167 },
  { above: 999, share: 0.056 },
];
const conditionShares = [-0.05, -0.025, 0, 0.025, 0.05];
const moveShares = [-0.02, 0, 0.02, 0.04];
const protectantPerFoot = 0.08;
const deodorizerPerFoot = 0.1;

/** The range lies this much below and above the price. */
const rangeShare = 0.081;
/** The wage that the base prices allow for. */
const baseWage = 10.5;

export interface CarpetContext extends PriceContext {
  isResidential: boolean;
}

const rangeAround = (price: number): Range => ({
  low: price * (1 - rangeShare),
  high: price * (1 + rangeShare),
});

/** How often the wage exceeds the base wage by half a unit. */
const wageSteps = (wage: number) => (cappedWage(wage) - baseWage) / 0.5;

export function carpetPrice(
  { row, squareFeet, adjustment }: LineToPrice,
  { wage, isMetric, isResidential }: CarpetContext,
): LinePrice {
  const figure = (field: string) => amountOf(row[field]) ?? 0;
  const [base, discount] = isResidential
    ? [figure('residentialBasePrice'), figure('residentialPriceDiff')]
    : [figure('basePrice'), figure('priceDiff')];
  const sizeShare = sizeDiscounts.find(({ above }) => squareFeet > above)?.share ?? 0;
  const extras =
    (isTicked(row, 'protectCarpet') ? protectantPerFoot : 0) +
    (isTicked(row, 'deodorizeCarpet') ? deodorizerPerFoot : 0);

  const perFoot = mapRange(
    rangeAround(base - discount * sizeShare),
    (rate) =>
      rate +
      rate * shareOf(conditionShares, row['carpetCondition']) +
      rate * shareOf(moveShares, row['itemsToMove']) +
      extras +
      rate * (wageSteps(wage) * figure('wagePercent')),
  );
  const factor = wageFactor(wage);
  const size = shownArea(squareFeet, isMetric);
  const rates = mapRange(perFoot, (rate) => perShownArea(rate, isMetric));
  const visit = mapRange(rates, (rate) => toWhole(rate * size * factor));
  const adjust = adjustment || 1;
  return {
    area: mapRange(rates, (rate) => (size ? rate * factor * adjust : 0)),
    visit: mapRange(visit, (price) => toWhole(price * adjust)),
  };
}

/** One kind of furniture, in the server's order. */
interface Furniture {
  residential: FurniturePrice;
  commercial: FurniturePrice;
}

interface FurniturePrice {
  base: number;
  /** What the protectant costs, and again the deodorizer. */
  extra: number;
}

const furniture: Furniture[] = [
  { residential: { base: 82, extra: 29 }, commercial: { base: 61.5, extra: 22 } },
  { residential: { base: 129, extra: 45 }, commercial: { base: 54, extra: 19 } },
  { residential: { base: 72, extra: 25 }, commercial: { base: 12, extra: 4 } },
  { residential: { base: 48, extra: 17 }, commercial: { base: 28.5, extra: 10 } },
  { residential: { base: 17, extra: 6 }, commercial: { base: 14.5, extra: 5 } },
  { residential: { base: 16, extra: 5 }, commercial: { base: 21, extra: 7 } },
];
const upholsteryWageShare = 0.0165;
const upholsteryFactor = 1.15;

export interface Upholstery {
  quantity: number;
  protect: boolean;
  deodorize: boolean;
}

/** `position` is that of the row among the six. */
export function upholsteryPrice(
  position: number,
  { quantity, protect, deodorize }: Upholstery,
  { wage, isResidential }: Omit<CarpetContext, 'isMetric'>,
): Range {
  const { base, extra } = furniture[position][isResidential ? 'residential' : 'commercial'];
  const piece = base + (protect ? extra : 0) + (deodorize ? extra : 0);
  const withWage = piece * (1 + wageSteps(wage) * upholsteryWageShare) * wageFactor(wage);
  return mapRange(rangeAround(withWage * quantity), (price) => toWhole(price * upholsteryFactor));
}

export const upholsteryName = (name: string, position: number): string =>
  ['', '', '', 'Lg Chairs', 'Sm Chairs'][position] || name;
