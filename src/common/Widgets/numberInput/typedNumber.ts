export type DecimalMark = '.' | ',';

// Groups of three digits, or of two before the last one as in India. A lone zero starts no thousands.
const grouped = /^(?!0+\D)\d{1,3}(?=([.,]))(?:\1\d{2,3})*\1\d{3}$/;

/**
 * Reads a number as people type or paste it, whichever mark their keypad has: "1,250.5" and "1.250,5" both give
 * "1250.5". A mark before exactly three digits groups, unless it is the account's own decimal mark. Whole numbers have
 * none.
 */
export function typedNumber(text: string, decimalMark?: DecimalMark): string {
  const typed = text.replace(/[^\d.,]/g, '').replace(/[.,]+$/, '');
  const isGrouped = grouped.test(typed) && typed.replace(/\d/g, '') !== decimalMark;
  const mark = isGrouped ? -1 : Math.max(typed.lastIndexOf('.'), typed.lastIndexOf(','));
  const digits = (part: string) => part.replace(/\D/g, '');
  return mark < 0 ? digits(typed) : `${digits(typed.slice(0, mark))}.${typed.slice(mark + 1)}`;
}
