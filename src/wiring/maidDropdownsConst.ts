const bathroom = (value: number) => ({ key: `${Math.floor(value)}${value % 1 ? ' 1/2' : ''}`, value });

/** What a maid bid offers for the size of a home. */
export const maidDropdownsConst = {
  bedrooms: [1, 2, 3, 4, 5, 6, 7, 8, 9],
  /** "1" to "8 1/2" by halves. */
  bathrooms: Array.from({ length: 16 }, (_, step) => bathroom(1 + step / 2)),
};
