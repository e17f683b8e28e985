/*
 * Checks the disinfecting prices at two levels: first the bare rate per square foot by method,
 * size and kind of building, then the whole price with its shares for density, frequency and wage.
 * The sizes lie on both sides of the limits where the curve gives way to a flat rate.
 */
import { disinfectPrice, disinfectRate } from './disinfectPrice';

const [hand, electrostatic, fogger] = ['Hand/Backpack Sprayer', 'Electrostatic Sprayer', 'Fogger'];
/**
 * With a wage of 18 these fields add no share, so such a row shows the bare rate, 8 percent down
 * and up: 0.1425 gives 13.1 to 15.4 hundredths.
 */
const plain = { density: '2', frequency: '1', wagePercent: '0.01' };

it.each([
  [hand, true, 1000, 0.142457],
  [hand, true, 3499, 0.0905],
  [hand, true, 3500, 0.09],
  [electrostatic, true, 3500, 0.08],
  [fogger, true, 3500, 0.07],
  [hand, false, 35_859, 0.0695],
  [hand, false, 35_860, 0.069],
  [electrostatic, false, 35_860, 0.059],
  [fogger, false, 35_860, 0.049],
  [hand, true, 60, -0.02126],
  [hand, true, 0, 0],
  ['Mop', true, 5000, 0],
])('takes the rate of "%s" (home: %s) for %d square feet', (method, isResidential, squareFeet, rate) => {
  expect(disinfectRate(squareFeet, method, isResidential)).toBeCloseTo(rate, 4);
});

// The rates per area in hundredths, then the price of a visit.
it.each([
  ['a home', hand, 1000, {}, { isResidential: true }, '13.1 to 15.4', [131, 154]],
  [
    'an infected home',
    hand,
    1000,
    {},
    { isResidential: true, isConfirmedCase: true },
    '26.2 to 30.8',
    [262, 308],
  ],
  ['a home in metres', hand, 1000, {}, { isResidential: true, isMetric: true }, '141.1 to 165.6', [131, 154]],
  [
    'a dense building, often',
    electrostatic,
    10_000,
    { density: '3', frequency: '3' },
    { wage: 20 },
    '9.4 to 11.1',
    [940, 1110],
  ],
  [
    'an empty building, on call',
    fogger,
    2500,
    { density: '1', frequency: '2', wagePercent: '0.015' },
    { wage: 16.5 },
    '7.9 to 9.3',
    [198, 233],
  ],
  ['nothing', fogger, 0, {}, {}, '0.0 to 0.0', [0, 0]],
] as const)(
  'prices disinfecting %s',
  (_, defaultDescription, squareFeet, fields, more, rates, [low, high]) => {
    const context = { wage: 18, isMetric: false, isResidential: false, isConfirmedCase: false, ...more };
    const row = { id: '1', worktype_id: '1', defaultDescription, ...plain, ...fields };
    const { area, visit } = disinfectPrice({ row, squareFeet }, context);
    expect(`${(area!.low * 100).toFixed(1)} to ${(area!.high * 100).toFixed(1)}`).toBe(rates);
    // A visit follows from the rate as rounded for display: 9.4 hundredths times 10,000 square
    // feet is 940, where the unrounded 9.43 would give 943.
    expect(visit).toEqual({ low, high });
  },
);
