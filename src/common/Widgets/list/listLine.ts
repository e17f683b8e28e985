import type { ListHeader } from '@/common/Lists/listHeader';

/** What a list draws, from top to bottom. */
export type ListLine<T> =
  | { kind: 'title'; text: string }
  | { kind: 'row'; row: T; header?: ListHeader<T> }
  | { kind: 'loading' }
  | { kind: 'empty' }
  | { kind: 'failed'; retry: () => void };

/** In px, at the default font size. Two lines of text and a touch target fit a row of 72. */
export const defaultRowHeight = 72;
const heights = { title: 44, loading: 72, empty: 96, failed: 112 };

export function lineHeight<T>(line: ListLine<T>, rowHeight: number): number {
  return line.kind === 'row' ? rowHeight : heights[line.kind];
}
