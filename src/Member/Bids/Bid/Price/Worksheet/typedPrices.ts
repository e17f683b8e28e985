import type { Currency } from '@/common/Account/Preferences/currencyService';
import { amountOf, perShownArea, shownArea, withDecimals } from '../figures';

/** What `userPriceSqft` and `userPriceVisit` hold when the user has no price of their own. */
const none = -1;

/** The price that a user sets for a line, without currency symbols. An empty text is none. */
export interface TypedPrices {
  area: string;
  visit: string;
  /** The one typed since the last calculation, which the other follows at the next. */
  lead?: 'area' | 'visit';
}

export interface PriceUnits {
  isMetric: boolean;
  currency: Currency;
}

/** As stored: the price per area in minor currency units per square foot, the other in major units. */
export interface StoredPrices {
  userPriceSqft?: unknown;
  userPriceVisit?: unknown;
}

const isSet = (amount: number | undefined): amount is number => amount !== undefined && amount !== none;

export function shownPrices({ userPriceSqft, userPriceVisit }: StoredPrices, isMetric: boolean): TypedPrices {
  const [perFoot, perVisit] = [amountOf(userPriceSqft), amountOf(userPriceVisit)];
  const perArea = (cents: number) =>
    isMetric ? withDecimals(perShownArea(cents / 100, true), 2) : withDecimals(cents, 1);
  return { area: isSet(perFoot) ? perArea(perFoot) : '', visit: isSet(perVisit) ? String(perVisit) : '' };
}

/** An emptied price leaves the stored one as it is. So does one that still reads as it was loaded. */
export function storedPrices(typed: TypedPrices, before: StoredPrices, isMetric: boolean): StoredPrices {
  const shown = shownPrices(before, isMetric);
  const [perArea, perVisit] = [amountOf(typed.area), amountOf(typed.visit)];
  const result = { ...before };
  if (perArea !== undefined && typed.area !== shown.area) {
    result.userPriceSqft = isMetric ? (perArea * 100) / perShownArea(1, true) : typed.area;
  }
  if (perVisit !== undefined && typed.visit !== shown.visit) result.userPriceVisit = typed.visit;
  return result;
}

/** Works out the price that was not typed. A price per area of nothing is none. */
export function derivePrices(typed: TypedPrices, squareFeet: number, isMetric: boolean): TypedPrices {
  const { area, visit, lead } = typed;
  const size = shownArea(squareFeet, isMetric);
  const cents = isMetric ? 1 : 100;
  if (lead === 'visit') {
    const price = amountOf(visit);
    const hasArea = price !== undefined && size > 0;
    return { visit, area: hasArea ? withDecimals((price / size) * cents, 2) : '' };
  }
  if (lead === 'area') {
    const price = amountOf(area);
    return { area, visit: price === undefined ? '' : withDecimals((price * size) / cents, 0) };
  }
  return { area, visit };
}

/** Whether prices per area are written in the minor unit, such as cents, with its symbol behind. */
export const usesMinorUnit = ({ isMetric, currency }: PriceUnits): boolean => !isMetric && !!currency.xml2;
