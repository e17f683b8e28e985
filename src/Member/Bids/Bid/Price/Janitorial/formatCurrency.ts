import { numberOf } from './numbers';

/** An amount as every price of the generator shows it, in any country: "-1,234.50". The symbol isn't part of it. */
export function formatCurrency(value: string | number, precision = 2): string {
  const place = 10 ** precision;
  // Adding 0 takes the sign from a negative zero.
  const rounded = Math.round(numberOf(value) * place) / place + 0;
  return rounded.toLocaleString('en-US', {
    minimumFractionDigits: precision,
    maximumFractionDigits: precision,
  });
}
