import { sameText } from '@/common/Utils/sameText';
import type { WorktypeLine } from '@/domain/Bids/Records/priceRows';
import { amountOf } from '../figures';
import { countIn, withFlags } from '../Worksheet/lineInputs';

// The maid service has a line of its own, which isn't shown, and one for each rhythm in which it is offered.
// All rhythms have the same area and options. The first of them holds these while they are edited.

const maidService = 40;
/** Priced by its own options, though the catalogue has it below the maid service. */
const ungrouped = 47;

const flags = ['panes', 'pets', 'stove', 'fridge'];
const sharedFields = ['sqft', 'difficulty', 'expectation', 'paneCount', 'petCount', ...flags];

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
      ...(row === first && service && pick(service, ['sqft', ...flags])),
      paneCount: countOf(row, 'paneCount'),
      petCount: countOf(row, 'petCount'),
    }));
}

/** The lines that a save sends when these have changed. What a colleague has chosen for the others stays. */
export const savedWith = (changed: readonly WorktypeLine[], lines: readonly WorktypeLine[]) =>
  lines.filter(
    (row) =>
      changed.some(({ id }) => id === row.id) ||
      (changed.some(isRhythm) && (isMaidService(row) || isRhythm(row))),
  );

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
    return withFlags(whole, flags);
  });
}
