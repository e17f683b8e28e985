/*
 * Tables of inputs and expected texts for the clock, number and hours-worked formatters, including
 * noon, midnight and missing values.
 */
import { asShown } from '@/common/Time/wallClock';
import { formatTime } from './formatTime';
import { numberFormat } from './numberFormat';
import { timesheetHrsMin } from './timesheetHrsMin';

it.each([
  [asShown(new Date(2024, 0, 5, 15, 5)), '3:05p'],
  [{ hour: 12, minute: 0 }, '12:00p'],
  [{ hour: 0, minute: 0 }, '12:00a'],
  [null, ''],
])('%s is shown as "%s"', (date, text) => expect(formatTime(date)).toBe(text));

// Without showDecimals only decimals that exist appear, rounded to three places: 1.0005 gives
// 1.001. With it 1234 gets ".0".
it.each([
  [1234.567, '.', ',', false, '1.234,567'],
  [1234.5, '.', ',', false, '1.234,5'],
  [1234, ',', '.', true, '1,234.0'],
  ['1234', null, '.', false, '1234'],
  [1.0005, ',', '.', false, '1.001'],
  ['abc', ',', '.', false, ''],
  [null, ',', '.', true, '.0'],
])('%s with "%s" and "%s", decimals %s, is "%s"', (value, thousands, decimal, showDecimals, text) => {
  expect(numberFormat(value, thousands, decimal, { showDecimals })).toBe(text);
});

// Minutes are the last two characters of "0" plus the value: "05" stays, "040" becomes "40".
it.each([
  [3, 5, '3:05'],
  [1234, '40', '1,234:40'],
  ['3', null, '0.00'],
  [undefined, 5, '0.00'],
])('%s hours and %s minutes worked are "%s"', (hours, minutes, text) => {
  expect(timesheetHrsMin('0.00', hours, minutes)).toBe(text);
});
