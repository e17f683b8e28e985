/*
 * Checks the cover rows as joined text, one case for each state of knowledge about a ticket, from
 * nothing at all to planned people and hours. Each case lays its fields over a ticket with null or
 * empty ones.
 */
import { ticketInfoRows } from './ticketInfoRows';

const day = '2026-12-28T00:00:00.000Z';
/**
 * Los Angeles is eight hours behind UTC in December, so these are 8:30 PM on the 27th and 12:05 AM
 * on the 28th: the local day differs from the UTC one.
 */
const evening = { startTime: '2026-12-28T04:30:00.000Z', endTime: '2026-12-28T08:05:00.000Z' };
const unscheduled = {
  category: null,
  scheduledDate: null,
  startTime: null,
  endTime: null,
  hours: null,
  workday: null,
  assigned: [],
};

it.each([
  ['nothing is known', {}, ['Category ']],
  ['it is for any time of a day', { scheduledDate: day, workday: day }, ['Category ', 'Schedule 28/12/2026']],
  [
    'it is in the evening, which is the next day in UTC',
    { ...evening, scheduledDate: day, workday: '2026-12-27T00:00:00.000Z' },
    ['Category ', 'Schedule 27/12/2026', 'Time 8:30 PM to 12:05 AM'],
  ],
  [
    'it is before the work day begins',
    { ...evening, scheduledDate: day, workday: '2026-12-26T00:00:00.000Z' },
    ['Category ', 'Schedule 27/12/2026', 'Time 8:30 PM to 12:05 AM', ' Workday: 26/12/2026'],
  ],
  ['it has times and no day', { ...evening, workday: day }, ['Category ', 'Time 8:30 PM to 12:05 AM']],
  [
    'people and hours are planned',
    { category: 'Inspection', hours: '0.25', assigned: ['Ana Torres', 'Lee Wong'] },
    ['Category Inspection', 'Budget 15 min', 'Assigned Ana Torres, Lee Wong'],
  ],
])('says what is known when %s', (_, known, expected) => {
  const prefs = { datePref: 'DD/MM/YYYY', timezonePref: 'America/Los_Angeles' } as const;
  const rows = ticketInfoRows({ ...unscheduled, ...known }, prefs);
  // A null category joins as an empty string, hence the expected `Category ` with nothing after
  // it.
  expect(rows.map(({ label, values }) => `${label} ${values.join(', ')}`)).toEqual(expected);
});
