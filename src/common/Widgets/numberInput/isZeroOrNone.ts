/** Zero in any form ("0", "0.00", blanks, nothing typed), or no value at all. */
export function isZeroOrNone(value: unknown): boolean {
  return Number(value ?? 0) === 0;
}
