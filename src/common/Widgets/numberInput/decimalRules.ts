import { isZeroOrNone } from './isZeroOrNone';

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
  /** The user's decimal separator. The value always has a point. */
  mark?: '.' | ',';
}

/** Parses typed text: digits and at most one point. */
export function typedDecimal(text: string, mark: '.' | ',' = '.'): string {
  const [whole, decimals] = withPoint(text, mark)
    .replace(/[^\d.]/g, '')
    .split('.');
  return decimals === undefined ? whole : `${whole}.${decimals}`;
}

export function shownDecimal(value: unknown, options: DecimalOptions): string {
  if (options.hideZero && isZeroOrNone(value)) return '';
  const isBlank = value == null || value === '' || value === 0;
  return isBlank && !options.preventBlanks ? '' : roundedDecimal(value, options);
}

/** Rounds and pads a value, or the text of a field that the user leaves. */
export function roundedDecimal(value: unknown, options: DecimalOptions): string {
  const { before, rest, after } = withoutCurrency(value, options.currency);
  const number = typeof rest === 'string' ? withPoint(rest, options.mark) : rest;
  if (!options.round) return before + withMark(filled(number, options), options.mark) + after;

  const rounded = isZeroOrNone(number) ? undefined : round(Number(number), options.decimalPlace ?? 1);
  if (Number.isNaN(rounded)) return options.showZeros ? withMark('0.00', options.mark) : '';
  return before + withMark(filled(rounded, options), options.mark) + after;
}

export function withMark(number: string, mark: '.' | ',' = '.'): string {
  return number.replace('.', mark);
}

/** A user who writes a comma may still type the point: some keypads have nothing else. */
function withPoint(text: string, mark: '.' | ',' = '.'): string {
  if (mark === '.' || !text.includes(',')) return text;
  return text.replaceAll('.', '').replaceAll(',', '.');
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
