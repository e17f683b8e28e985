/*
 * Checks the path of a user's own price from the stored row to the screen and back, and how one
 * price follows from the other. The three sets of units cover the branches: a minor unit per foot,
 * no minor unit, and metres.
 */
import { areaPriceText, deriveAreaPrices, shownPrices, storedPrices } from './typedPrices';

const currency = { xml1: '$', xml2: '¢' };
const feet = { isMetric: false, currency };
const metres = { isMetric: true, currency };
const rupees = { isMetric: false, currency: { xml1: '₹', xml2: '' } };

/**
 * As texts, the way a row may hold them: `amountOf` reads them as the number that stands for no
 * price.
 */
const none = { userPriceSqft: '-1', userPriceVisit: '-1' };

it.each([
  ['feet', feet, '29.4'],
  ['feet and no minor unit', rupees, '0.294'],
  ['metres', metres, '3.16'],
])('shows a stored price to a user with %s, and leaves it as it was', (_, units, area) => {
  // 29.38 cents per foot show as 29.4, as 29.38 / 100 = 0.294 in major units, or as 0.2938 ×
  // 10.7639 = 3.16 per square metre.
  const stored = { userPriceSqft: '29.38', userPriceVisit: '250' };
  expect(shownPrices(stored, units)).toEqual({ each: area, total: '250' });
  // The shown text is rounded, so converting it back would store 29.4. Unchanged text has to leave
  // the stored 29.38 alone.
  expect(storedPrices(shownPrices(stored, units), stored, units)).toEqual(stored);
  // A lone point is no number and keeps the stored price, while an emptied field removes it.
  expect(storedPrices({ each: '.', total: '.' }, stored, units)).toEqual(stored);
  expect(storedPrices({ each: '', total: '' }, stored, units)).toEqual({
    userPriceSqft: -1,
    userPriceVisit: -1,
  });
});

it.each([
  ['total', { each: '', total: '300' }, feet, { each: '30.00', total: '300' }],
  ['total', { each: '', total: '300' }, metres, { each: '3.23', total: '300' }],
  ['each', { each: '30.5', total: '9' }, feet, { each: '30.5', total: '305' }],
  ['each', { each: '3.5', total: '9' }, metres, { each: '3.5', total: '325' }],
  ['total', { each: '', total: '300' }, rupees, { each: '0.3000', total: '300' }],
  ['each', { each: '0.35', total: '9' }, rupees, { each: '0.35', total: '350' }],
  ['total', { each: '12', total: '' }, feet, { each: '', total: '' }],
  ['each', { each: '.', total: '9' }, feet, { each: '.', total: '' }],
] as const)('derives the other price from the %s: %o', (lead, typed, units, derived) => {
  // 1000 square feet are about 92.9 square metres, so a total of 300 gives 3.23 each, and 3.5 each
  // gives 325. In cents, 30.5 × 1000 / 100 = 305.
  expect(deriveAreaPrices({ ...typed, lead }, 1000, units)).toEqual({ ...derived, lead });
});

it('derives and stores no price that is not a number', () => {
  // 300 / 0 is infinite, which `amountOf` rejects, so the price for one stays empty.
  expect(deriveAreaPrices({ each: '', total: '300', lead: 'total' }, 0, feet).each).toBe('');
  for (const typed of ['.', '$', '']) {
    expect(storedPrices({ each: typed, total: typed }, none, metres)).toEqual(none);
  }
  // 3.23 × 100 / 10.7639 = 30.0077 cents per foot. The metric rate is stored unrounded, hence the
  // tolerance.
  expect(storedPrices({ each: '3.23', total: '300' }, none, metres).userPriceSqft).toBeCloseTo(30.0077, 4);
});

it('stores a price per foot in the minor unit, also where none is shown', () => {
  // 0.29 × 100 is slightly below 29 in binary. Rounding to four decimals makes it "29".
  const own = { each: '0.29', total: '290' };
  expect(storedPrices(own, none, rupees)).toEqual({ userPriceSqft: '29', userPriceVisit: '290' });
});

it.each([
  ['cents', feet, '31.1¢'],
  ['the major unit for want of a minor one', rupees, '₹0.311'],
  ['the major unit for a square metre', metres, '$0.31'],
])('suggests a price per area in %s', (_, units, text) => {
  // The price passed in is already per shown unit of area, so metres only change the rounding
  // here: 0.3114 becomes 0.31 without conversion.
  expect(areaPriceText(0.3114, units)).toBe(text);
});
