const format = (digits: number) =>
  new Intl.NumberFormat('en-US', { minimumFractionDigits: digits, maximumFractionDigits: digits });
const [whole, hours, cents] = [0, 1, 2].map(format);

export const inSqft = (value: unknown) => whole.format(Number(value));
export const inHours = (value: number) => hours.format(value);
export const inDollars = (value: unknown) => `$${cents.format(Number(value))}`;
export const counted = (count: number, thing: string) =>
  `${whole.format(count)} ${thing}${count === 1 ? '' : 's'}`;

export const longDate = (date: Date) =>
  new Intl.DateTimeFormat('en-US', { dateStyle: 'long', timeZone: 'UTC' }).format(date);
