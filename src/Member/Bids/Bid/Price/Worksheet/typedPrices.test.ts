import { deriveAreaPrices, shownPrices, storedPrices } from './typedPrices';

const none = { userPriceSqft: '-1', userPriceVisit: '-1' };

it.each([
  ['feet', false, '29.4'],
  ['metres', true, '3.16'],
])('shows a stored price to a user with %s, and leaves it as it was', (_, isMetric, area) => {
  const stored = { userPriceSqft: '29.38', userPriceVisit: '250' };
  expect(shownPrices(stored, isMetric)).toEqual({ each: area, total: '250' });
  expect(storedPrices(shownPrices(stored, isMetric), stored, isMetric)).toEqual(stored);
  expect(storedPrices({ each: '', total: '' }, stored, isMetric)).toEqual(stored);
});

it.each([
  ['total', { each: '', total: '300' }, false, { each: '30.00', total: '300' }],
  ['total', { each: '', total: '300' }, true, { each: '3.23', total: '300' }],
  ['each', { each: '30.5', total: '9' }, false, { each: '30.5', total: '305' }],
  ['each', { each: '3.5', total: '9' }, true, { each: '3.5', total: '325' }],
  ['total', { each: '12', total: '' }, false, { each: '', total: '' }],
  ['each', { each: '.', total: '9' }, false, { each: '.', total: '' }],
] as const)('derives the other price from the %s: %o', (lead, typed, isMetric, derived) => {
  expect(deriveAreaPrices({ ...typed, lead }, 1000, isMetric)).toEqual(derived);
});

it('derives and stores no price that is not a number', () => {
  expect(deriveAreaPrices({ each: '', total: '300', lead: 'total' }, 0, false).each).toBe('');
  for (const typed of ['.', '$', '']) {
    expect(storedPrices({ each: typed, total: typed }, none, true)).toEqual(none);
  }
  expect(storedPrices({ each: '3.23', total: '300' }, none, true).userPriceSqft).toBeCloseTo(30.0077, 4);
});
