/*
 * Checks `tilePrices` with lines built by hand, so no worksheet or server is needed. Tables of
 * cases cover the rates, the sealing, the size steps and the extra shares. Expected rates are
 * rounded ones, since the visit is worked out from the rate after rounding: 0.182 x 3000 gives
 * 546.
 */
import { tilePrices, type TileContext } from './tilePrice';

/**
 * A wage of 12 is what floor care allows for, so the wage adds nothing; grout cases pass 10.5 for
 * the same reason.
 */
const context: TileContext = { wage: 12, isMetric: false, isResidential: true };
const care = { id: '1', worktype_id: '34', basePrice: '0.25', wagePercent: '0.01' };
const cleaning = { id: '2', worktype_id: '38', wagePercent: '0.01' };
const sealing = { id: '3', worktype_id: '40' };

const price = (row: typeof care | typeof cleaning, squareFeet: number, more: Partial<TileContext> = {}) =>
  tilePrices([{ row, squareFeet, adjustment: 1 }], { ...context, ...more })[0];

it.each([
  ['stripping', care, 3000, {}, [0.182, 0.213], [546, 639]],
  ['stripping by the metre', care, 3000, { isMetric: true }, [1.95, 2.3], [543, 641]],
  ['grout at home', cleaning, 400, { wage: 10.5 }, [0.848, 0.937], [339, 375]],
  ['grout at work', cleaning, 400, { wage: 10.5, isResidential: false }, [0.679, 0.75], [272, 300]],
  ['no floor', care, 0, {}, [0, 0], [0, 0]],
])('prices %s', (_, row, squareFeet, more, [low, high], [visitLow, visitHigh]) => {
  expect(price(row, squareFeet, more)).toEqual({
    area: { low, high },
    visit: { low: visitLow, high: visitHigh },
  });
});

it.each([
  ['clear', '1', [0.5088, 0.5622], [204, 224]],
  ['color', '2', [0.96672, 1.06818], [388, 428]],
  ['none', '0', undefined, [0, 0]],
])('seals grout in %s by the price of cleaning it', (_, sealColor, rates, [low, high]) => {
  // The sealing stands before the cleaning it depends on, so the order of lines must not matter.
  // Clear: 0.848 x 0.6 = 0.5088, rounded to 51 hundredths, and 51 x 400 / 100 = 204.
  const lines = [{ ...sealing, sealColor }, cleaning].map((row) => ({ row, squareFeet: 400, adjustment: 1 }));
  const [sealed] = tilePrices(lines, { ...context, wage: 10.5 });
  expect(sealed.visit).toEqual({ low, high });
  expect(sealed.area && [sealed.area.low, sealed.area.high]).toEqual(
    rates?.map((rate) => expect.closeTo(rate, 10)),
  );
});

// Both sides of a step are tried where an off-by-one would show: 2499 still has the first share,
// 2500 the next.
it.each([
  [1499, 0],
  [1500, -0.105],
  [2499, -0.105],
  [2500, -0.21],
  [3500, -0.315],
  [5000, -0.42],
  [7499, -0.42],
  [7500, -0.525],
  [15000, -0.63],
  [20000, -0.689],
])('takes off for %d square feet', (squareFeet, share) => {
  // A high price keeps the rounding to three decimals from hiding a wrong share. The low end
  // before any discount is 1000 x 0.919.
  const dear = { ...care, basePrice: '1000' };
  expect(price(dear, squareFeet).area?.low).toBeCloseTo(919 * (1 + share), 3);
});

it('charges less for grout per foot until 1,000 square feet', () => {
  const rate = (squareFeet: number) => price(cleaning, squareFeet, { wage: 10.5 }).area?.high;
  expect([rate(999), rate(1000), rate(5000)]).toEqual([0.534, 0.525, 0.525]);
});

it('adds up what makes the work harder, each on the plain rate', () => {
  // The middle of 3 and 5 coats is 4, so 5 coats are one too many and add 0.08 once.
  const wax = { waxCoats: '5', minWaxCoats: '3', maxWaxCoats: '5', waxCoatsPercent: '0.08' };
  const hard = {
    ...care,
    ...wax,
    basePrice: '100',
    removeWax: '5',
    buildingCondition: '1',
    itemsToMove: '4',
  };
  expect(price(hard, 100).area?.low).toBeCloseTo(91.9 * (1 + 0.2 - 0.05 + 0.08 + 0.04), 3);
  // 15 steps of half a unit up to the cap, then twice the price for twice the cap.
  expect(price({ ...care, basePrice: '100' }, 100, { wage: 39 }).area?.low).toBeCloseTo(91.9 * 1.15 * 2, 3);
});
