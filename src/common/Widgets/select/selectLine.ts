import { prepareSearch } from '@/common/Lists/rowSearch';
import type { SelectGroup } from './selectGroup';

/** What the open list shows, from top to bottom. */
export type SelectLine<T> =
  | { kind: 'row'; row: T; text: string; look: RowLook; group?: string }
  | { kind: 'group'; text: string }
  | { kind: 'select'; text: string }
  | { kind: 'addNew'; text: string }
  | { kind: 'empty'; text: string }
  | { kind: 'loading' };

export type RowLook = 'plain' | 'heading' | 'under';

/** In px, at the default font size. A row fits two lines of text and a touch target. */
const heights = { row: 56, group: 40, select: 56, addNew: 56, empty: 56, loading: 56 };

export const selectLineHeight = <T>(line: SelectLine<T>): number => heights[line.kind];

export const isPickable = <T>(line: SelectLine<T> | undefined): boolean =>
  line?.kind === 'row' || line?.kind === 'select' || line?.kind === 'addNew';

export interface LineSource<T> {
  /** Shown first and never searched. */
  fixed: readonly SelectLine<T>[];
  /** A group without a name has no heading. */
  groups: readonly SelectGroup<T>[];
  textOf: (row: T) => string;
  searchKeys: readonly (keyof T & string)[];
}

/** Prepares the rows once and then gives the lines for each search text. */
export function prepareLines<T>({ fixed, groups, textOf, searchKeys }: LineSource<T>) {
  const searches = groups.map(({ name, items }) => ({ name, find: prepareSearch(items, searchKeys) }));
  return (search: string): readonly SelectLine<T>[] => {
    const found = searches.flatMap(({ name, find }) => {
      const rows = find(search).map((row) => toLine(row, textOf(row), name));
      return name && rows.length ? [{ kind: 'group', text: name } as const, ...rows] : rows;
    });
    if (found.length || fixed[0]?.kind === 'loading') return [...fixed, ...found];
    return [
      ...fixed,
      { kind: 'empty', text: search ? `Nothing found for “${search}”` : 'Nothing to choose from' },
    ];
  };
}

function toLine<T>(row: T, text: string, group: string): SelectLine<T> {
  return group
    ? { kind: 'row', row, text, look: lookOf(row), group }
    : { kind: 'row', row, text, look: 'plain' };
}

/** Under a heading, a customer stands out from its buildings. */
function lookOf(row: unknown): RowLook {
  const fields = row as Record<string, unknown>;
  if (fields['isHeader'] || (fields['customerName'] && fields['customerName'] === fields['displayName'])) {
    return 'heading';
  }
  return fields['secondary'] || fields['buildingId'] ? 'under' : 'plain';
}
