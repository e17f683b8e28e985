/*
 * Follows the records of a window bid to rows and sizes and back to what is saved. The cases
 * centre on what could get lost on the way: rows not stored yet, duplicates, cents, and lengths
 * kept in feet but typed in metres.
 */
import type { GutterLine, ProposalFloor } from '@/domain/Bids/Records/priceRows';
import {
  allGutters,
  allProposalFloors,
  lengthOf,
  recordsToSave,
  rowsOfSheet,
  sizesOf,
  totalOf,
  type Sizes,
  type WindowRecords,
} from './windowSheet';

/**
 * The first floor has a count with a fraction, which is saved as 12; the second has no counts,
 * which read as 0.
 */
const [first, second] = [
  { id: '7', floorName: '1st', standard: '12.7', screens_range: '2.5', screens_price: '20' },
  { id: '8', floorName: '2nd' },
];
/**
 * Two types on two floors make four pane records, grouped by type.
 */
const types = [{ id: '1' }, { id: '2' }];

const recordsOf = (proposalFloors: ProposalFloor[] = [], gutters: GutterLine[] = []): WindowRecords => ({
  floors: [first, second],
  proposalFloors: allProposalFloors(proposalFloors, [first, second], types),
  gutters: allGutters(gutters, '505'),
});

it('gives a new bid every row, and of several alike keeps the first', () => {
  // The copy with id 4 has the same type and floor, so it must not appear. The own total of 54.9
  // loses its cents because it is for panes.
  const priced = { id: '3', cleaningtype_id: '1', floor: '1', standard_range: '4.5', standard_price: '54.9' };
  const records = recordsOf([priced, { ...priced, id: '4' }]);
  expect(records.proposalFloors.map(({ id, floor }) => [id, Number(floor)])).toEqual([
    ['3', 1],
    [undefined, 2],
    [undefined, 1],
    [undefined, 2],
  ]);
  expect(records.gutters).toHaveLength(2);
  const own = rowsOfSheet(records).map((row) => row.own);
  expect(own[0]).toEqual({ each: '4.50', total: '54' });
  expect(own[1]).toEqual({ each: '', total: '' });
});

it('prices and saves what was typed, and a length that nobody typed over as it was', () => {
  const stored = { report_id: '505', accessibility: '3', gutter_range: '1.5', gutter_price: '150.5' };
  const gutters = [100.4, 50].map((gutter, at) => ({ ...stored, floor: at + 1, gutter }));
  const records = recordsOf([], gutters);
  // 100.4 feet are 30.60192 metres, shown as 30.60 and left alone here. The second length is typed
  // over, and a lone point stands for a count that is no number and is saved as 0.
  const sizes: Sizes = { ...sizesOf(records, true), '2-gutters': '30', '2-hwd': '.' };
  expect(sizes['1-gutters']).toBe('30.60');
  const priced = gutters.map((gutter) => lengthOf(gutter, sizes[`${gutter.floor}-gutters`], true));
  // The untouched length is priced exactly, not by its rounded text.
  expect(priced).toEqual([expect.closeTo(30.60192, 5), 30]);
  const saved = recordsToSave(records, rowsOfSheet(records), sizes, true);
  // 30 metres are about 98.4 feet, saved as 98. The untouched 100.4 is not rounded.
  expect(saved.gutters.map(({ gutter }) => gutter)).toEqual([100.4, 98]);
  expect(saved.gutters[0]).toMatchObject({ gutter_range: 1.5, gutter_price: 150.5 });
  expect(saved.floors[0]).toMatchObject({ id: '7', standard: 12, screens_range: 2.5, screens_price: 20 });
  expect(saved.floors[1]).toMatchObject({ hwd: 0, hwd_range: 0 });
  expect(saved.proposalFloors[0]).toMatchObject({ standard_range: 0, standard_price: 0 });

  // 98 feet would read 29.87 metres. The typed 30 stays because it still converts to the stored
  // 98.
  expect(sizesOf(saved, true, sizes)).toMatchObject({ '1-gutters': '30.60', '2-gutters': '30' });
  // A colleague has set another length.
  expect(sizesOf(records, true, sizes)).toMatchObject({ '2-gutters': '15.24' });
});

it('adds up whole prices', () => {
  const row = {
    kind: 'gutters',
    floor: 1,
    price: { each: { low: 1, high: 2 }, total: { low: 5, high: 7 } },
  } as const;
  // An empty own price adds nothing to the sum, and the cents of the other are kept.
  const owns = ['152.25', ''].map((total) => ({ ...row, own: { each: '', total } }));
  expect(totalOf(owns)).toEqual({ low: 10, high: 14, own: 152.25 });
});
