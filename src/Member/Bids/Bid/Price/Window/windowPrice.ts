import { convertMetricToFt } from '@/common/Filters/feetAndMetres';
import type { IncludedTypes } from '@/domain/Bids/includedTypes/includedTypes';
import { cappedWage, mapRange, shareOf, toDecimals, toWhole, wageFactor, type Range } from '../figures';

// Prices of window and gutter cleaning, in the major currency unit.

export type WorkKind = keyof IncludedTypes;
export type PaneKind = 'standard' | 'sliding' | 'french';
type ExtraKind = 'screens' | 'grids' | 'hwd';

/** For one pane, on the first floor and on the second. */
type FloorRates = readonly [first: Range, second: Range];
type PaneRates = Record<PaneKind, { inside: FloorRates; outside: FloorRates }>;

const range = (low: number, high: number): Range => ({ low, high });
const onBoth = (low: number, high: number): FloorRates => [range(low, high), range(low, high)];

const commercialPanes: PaneRates = {
  standard: { inside: onBoth(1.43, 1.58), outside: [range(1.43, 1.58), range(1.9, 2.1)] },
  sliding: { inside: onBoth(1.54, 1.71), outside: onBoth(1.54, 1.71) },
  french: { inside: onBoth(0.24, 0.26), outside: [range(0.24, 0.26), range(0.71, 0.79)] },
};
const residentialPanes: PaneRates = {
  standard: { inside: onBoth(2.85, 3.15), outside: [range(2.85, 3.15), range(3.8, 4.2)] },
  sliding: { inside: onBoth(3.09, 3.41), outside: onBoth(3.09, 3.41) },
  french: { inside: onBoth(0.48, 0.53), outside: [range(0.48, 0.53), range(1.43, 1.58)] },
};

/** For one piece, on either floor. */
const commercialExtras: Record<ExtraKind, Range> = {
  screens: range(0.71, 0.79),
  grids: range(0.36, 0.39),
  hwd: range(8.91, 9.85),
};
const residentialExtras: Record<ExtraKind, Range> = {
  screens: range(0.95, 1.05),
  grids: range(0.48, 0.53),
  hwd: range(11.88, 13.13),
};

/** For one foot. */
const gutterRates: FloorRates = [range(0.95, 1.05), range(1.43, 1.58)];

/** The wage that these rates allow for, and what each half unit more adds to them. */
const baseWage = 11.5;
const wageShare = 0.0357;
/** By rating, from excellent to poor. */
const ratingShares = [-0.05, -0.025, 0, 0.025, 0.05];

const outsideOnly = '2';
const insideOnly = '3';

/** What a price is for. */
export interface WindowWork {
  kind: WorkKind;
  /** 1 or 2. */
  floor: number;
  /** For panes. Any but the two above is for both sides. */
  cleaningType?: string;
}

export interface WindowContext {
  wage: number;
  isMetric: boolean;
  isCommercial: boolean;
  /** A rating from "1" to "5", as is the next. */
  accessibility: string;
  /** Of the glass, or of the gutter that is priced. */
  condition: string;
  /** The account's own factor. */
  adjustment: number;
}

export interface PiecePrice {
  /** For one pane or piece, or for a foot or metre of gutter. */
  each: Range;
  /** In whole units. */
  total: Range;
}

const isPane = (kind: WorkKind): kind is PaneKind => kind in commercialPanes;

function paneRate({ floor, cleaningType }: WindowWork, kind: PaneKind, isCommercial: boolean): Range {
  const { inside, outside } = (isCommercial ? commercialPanes : residentialPanes)[kind];
  const [within, without] = [inside[floor - 1], outside[floor - 1]];
  if (cleaningType === insideOnly) return within;
  if (cleaningType === outsideOnly) return without;
  return range(within.low + without.low, within.high + without.high);
}

/** `size` is the number of pieces or the length of gutter, in the user's unit. */
export function windowPrice(work: WindowWork, size: number, context: WindowContext): PiecePrice {
  if (!size) return { each: range(0, 0), total: range(0, 0) };
  const { wage, isMetric, isCommercial, accessibility, condition, adjustment } = context;
  const { kind, floor } = work;
  const access = shareOf(ratingShares, accessibility);
  const state = shareOf(ratingShares, condition);
  const wageTerm = (cappedWage(wage) - baseWage) * 2 * wageShare;
  const priced = (rates: Range, ...shares: number[]) =>
    mapRange(rates, (rate) => {
      const share = shares.reduce((sum, each) => sum + each, 1) + wageTerm;
      return toDecimals(rate * share * wageFactor(wage) * adjustment, 2);
    });

  let each: Range;
  if (kind === 'gutters') {
    const perFoot = gutterRates[floor - 1];
    each = priced(
      mapRange(perFoot, (rate) => convertMetricToFt(rate, isMetric, 'length')),
      state,
    );
  } else if (isPane(kind)) {
    each = priced(paneRate(work, kind, isCommercial), access, state);
  } else {
    each = priced((isCommercial ? commercialExtras : residentialExtras)[kind], access);
  }
  return { each, total: mapRange(each, (rate) => toWhole(rate * size)) };
}
