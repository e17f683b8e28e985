import type { Currency } from '@/common/Account/Preferences/currencyService';
import { amountOf, perShownArea, shownArea, toDecimals, upToDecimals, withDecimals } from '../figures';

/** What `userPriceSqft` and `userPriceVisit` hold when the user has no price of their own. */
const none = -1;

/** Prices that a user sets, without currency symbols. An empty text is none. */
export interface TypedPrices {
  /** For one unit: a square foot, a pane. */
  each: string;
  /** For all of them, at one visit. */
  total: string;
  /** The one typed last, which the other follows at each calculation. Of stored prices nobody knows. */
  lead?: 'each' | 'total';
}

/** They decide how a price per area is written. */
export interface PriceUnits {
  isMetric: boolean;
  currency: Currency;
}

/** Whether prices per area are written in the minor unit, such as cents, with its symbol behind. */
export const usesMinorUnit = ({ isMetric, currency }: PriceUnits): boolean => !isMetric && !!currency.xml2;

/** A price per area in major units, as it is suggested. */
export function areaPriceText(price: number, units: PriceUnits): string {
  const { xml1, xml2 } = units.currency;
  if (usesMinorUnit(units)) return withDecimals(price * 100, 1) + xml2;
  return xml1 + (units.isMetric ? withDecimals(price, 2) : toDecimals(price, 3));
}

/** As stored: the price per area in minor currency units per square foot, the other in major units. */
export interface StoredPrices {
  userPriceSqft?: unknown;
  userPriceVisit?: unknown;
}

const isSet = (amount: number | undefined): amount is number => amount !== undefined && amount !== none;

export function shownPrices({ userPriceSqft, userPriceVisit }: StoredPrices, units: PriceUnits): TypedPrices {
  const { isMetric } = units;
  const [perFoot, perVisit] = [amountOf(userPriceSqft), amountOf(userPriceVisit)];
  const perArea = (cents: number) =>
    usesMinorUnit(units)
      ? withDecimals(cents, 1)
      : withDecimals(perShownArea(cents / 100, isMetric), isMetric ? 2 : 3);
  return { each: isSet(perFoot) ? perArea(perFoot) : '', total: isSet(perVisit) ? String(perVisit) : '' };
}

function toStoredRate(typed: string, units: PriceUnits): string | number {
  if (usesMinorUnit(units)) return typed;
  const minor = Number(typed) * 100;
  return units.isMetric ? minor / perShownArea(1, true) : upToDecimals(minor, 4);
}

/** A price that still reads as it was loaded leaves the stored one as it is. */
export function storedPrices(typed: TypedPrices, before: StoredPrices, units: PriceUnits): StoredPrices {
  const shown = shownPrices(before, units);
  const [perArea, perVisit] = [amountOf(typed.each), amountOf(typed.total)];
  const result = { ...before };
  if (perArea !== undefined && typed.each !== shown.each) {
    result.userPriceSqft = toStoredRate(typed.each, units);
  }
  if (perVisit !== undefined && typed.total !== shown.total) result.userPriceVisit = typed.total;
  if (shown.each && !typed.each) result.userPriceSqft = none;
  if (shown.total && !typed.total) result.userPriceVisit = none;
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
  return lead === 'total'
    ? { lead, total, each: text(formats.each) }
    : { lead, each, total: text(formats.total) };
}

/** The same for a line with an area. */
export function deriveAreaPrices(typed: TypedPrices, squareFeet: number, units: PriceUnits): TypedPrices {
  const { isMetric } = units;
  const cents = usesMinorUnit(units) ? 100 : 1;
  return derivePrices(typed, shownArea(squareFeet, isMetric), {
    each: (price) => withDecimals(price * cents, isMetric || cents > 1 ? 2 : 4),
    total: (price) => withDecimals(price / cents, 0),
  });
}
