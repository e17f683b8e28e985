/*
 * Fixes what the formatting and conversion functions give for ordinary, textual and empty input.
 * They are called directly and not through their pipes, so no Angular set-up is needed.
 */
import { budgetHours, budgetMinutes, budgetText } from './budget';
import { cityStateZip } from './cityStateZip';
import { convertFtToMetric, convertMetricToFt } from './feetAndMetres';
import { objToArray } from './objToArray';
import { percentage } from './percentage';

it.each([
  [1, 0, '1 hr', ''],
  [0, 45, '', '45 min'],
  [1.5, 1, '1.5 hrs', '1 min'],
  ['2', null, '2 hrs', ''],
])('a budget of %s hours and %s minutes', (hours, minutes, hoursText, minutesText) => {
  expect([budgetHours(hours), budgetMinutes(minutes)]).toEqual([hoursText, minutesText]);
});

it.each([
  [1.995, '2 hrs'],
  [1.25, '1 hr 15 min'],
  [0.5, '30 min'],
  [0, ''],
  [undefined, ''],
])('a budget of %s decimal hours', (hours, text) => expect(budgetText(hours)).toBe(text));

it.each([
  ['Denver', 'CO', '80202', 'Denver, CO 80202'],
  ['Denver', '', null, 'Denver,'],
  ['Denver', undefined, '80202', 'Denver, 80202'],
  ['', 'CO', '80202', 'CO 80202'],
  ['', 'CO', '', 'CO'],
  [null, null, null, ''],
])('the address of %s, %s, %s', (city, state, zip, line) =>
  expect(cityStateZip(city, state, zip)).toBe(line),
);

// JavaScript walks whole-number keys in ascending order, so 12, 3, 7 come out as 3, 7, 12. What is
// no collection comes back as it is.
it('lists a keyed collection by id', () => {
  const records = { 12: { name: 'c' }, 3: { name: 'a' }, 7: { name: 'b' } };
  expect(objToArray(records)).toEqual([records[3], records[7], records[12]]);
  expect(objToArray(null)).toBe(null);
  expect(objToArray('text')).toBe('text');
});

// Zero and nothing differ: 0.4 rounds to "0%", while null gives an empty text.
it.each([
  [87.5, 0, '88%'],
  ['99.5', 0, '100%'],
  [0.4, 0, '0%'],
  [1234, 0, '1,234%'],
  [12.5, 2, '12.50%'],
  [null, 0, ''],
])('%s with %s decimals is a percentage', (value, decimals, text) => {
  expect(percentage(value, decimals)).toBe(text);
});

describe('feet and metres', () => {
  // An area takes the factor squared: 10 × 10.76391 is 107.6391. "100 sq ft" is read up to its
  // first letter, and 100 / 10.76391 is about 9.2903.
  it.each([
    [convertMetricToFt(10, true, 'area'), 107.6391],
    [convertFtToMetric('100 sq ft', true, 'area'), 9.2903],
    [convertMetricToFt(3, true, 'length'), 9.84252],
    [convertFtToMetric('', true, 'length'), 0],
    [convertFtToMetric(undefined, true, 'area'), 0],
  ])('%s', (converted, expected) => expect(converted).toBeCloseTo(expected, 4));

  it('leaves the value as it is for a user of feet', () => {
    // The text "100" must stay a text: without a conversion nothing is parsed.
    expect(convertFtToMetric('100', false, 'area')).toBe('100');
    expect(convertMetricToFt(7, false, 'length')).toBe(7);
  });
});
