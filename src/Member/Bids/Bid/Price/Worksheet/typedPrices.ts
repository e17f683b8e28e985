import type { Currency } from '@/common/Account/Preferences/currencyService';
import { amountOf, perShownArea, shownArea, withDecimals } from '../figures';

/** What `userPriceSqft` and `userPriceVisit` hold when the user has no price of their own. */
const none = -1;

/** Prices that a user sets, without currency symbols. An empty text is none. */
export interface TypedPrices {
  /** For one unit: a square foot, a pane. */
  each: string;
  /** For all of them, at one visit. */
  total: string;
  /** The one typed since the last calculation, which the other follows at the next. */
  lead?: 'each' | 'total';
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
  return { each: isSet(perFoot) ? perArea(perFoot) : '', total: isSet(perVisit) ? String(perVisit) : '' };
}

/** An emptied price leaves the stored one as it is. So does one that still reads as it was loaded. */
export function storedPrices(typed: TypedPrices, before: StoredPrices, isMetric: boolean): StoredPrices {
  const shown = shownPrices(before, isMetric);
  const [perArea, perVisit] = [amountOf(typed.each), amountOf(typed.total)];
  const result = { ...before };
  if (perArea !== undefined && typed.each !== shown.each) {
    result.userPriceSqft = isMetric ? (perArea * 100) / perShownArea(1, true) : typed.each;
  }
  if (perVisit !== undefined && typed.total !== shown.total) result.userPriceVisit = typed.total;
  return result;
}

export type PriceFormats = Record<'each' | 'total', (price: number) => string>;

/** Works out the price that was not typed. `size` is the number of units; for none of them, the price of one is open. */
export function derivePrices(typed: TypedPrices, size: number, formats: PriceFormats): TypedPrices {
  const { each, total, lead } = typed;
  if (!lead) return typed;
  const price = amountOf(typed[lead]);
  const derived = price === undefined ? undefined : amountOf(lead === 'total' ? price / size : price * size);
  const text = (format: (price: number) => string) => (derived === undefined ? '' : format(derived));
  return lead === 'total' ? { total, each: text(formats.each) } : { each, total: text(formats.total) };
}

/** The same for a line with an area, whose prices are for a foot in the minor currency unit or for a metre. */
export function deriveAreaPrices(typed: TypedPrices, squareFeet: number, isMetric: boolean): TypedPrices {
  const cents = isMetric ? 1 : 100;
  return derivePrices(typed, shownArea(squareFeet, isMetric), {
    each: (price) => withDecimals(price * cents, 2),
    total: (price) => withDecimals(price / cents, 0),
  });
}

/** Whether prices per area are written in the minor unit, such as cents, with its symbol behind. */
export const usesMinorUnit = ({ isMetric, currency }: PriceUnits): boolean => !isMetric && !!currency.xml2;
