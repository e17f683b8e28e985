import { sameText } from '@/common/Utils/sameText';
import type { IncludedTypes } from '../includedTypes/includedTypes';
import type { Proposal } from '../Proposals/proposal';
import type { WindowPrice } from '../Records/priceRows';
import type { Numeric } from '../Records/wire';

type WorkKind = keyof IncludedTypes;

// What the worksheet reads and saves of the bid's proposal row.

const includedFields = {
  standard: 'pricegen_incStandard',
  screens: 'pricegen_incScreens',
  sliding: 'pricegen_incSliding',
  grids: 'pricegen_incGrids',
  french: 'pricegen_incFrench',
  hwd: 'pricegen_incHWD',
  gutters: 'pricegen_incGutters',
} as const satisfies Record<WorkKind, keyof WindowPrice>;

const includedKinds = Object.entries(includedFields) as [WorkKind, keyof WindowPrice][];

/** Until a user chooses, the total has everything but gutters. */
export const includedIn = (row: Proposal): IncludedTypes =>
  Object.fromEntries(
    includedKinds.map(([kind, field]) => [
      kind,
      row[field] == null ? kind !== 'gutters' : sameText(row[field], 1),
    ]),
  ) as IncludedTypes;

export const includedToSave = (included: IncludedTypes) =>
  Object.fromEntries(includedKinds.map(([kind, field]) => [field, included[kind] ? '1' : '0'])) as Pick<
    WindowPrice,
    (typeof includedFields)[WorkKind]
  >;

/** What a user chooses for the whole bid. */
export type WindowChoices = ReturnType<typeof includedToSave> & {
  wages: Numeric;
  pricegen_accessibility: string;
  pricegen_condition: string;
};

export const choicesIn = (row: Proposal, wages: Numeric): WindowChoices => ({
  ...includedToSave(includedIn(row)),
  wages,
  pricegen_accessibility: ratingIn(row, 'pricegen_accessibility', 'access'),
  pricegen_condition: ratingIn(row, 'pricegen_condition', 'condition'),
});

/** A rating from "1" to "5". Proposals from before there were price worksheets have it under another name. */
const ratingIn = (row: Proposal, field: string, olderField: string): string =>
  String(Number(row[field]) > 0 ? row[field] : (row[olderField] ?? 1));
