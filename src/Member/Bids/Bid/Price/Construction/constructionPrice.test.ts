/*
 * Checks the prices of lines and windows against fixed figures, without a server or a component.
 * Lines are tested in two steps, first the bare rate by size and phase, then the range after
 * shares, factor, wage and units.
 */
import { perShownArea } from '../figures';
import { constructionPrice, constructionRate } from './constructionPrice';
import { windowCleaningPrice } from './windowCleaningPrice';

/**
 * At the base wage of 11.5 the wagePercent has no effect, as it multiplies the difference from
 * that wage. The choices left out here count as average.
 */
const line = { id: '1', worktype_id: '1', phase: '1', wagePercent: '0.02' };

interface Changes {
  wage?: number;
  isMetric?: boolean;
  adjustment?: number;
  [field: string]: unknown;
}

function priceOf(squareFeet: number, { wage = 11.5, isMetric = false, adjustment, ...fields }: Changes) {
  return constructionPrice({ row: { ...line, ...fields }, squareFeet, adjustment }, { wage, isMetric });
}

// The curve ends at 99,999 square feet and the flat rate starts at 100,000. An empty phase becomes
// 0, which is neither 1 nor 2, so it takes the rates of the later phases.
it.each([
  ['1', 1000, 0.140124],
  ['2', 10_000, 0.094064],
  ['1', 99_999, 0.07721],
  ['1', 100_000, 0.077],
  ['3', 1000, 0.041967],
  ['3', 10_000, 0.031425],
  ['3', 99_999, 0.025925],
  ['', 100_000, 0.026],
])('takes the rate of phase "%s" for %d square feet', (phase, squareFeet, rate) => {
  expect(constructionRate(squareFeet, phase)).toBeCloseTo(rate, 6);
});

// The rates per area in hundredths, then the price of a visit.
it.each<[string, number, Changes, string, number[]]>([
  ['of 10,000 square feet', 10_000, {}, '8.9 to 9.9', [890, 990]],
  ['that misses the minimum', 500, {}, '18.3 to 20.2', [92, 101]],
  ['at the end of the curve', 99_999, {}, '7.3 to 8.1', [7300, 8100]],
  ['at the flat rate', 100_000, {}, '7.3 to 8.1', [7300, 8100]],
  ['of no size', 0, {}, '0.0 to 0.0', [0, 0]],
  ['of worktype 2', 10_000, { worktype_id: '2' }, '4.5 to 4.9', [450, 490]],
  ['of worktype 3', 10_000, { worktype_id: '3' }, '13.4 to 14.8', [1340, 1480]],
  ['with a factor of its own', 10_000, { worktype_id: '2', adjustment: 1.2 }, '10.7 to 11.9', [1070, 1190]],
  ['with many challenges', 10_000, { buildingCondition: '5' }, '9.5 to 10.5', [950, 1050]],
  ['that is easy', 10_000, { difficulty: '1', expectation: '1' }, '7.9 to 8.7', [790, 870]],
  ['at a high wage', 10_000, { wage: 25 }, '13.3 to 14.7', [1330, 1470]],
  ['for a metric user', 10_000, { isMetric: true }, '96.2 to 106.3', [892, 985]],
  // At 1.50 for a metre, half a unit that a longer way through square feet would lose.
  ['of 109 square metres', perShownArea(109, true), { isMetric: true }, '135.4 to 149.6', [147, 164]],
])('prices a job %s', (_, squareFeet, changes, rates, [low, high]) => {
  // The visit follows from the rounded rate: 0.094064 less 5 % is 0.08936, quoted as 0.089, so
  // 10,000 square feet cost 890 and not 894.
  const { area, visit } = priceOf(squareFeet, changes);
  expect(`${(area!.low * 100).toFixed(1)} to ${(area!.high * 100).toFixed(1)}`).toBe(rates);
  expect(visit).toEqual({ low, high });
});

const panes = { firstFloorPanes: 10, upperPanes: 20 };

// In and out are added before rounding: for condition "1", 118.42 and 197.34 make 316, where the
// rounded 118 and 197 would make 315.
it.each([
  ['3', 11.5, [139, 154], [232, 257], [371, 411]],
  ['1', 11.5, [118, 131], [197, 218], [316, 349]],
  ['3', 25, [214, 237], [357, 395], [572, 632]],
  ['', 11.5, [139, 154], [232, 257], [371, 411]],
])('prices windows of condition "%s" at a wage of %d', (condition, wage, ...ranges) => {
  const prices = windowCleaningPrice({ condition, accessibility: condition, ...panes }, wage);
  expect([prices.in, prices.out, prices.inOut]).toEqual(ranges.map(([low, high]) => ({ low, high })));
});
