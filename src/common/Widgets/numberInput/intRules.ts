import { isZeroOrNone } from './isZeroOrNone';

export interface IntOptions {
  /** The value is a text with the device's digit grouping, such as "12,345". */
  showComma: boolean;
  /** Zero shows as an empty field and is the empty text. */
  hideZero: boolean;
}

/** Parses typed text; everything but digits is dropped. */
export function typedInt(text: string, options: IntOptions): number | string {
  if (options.hideZero && isZeroOrNone(text)) return '';
  const number = Number(text.replace(/\D/g, ''));
  // Latin digits whatever the device's language, since only those are read back.
  return options.showComma ? number.toLocaleString(undefined, { numberingSystem: 'latn' }) : number;
}

export function shownInt(value: unknown, options: IntOptions): string {
  return options.hideZero && isZeroOrNone(value) ? '' : String(value ?? '');
}
