/** The rating level of an item that has none. */
export const nullRatingConst = {
  id: null,
  name: 'N/A',
  levelPercent: null,
  deficient: null,
  isDefault: null,
  color: 'CCCCCC',
} as const;
