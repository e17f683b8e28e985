/*
 * Runs the janitorial price calculation as pure functions, without Angular or a server, against
 * figures worked out beforehand. A case is laid over one example clinic, turned into inputs, then
 * into a recommendation, and then into the worksheet that a bid would load with. Where a case has
 * typed figures, the worksheet is calculated a second time from the loaded one. Smaller tables
 * check the percentage tiers, the production rates, the adding up of areas and the currency format
 * on their own.
 */
import type { Proposal } from '@/domain/Bids/Proposals/proposal';
import {
  calculateBuildingFigures,
  calculateProductionRateMultiplier,
  calculateTotalSqft,
  type BuildingInputs,
} from './buildingFigures';
import { formatCurrency } from './formatCurrency';
import type { JanitorialPriceInputs } from './monthlyPrice';
import { overheadPercent, profitPercent } from './priceTiers';
import { calculateRecommendation } from './recommendation';
import { calculateWorksheet, type JanitorialWorksheet } from './worksheet';

/**
 * The porter's 2 hours on 5 days a week, spread over 5 cleaning days, add 2 hours to each of them.
 */
const clinic: BuildingInputs = {
  totalSqft: 30_000,
  prodRate: true,
  buildingFrequency: 5,
  hoursSummary: { dailyAvgHoursStandard: '6.0', dailyAvgHoursCustom: '1.0' },
  dayPorter: { hoursPerVisit: 2, visitsPerWeek: 5 },
};
/**
 * The service's own proposal. Its minimum profit of 100 lies well under the clinic's 354.07, so a
 * case has to set another one to get a warning.
 */
const standard: Proposal = { wages: '10.00', taxes: '12.0', overhead: '40', profit: '12', minprofit: '100' };
/**
 * With 'c' the account leaves a figure to the service. A case that switches one to 'd' must also
 * give the account's own value for it, unless the lack of one is the point.
 */
const suggestAll: Proposal = {
  usewages: 'c',
  usetaxes: 'c',
  useoverhead: 'c',
  useother: 'c',
  useprofit: 'c',
  useminprofit: 'c',
};
/**
 * The price has a thousands separator on purpose: it has to load as 3500.00. Taxes come without a
 * "usetaxes", and still count because they aren't zero.
 */
const ofBid: Proposal = {
  useoverhead: 'c',
  useprofit: 'c',
  usewages: 'd',
  wages: '10.00',
  taxes: '12.0',
  otherexpenses: '0.00',
  finalprice: '3,500.00',
};

/**
 * Each part is laid over the example member by member, so a case names only what differs from the
 * clinic.
 */
interface Case {
  building?: Partial<BuildingInputs>;
  custom?: Proposal;
  bid?: Proposal;
  /**
   * Spread last and only one level deep: adjustments given here replace both percentages, not just
   * one.
   */
  more?: Partial<JanitorialPriceInputs>;
  /** What the user has typed since the load. */
  typed?: Partial<JanitorialWorksheet>;
}

/**
 * Follows the order of the screen, since the recommendation needs the inputs and the worksheet
 * needs both.
 */
function priceOf({ building, custom, bid, more, typed }: Case = {}) {
  const inputs: JanitorialPriceInputs = {
    building: calculateBuildingFigures({ ...clinic, ...building }),
    adjustments: { overhead: 0, profit: 0 },
    proposals: { default: standard, custom: { ...suggestAll, ...custom }, bid: { ...ofBid, ...bid } },
    useFinalPrice: true,
    ...more,
  };
  const recommendation = calculateRecommendation(inputs);
  const loaded = calculateWorksheet(inputs, recommendation);
  // Typed figures go on top of the loaded worksheet, as on the screen. The recommendation isn't
  // worked out again for them, because it doesn't depend on typing.
  const worksheet = typed ? calculateWorksheet(inputs, recommendation, { ...loaded, ...typed }) : loaded;
  return { building: inputs.building, recommendation, worksheet };
}

