/*
 * Reads the figures and the surface name of one measurement, whose numbers may be text or absent.
 * The numeric readers go through `figure`, so a blank counts as 0 and no NaN reaches a sum.
 */
import type { BidArea, RoomMeasurement, Surface } from '@/domain/Bids/Records/bidArea';
import { recordWords } from '@/wiring/recordWords';
import { figure } from './units';

/** The name that a new room starts with. */
export const firstNameOf = (area: BidArea) => area.areadesc || area.description || '';

export const toTenth = (value: number) => Math.round(value * 10) / 10;

/** The rooms of layouts may have no quantity, and count once. */
export const quantityOf = ({ qty }: RoomMeasurement) => Math.trunc(figure(qty ?? 1));

export const roomTotal = (room: RoomMeasurement) => figure(room.sqft) * quantityOf(room);

/**
 * A stairwell entry keeps its number of stories in `sqft`.
 */
export const storiesOf = ({ sqft }: RoomMeasurement) => Math.trunc(figure(sqft));

/**
 * Flights lie between stories: 2 stairwells of 3 stories have (3 - 1) * 2 = 4.
 */
export const flightsOf = (entry: RoomMeasurement) => (storiesOf(entry) - 1) * quantityOf(entry);

export const sumOf = <T>(rows: readonly T[], valueOf: (row: T) => number) =>
  rows.reduce((sum, row) => sum + valueOf(row), 0);

const olderCodes: Record<string, Surface | undefined> = {
  wax: 'hardwax',
  waxable: 'hardwax',
  nonwax: 'hardnonwax',
  'non-wax': 'hardnonwax',
  'non-waxable': 'hardnonwax',
};

/**
 * Renews an old code first, so 'wax' becomes 'hardwax'. Other codes pass unchanged, and a missing
 * one becomes ''.
 */
export const surfaceOf = ({ surface }: RoomMeasurement) => olderCodes[surface ?? ''] ?? surface ?? '';

export const surfaceLabelOf = (room: RoomMeasurement) => recordWords[surfaceOf(room)] ?? surfaceOf(room);
