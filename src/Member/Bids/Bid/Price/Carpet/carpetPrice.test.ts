/*
 * Pins the prices of carpet and upholstery to worked figures. The cases go through the size
 * discounts, the extras, the wage on both sides of its cap, metric areas and the two kinds of
 * building. Each starts from one plain row and changes only what it is about, so a failure points
 * at one rule.
 */
import { carpetPrice, upholsteryPrice, type CarpetContext } from './carpetPrice';

const row = {
  id: '1',
  worktype_id: '11',
  basePrice: '0.30',
  priceDiff: '0.10',
  residentialBasePrice: '0.40',
  residentialPriceDiff: '0.20',
  wagePercent: '0.02',
  carpetCondition: '3',
  itemsToMove: '1',
  protectCarpet: '0',
  deodorizeCarpet: '0',
};
/**
 * The wage is four half units above the base of 10.5, so with a wagePercent of 0.02 it adds 8% to
 * the rate.
 */
const context: CarpetContext = { wage: 12.5, isMetric: false, isResidential: false };
const cents = (rate = 0) => (rate * 100).toFixed(1);

// For the first case, 0.30 - 0.10 × 0.056 = 0.2944; the low end is 0.2944 × 0.919 × (1 - 0.02 +
// 0.08) = 0.2868, and 1500 feet of it come to 430.
it.each([
  ['as it is', 1500, {}, {}, '28.7 to 33.7', '430 to 506'],
  [
    'protected and deodorized, at a high wage',
    1500,
    { protectCarpet: '1', deodorizeCarpet: '1' },
    { wage: 22 },
    '61.2 to 68.4',
    '918 to 1026',
  ],
  ['of no size', 0, {}, {}, '0.0 to 0.0', '0 to 0'],
])('prices carpet %s', (_, squareFeet, changes, more, rates, visits) => {
  const { area, visit } = carpetPrice(
    { row: { ...row, ...changes }, squareFeet, adjustment: 1 },
    { ...context, ...more },
  );
  expect(`${cents(area?.low)} to ${cents(area?.high)}`).toBe(rates);
  expect(`${visit.low} to ${visit.high}`).toBe(visits);
});

it('costs a metric user the same for a visit, and names the price of a square metre', () => {
  const line = { row, squareFeet: 1500, adjustment: 1 };
  const metric = carpetPrice(line, { ...context, isMetric: true });
  expect(metric.visit).toEqual(carpetPrice(line, context).visit);
  expect(metric.area?.low.toFixed(2)).toBe('3.09');
});

// Both sides of the steps: 999 square feet get no discount, 1000 get the first share.
it.each([
  [999, 0],
  [1000, 0.056],
  [1999, 0.056],
  [2000, 0.167],
  [4000, 0.445],
  [5000, 0.723],
  [9999, 0.723],
  [10000, 1],
])('takes the discount for %d square feet', (squareFeet, share) => {
  // With these values the wage, the condition and the moving add nothing, so only the discount and
  // the 0.919 of the low end are left.
  const plain = { ...row, wagePercent: '0', itemsToMove: '2' };
  const { area } = carpetPrice({ row: plain, squareFeet }, context);
  expect(area?.low).toBeCloseTo((0.3 - 0.1 * share) * 0.919, 10);
});

// Up to 19.5 the wage adds steps, and beyond it the whole rate grows in proportion, so twice the
// cap costs twice as much. The price must not jump where the two meet.
it('meets both ends of the wage rule at the cap', () => {
  const at = (wage: number) => carpetPrice({ row, squareFeet: 1500 }, { ...context, wage }).area!.low;
  expect(at(19.5)).toBeCloseTo(at(19.500001), 5);
  expect(at(39)).toBeCloseTo(2 * at(19.5), 10);
});

// For row 0, (82 + 29) × 1.066 × 2 = 236.65, and that × 0.919 × 1.15 gives the 250. The second
// case is at the base wage, where nothing is added.
it.each([
  [0, { quantity: 2, protect: true, deodorize: false }, { wage: 12.5, isResidential: true }, [250, 294]],
  [3, { quantity: 1, protect: false, deodorize: false }, { wage: 10.5, isResidential: false }, [30, 35]],
  [3, { quantity: 0, protect: true, deodorize: true }, { wage: 10.5, isResidential: false }, [0, 0]],
])('prices upholstery of row %d', (position, upholstery, { wage, isResidential }, [low, high]) => {
  expect(upholsteryPrice(position, upholstery, { wage, isResidential })).toEqual({ low, high });
});