it('prices a 30,000 sq ft clinic with a day porter', () => {
  const { building, recommendation, worksheet } = priceOf();
  // This is (6 × 0.92987 + 1) × 5 × 52. The production rate shortens the standard hours but not
  // the custom ones, and the porter is left out, though the 8.6 hours below include him.
  expect(building.hoursPerYear).toBeCloseTo(1710.5914, 4);
  // Hours are rounded before they are multiplied: 8.6 × 5 × 52 / 12 gives 186.3, and 186.3 × 10.00
  // gives 1863.00. The cost of 3018.06 / (1 - 0.105) is the price of 3372.13. The overhead of 50.0
  // fits labor without the porter, 1710.59 / 12 × 10.00 = 1425.49, which lies between the 999.01
  // and 1499 rows of the overhead table.
  const shared = {
    hours: '8.6',
    hoursPerMonth: '186.3',
    wagesPerMonth: '1863.00',
    taxesPerMonth: '223.56',
    overhead: '50.0',
    overheadPerMonth: '931.50',
    totalCost: '3018.06',
    profit: '10.5',
    pricePerMonth: '3372.13',
    priceProfitPerMonth: '354.07',
    isPriceBelowMin: false,
  };
  expect(recommendation).toMatchObject(shared);
  // The entered price is measured against the same cost: 3500.00 - 3018.06 = 481.94, which is 13.8
  // percent of 3500.00, and 3500.00 / 186.3 is 18.79 an hour.
  expect(worksheet).toMatchObject({
    ...shared,
    finalPrice: '3500.00',
    finalProfit: '13.8',
    finalProfitAmt: '481.94',
    finalRate: '18.79',
    isFinalPriceBelowMin: false,
  });
});

// The rows stand on both sides of 20,000 and 100,000 sq ft, where the formula changes. The factor
// jumps a little there, even above 1 at 20,001. Without production rates it stays 1 whatever the
// size.
it.each([
  [false, 500_000, 1],
  [true, 20_000, 1],
  [true, 20_001, 1.00119],
  [true, 30_000, 0.92987],
  [true, 100_000, 0.65258],
  [true, 100_001, 0.6526],
])('with production rates %s, %i sq ft take %f of the standard hours', (prodRate, sqft, multiplier) => {
  expect(calculateProductionRateMultiplier(prodRate, sqft)).toBeCloseTo(multiplier, 5);
});

// Pairs lie one cent apart, because a tier still includes its upper end: 999 gives 57.5, and
// 999.01 already 51.74.
it.each([
  [999, 57.5],
  [999.01, 51.74],
  [1499, 49.83],
  [1499.01, 47.91],
  [1999, 44.56],
  [1999.01, 44.56],
  [2499, 41.39],
  [2499.01, 41.4],
  [2999, 38.33],
  [2999.01, 38.33],
  [8199, 24.96],
  [8199.01, 25],
])('%f of labor a month carry %f percent overhead', (labor, percent) => {
  expect(overheadPercent(labor)).toBeCloseTo(percent, 2);
});

// As with the overhead, each tier's end is paired with the next cent. The percentage isn't
// strictly falling: 824.01 gets slightly more than 824.
it.each([
  [824, 15.0],
  [824.01, 15.05],
  [1140, 14.03],
  [1140.01, 14.03],
  [1480, 12.99],
  [1480.01, 12.99],
  [1820, 11.99],
  [1820.01, 11.99],
  [2160, 11.0],
  [2160.01, 11.0],
  [2500, 10.01],
  [2500.01, 10.01],
  [4000, 9.01],
  [4000.01, 8.99],
])('a cost of %f a month gets %f percent of the price as profit', (cost, percent) => {
  expect(profitPercent(cost)).toBeCloseTo(percent, 2);
});

/**
 * A summary that says zero differs from a missing one. With zeros the suggested percentages are
 * 0.0, while without a summary the porter alone gets the service's 40.0 and 12.0.
 */
const nothing = { dailyAvgHoursStandard: 0, dailyAvgHoursCustom: 0 };
/**
 * The members are named as undefined so that they overwrite the clinic's. Leaving them out would
 * keep its hours.
 */
