/*
 * Checks how the rows of the express screen turn into rooms, totals and messages, and what they
 * keep when the list is read again. The rows are built by toExpressRow from the janitorial
 * columns, so the reading of sent fields is tested along with the sums.
 */
import { expect, it } from 'vitest';
import { measureOf, moduleLookupConst } from '@/wiring/tradeTable';
import { Units } from '../Measuring/units';
import {
  areasProblem,
  layoutsProblem,
  roomsOf,
  surfaceTotalsOf,
  toExpressRow,
  withChoices,
} from './expressRows';

const columns = measureOf(moduleLookupConst.janitorial).express;
const row = (express: unknown, carpetwax: unknown = '1', surface = 'hardwax', id = '1') =>
  toExpressRow({ id, express, carpetwax, surface }, columns);
const of = (total: unknown) => ({ total: Number(total), factor: 0.01 });

// In the first case 60% of 1000 is 600, which floor type 2 splits into 450 and 150. Type '9' does
// not exist and falls back to all carpet. In the last case 100 is stored as about 1076.39, half of
// it for each surface.
it.each([
  [row(60, '2'), of(1000), { carpet: 450, hardwax: 150 }],
  [row(33, '2', 'hardnonwax'), of(1000), { carpet: 247.5, hardnonwax: 82.5 }],
  [row(40, '6', 'hardnonwax'), of(1000), { wood: 400 }],
  [row(10, '9'), of(1000), { carpet: 100 }],
  [row(null, '3'), of(1000), {}],
  [row('1,000,000', '5', '2'), { total: 1, factor: 1 }, { hardnonwax: 1_000_000 }],
  [row(100, '3'), of(new Units(true).stored(100)), { carpet: 538.1955224716005, hardwax: 538.1955224716005 }],
])('an area becomes a room for each of its surfaces (%#)', (area, scale, rooms) => {
  expect(Object.fromEntries(roomsOf(area, scale).map(({ surface, sqft }) => [surface, sqft]))).toEqual(rooms);
});

it('sums each surface over all areas, and rounds last', () => {
  const rows = [row(30, '6'), row(10, '6'), row(33, '2'), row(27, '2', 'hardnonwax')];
  // The rows of 33 and 27 give 247.5 and 202.5 of carpet, 450 together. Rounding each row first
  // would make it 451.
  expect(surfaceTotalsOf(rows, of(1000))).toEqual({ carpet: 450, hardwax: 83, hardnonwax: 68, wood: 400 });
});

it('says what keeps the entries from being saved', () => {
  // The percentage is checked before the total, and an empty list adds up to 0. For layouts an
  // empty list passes, as no row lacks its footage.
  expect(areasProblem([row(99)], 0)).toBe('Must equal 100%');
  expect(areasProblem([], 500)).toBe('Must equal 100%');
  expect(areasProblem([row(100)], 0)).toBe('Enter Total Area');
  expect(areasProblem([row(100), row('')], 500)).toBeUndefined();
  expect(layoutsProblem([row(700), row('')])).toBe('Enter Sq Ft for All Areas');
  expect(layoutsProblem([])).toBeUndefined();
});

it('keeps the choices of the rows on show when the list is read again', () => {
  const shown = row(60, '4', 'hardnonwax');
  // The renamed row has the key of the one on show, so it takes over the choices but keeps its new
  // name. The added row has a key of its own and stays as it was read.
  const [renamed, added] = [{ ...row(''), name: 'Foyer' }, row('', '5', 'hardwax', '2')];
  expect(withChoices([added, renamed], [shown])).toEqual([added, { ...shown, name: 'Foyer' }]);
});
