import { followUpTitles } from './followUpTitles';

/** Separates a row's fields. A search text has no line break, so it can't match across two of them. */
const between = '\n';

/**
 * Returns a search function that caches the rows' text, so that repeated searches are fast. A row is found when one
 * of the keys' values contains the text, case-insensitively.
 */
export function prepareSearch<T>(
  rows: readonly T[],
  keys: readonly (keyof T & string)[],
): (text: string) => readonly T[] {
  let texts: readonly string[] | undefined;
  return (text) => {
    if (!text) return rows;
    texts ??= rows.map((row) => keys.map((key) => textOf(row, key)).join(between));
    const wanted = text.toLowerCase();
    return rows.filter((_, index) => texts?.[index].includes(wanted));
  };
}

/** For a single search; a list that is searched again and again keeps what `prepareSearch` gives. */
export function svMultiColumnSearchFilter<T>(
  rows: readonly T[],
  keys: readonly (keyof T & string)[],
  text: string,
): readonly T[] {
  return prepareSearch(rows, keys)(text);
}

function textOf<T>(row: T, key: keyof T & string): string {
  const text = String(row[key] ?? '');
  // People search for the title they see, not for the stored word.
  const shown = key === 'followUpType' ? followUpTitles[text] : undefined;
  return (shown ? text + between + shown : text).toLowerCase();
}
