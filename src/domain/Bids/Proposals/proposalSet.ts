import { sameText } from '@/common/Utils/sameText';
import type { Numeric } from '../Records/wire';
import type { Proposal } from './proposal';

/** The bid's own row, the account's and the system's. */
export type ProposalSet = Record<'bid' | 'custom' | 'default', Proposal>;

/**
 * A missing row is a copy of the next more general one, less its keys: a save would overwrite that row. A bid's first
 * row that waits for a signal has no id, and only what was changed.
 */
export function withFallbacks(rows: Partial<ProposalSet>, bidField: string): ProposalSet {
  const copyOf = ({ id: _id, [bidField]: _bid, ...values }: Proposal) => values;
  const standard = rows.default ?? {};
  const custom = rows.custom ?? copyOf(standard);
  const bid = rows.bid?.['id'] ? rows.bid : { ...copyOf(custom), ...rows.bid };
  return { bid, custom, default: standard };
}

/** Tells apart the rows of a janitorial set, which come in one list. */
export function sortProposalSet(rows: readonly Proposal[]): Partial<ProposalSet> {
  return Object.fromEntries(rows.map((row) => [kindOf(row), row]));
}

function kindOf(row: Proposal): keyof ProposalSet {
  const bidId = Number(row['reportid']);
  if (Number(row['userAccess_id']) === 0 && bidId <= 1) return 'default';
  return bidId === 0 ? 'custom' : 'bid';
}

type PriceFigure =
  'wages' | 'taxes' | 'overhead' | 'otherexpenses' | 'profit' | 'minprofit' | 'finalprice' | 'hourly_rate';

export interface JanitorialPrice {
  /** A figure that the price doesn't have stays as it is stored. */
  figures: Record<PriceFigure, Numeric | undefined>;
  /** Unset while the user keeps the recommended hours. */
  userhours?: Numeric;
  /** What the user has typed over. */
  changed: Partial<Record<'overhead' | 'otherexpenses' | 'profit', boolean>>;
}

/** What the price generator saves of the bid's row. */
export function janitorialPriceRecord(
  row: Proposal,
  { figures, userhours, changed }: JanitorialPrice,
): Proposal {
  return {
    ...figures,
    id: row['id'],
    usewages: 'd',
    userhours: userhours ?? '0.0',
    overheadchange: changed.overhead ? 'Y' : row['overheadchange'],
    useother: changed.otherexpenses ? 'd' : row['useother'],
    profitchange: changed.profit ? 'Y' : row['profitchange'],
  };
}

/** What a typed price is completed with. */
export interface ShownPrice {
  /** Names the set that has the bid's row. */
  ofBid: { userAccess_id: string; reportId: string };
  isOneTime: boolean;
  /** All its figures, which depend on each other. */
  record: Proposal;
  /** The bid's row by which they were worked out. */
  row: Proposal;
  visitsPerMonth: number;
  /** Per visit, while the price has no hours of its own. */
  recommendedHours: number;
}

/**
 * What is sent besides the typed figures: all others. Once colleagues have changed the bid's row, they are as it has them,
 * and only the hourly rate follows.
 */
export function restOfPrice(now: Proposal, typed: Proposal, shown: ShownPrice): Proposal {
  const { record, row, visitsPerMonth, recommendedHours } = shown;
  const names = Object.keys(record);
  if (names.every((name) => sameText(now[name], row[name]))) return record;
  const rest: Proposal = Object.fromEntries(names.map((name) => [name, now[name] ?? record[name]]));
  const setsRate = record['hourly_rate'] != null && ('userhours' in typed || 'finalprice' in typed);
  if (!setsRate) return rest;
  const { userhours, finalprice } = { ...rest, ...typed };
  const hours = Math.round((Number(userhours) || recommendedHours) * visitsPerMonth * 10) / 10;
  return { ...rest, hourly_rate: (hours && Number(finalprice) / hours).toFixed(2) };
}
