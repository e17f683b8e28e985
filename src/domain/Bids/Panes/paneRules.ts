import { sameText } from '@/common/Utils/sameText';
import type { CountedFloor, PaneCountField, PaneLine } from '../Records/windowRows';

/** `name` is the server's spelling, `title` that of the plus-minus form and express entry. */
export const windowTypes = [
  { id: '1', name: 'Standard', title: 'Standard', short: 'Standard' },
  { id: '2', name: 'Sliding door', title: 'Sliding Door', short: 'Sliding' },
  { id: '3', name: 'French pane', title: 'French Pane', short: 'French' },
] as const;

export const windowTypeOf = ({ windowtype_id }: PaneLine) =>
  windowTypes.find(({ id }) => sameText(id, windowtype_id));

export interface PaneCount {
  field: PaneCountField;
  label: string;
  /** Markup. */
  help?: string;
}

export const paneCounts: readonly PaneCount[] = [
  { field: 'panes', label: 'Panes', help: 'Section of glass<br>created by<br>frame or permanent<br>grid' },
  { field: 'screens', label: 'Screens' },
  { field: 'grids', label: 'Grids' },
  { field: 'hwd', label: 'HWD', help: 'Hard Water Deposits' },
];

export const countOf = (line: PaneLine, field: PaneCountField) => Number(line[field]) || 0;

export const hasCounts = (line: PaneLine) => paneCounts.some(({ field }) => countOf(line, field) !== 0);

export const linesOf = (floors: readonly CountedFloor[]) => floors.flatMap((floor) => floor.options);

/** The panes of each window type, then the other three counts of all lines. */
export function summaryOf(lines: readonly PaneLine[], typeLabel: 'short' | 'title') {
  const sum = (some: readonly PaneLine[], field: PaneCountField) =>
    some.reduce((total, line) => total + countOf(line, field), 0);
  const ofType = (id: string) => lines.filter((line) => sameText(line.windowtype_id, id));
  return [
    ...windowTypes.map((type) => ({ label: type[typeLabel], total: sum(ofType(type.id), 'panes') })),
    ...paneCounts.slice(1).map(({ field, label }) => ({ label, total: sum(lines, field) })),
  ];
}

/** Why a line can't be saved, if there is a reason. */
export function problemOf(line: PaneLine): string | undefined {
  if (!hasCounts(line)) return 'Enter pane or item count';
  return windowTypeOf(line) ? undefined : 'Select Window Type';
}

export const noCounts = { panes: '', screens: '', grids: '', hwd: '' } as const;

/** One line of each window type for every floor that has none, for the plus-minus form to count on. */
export function missingLines(floors: readonly CountedFloor[]): PaneLine[] {
  const zeros = { standard: 0, panes: 0, screens: 0, grids: 0, hwd: 0 };
  return floors
    .filter((floor) => !floor.options.length)
    .flatMap((floor) =>
      windowTypes.map(({ id }) => ({ report_floor_id: floor.id, windowtype_id: Number(id), ...zeros })),
    );
}

/** Tells apart the lines that are created together. */
export const newLineKey = (line: PaneLine) => `${line.report_floor_id} ${line.windowtype_id}`;
