type Plain = string | number | boolean | null | undefined;

/** Ids and flags are texts once an answer is read, and numbers elsewhere: "1" equals 1, null only null. */
export function sameText(a: Plain, b: Plain): boolean {
  if (a == null || b == null) return a == null && b == null;
  return String(a) === String(b);
}
