import { sameText } from '@/common/Utils/sameText';
import { summaryOf } from '../Panes/paneRules';
import type { CountedFloor, PaneLine, WindowFloor } from '../Records/windowRows';

/** What is counted and priced on a floor of a window bid. */
export const countedKinds = ['standard', 'sliding', 'french', 'screens', 'grids', 'hwd'] as const;

export type CountedKind = (typeof countedKinds)[number];

export const noCounts = Object.fromEntries(countedKinds.map((kind) => [kind, null]));

const isEmpty = (count: unknown) => count == null || count === '';

export const hasCount = (floor: WindowFloor, kind: CountedKind): boolean => !isEmpty(floor[kind]);
export const hasAllCounts = (floor: WindowFloor): boolean =>
  countedKinds.every((kind) => hasCount(floor, kind));

const countsOf = (lines: readonly PaneLine[]) =>
  Object.fromEntries(summaryOf(lines, 'short').map(({ total }, at) => [countedKinds[at], total])) as Record<
    CountedKind,
    number
  >;

export const withLines = (floors: readonly WindowFloor[], lines: readonly PaneLine[]): CountedFloor[] =>
  floors.map((floor) => ({
    ...floor,
    options: lines.filter((line) => line.report_floor_id === floor.id),
  }));

/** What has no price since its panes were counted takes its count from them. */
export function withCounts({ options, ...floor }: CountedFloor): WindowFloor {
  const counts = countsOf(options);
  const missing = countedKinds.filter((kind) => !hasCount(floor, kind));
  return { ...floor, ...Object.fromEntries(missing.map((kind) => [kind, counts[kind]])) };
}

/**
 * The kinds whose count on a floor changes with one of its lines. `change` is a new line, or names a stored one with what
 * changes of it.
 */
export function recountedKinds(floor: CountedFloor, lines: readonly PaneLine[], change: Partial<PaneLine>) {
  const stored = lines.find(({ id }) => id && sameText(id, change.id));
  const changed = { ...stored, ...change } as PaneLine;
  const others = floor.options.filter((line) => line !== stored);
  const isHere = changed.report_floor_id === floor.id;
  const [before, after] = [floor.options, isHere ? [...others, changed] : others].map(countsOf);
  return countedKinds.filter((kind) => before[kind] !== after[kind]);
}

/**
 * A floor some of whose counts are to be emptied. The rest goes too unless some of it was typed over: earlier versions of
 * the app take counts from the panes only where a floor has none.
 */
export function readyToEmpty(
  { options, ...floor }: CountedFloor,
  emptied: Partial<WindowFloor> = {},
): WindowFloor {
  const counts = countsOf(options);
  const rest = countedKinds.filter((kind) => emptied[kind] !== null);
  const isTypedOver = (kind: CountedKind) => hasCount(floor, kind) && Number(floor[kind]) !== counts[kind];
  return rest.length === countedKinds.length || rest.some(isTypedOver) ? floor : { ...floor, ...noCounts };
}
