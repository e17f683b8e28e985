/** "88%", "1,234%". A missing score is no score, so it shows nothing. */
export function percentage(value: number | string | null | undefined, decimals = 0): string {
  if (value == null || value === '' || Number.isNaN(Number(value))) return '';
  const digits = { minimumFractionDigits: decimals, maximumFractionDigits: decimals };
  return `${Number(value).toLocaleString('en-US', digits)}%`;
}
