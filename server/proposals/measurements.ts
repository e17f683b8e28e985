/*
 * Writes the measurements of a bid as tables of text. Window bids branch off at once and list
 * panes floor by floor, since they are measured in pieces and not by surface. Other trades get a
 * table of areas by surface, then one table of rooms for each area. The column widths are
 * percentages and should add up to 100.
 */
import type { Row } from '../store/table.ts';
import { entry } from '../tables/bids/catalogue/entries.ts';
import { windowTypes } from '../tables/bids/catalogue/worktypes.ts';
import { areasOfBid, footageOf, roomsOfArea, roomsOfBid, sqftOf } from '../tables/bids/footage.ts';
import { paneLine, windowFloor } from '../tables/bids/partTables.ts';
import { grid, heading, note, subheading, type Block, type Column } from './blocks.ts';
import { inSqft } from './numbers.ts';
import type { Subject } from './subject.ts';

/**
 * The first word is the key in the footage and the second the heading; the same list makes
 * headings and figures, so they stay in step. A further surface takes 14 of the width, which is
 * now 32 + 4 x 14 + 12 = 100.
 */
const surfaces = [
  ['carpet', 'Carpet'],
  ['hardwax', 'Waxed floor'],
  ['hardnonwax', 'Other hard floor'],
  ['wood', 'Wood'],
] as const;

const number = (name: string, width: number): Column => ({ name, width, isNumber: true });

/** The square feet of each area by surface, then room by room; for windows, the panes of each floor. */
export function measurementSummary(subject: Subject): Block[] {
  const { records, bid, trade } = subject;
  const { moduleName } = trade;
  if (moduleName === 'Window') return windowDetails(subject);
  // Areas without rooms are left out of both the summary and the room tables.
  const areas = areasOfBid(records, moduleName, bid['id'])
    .map((area) => ({
      name: String(area['description']),
      rooms: roomsOfArea(records, moduleName, area['id']),
    }))
    .filter(({ rooms }) => rooms.length);
  // The last figure is the footage's own total, not the sum of the rounded columns before it.
  const figures = (rooms: (typeof areas)[number]['rooms']) => {
    const footage = footageOf(rooms);
    return [...surfaces.map(([surface]) => inSqft(footage[surface])), inSqft(footage['total'])];
  };
  return [
    heading('Measurement Summary'),
    note('All figures are square feet.'),
    grid(
      [{ name: 'Area', width: 32 }, ...surfaces.map(([, name]) => number(name, 14)), number('Total', 12)],
      areas.map(({ name, rooms }) => [name, ...figures(rooms)]),
      ['Total', ...figures(roomsOfBid(records, moduleName, bid['id']))],
    ),
    ...areas.flatMap(({ name, rooms }) => [
      subheading(name),
      grid(
        [{ name: 'Room', width: 46 }, number('Rooms', 14), number('Size', 22), number('Sq. ft.', 18)],
        rooms.map((room) => [
          String(room['description']),
          String(room['qty'] ?? 1),
          sizeOf(room),
          inSqft(sqftOf([room])),
        ]),
      ),
    ]),
  ];
}

/** A room of which only the area was entered has sides of 0. */
function sizeOf({ length, width }: Row): string {
  // Those entered in metres have many decimals.
  const sides = [length, width].map((side) => Number(Number(side).toFixed(1)));
  // One side of 0, or one that isn't a number, is enough to leave the size blank. Sides of
  // 9.84251969 and 9.0 give "9.8 x 9", as the second Number drops the trailing zero.
  return sides.every(Boolean) ? sides.join(' x ') : '';
}

/**
 * The order must match the headings from Panes to Hard water, as cells are paired with columns by
 * place.
 */
const panes = ['panes', 'screens', 'grids', 'hwd'] as const;

function windowDetails({ records, bid }: Subject): Block[] {
  // Each line keeps the name of its floor, and a floor without pane lines adds no row.
  const lines = records
    .find(windowFloor, { report_id: bid['id'] })
    .flatMap((floor) =>
      records
        .find(paneLine, { report_floor_id: floor['id'] })
        .map((line) => ({ floor: floor['floorName'], line })),
    );
  // Number is needed because a column may hold text, which + would join instead of adding.
  const sum = (column: string) => lines.reduce((all, { line }) => all + Number(line[column]), 0);
  return [
    heading('Window Details'),
    grid(
      [
        { name: 'Floor', width: 12 },
        { name: 'Windows', width: 32 },
        number('Panes', 14),
        number('Screens', 14),
        number('Grids', 14),
        number('Hard water', 14),
      ],
      lines.map(({ floor, line }) => [
        String(floor),
        String(line['description'] || entry(windowTypes, line['windowtype_id']).name),
        ...panes.map((column) => inSqft(line[column])),
      ]),
      ['Total', '', ...panes.map((column) => inSqft(sum(column)))],
    ),
  ];
}