const noHours = { hoursSummary: undefined, dayPorter: undefined };
/**
 * The overhead goes from 50.0 to 52.0, but the profit from 10.5 only to 11.9 instead of 12.0: more
 * overhead raises the cost that the profit is looked up for, and a higher cost gets a lower
 * percentage.
 */
const adjusted = { adjustments: { overhead: 2, profit: 1.5 } };
/**
 * The 30.25 shows the rounding of a half to 30.3, and that the 2 points of an adjustment aren't
 * added to a percentage the account chose itself.
 */
const percentages = { useoverhead: 'd', overhead: '30.25', useprofit: 'd', profit: '20' };

// prettier-ignore
it.each<[string, Case, object]>([
  ['the porter alone', { building: { hoursSummary: undefined } }, { hours: '2.0', overhead: '40.0', profit: '12.0' }],
  ['no hours at all', { building: noHours, more: adjusted }, { hours: '0.0', overhead: '47.5', profit: '13.5', isPriceBelowMin: false }],
  ['a summary of no hours', { building: { hoursSummary: nothing } }, { overhead: '0.0', profit: '0.0' }],
  ['adjustments', { more: adjusted }, { overhead: '52.0', profit: '11.9' }],
  ["the account's percentages, not adjusted", { custom: percentages, more: adjusted }, { overhead: '30.3', profit: '20.0' }],
  ["the account's wage", { custom: { usewages: 'd', wages: '15' } }, { wagesPerMonth: '2794.50' }],
  ["the account's expenses", { custom: { useother: 'd', otherexpenses: '99.5' } }, { otherExpensesPerMonth: '99.50' }],
  ['a minimum above the profit', { custom: { useminprofit: 'd', minprofit: '354.08' } }, { isPriceBelowMin: true }],
  ['no minimum', { custom: { useminprofit: 'd' }, building: noHours }, { isPriceBelowMin: false }],
  ['no visits', { building: { buildingFrequency: 0 } }, { hours: '0.0', hoursPerMonth: '0.0', pricePerMonth: '0.00' }],
])('recommends for %s', (_, given, expected) => {
  expect(priceOf(given).recommendation).toMatchObject(expected);
});

/**
 * A stored zero is ambiguous. It stands if the matching "use" member is 'd'; otherwise it counts
 * as never filled in, and the recommended figure takes its place.
 */
const zeros = { wages: '0.00', taxes: '0', otherexpenses: '0.00' };
/**
 * Shared by a bid that loads without a price and by a price field in which only "." was typed:
 * both must give zeros and no warning, not a loss of the whole cost.
 */
const nothingEntered = {
  finalPrice: '0.00',
  finalProfit: '0.0',
  finalProfitAmt: '0.00',
  finalRate: '0.00',
  isFinalPriceBelowMin: false,
};

// prettier-ignore
it.each<[string, Case, object]>([
  ['hours of its own', { bid: { userhours: '10' } }, { hours: '10', hoursPerMonth: '216.7', wagesPerMonth: '2167.00' }],
  ['"0.0" hours', { bid: { userhours: '0.0' } }, { hours: '8.6' }],
  ['zeros that the user chose', { bid: { ...zeros, usetaxes: 'd', useother: 'd' } }, { wages: '0.00', taxes: '0', otherExpenses: '0.00' }],
  ['zeros that nobody chose', { bid: { ...zeros, usewages: null } }, { wages: '10.00', taxes: '12.0' }],
  ['percentages typed over', { bid: { overheadchange: 'Y', overhead: '33.33', profitchange: 'Y', profit: '0' } }, { overhead: '33.3', profit: '0.0' }],
  ['percentages without suggestion', { bid: { useoverhead: 'd', overhead: '33', useprofit: 'd', profit: '9' } }, { overhead: '50.0', profit: '10.5' }],
  ['no cost', { building: noHours, more: adjusted }, { overhead: '59.5', profit: '16.5', isPriceBelowMin: false }],
  ['no entered price', { bid: { finalprice: null } }, nothingEntered],
  ['an entered price below the cost', { bid: { finalprice: '3000' } }, { finalProfit: '0.0', finalProfitAmt: '0.00', finalRate: '16.10', isFinalPriceBelowMin: true }],
])('loads a bid with %s', (_, given, expected) => {
  // Loaded fields keep the text they were stored with, so hours of '10' stay '10'. Only a
  // recalculation turns them into '10.0'.
  expect(priceOf(given).worksheet).toMatchObject(expected);
});

