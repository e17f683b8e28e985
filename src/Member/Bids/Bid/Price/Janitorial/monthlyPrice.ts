import type { Proposal } from '@/domain/Bids/Proposals/proposal';
import type { ProposalSet } from '@/domain/Bids/Proposals/proposalSet';
import { hoursPerMonth, type BuildingFigures } from './buildingFigures';
import { toDecimals } from '../figures';
import { fixed, numberOf } from './numbers';

/** Percentage points that the account adds to the suggested percentages. */
export interface JanitorialAdjustments {
  overhead: number;
  profit: number;
}

export interface JanitorialPriceInputs {
  building: BuildingFigures;
  adjustments: JanitorialAdjustments;
  proposals: ProposalSet;
  /** The proposal names the price that the user enters. */
  useFinalPrice: boolean;
}

/** What a month's price is worked out from. Hours and percentages have 1 decimal, the wage and amounts 2. */
export interface PriceRates {
  /** Per cleaning day. */
  hours: string;
  wages: string;
  taxes: string;
  overhead: string;
  otherExpenses: string;
  profit: string;
}

export interface MonthlyPrice extends PriceRates {
  hoursPerMonth: string;
  wagesPerMonth: string;
  taxesPerMonth: string;
  overheadPerMonth: string;
  otherExpensesPerMonth: string;
  totalCost: string;
  pricePerMonth: string;
  /** The profit in `pricePerMonth`. */
  priceProfitPerMonth: string;
}

export type LaborRates = Pick<PriceRates, 'wages' | 'taxes' | 'overhead'>;

/** Hours per month to one decimal, a half going up. */
export const projectTimeOf = (hours: string, { buildingFrequency }: BuildingFigures) =>
  toDecimals(hoursPerMonth(hours, buildingFrequency), 1);

/** Sums go on with unrounded amounts, except where a rounded one is named. */
export function monthlyPrice(
  rates: PriceRates,
  building: BuildingFigures,
  taxedWages: 'exact' | 'rounded',
): MonthlyPrice & { exactCost: number } {
  const wages = numberOf(rates.wages) * projectTimeOf(rates.hours, building);
  const roundedWages = Number(fixed(wages, 2));
  const taxes = ((taxedWages === 'exact' ? wages : roundedWages) * numberOf(rates.taxes)) / 100;
  const overhead = (roundedWages * numberOf(rates.overhead)) / 100;
  const otherExpensesPerMonth = fixed(numberOf(rates.otherExpenses), 2);
  const cost = wages + taxes + overhead + Number(otherExpensesPerMonth);
  const profit = numberOf(rates.profit);
  // No price leaves a profit of 100 % or more.
  const price = profit < 100 ? cost / (1 - profit / 100) : 0;
  return {
    ...rates,
    hoursPerMonth: fixed(hoursPerMonth(rates.hours, building.buildingFrequency), 1),
    wagesPerMonth: fixed(wages, 2),
    taxesPerMonth: fixed(taxes, 2),
    overheadPerMonth: fixed(overhead, 2),
    otherExpensesPerMonth,
    totalCost: fixed(cost, 2),
    exactCost: cost,
    pricePerMonth: fixed(price, 2),
    priceProfitPerMonth: fixed((price * profit) / 100, 2),
  };
}

/** Wages, taxes and overhead of so many hours, which the profit is suggested for. */
export function taxedLaborCost(hours: number, rates: LaborRates): number {
  const wages = hours * numberOf(rates.wages);
  const parts = [wages, (wages * numberOf(rates.taxes)) / 100, (wages * numberOf(rates.overhead)) / 100];
  return parts.reduce((sum, part) => sum + Number(fixed(part, 2)), 0);
}

/** Of the account, or of the service where the account has chosen none. None set means no warning. */
export function minProfitOf({ custom, default: standard }: ProposalSet): number | undefined {
  const { minprofit } = custom['useminprofit'] === 'c' ? standard : custom;
  return isSet(minprofit) ? numberOf(minprofit) : undefined;
}

export const isSet = (value: Proposal[string]) => value != null && value !== '';
