/** A field of a row, or a function for a text that the row shows but doesn't store. */
export type SearchKey<T> = (keyof T & string) | ((row: T) => string | undefined);

/** Separates a row's fields. A search text has no line break, so it can't match across two of them. */
const between = '\n';

/** One form for what keyboards write differently: quotes, blanks, letters with accents. */
const comparable = (text: string) =>
  text.toLowerCase().normalize('NFKC').replace(/[‘’]/g, "'").replace(/[“”]/g, '"');

/**
 * Returns a search function that caches the rows' text, so that repeated searches are fast. A row is found when one
 * of the keys' values contains the text, case-insensitively. Blanks around the text don't count: phones leave one
 * behind a word that they have suggested.
 */
export function prepareSearch<T>(
  rows: readonly T[],
  keys: readonly SearchKey<T>[],
): (text: string) => readonly T[] {
  let texts: readonly string[] | undefined;
  return (text) => {
    const wanted = comparable(text.trim());
    if (!wanted) return rows;
    texts ??= rows.map((row) => comparable(keys.map((key) => textOf(row, key)).join(between)));
    return rows.filter((_, index) => texts?.[index].includes(wanted));
  };
}

/** For a single search; a list that is searched again and again keeps what `prepareSearch` gives. */
export function svMultiColumnSearchFilter<T>(
  rows: readonly T[],
  keys: readonly SearchKey<T>[],
  text: string,
): readonly T[] {
  return prepareSearch(rows, keys)(text);
}

function textOf<T>(row: T, key: SearchKey<T>): string {
  return String((typeof key === 'function' ? key(row) : row[key]) ?? '');
}
