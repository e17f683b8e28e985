/*
 * Runs tables of cases through the two rules behind the inspection form: which fields count as
 * changed, and when the future inspections may be updated too. Each row overrides part of a base,
 * so that it shows the effect of a single condition.
 */
import { dateShowing } from '@/common/Time/wallClock';
import { changedFields, offersFutureUpdate, type EditorValues } from './editorRules';

const day = (date: number) =>
  dateShowing({ year: 2024, month: 5, day: date, hour: 9, minute: 0, second: 0, millisecond: 0 });
const start = { hour: 9, minute: 0 };
const schedule = {
  date: day(10),
  start,
  end: { hour: 10, minute: 0 },
  isAnyTime: false,
  hasLateAlert: false,
  lateAlertMin: '15',
};
const stored: EditorValues = { schedule, timeHrs: '1', timeMin: '30', notes: null };

// The first row finds nothing because texts are compared: 1 and 30 come to "90" minutes just as
// '1' and '30' do, and null notes equal empty ones.
it.each<[string, Partial<EditorValues>, string[]]>([
  ['nothing', { timeHrs: 1, timeMin: 30, notes: '' }, []],
  ['another day at the same time', { schedule: { ...schedule, date: day(11) } }, ['scheduledDate']],
  ['one of the times', { schedule: { ...schedule, end: start } }, ['endTime', 'startTime']],
  ['minutes of a late alert that is off', { schedule: { ...schedule, lateAlertMin: '30' } }, []],
  ['the budget', { timeHrs: '2' }, ['budgetHours']],
  ['the notes', { notes: 'Use the side door' }, ['notes']],
])('finds what has changed: %s', (_, values, expected) => {
  // Sorted, since the order of the names doesn't matter here; the expected lists must therefore be
  // alphabetical.
  expect(changedFields({ ...stored, ...values }, stored).sort()).toEqual(expected);
});

// Today is day 10 throughout, so 10 still qualifies and 9 no longer does.
it.each([
  ['on the day itself', {}, ['notes'], 10, true],
  ['on a past day', {}, ['notes'], 9, false],
  ['without a day', {}, ['notes'], null, false],
  ['without a change for the template', {}, [], 10, false],
  ['of a template that makes no others', { isTemplateScheduled: '0' }, ['notes'], 10, false],
  ['without a template', { inspectionTemplateId: null }, ['notes'], 10, false],
])('offers to update the future inspections %s', (_, more, keys, date, expected) => {
  const inspection = { inspectionTemplateId: '3', isTemplateScheduled: '1', ...more };
  expect(offersFutureUpdate(inspection, keys, date === null ? null : day(date), day(10))).toBe(expected);
});
