/**
 * Writes figures the way proposals show them, with commas and fixed decimals: 1234.5 is 1,235 as
 * square feet and 1,234.50 as hours.
 */
const format = (digits: number) =>
  new Intl.NumberFormat('en-US', { minimumFractionDigits: digits, maximumFractionDigits: digits });
const [whole, decimals] = [0, 2].map(format);

export const inSqft = (value: unknown) => whole.format(Number(value));
export const inHours = (value: number) => decimals.format(value);
export const inMoney = (value: unknown, symbol: string) => symbol + decimals.format(Number(value));
export const counted = (count: number, thing: string, things = `${thing}s`) =>
  `${whole.format(count)} ${count === 1 ? thing : things}`;

/**
 * The blank at the front lets a digit serve as its own index, so "5" gives "Five"; the list ends
 * at seven.
 */
const days = ['', 'One', 'Two', 'Three', 'Four', 'Five', 'Six', 'Seven'];

/** The name of a frequency without its abbreviations: "Five days a week" for "5 days/wk." */
export const inWords = (frequency: string) =>
  frequency
    .replace(/^\d/, (digit) => days[Number(digit)])
    .replace('/wk.', ' a week')
    .replace('wk.', 'week')
    .replace('per mo.', 'a month')
    .replace('per yr.', 'a year');
