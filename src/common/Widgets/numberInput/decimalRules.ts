import { isZeroOrNone } from './isZeroOrNone';
import type { DecimalMark } from './typedNumber';

export interface DecimalOptions {
  round?: boolean;
  /** A power of ten with as many zeros as there are decimals: 100 is two. */
  decimalPlace?: number;
  /** Pads the decimals with zeros. */
  showZeros?: boolean;
  /** Shows "0" for zero or nothing. */
  zeroWhenZero?: boolean;
  /** Shows an empty field for zero or nothing. */
  hideZero?: boolean;
  /** Shows zero or nothing like any other value, in place of an empty field. */
  preventBlanks?: boolean;
  /** The account's symbols before and after an amount. */
  currency?: { xml1?: string; xml2?: string } | null;
  /** The decimal separator that the user sees. The value always has a point. */
  mark?: DecimalMark;
}

export function shownDecimal(value: unknown, options: DecimalOptions): string {
  if (options.hideZero && isZeroOrNone(value)) return '';
  const isBlank = value == null || value === '' || value === 0;
  if (isBlank && !options.preventBlanks) return '';
  const { before, rest, after } = withoutCurrency(value, options.currency);
  return before + withMark(roundedDecimal(rest, options), options.mark) + after;
}

/** Rounds and pads a number with a decimal point. */
export function roundedDecimal(number: unknown, options: DecimalOptions): string {
  if (!options.round) return filled(number, options);
  const rounded = isZeroOrNone(number) ? undefined : round(Number(number), options.decimalPlace ?? 1);
  if (Number.isNaN(rounded)) return options.showZeros ? '0.00' : '';
  return filled(rounded, options);
}

export function withMark(number: string, mark: DecimalMark = '.'): string {
  return number.replace('.', mark);
}

/** Larger numbers than these aren't written in plain digits, so they count as none. */
function round(number: number, place: number): number {
  return Math.abs(number) < 1e21 ? Math.round(number * place) / place : NaN;
}

function filled(value: unknown, options: DecimalOptions): string {
  if (isZeroOrNone(value)) {
    if (options.hideZero) return '';
    if (options.zeroWhenZero) return '0';
  }
  if (!options.showZeros || !options.decimalPlace) return String(value ?? '');
  if (value == null || value === '' || value === 0) return '0.00';
  const [whole, decimals = ''] = String(value).split('.');
  return `${whole}.${decimals.padEnd(String(options.decimalPlace).length - 1, '0')}`;
}

function withoutCurrency(value: unknown, currency: DecimalOptions['currency']) {
  if (!currency) return { before: '', rest: value, after: '' };
  const text = String(value ?? '');
  const { xml1, xml2 } = currency;
  if (xml1 && text.startsWith(xml1)) return { before: xml1, rest: text.slice(xml1.length), after: '' };
  if (xml2 && text.endsWith(xml2)) return { before: '', rest: text.slice(0, -xml2.length), after: xml2 };
  return { before: '', rest: text, after: '' };
}
