import { isZeroOrNone } from './isZeroOrNone';

export interface IntOptions {
  /** Shows the device's digit grouping, such as "12,345". The value stays a number. */
  showComma: boolean;
  /** Zero shows as an empty field and is the empty text. */
  hideZero: boolean;
}

/** Parses typed text; everything but digits is dropped. */
export function typedInt(text: string, options: IntOptions): number | '' {
  if (options.hideZero && isZeroOrNone(text)) return '';
  return Number(text.replace(/\D/g, ''));
}

export function shownInt(value: unknown, options: IntOptions): string {
  if (options.hideZero && isZeroOrNone(value)) return '';
  if (!options.showComma || typeof value !== 'number') return String(value ?? '');
  // Latin digits whatever the device's language, since only those are read back.
  return value.toLocaleString(undefined, { numberingSystem: 'latn' });
}
