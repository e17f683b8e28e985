/*
 * Checks the average and the hour total on typed text, including blank rows, a thousands comma, a
 * missing wage that still counts its hours, and a lone dot.
 */
import { recalcAvg } from './recalcAvg';

const empty = { wage: '', hours: '' };

it.each([
  [[{ wage: '10.00', hours: '4.0' }, { wage: '12.00', hours: '2.0' }, empty], '10.67', '6.0'],
  [[empty, empty], '0.00', '0.0'],
  [
    [
      { wage: '1,000', hours: '1' },
      { wage: '', hours: '1' },
    ],
    '500.00',
    '2.0',
  ],
  [
    [
      { wage: '10', hours: '1' },
      { wage: '99', hours: '.' },
    ],
    '10.00',
    '1.0',
  ],
])('%o average to %s', (cleaners, avgWage, avgHours) => {
  expect(recalcAvg(cleaners)).toEqual({ avgWage, avgHours });
});
