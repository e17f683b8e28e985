import type { Proposal } from '@/domain/Bids/Proposals/proposal';
import {
  isSet,
  minProfitOf,
  monthlyPrice,
  projectTimeOf,
  taxedLaborCost,
  type JanitorialPriceInputs,
  type LaborRates,
  type MonthlyPrice,
  type PriceRates,
} from './monthlyPrice';
import { fixed, numberOf } from './numbers';
import { overheadPercent, profitPercent } from './priceTiers';
import type { JanitorialRecommendation } from './recommendation';

/** The price by the bid's own figures, which the user edits, and the price that the user enters. */
export interface JanitorialWorksheet extends MonthlyPrice {
  /** The entered price and what follows from it; none while the proposal names no price. */
  finalPrice?: string;
  finalProfit?: string;
  finalProfitAmt?: string;
  /** Per hour of work. */
  finalRate?: string;
  isPriceBelowMin: boolean;
  isFinalPriceBelowMin: boolean;
  /** What the user has typed over, which keeps it from being suggested anew. */
  overheadChange?: boolean;
  otherChange?: boolean;
  profitChange?: boolean;
}

/** Where there is nothing to suggest a percentage for. */
const [overheadWithoutCost, profitWithoutCost] = [57.5, 15];

/** From the bid's stored values, or from the fields as the user has `edited` them. */
export function calculateWorksheet(
  inputs: JanitorialPriceInputs,
  recommendation: JanitorialRecommendation,
  edited?: JanitorialWorksheet,
): JanitorialWorksheet {
  const { building, proposals } = inputs;
  const { bid } = proposals;
  const values = edited ? typedValues(edited) : storedValues(bid, recommendation);
  const { hours, wages, taxes } = values;

  const projectTime = projectTimeOf(hours, building);
  const suggestedHours = numberOf(bid['userhours']) ? projectTime : building.hoursPerYear / 12;
  const overhead =
    bid['useoverhead'] === 'c' && bid['overheadchange'] !== 'Y' && !edited?.overheadChange
      ? calculateWorksheetOverhead(inputs, suggestedHours, recommendation.wages)
      : values.overhead;
  const profit =
    bid['useprofit'] === 'c' && bid['profitchange'] !== 'Y' && !edited?.profitChange
      ? calculateWorksheetProfit(inputs, suggestedHours, { wages, taxes, overhead })
      : values.profit;

  const { exactCost, ...price } = monthlyPrice({ ...values, overhead, profit }, building, 'rounded');
  const { overheadChange, otherChange, profitChange } = edited ?? {};
  const worksheet = { ...price, overheadChange, otherChange, profitChange };
  if (!inputs.useFinalPrice) return { ...worksheet, isPriceBelowMin: false, isFinalPriceBelowMin: false };

  const entered = edited ? edited.finalPrice : bid['finalprice'];
  const final = finalPriceFigures(numberOf(entered), exactCost, projectTime);
  return { ...worksheet, ...final, ...checkMinProfitWarning({ ...price, ...final }, minProfitOf(proposals)) };
}

const typedValues = (fields: PriceRates): PriceRates => ({
  hours: fixed(numberOf(fields.hours), 1),
  wages: fixed(numberOf(fields.wages), 2),
  taxes: fixed(numberOf(fields.taxes), 1),
  overhead: fixed(numberOf(fields.overhead), 1),
  otherExpenses: fixed(numberOf(fields.otherExpenses), 2),
  profit: fixed(numberOf(fields.profit), 1),
});

/** What the bid has no value for is recommended. A stored zero is a value only if the user chose it. */
function storedValues(bid: Proposal, recommendation: JanitorialRecommendation): PriceRates {
  const own = (value: string, choice: string) =>
    isSet(bid[value]) && (numberOf(bid[value]) || bid[choice] === 'd') ? String(bid[value]) : undefined;
  const percentage = (value: 'overhead' | 'profit') =>
    fixed(numberOf(bid[`${value}change`] === 'Y' ? bid[value] : recommendation[value]), 1);
  return {
    hours: numberOf(bid['userhours']) ? String(bid['userhours']) : recommendation.hours,
    wages: own('wages', 'usewages') ?? recommendation.wages,
    taxes: own('taxes', 'usetaxes') ?? recommendation.taxes,
    overhead: percentage('overhead'),
    otherExpenses: own('otherexpenses', 'useother') ?? recommendation.otherExpenses,
    profit: percentage('profit'),
  };
}

/** By the recommended wage, so that another wage alone doesn't change the percentage. */
function calculateWorksheetOverhead({ adjustments }: JanitorialPriceInputs, hours: number, wages: string) {
  const laborCost = Number(fixed(hours * numberOf(wages), 2));
  const percent = laborCost ? overheadPercent(laborCost) : overheadWithoutCost;
  return fixed(percent + adjustments.overhead, 1);
}

function calculateWorksheetProfit({ adjustments }: JanitorialPriceInputs, hours: number, rates: LaborRates) {
  const cost = taxedLaborCost(hours, rates);
  return fixed((cost ? profitPercent(cost) : profitWithoutCost) + adjustments.profit, 1);
}

/** What the entered price comes to for each hour of a month's work. */
export const hourlyRate = (price: number, projectTime: number) => fixed(price / projectTime, 2);

function finalPriceFigures(entered: number, cost: number, projectTime: number) {
  const price = Math.max(entered, 0);
  const profit = Math.max(price - cost, 0);
  return {
    finalPrice: fixed(price, 2),
    finalProfit: fixed((profit / price) * 100, 1),
    finalProfitAmt: fixed(profit, 2),
    finalRate: hourlyRate(price, projectTime),
  };
}

type CheckedPrice = MonthlyPrice & { finalPrice: string };

function checkMinProfitWarning(price: CheckedPrice, minProfit = NaN) {
  const finalPrice = Number(price.finalPrice);
  const profitAmount = (Number(price.pricePerMonth) * Number(price.profit)) / 100;
  return {
    isPriceBelowMin: Number(price.hours) !== 0 && profitAmount < minProfit,
    isFinalPriceBelowMin: finalPrice > 0 && finalPrice - Number(price.totalCost) < minProfit,
  };
}
