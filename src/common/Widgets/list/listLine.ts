import type { ListHeader } from '@/common/Lists/listHeader';

/** What a list draws, from top to bottom. A key keeps a line's elements while lines are added above it. */
export type ListLine<T> =
  | { kind: 'title'; text: string; key?: unknown }
  | { kind: 'row'; row: T; header?: ListHeader<T> }
  | { kind: 'waiting' | 'loading'; key?: unknown }
  | { kind: 'empty' }
  | { kind: 'failed'; retry: () => void };

/** In px, at the default font size. Two lines of text and a touch target fit a row of 72. */
export const defaultRowHeight = 72;
const heights = { title: 44, waiting: 72, loading: 72, empty: 96, failed: 112 };

export function lineHeight<T>(line: ListLine<T>, rowHeight: number): number {
  return line.kind === 'row' ? rowHeight : heights[line.kind];
}
