import type { HeaderRows } from './headerRows';
import type { ListLine } from './listLine';

/** A header and the lines it takes up in the list: from `start` to before `end`, none when it has nothing to show. */
export interface ListSection<T extends object> {
  rows: HeaderRows<T>;
  lines: readonly ListLine<T>[];
  start: number;
  end: number;
}

export interface SectionSettings<T extends object> {
  /** Rows stay hidden for a moment after a change of filters. */
  isResetting: boolean;
  retry: (rows: HeaderRows<T>) => void;
}

export function toSections<T extends object>(
  headers: readonly HeaderRows<T>[],
  settings: SectionSettings<T>,
): readonly ListSection<T>[] {
  let start = 0;
  return headers.map((rows, at) => {
    const lines = linesOf(rows, at, settings);
    const section = { rows, lines, start, end: start + lines.length };
    start = section.end;
    return section;
  });
}

function linesOf<T extends object>(
  rows: HeaderRows<T>,
  at: number,
  { isResetting, retry }: SectionSettings<T>,
): ListLine<T>[] {
  if (rows.isEmpty()) return [];
  const { header } = rows;
  const title: ListLine<T> = { kind: 'title', text: header.name, key: `title ${at}` };
  if (isResetting) return [title, { kind: 'loading' }];
  if (header.eventComplete())
    return [title, ...rows.shown().map((row) => ({ kind: 'row', row, header }) as const)];
  if (header.eventFailed()) return [title, { kind: 'failed', retry: () => retry(rows) }];
  // Only the header whose turn it is turns an icon: those of all others would slow each frame of a scroll.
  return [title, { kind: header.eventInProgress() ? 'loading' : 'waiting', key: `note ${at}` }];
}

export type ListStep<T extends object> =
  { kind: 'load'; rows: HeaderRows<T> } | { kind: 'grow'; rows: HeaderRows<T> } | { kind: 'askForHeaders' };

/** Rows are added while the end of a header is still this many lines away, so that scrolling never reaches it. */
const linesAhead = 10;

/**
 * What a list has to do next for what is in view: show more rows of a header whose end is near, load one that isn't
 * loaded, or ask for further headers at the very end. Headers load one at a time.
 */
export function nextStep<T extends object>(
  sections: readonly ListSection<T>[],
  view: { first: number; last: number },
): ListStep<T> | undefined {
  const isLoading = sections.some(({ rows }) => rows.header.eventInProgress());
  for (const { rows, start, end } of sections) {
    const { header } = rows;
    if (header.eventComplete()) {
      const hidesRows = rows.found().length > header.limit();
      if (hidesRows && end > view.first && end <= view.last + linesAhead) return { kind: 'grow', rows };
    } else if (start <= view.last && end > view.first && !isLoading && !header.eventFailed()) {
      return { kind: 'load', rows };
    }
  }
  const last = sections.at(-1);
  const isAtEnd = last?.rows.header.eventComplete() && last.end <= view.last + 1;
  return isAtEnd ? { kind: 'askForHeaders' } : undefined;
}
