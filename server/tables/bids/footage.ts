import type { Records } from '../../store/records.ts';
import type { Row } from '../../store/table.ts';
import { areasOf, stairwell, type AreaTrade } from './partTables.ts';

/** A user's records or the whole account's. */
export type Reader = Pick<Records, 'find' | 'get'>;

const surfaces = ['carpet', 'hardwax', 'hardnonwax', 'wood'] as const;

export const areasOfBid = (records: Reader, trade: AreaTrade, bidId: unknown) =>
  records.find(areasOf[trade].areas, { bidId }, { sort: 'printOrder' });

export const roomsOfArea = (records: Reader, trade: AreaTrade, bidAreaId: unknown) =>
  records.find(areasOf[trade].rooms, { bidAreaId });

export const roomsOfBid = (records: Reader, trade: AreaTrade, bidId: unknown) =>
  areasOfBid(records, trade, bidId).flatMap((area) => roomsOfArea(records, trade, area['id']));

/** A room without a quantity, as those of layouts are, counts once. */
export function sqftOf(rooms: Row[]): number {
  const sum = rooms.reduce((total, { qty, sqft }) => total + Number(qty ?? 1) * Number(sqft), 0);
  // Cuts off the noise of adding decimals.
  return Number(sum.toFixed(4));
}

/** Square feet in all and by surface, as texts. */
export function footageOf(rooms: Row[]): Row {
  const on = (surface: string) => String(sqftOf(rooms.filter((room) => room['surface'] === surface)));
  return { total: String(sqftOf(rooms)), ...Object.fromEntries(surfaces.map((each) => [each, on(each)])) };
}

/** A stairwell of three stories has two flights. */
export function flightsOf(records: Reader, reportid: unknown): number {
  return records
    .find(stairwell, { reportid })
    .reduce((total, { qty, sqft }) => total + Number(qty) * Math.max(Number(sqft) - 1, 0), 0);
}
