import { summaryOf } from '../Panes/paneRules';
import type { CountedFloor, PaneLine, WindowFloor } from '../Records/windowRows';

/** What is counted and priced on a floor of a window bid. */
export const countedKinds = ['standard', 'sliding', 'french', 'screens', 'grids', 'hwd'] as const;

export const hasCounts = (floor: WindowFloor): boolean => countedKinds.some((kind) => !isEmpty(floor[kind]));

const isEmpty = (count: unknown) => count == null || count === '';

export const withLines = (floors: readonly WindowFloor[], lines: readonly PaneLine[]): CountedFloor[] =>
  floors.map((floor) => ({
    ...floor,
    options: lines.filter((line) => line.report_floor_id === floor.id),
  }));

/** A floor that has no price since its panes were counted takes its counts from them. */
export function withCounts({ options, ...floor }: CountedFloor): WindowFloor {
  if (hasCounts(floor)) return floor;
  const totals = summaryOf(options, 'short').map(({ total }, at) => [countedKinds[at], total]);
  return { ...floor, ...Object.fromEntries(totals) };
}
