import { derivePrices, shownPrices, storedPrices } from './typedPrices';

const none = { userPriceSqft: '-1', userPriceVisit: '-1' };

it.each([
  ['feet', false, '29.4'],
  ['metres', true, '3.16'],
])('shows a stored price to a user with %s, and leaves it as it was', (_, isMetric, area) => {
  const stored = { userPriceSqft: '29.38', userPriceVisit: '250' };
  expect(shownPrices(stored, isMetric)).toEqual({ area, visit: '250' });
  expect(storedPrices(shownPrices(stored, isMetric), stored, isMetric)).toEqual(stored);
  expect(storedPrices({ area: '', visit: '' }, stored, isMetric)).toEqual(stored);
});

it.each([
  ['visit', { area: '', visit: '300' }, false, { area: '30.00', visit: '300' }],
  ['visit', { area: '', visit: '300' }, true, { area: '3.23', visit: '300' }],
  ['area', { area: '30.5', visit: '9' }, false, { area: '30.5', visit: '305' }],
  ['area', { area: '3.5', visit: '9' }, true, { area: '3.5', visit: '325' }],
  ['visit', { area: '12', visit: '' }, false, { area: '', visit: '' }],
  ['area', { area: '.', visit: '9' }, false, { area: '.', visit: '' }],
] as const)('derives the other price from the %s: %o', (lead, typed, isMetric, derived) => {
  expect(derivePrices({ ...typed, lead }, 1000, isMetric)).toEqual(derived);
});

it('derives and stores no price that is not a number', () => {
  expect(derivePrices({ area: '', visit: '300', lead: 'visit' }, 0, false).area).toBe('');
  for (const typed of ['.', '$', '']) {
    expect(storedPrices({ area: typed, visit: typed }, none, true)).toEqual(none);
  }
  expect(storedPrices({ area: '3.23', visit: '300' }, none, true).userPriceSqft).toBeCloseTo(30.0077, 4);
});
