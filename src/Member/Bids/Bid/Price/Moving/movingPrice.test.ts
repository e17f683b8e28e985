/*
 * Checks the price of cleaning one unit, first as whole ranges and then term by term. The second
 * part uses a huge building surcharge to keep fractions visible after rounding, and compares
 * against a plain unit of 2500 square feet that costs 150.
 */
import { movingPrice, type MovingContext } from './movingPrice';

const context: MovingContext = { wage: 11, isMetric: false, unitsKey: '1', buildingPercent: 0 };
const flat = { id: '1', difficulty: '3', expectation: '3', bedrooms: '1', bathrooms: '1' };
const house = {
  ...flat,
  difficulty: '4',
  expectation: '2',
  bedrooms: 3,
  bathrooms: 2.5,
  stove: true,
  fridge: '1',
  panes: 1,
  paneCount: '10',
};
const many = { ...context, wage: 15, unitsKey: '3', buildingPercent: 5 };

// In the first case 1200 square feet at 0.085 make 102, which spreads to 96.9 and 107.1 before the
// extras are added. Its nine panes cost nothing, as `panes` isn't ticked.
it.each([
  ['115 to 126', { ...flat, bedrooms: 2, stove: '1', paneCount: '9' }, 1200, context],
  ['217 to 234', house, 2200, many],
  ['299 to 322', house, 2200, { ...many, wage: 25 }],
  ['0 to 0', house, 0, many],
])('costs %s', (price, row, squareFeet, more) => {
  const { visit } = movingPrice({ row, squareFeet }, more);
  expect(`${visit.low} to ${visit.high}`).toBe(price);
});

/** The price within a thousandth: a high surcharge shows its fractions. */
const priceOf = (row: object, squareFeet: number, more: object = {}) => {
  // 99,900 percent multiplies the price by 1000, which dividing by 2000 takes out again along with
  // the averaging.
  const line = { row: { ...flat, ...row }, squareFeet };
  const { low, high } = movingPrice(line, { ...context, buildingPercent: 99_900, ...more }).visit;
  return (low + high) / 2000;
};

// Both sides of a step are tried, since a step lowers the rate for the whole area: 1999 square
// feet cost 159.92, but 2000 only 140.
it.each([
  [1499, 0.085],
  [1500, 0.08],
  [1999, 0.08],
  [2000, 0.07],
  [2500, 0.06],
  [3000, 0.055],
  [3500, 0.05],
  [4000, 0.045],
  [4499, 0.045],
  [4500, 0.04],
])('takes the rate for %d square feet', (squareFeet, rate) => {
  expect(priceOf({}, squareFeet) / squareFeet).toBeCloseTo(rate, 5);
});

// No bedroom costs 3.5 less than one. At a wage of 19.5 the rate has grown by 17 steps of 0.0125,
// giving 181.875; doubling the wage to 39 then doubles the price. An empty units key takes the
// first factor.
it.each([
  [146.5, { bedrooms: '0' }, {}],
  [159.75, { bathrooms: 2.5 }, {}],
  [151.5, { panes: '1' }, {}],
  [145.5, {}, { unitsKey: '2' }],
  [127.5, {}, { unitsKey: '4' }],
  [150, {}, { unitsKey: '' }],
  [181.875, {}, { wage: 19.5 }],
  [363.75, {}, { wage: 39 }],
])('costs %d in place of 150 with %o and %o', (price, row, more) => {
  expect(priceOf(row, 2500, more)).toBeCloseTo(price, 2);
});
