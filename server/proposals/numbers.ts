const format = (digits: number) =>
  new Intl.NumberFormat('en-US', { minimumFractionDigits: digits, maximumFractionDigits: digits });
const [whole, decimals] = [0, 2].map(format);

export const inSqft = (value: unknown) => whole.format(Number(value));
export const inHours = (value: number) => decimals.format(value);
export const inDollars = (value: unknown) => `$${decimals.format(Number(value))}`;
export const counted = (count: number, thing: string, things = `${thing}s`) =>
  `${whole.format(count)} ${count === 1 ? thing : things}`;

export const longDate = (date: Date) =>
  new Intl.DateTimeFormat('en-US', { dateStyle: 'long', timeZone: 'UTC' }).format(date);
