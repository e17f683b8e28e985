/** A field or a server's value as a number. Whatever isn't a finite one counts as 0. */
export function numberOf(value: unknown): number {
  const number = Number(String(value ?? '').replaceAll(',', ''));
  return Number.isFinite(number) ? number : 0;
}

/** Rounds the exact value, half away from zero. What isn't finite becomes 0. */
export const fixed = (value: number, decimals: number) =>
  (Number.isFinite(value) ? value : 0).toFixed(decimals);
