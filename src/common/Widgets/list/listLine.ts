import type { ListHeader } from '@/common/Lists/listHeader';

/** What a list draws, from top to bottom. A key keeps a line's elements while lines are added above it. */
export type ListLine<T> =
  | { kind: 'title'; text: string; key?: unknown }
  | { kind: 'row'; row: T; header?: ListHeader<T> }
  | { kind: 'waiting' | 'loading'; key?: unknown }
  | { kind: 'empty' }
  | { kind: 'failed'; retry: () => void };

/** In px, at the default font size. */
export interface RowHeight {
  usual: number;
  /** Where large text leaves no room for two texts on a line, so that each has its own. */
  narrow: number;
}

/** Two lines of two texts each, and a touch target. */
export const defaultRowHeight: RowHeight = { usual: 72, narrow: 112 };
const heights = { title: 44, waiting: 72, loading: 72, empty: 96, failed: 112 };

export function lineHeight<T>(line: ListLine<T>, rowHeight: RowHeight, isNarrow: boolean): number {
  if (line.kind !== 'row') return heights[line.kind];
  return isNarrow ? rowHeight.narrow : rowHeight.usual;
}
