import { timesheetDays } from './timesheetDays';

const zone = 'America/Los_Angeles';

it.each([
  ['before the work day starts', '2030-01-16T10:30:00.000Z', '10:30:00', 16, 15],
  ['in the evening, when it is the next day in UTC', '2030-01-16T05:30:00.000Z', '05:30:00', 15, undefined],
  ['with its day and time apart', '2030/01/16 00:00:00', '18:00:00', 16, undefined],
  ['without a clock', '2030-01-16T00:00:00.000Z', null, 16, undefined],
])('tells the days of a check-in %s', (_, inDate, inTime, realDay, workday) => {
  const days = timesheetDays({ inDate, inTime }, zone, '04:00:00');
  expect([days.realDay.getDate(), days.workday?.getDate()]).toEqual([realDay, workday]);
});
