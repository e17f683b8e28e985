import { convertFtToMetric, convertMetricToFt } from '@/common/Filters/feetAndMetres';
import type { GutterLine, ProposalFloor } from '@/domain/Bids/Records/priceRows';
import type { WindowFloor } from '@/domain/Bids/Records/windowRows';
import type { Numeric } from '@/domain/Bids/Records/wire';
import { countedKinds } from '@/domain/Bids/Worksheets/floorCounts';
import {
  gutterKey,
  newGutter,
  newProposalFloor,
  proposalFloorKey,
} from '@/domain/Bids/Worksheets/newWindowRows';
import { withoutNulls } from '@/domain/FollowUps/withoutNulls';
import { amountOf, toDecimals, toWhole, withDecimals, type Range } from '../figures';
import type { TypedPrices } from '../Worksheet/typedPrices';
import { tidyPrices, wholeOf } from './ownWindowPrices';
import type { PiecePrice, WindowWork, WorkKind } from './windowPrice';

// Between the records of a window bid and the rows of its worksheet.

export const paneKinds = ['standard', 'sliding', 'french'] as const;
export const extraKinds = ['screens', 'grids', 'hwd'] as const;

/** One price of the worksheet. */
export interface WindowRow extends WindowWork {
  own: TypedPrices;
  price?: PiecePrice;
}

export interface WindowRecords {
  floors: readonly WindowFloor[];
  proposalFloors: readonly ProposalFloor[];
  gutters: readonly GutterLine[];
}

/** The numbers of panes and pieces, and the lengths of gutter in the user's unit, as typed. By `sizeKey`. */
export type Sizes = Readonly<Record<string, string>>;

/** All cleaning types share the counts of a floor. */
export const sizeKey = ({ floor, kind }: WindowWork): string => `${floor}-${kind}`;
export const rowKey = (work: WindowWork): string => `${sizeKey(work)}-${work.cleaningType ?? ''}`;

export const floorNumber = ({ floorName }: WindowFloor): number => (floorName === '1st' ? 1 : 2);

// What is priced on each record: panes for each cleaning type, the rest once for each floor.
const worksOf = {
  proposalFloor: ({ floor, cleaningtype_id: id }: ProposalFloor): WindowWork[] =>
    paneKinds.map((kind) => ({ kind, floor: Number(floor), cleaningType: String(id) })),
  floor: (floor: WindowFloor): WindowWork[] =>
    extraKinds.map((kind) => ({ kind, floor: floorNumber(floor) })),
  gutter: ({ floor }: GutterLine): WindowWork[] => [{ kind: 'gutters', floor: Number(floor) }],
};

function priceFields(kind: WorkKind) {
  const name = kind === 'gutters' ? 'gutter' : kind;
  return { each: `${name}_range`, total: `${name}_price` };
}

/** A user's own price for one piece and for all follow from each other. */
export const ownPricePairs = ([...countedKinds, 'gutters'] as const).map((kind) =>
  Object.values(priceFields(kind)),
);

/** The stored row in the place of a new one. Of several alike, the first counts. */
function storedOr<Row extends object>(added: Row, stored: readonly Row[], keyOf: (row: Row) => string): Row {
  const found = stored.find((other) => keyOf(other) === keyOf(added));
  // One that was new without a signal has only what was entered in it.
  return found ? { ...added, ...withoutNulls(found) } : added;
}

/** A row for each cleaning type on each floor, new where there is none. */
export const allProposalFloors = (
  stored: readonly ProposalFloor[],
  floors: readonly WindowFloor[],
  cleaningTypes: readonly { id: string }[],
): ProposalFloor[] =>
  cleaningTypes.flatMap(({ id }) =>
    floors.map((floor) => {
      const added = { ...newProposalFloor, cleaningtype_id: id, floor: floorNumber(floor) };
      return storedOr(added, stored, proposalFloorKey);
    }),
  );

export const allGutters = (stored: readonly GutterLine[], report_id: string): GutterLine[] =>
  [1, 2].map((floor) => {
    const added = { ...newGutter, report_id, floor };
    return storedOr(added, stored, gutterKey);
  });

export function rowsOfSheet({ floors, proposalFloors, gutters }: WindowRecords): WindowRow[] {
  const open = (record: object) => (work: WindowWork) => {
    const values = record as Record<string, unknown>;
    const { each, total } = priceFields(work.kind);
    const own = { each: String(values[each]), total: String(values[total]) };
    return { ...work, own: tidyPrices(work.kind, own) };
  };
  return [
    ...proposalFloors.flatMap((record) => worksOf.proposalFloor(record).map(open(record))),
    ...floors.flatMap((record) => worksOf.floor(record).map(open(record))),
    ...gutters.flatMap((record) => worksOf.gutter(record).map(open(record))),
  ];
}

