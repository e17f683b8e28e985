import type { DrawnLine } from './lineWindow';
import type { ListLine } from './listLine';

type RowLine<T> = Extract<ListLine<T>, { kind: 'row' }>;

/** `key` is what `@for` tracks. It follows the row, not its index, so no row inherits the elements of another. */
type Drawn<Line> = Line & { key: unknown; height: number };

export type DrawnBlock<T> =
  Drawn<Exclude<ListLine<T>, RowLine<T>>> | { kind: 'rows'; key: unknown; rows: Drawn<RowLine<T>>[] };

/** Gathers each run of rows into a block: an ARIA list must hold rows, and no titles or notes. */
export function drawnBlocks<T>(
  lines: readonly DrawnLine<ListLine<T>>[],
  keyOf: (row: T) => unknown,
): readonly DrawnBlock<T>[] {
  const blocks: DrawnBlock<T>[] = [];
  for (const { line, index, height } of lines) {
    if (line.kind !== 'row') {
      blocks.push({ ...line, key: ('key' in line && line.key) || index, height });
      continue;
    }
    // This runs for each drawn row at each frame of a scroll, and the build makes a slow helper of a spread.
    const row = { kind: line.kind, row: line.row, header: line.header, key: keyOf(line.row), height };
    const last = blocks.at(-1);
    if (last?.kind === 'rows') last.rows.push(row);
    else blocks.push({ kind: 'rows', key: line.header ?? 'rows', rows: [row] });
  }
  return blocks;
}
