/*
 * Works out the suggested monthly price from the account's custom and default settings and the
 * building's hours. The steps build on each other: wages and taxes are chosen first, overhead is
 * derived from the wages, and profit from all three. The rates then go through the shared monthly
 * calculation, and its result is checked against the minimum profit.
 */
import type { Numeric } from '@/domain/Bids/Records/wire';
import {
  minProfitOf,
  monthlyPrice,
  taxedLaborCost,
  type JanitorialPriceInputs,
  type LaborRates,
  type MonthlyPrice,
} from './monthlyPrice';
import { fixed, numberOf } from './numbers';
import { overheadPercent, profitPercent } from './priceTiers';

/** The price by the bid's measured hours and the account's own settings. */
export interface JanitorialRecommendation extends MonthlyPrice {
  isPriceBelowMin: boolean;
}

/** Shown for a bid without hours. */
const overheadWithoutHours = '47.5';

export function calculateRecommendation(inputs: JanitorialPriceInputs): JanitorialRecommendation {
  const { building, useFinalPrice } = inputs;
  const { custom, default: standard } = inputs.proposals;
  // A choice of 'c' takes the default proposal's value; with anything else the custom one counts.
  const chosen = (value: 'wages' | 'taxes') =>
    (custom[`use${value}`] === 'c' ? standard : custom)[value] as Numeric | null | undefined;

  const wages = String(chosen('wages') ?? '0.00');
  const taxes = fixed(numberOf(chosen('taxes')), 1);
  // Kept unrounded because it is rounded twice: to one decimal for the price, to two for the
  // profit.
  const overheadExact = calculateOverhead(inputs, wages);
  const { exactCost: _, ...price } = monthlyPrice(
    {
      hours: building.hoursPerDay,
      wages,
      taxes,
      overhead: Number(building.hoursPerDay) ? fixed(overheadExact, 1) : overheadWithoutHours,
      otherExpenses: custom['useother'] === 'c' ? '0.00' : String(custom['otherexpenses'] ?? '0.00'),
      profit: calculateProfit(inputs, { wages, taxes, overhead: fixed(overheadExact, 2) }),
    },
    building,
    'exact',
  );
  const profitAmount = (Number(price.pricePerMonth) * Number(price.profit)) / 100;
  // Without a minimum the comparison is with NaN, which is false for every amount. With one of
  // 400, a price of 3500.00 at 10.5 percent is below it, as its profit is 367.50.
  const isBelow = profitAmount < (minProfitOf(inputs.proposals) ?? NaN);
  return { ...price, isPriceBelowMin: useFinalPrice && Number(building.hoursPerDay) !== 0 && isBelow };
}

/** In percent of wages. The day porter's hours don't count for it. */
function calculateOverhead({ building, adjustments, proposals }: JanitorialPriceInputs, wages: string) {
  const { custom, default: standard } = proposals;
  // The account's own percentage is used as it is, without the adjustments.
  if (custom['useoverhead'] !== 'c') return numberOf(custom['overhead']);
  // For example, 1710 hours a year at a wage of 10 make 1425.00 a month. The tier above 999 gives
  // 286.9 + 926 * 0.46 = 712.86, about 50.0 percent.
  const laborCost = Number(fixed((building.hoursPerYear / 12) * numberOf(wages), 2));
  const withoutCost = building.hasBuildingHours ? 0 : numberOf(standard['overhead']);
  return (laborCost ? overheadPercent(laborCost) : withoutCost) + adjustments.overhead;
}

/** In percent of the price. Other expenses don't count for it. */
function calculateProfit(
  { building, adjustments, proposals }: JanitorialPriceInputs,
  rates: LaborRates,
): string {
  const { custom, default: standard } = proposals;
  if (custom['useprofit'] !== 'c') return fixed(numberOf(custom['profit']), 1);
  const cost = taxedLaborCost(building.hoursPerYear / 12, rates);
  // A cost of 0 can't be divided by. The default percentage steps in only if the building has no
  // hours.
  const withoutCost = building.hasBuildingHours ? 0 : numberOf(standard['profit']);
  return fixed((cost ? profitPercent(cost) : withoutCost) + adjustments.profit, 1);
}