const huge = '9'.repeat(400);

// prettier-ignore
it.each<[string, Case, object]>([
  ['hours, for which percentages follow after the save', { typed: { hours: '10' } }, { hours: '10.0', wagesPerMonth: '2167.00', overhead: '50.0' }],
  ['hours of a bid that has its own', { bid: { userhours: '9' }, typed: { hours: '10' } }, { overhead: '43.3', profit: '9.3' }],
  ['a wage, for which the overhead stays', { typed: { wages: '20' } }, { overhead: '50.0', profit: '9.0' }],
  ['percentages', { typed: { overhead: '20.04', overheadChange: true, profit: '5', profitChange: true } }, { overhead: '20.0', profit: '5.0', pricePerMonth: '2588.59' }],
  ['a profit that is half a cent, which binary fractions put just below it', { typed: { hours: '0', otherExpenses: '143.91', profit: '76', profitChange: true } }, { priceProfitPerMonth: '455.71' }],
  ['a profit of the whole price', { typed: { profit: '100', profitChange: true } }, { profit: '100.0', pricePerMonth: '0.00' }],
  ['an entered price of nothing', { typed: { finalPrice: '.' } }, nothingEntered],
  ['nothing', { typed: { hours: '', wages: '', taxes: '', otherExpenses: '' } }, { hours: '0.0', totalCost: '0.00', isPriceBelowMin: false }],
])('recalculates after typing %s', (_, given, expected) => {
  // Typed figures are rounded before they are used. An overhead of 20.04 counts as 20.0, so the
  // cost is 1863.00 + 223.56 + 372.60 = 2459.16, and with 5 percent profit the price is 2588.59.
  expect(priceOf(given).worksheet).toMatchObject(expected);
});

// 400 nines are already Infinity as a number. 300 nines are still finite, but the product of two
// such figures overflows, so the results have to be guarded as well as the fields.
it.each(['', '0', '.', '$', huge, '9'.repeat(300)])('shows only finite figures for "%.9s"', (text) => {
  const fields = { hours: text, wages: text, taxes: text, overhead: text, otherExpenses: text, profit: text };
  const typed = { ...fields, finalPrice: text, overheadChange: true, profitChange: true };
  // JSON writes a NaN or Infinity that is a number as null, and one that became text as its name.
  // The pattern has to look for all three.
  expect(JSON.stringify(priceOf({ typed }).worksheet)).not.toMatch(/NaN|Infinity|null/);
});

// A minimum of 9999 is far above the profit of 354.07, yet neither flag may be set, as the
// worksheet warns only where a price can be entered.
it('has no entered price while the proposal names none', () => {
  const { worksheet } = priceOf({
    more: { useFinalPrice: false },
    custom: { useminprofit: 'd', minprofit: '9999' },
  });
  expect(worksheet).not.toHaveProperty('finalPrice');
  expect(worksheet).toMatchObject({ isPriceBelowMin: false, isFinalPriceBelowMin: false });
});

it('adds up areas, and counts a missing figure as none', () => {
  // 2 × 150.5 makes 301. The area without a quantity adds nothing, although it has 900 sq ft.
  const areas = [
    { qty: '2', sqft: '150.5' },
    { qty: null, sqft: '900' },
    { qty: 3, sqft: 0 },
  ];
  expect(calculateTotalSqft(areas)).toBe(301);
});

// Rounding comes before the sign and the separators are settled: -0.001 loses its minus, and
// 999.995 gains a comma.
it.each([
  [1234567.891, '1,234,567.89'],
  ['0', '0.00'],
  [-0.001, '0.00'],
  [-1234.5, '-1,234.50'],
  [999.995, '1,000.00'],
  ['2.5', '2.50'],
])('shows the amount %s as %s', (amount, shown) => {
  expect(formatCurrency(amount)).toBe(shown);
});
