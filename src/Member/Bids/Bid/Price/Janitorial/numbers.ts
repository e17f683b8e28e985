import { amountOf, withDecimals } from '../figures';

/** A typed or stored figure, which may have thousands separators. Whatever isn't a finite number counts as 0. */
export const numberOf = (value: unknown): number => amountOf(String(value ?? '').replaceAll(',', '')) ?? 0;

/** With so many decimals, a half away from zero. What can't be worked out, as after dividing by 0, becomes 0. */
export const fixed = (value: number, decimals: number): string =>
  withDecimals(Number.isFinite(value) ? value : 0, decimals);