function lengthText(feet: Numeric, isMetric: boolean): string {
  const length = amountOf(feet) ?? 0;
  return isMetric ? withDecimals(convertFtToMetric(length, true, 'length'), 2) : String(length);
}

/** Of those `shown`, a length in metres stays as it was typed: it is saved in whole feet. */
export function sizesOf({ floors, gutters }: WindowRecords, isMetric: boolean, shown: Sizes = {}): Sizes {
  const counts = floors.flatMap((record) => {
    const floor = floorNumber(record);
    return countedKinds.map((kind) => [sizeKey({ floor, kind }), String(wholeOf(record[kind]))]);
  });
  const lengths = gutters.map((record) => {
    const key = sizeKey(worksOf.gutter(record)[0]);
    const typed = isMetric ? shown[key] : undefined;
    const isSame = typed !== undefined && amountOf(feetOf(record, typed, true)) === amountOf(record.gutter);
    return [key, isSame ? typed : lengthText(record.gutter, isMetric)];
  });
  return Object.fromEntries([...counts, ...lengths]) as Sizes;
}

/** The records with what was typed. They stay as they are themselves, so that a failed save can be repeated. */
export function recordsToSave(
  { floors, proposalFloors, gutters }: WindowRecords,
  rows: readonly WindowRow[],
  sizes: Sizes,
  isMetric: boolean,
): WindowRecords {
  const own = new Map(rows.map((row) => [rowKey(row), row.own]));
  const withPrices = <R extends object>(record: R, works: WindowWork[]): R => {
    const prices = works.flatMap((work) => {
      const [{ each, total }, typed] = [priceFields(work.kind), own.get(rowKey(work))];
      return [
        [each, amountOf(typed?.each) ?? 0],
        [total, amountOf(typed?.total) ?? 0],
      ];
    });
    return { ...record, ...Object.fromEntries(prices) };
  };
  const countsOn = (floor: number) =>
    Object.fromEntries(countedKinds.map((kind) => [kind, wholeOf(sizes[sizeKey({ floor, kind })])]));

  return {
    floors: floors.map((record) => ({
      ...withPrices(record, worksOf.floor(record)),
      ...countsOn(floorNumber(record)),
    })),
    proposalFloors: proposalFloors.map((record) => withPrices(record, worksOf.proposalFloor(record))),
    gutters: gutters.map((record) => {
      const works = worksOf.gutter(record);
      return { ...withPrices(record, works), gutter: feetOf(record, sizes[sizeKey(works[0])], isMetric) };
    }),
  };
}

/** Stored records as a save writes them: a figure that is only written in another way is no change. */
export const asSaved = (stored: WindowRecords, isMetric: boolean): WindowRecords =>
  recordsToSave(stored, rowsOfSheet(stored), sizesOf(stored, isMetric), isMetric);

// A length that nobody typed over stays exact, however it is rounded for metric users.
const isStored = ({ gutter }: GutterLine, typed: string, isMetric: boolean) =>
  typed === lengthText(gutter, isMetric);

/** What a gutter is priced for, in the user's unit. */
export const lengthOf = (record: GutterLine, typed: string, isMetric: boolean): number =>
  amountOf(
    isStored(record, typed, isMetric) ? convertFtToMetric(record.gutter, isMetric, 'length') : typed,
  ) ?? 0;

function feetOf(record: GutterLine, typed: string, isMetric: boolean): Numeric {
  if (isStored(record, typed, isMetric)) return record.gutter;
  const length = amountOf(typed) ?? 0;
  return isMetric ? toWhole(convertMetricToFt(length, true, 'length')) : length;
}

/** The whole prices of some rows, with those that the user has set for them. */
export function totalOf(rows: readonly WindowRow[]): Range & { own: number } {
  const sum = (amountIn: (row: WindowRow) => number | undefined) =>
    rows.reduce((total, row) => total + (amountIn(row) ?? 0), 0);
  return {
    low: sum(({ price }) => price?.total.low),
    high: sum(({ price }) => price?.total.high),
    own: toDecimals(
      sum(({ own }) => amountOf(own.total)),
      2,
    ),
  };
}
