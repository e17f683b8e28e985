import type { Surface } from '@/domain/Bids/Records/bidArea';
import type { Fields, Numeric } from '@/domain/Bids/Records/wire';
import type { ExpressColumns } from '@/wiring/tradeColumns/measureColumns';
import { sumOf } from '../Measuring/roomFigures';
import { bySurface, surfaceNames, type BySurface } from '../Measuring/surfaceTotals';
import { figure } from '../Measuring/units';

/** With the shares of an area's footage that each kind of floor gets. */
export const floorTypes = [
  { value: 1, name: 'all carpet', carpet: 1, hard: 0, wood: 0 },
  { value: 2, name: 'most carpet, some tile', carpet: 0.75, hard: 0.25, wood: 0 },
  { value: 3, name: 'equal carpet & tile', carpet: 0.5, hard: 0.5, wood: 0 },
  { value: 4, name: 'most tile, some carpet', carpet: 0.25, hard: 0.75, wood: 0 },
  { value: 5, name: 'all tile', carpet: 0, hard: 1, wood: 0 },
  { value: 6, name: 'all wood', carpet: 0, hard: 0, wood: 1 },
];

export const hardSurfaces: { code: Surface; name: string }[] = [
  { code: 'hardwax', name: 'waxable' },
  { code: 'hardnonwax', name: 'non-wax' },
];

/** What the user chooses for an area. */
export interface ExpressChoice {
  /** A percentage of the building, or a layout's own footage in the user's unit. */
  entry: Numeric;
  floorType: (typeof floorTypes)[number];
  surface: (typeof hardSurfaces)[number];
}

export interface ExpressAreaRow extends ExpressChoice {
  key: string;
  roomsKey: string;
  /** Of janitorial areas only. */
  catalogueId: string;
  name: string;
  originalName: string;
}

/** What an entry is multiplied by: the building's total and 0.01, or for a layout its unit and 1. */
export interface Scale {
  total: number;
  factor: number;
}

export function toExpressRow(sent: Fields, { row }: ExpressColumns): ExpressAreaRow {
  const text = (field: string) => String(sent[field] ?? '');
  return {
    key: text(row.key),
    roomsKey: text(row.roomsKey),
    catalogueId: text('areaid'),
    name: text(row.name),
    originalName: text(row.originalName),
    entry: Number(text('express').replaceAll(',', '')) || '',
    floorType: floorTypes.find(({ value }) => value === figure(text(row.floorType))) ?? floorTypes[0],
    // Layouts store a number.
    surface: hardSurfaces[['hardnonwax', '2'].includes(text('surface')) ? 1 : 0],
  };
}

/** Newly read rows, with what the user has chosen for those that were on show. */
export function withChoices(rows: ExpressAreaRow[], shown: readonly ExpressAreaRow[]): ExpressAreaRow[] {
  return rows.map((row) => {
    const { entry, floorType, surface } = shown.find(({ key }) => key === row.key) ?? row;
    return { ...row, entry, floorType, surface };
  });
}

export const footageOf = ({ entry }: ExpressChoice, { total, factor }: Scale, share = 1) =>
  figure(entry) * total * share * factor;

function footageOn(surface: Surface, row: ExpressChoice, scale: Scale): number {
  const { carpet, hard, wood } = row.floorType;
  const shares: Partial<BySurface> = { carpet, wood, [row.surface.code]: hard };
  return footageOf(row, scale, shares[surface] ?? 0);
}

/** One room for each surface that the area has, unrounded. */
export function roomsOf(row: ExpressChoice, scale: Scale): { surface: Surface; sqft: number }[] {
  return surfaceNames
    .map(({ code }) => ({ surface: code, sqft: footageOn(code, row, scale) }))
    .filter(({ sqft }) => sqft > 0);
}

export const surfaceTotalsOf = (rows: readonly ExpressChoice[], scale: Scale): BySurface =>
  bySurface((surface) => Math.round(sumOf(rows, (row) => footageOn(surface, row, scale))));

export const percentOf = (rows: readonly ExpressChoice[]) => sumOf(rows, ({ entry }) => figure(entry));

export function areasProblem(rows: readonly ExpressChoice[], total: number): string | undefined {
  if (percentOf(rows) !== 100) return 'Must equal 100%';
  return total ? undefined : 'Enter Total Area';
}

export function layoutsProblem(rows: readonly ExpressChoice[]): string | undefined {
  return rows.every(({ entry }) => figure(entry)) ? undefined : 'Enter Sq Ft for All Areas';
}
