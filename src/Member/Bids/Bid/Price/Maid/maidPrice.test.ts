/*
 * Checks the price range of one maid visit, first as whole amounts and then term by term. Whole
 * amounts would hide small charges, so `priceOf` scales the price up by a thousand and takes the
 * middle of the range. The differences it measures then show what the size of the home and each
 * room add.
 */
import { maidPrice } from './maidPrice';

const average = { id: '1', difficulty: '3', expectation: '3', price_multiplier: '1' };
const house = { wage: 11, isMetric: false, bedrooms: '3', bathrooms: '2.5' };
const flat = { ...house, bedrooms: 1, bathrooms: 1 };
const weekly = { ...average, stove: '1', pets: '1', petCount: '2', panes: '0', paneCount: '9' };
const deep = {
  ...average,
  difficulty: '4',
  expectation: '2',
  price_multiplier: 1.2,
  stove: true,
  fridge: true,
  panes: true,
  paneCount: 10,
};
const large = { ...house, wage: 15, bedrooms: 4, bathrooms: 3 };
const easy = { ...average, difficulty: '1', expectation: '5' };

// An adjustment of 0 or undefined acts as 1. A ticked option with a count of '0' is charged once,
// and without an area the price is 0 whatever the rooms and extras.
it.each([
  ['109 to 117', weekly, 1500, house, 1],
  ['129 to 138', weekly, 1500, { ...house, wage: 19.5 }, 1],
  ['132 to 141', weekly, 1500, { ...house, wage: 20 }, 1],
  ['132 to 141', weekly, 1500, { ...house, wage: 20 }, undefined],
  ['205 to 218', deep, 2000, large, 1.1],
  ['238 to 254', deep, 2000, { ...large, wage: 21 }, 1.1],
  ['47 to 52', easy, 1000, flat, 1],
  ['54 to 59', { ...easy, panes: '1', paneCount: '0' }, 1000, { ...flat, bathrooms: 1.5 }, 0],
  ['0 to 0', weekly, 0, house, 1],
])('costs %s', (price, row, squareFeet, context, adjustment) => {
  const { visit } = maidPrice({ row, squareFeet, adjustment }, context);
  expect(`${visit.low} to ${visit.high}`).toBe(price);
});

/** The middle of the range, with a factor that shows its fractions. */
function priceOf(row: object, squareFeet: number, context: object = {}): number {
  // A multiplier of 1000 turns a charge of 4.875 into 4875 before rounding. Low plus high, divided
  // by 2000, is the middle in the original unit.
  const thousands = { row: { ...average, price_multiplier: 1000, ...row }, squareFeet };
  const { low, high } = maidPrice(thousands, { ...flat, ...context }).visit;
  return (low + high) / 2000;
}

// 6,120 itself is still on the curve. Seven decimals are needed to tell its rate from the fixed
// 0.025.
it('leaves the curve above 6,120 square feet', () => {
  expect(priceOf({}, 6120) / 6120).toBeCloseTo(0.0250014, 7);
  expect(priceOf({}, 6121) / 6121).toBeCloseTo(0.025, 7);
});

// The first bathroom is free and a further one costs 6.5. The half costs 0.75 of that, 4.875, so
// 2.5 bathrooms add 11.375. Missing room numbers add nothing.
it.each([
  [{ bathrooms: 1.5 }, 4.875],
  [{ bathrooms: 2 }, 6.5],
  [{ bathrooms: '2.5' }, 11.375],
  [{ bedrooms: '2' }, 3.5],
  [{ bedrooms: null, bathrooms: '' }, 0],
])('charges for %o', (rooms, charge) => {
  expect(priceOf({}, 1000, rooms) - priceOf({}, 1000)).toBeCloseTo(charge, 2);
});
