// Groups of three digits, or of two before the last one as in India. A lone zero starts no thousands.
const grouped = /^(?!0+\D)\d{1,3}(?=([.,]))(?:\1\d{2,3})*\1\d{3}$/;

/**
 * Reads a number as people type or paste it, whichever mark their keypad has: "1,250.5" and "1.250,5" both give
 * "1250.5". A mark before exactly three digits groups, unless it already was the decimal one of the text `before`. For
 * typed text only, since a stored "16.250" is sixteen and a quarter.
 */
export function typedNumber(text: string, before = ''): string {
  const typed = text.replace(/[^\d.,]/g, '').replace(/[.,]+$/, '');
  const isGrouped = grouped.test(typed) && !keepsMark(before, text);
  const mark = isGrouped ? -1 : Math.max(typed.lastIndexOf('.'), typed.lastIndexOf(','));
  const digits = (part: string) => part.replace(/\D/g, '');
  return mark < 0 ? digits(typed) : `${digits(typed.slice(0, mark))}.${typed.slice(mark + 1)}`;
}

/** Whether an edit has left the only mark of a text alone. It changes what is before or behind it. */
export function keepsMark(before: string, text: string): boolean {
  const mark = before.search(/[.,]/);
  const isThere = text.startsWith(before.slice(0, mark + 1)) || text.endsWith(before.slice(mark));
  return mark >= 0 && isThere && text.split(/[.,]/).length === 2;
}
