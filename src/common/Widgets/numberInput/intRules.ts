import { isZeroOrNone } from './isZeroOrNone';
import { typedNumber } from './typedNumber';

export interface IntOptions {
  /** Shows the device's digit grouping, such as "12,345". The value stays a number. */
  showComma: boolean;
  /** Zero shows as an empty field and is the empty text. */
  hideZero: boolean;
}

/** Longer numbers aren't exact, and from 22 digits on they are written as "1e+21", which reads back as 121. */
const mostDigits = 15;

/** Reads typed text, to the nearest whole number. */
export function typedInt(text: string, options: IntOptions): number | '' {
  const number = typedNumber(text);
  if (options.hideZero && isZeroOrNone(number)) return '';
  return Math.round(Number(number.slice(0, mostDigits)));
}

export function shownInt(value: unknown, options: IntOptions): string {
  if (options.hideZero && isZeroOrNone(value)) return '';
  if (!options.showComma || typeof value !== 'number') return String(value ?? '');
  // Latin digits whatever the device's language, since only those are read back.
  return value.toLocaleString(undefined, { numberingSystem: 'latn' });
}
