import { sameText } from '@/common/Utils/sameText';
import type { WorktypeLine } from '@/domain/Bids/Records/priceRows';
import { maidFlags } from '@/domain/Bids/Trades/maidReportService';
import { withFlags } from '@/domain/Bids/Worksheets/rowFlags';
import { amountOf } from '../figures';
import { countIn } from '../Worksheet/lineInputs';

// The maid service has a line of its own, which isn't shown, and one for each rhythm in which it is offered.
// All rhythms have the same area and options. The first of them holds these while they are edited.

const maidService = 40;
/** Priced by its own options, though the catalogue has it below the maid service. */
const ungrouped = 47;

const sharedFields = ['sqft', 'difficulty', 'expectation', 'paneCount', 'petCount', ...maidFlags];

const isMaidService = (row: WorktypeLine) => sameText(row.worktype_id, maidService);

export const isRhythm = (row: WorktypeLine): boolean =>
  sameText(row['parent_id'] as string, maidService) && !sameText(row.worktype_id, ungrouped);

const pick = (row: WorktypeLine, fields: readonly string[]) =>
  Object.fromEntries(fields.map((field) => [field, row[field]]));

export const withInputsOf = (row: WorktypeLine, other: WorktypeLine): WorktypeLine => ({
  ...row,
  ...pick(other, sharedFields),
});

/** The lines to show, with counts of at least 1 and the maid service's own values on the first rhythm. */
export function openLines(stored: readonly WorktypeLine[]): WorktypeLine[] {
  const service = stored.find(isMaidService);
  const first = stored.find(isRhythm);
  const countOf = (row: WorktypeLine, field: string) =>
    (row === first && service && amountOf(service[field])) || countIn(row, field);
  return stored
    .filter((row) => row !== service)
    .map((row) => ({
      ...row,
      ...(row === first && service && pick(service, ['sqft', ...maidFlags])),
      paneCount: countOf(row, 'paneCount'),
      petCount: countOf(row, 'petCount'),
    }));
}

/** What a save changes of the lines as they are stored: inputs of the first rhythm change its whole group. */
export function changesToStore(
  changed: readonly Partial<WorktypeLine>[],
  lines: readonly WorktypeLine[],
): Partial<WorktypeLine>[] {
  const changesOf = (row?: WorktypeLine) => Object.keys(changed.find(({ id }) => id === row?.id) ?? {});
  const shared = changesOf(lines.find(isRhythm)).filter((field) => sharedFields.includes(field));
  return lines.flatMap((row) => {
    const isGrouped = isMaidService(row) || isRhythm(row);
    const fields = [...changesOf(row), ...(isGrouped ? shared : [])];
    return fields.length ? { id: row.id, ...pick(row, fields) } : [];
  });
}

/** All lines as they are saved. Only the first rhythm keeps the counts of the maid service. */
export function linesToStore(
  stored: readonly WorktypeLine[],
  shown: readonly WorktypeLine[],
): WorktypeLine[] {
  const first = shown.find(isRhythm);
  const service = stored.filter(isMaidService);
  return [...service, ...shown].map((row) => {
    const isFollower = first && row !== first && (isMaidService(row) || isRhythm(row));
    const whole = isFollower ? { ...withInputsOf(row, first), paneCount: 0, petCount: 0 } : row;
    return withFlags(whole, maidFlags);
  });
}
