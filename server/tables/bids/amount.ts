/*
 * Turns a value into a finite, non-negative number, refusing null, which Number reads as 0.
 */
import { Refusal } from '../../refusal.ts';

/** Hours, minutes, counts and positions. */
export function amount(value: unknown): number {
  const number = Number(value ?? NaN);
  if (!Number.isFinite(number) || number < 0) throw new Refusal(400, `${String(value)} is not an amount`);
  return number;
}
