import { amountOf, toWhole, withDecimals } from '../figures';
import { derivePrices, type PriceFormats, type TypedPrices } from '../Worksheet/typedPrices';
import type { WorkKind } from './windowPrice';

/** The whole part of a count or a price; 0 for anything that is no number. */
export const wholeOf = (value: unknown): number => Math.trunc(amountOf(value) ?? 0);

/** Nobody works for nothing, so a price of 0 is none. */
function priceText(price: number, decimals: number): string {
  const text = withDecimals(price, decimals);
  return Number(text) ? text : '';
}

/** Only what gutters cost in all may have cents. */
const formatsOf = (kind: WorkKind): PriceFormats => ({
  each: (price) => priceText(price, 2),
  total: (price) =>
    kind === 'gutters' ? String(Number(priceText(price, 2)) || '') : priceText(toWhole(price), 0),
});

/** Prices of the user's own as they are shown, whether loaded or just typed. */
export function tidyPrices(kind: WorkKind, { each, total, lead }: TypedPrices): TypedPrices {
  const formats = formatsOf(kind);
  const hasCents = kind === 'gutters' && lead !== 'total';
  return {
    each: formats.each(amountOf(each) ?? 0),
    total: formats.total(hasCents ? (amountOf(total) ?? 0) : wholeOf(total)),
    lead,
  };
}

/** The other price of a pair follows the one that was typed. `size` is the number of pieces, or a length. */
export const settlePrices = (kind: WorkKind, own: TypedPrices, size: number): TypedPrices =>
  derivePrices(tidyPrices(kind, own), size, formatsOf(kind));
