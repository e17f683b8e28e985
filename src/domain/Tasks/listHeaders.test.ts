/*
 * Follows a row from its dates to the header it is listed under. The service first works out a
 * row's grouping from its status, its dates and the user's work day; headers are then filtered,
 * sorted, found or created by that grouping. The clock is fixed at a moment when the calendar day
 * and the work day differ, so a mix-up of the two shows. The last test covers the removal of a row
 * from a timesheet's day, including its tick.
 */
import { provideHttpClient } from '@angular/common/http';
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { ListHeader } from '@/common/Lists/listHeader';
import { sortRows } from '@/common/Lists/sortRows';
import { toggleCheckbox } from '@/common/Lists/tickedRows';
import { onPhonesAroundTheWorld } from '@/common/Time/testing/deviceZones';
import { asShown } from '@/common/Time/wallClock';
import { TimesheetMultiHeaderListService } from '@/domain/TimeClock/timesheetMultiHeaderListService';
import { customCompare, type TaskRow } from './listGrouping';
import { headersOnShow, listStatusChoices } from './listStatusChoices';
import { MultiHeaderListService } from './multiHeaderListService';

type Row = TaskRow & { ticketNumber?: number };

/**
 * The user's time zone and the start of the work day, spread as the last arguments of the
 * service's calls.
 */
const prefs = ['America/New_York', '06:00:00'] as const;
const choice = (name: string) => listStatusChoices.find((each) => each.name === name)!;
const names = (headers: readonly ListHeader<Row>[]) => headers.map((header) => header.name);
const open = (displayDate: string | null): Row => ({ status: 'Open', displayDate });
let service: MultiHeaderListService;
let fixed: Record<string, ListHeader<Row>>;

// Only Date is replaced, so real timers keep running for whatever waits on them.
beforeEach(() => {
  // 03:00 on the 19th in New York: the work day of the 18th goes on.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2024-05-19T07:00:00Z') });
  TestBed.configureTestingModule({ providers: [provideHttpClient()] });
  service = TestBed.inject(MultiHeaderListService);
  fixed = service.getOpenHeaders<Row>('ticket', { simplified: true });
});
afterEach(() => vi.useRealTimers());

onPhonesAroundTheWorld(() => {
  it('a row is grouped by the work day of its user', () => {
    // Dates are read as written: 02:00 UTC on 19 May would still be the 18th in New York, but the
    // row counts as the 19th and goes to its month. A date picked on the screen wins over the
    // stored one, and a row with an unreadable or missing closing date belongs nowhere.
    const cases: [Row, string | undefined][] = [
      [open('2024-05-17T23:59:00Z'), 'Overdue'],
      [open('2024-05-18 00:00:00'), 'Today'],
      [open('2024/05/18 23:59:00'), 'Today'],
      [open('2024-05-19T02:00:00Z'), 'May 2024'],
      [open(null), 'Unscheduled'],
      [open('0000-00-00 00:00:00'), undefined],
      [
        { status: 'Open', scheduledDate: '2024-01-01', selectedScheduledDate: asShown(new Date(2025, 0, 1)) },
        'January 2025',
      ],
      [{ status: 'Completed', scheduledDate: '2024-06-02', statusDate: '2024-05-31T23:30:00Z' }, 'May 2024'],
      [{ status: 'Skipped' }, undefined],
      [{ status: 'Deleted', statusDate: '2024-05-31' }, undefined],
    ];
    for (const [row, grouping] of cases) {
      expect(service.getGrouping(row, ...prefs).grouping, JSON.stringify(row)).toBe(grouping);
    }
  });
});

it('a cached list is dealt out to the headers, each row once and in its order', () => {
  // The numbers tell the rows apart in the result. Row 4 has a later displayDate that must not
  // count, as a completed row goes by its status date. Row 6 has no date and ends up under no
  // header.
  const rows: Row[] = [
    { ...open('2024-07-01'), ticketNumber: 1 },
    { ...open('2024-06-01'), ticketNumber: 2 },
    { ...open('2024-05-01'), ticketNumber: 3 },
    { status: 'Completed', statusDate: '2024-04-01T08:00:00', displayDate: '2025-01-01', ticketNumber: 4 },
    { status: 'Completed', selectedStatusDate: asShown(new Date(2024, 4, 2)), ticketNumber: 5 },
    { status: 'Skipped', ticketNumber: 6 },
  ];
  // Filters first, then sorts by the header's own property: open rows come out with the nearest
  // first, completed ones with the latest first.
  const dealt = Object.values(fixed).map((header) => {
    const own = service.svMultiHeaderListGroupFilter(rows, header, ...prefs);
    return `${header.name}: ${sortRows(own, header.propertyName()).map((row) => row.ticketNumber)}`;
  });
  expect(dealt).toEqual([
    'Open - Overdue: 3',
    'Open - Unscheduled: ',
    'Open - Today: ',
    'Open - Upcoming: 2,1',
    'Completed: 5,4',
    'Skipped: ',
  ]);
});

it('open months run from the nearest on, completed ones from the latest back', () => {
  // Both dates are set because an open row is grouped by displayDate and a completed one by
  // statusDate.
  const months = ['Completed', 'Open'].flatMap((status) =>
    ['2025-01-10', '2024-12-10', '2025-02-10'].map((date) =>
      service.createHeader<Row>(
        service.getGrouping({ status, statusDate: date, displayDate: date }, ...prefs),
      ),
    ),
  );
  // The fixed headers have no year and compare as equal, so they keep the order they came in.
  // Months compare as year * 12 + month: December 2024 is 24300 and January 2025 is 24301, so the
  // turn of the year sorts correctly.
  expect(names([...months, ...Object.values(service.getOpenHeaders<Row>())].sort(customCompare))).toEqual([
    'Open - Overdue',
    'Open - Unscheduled',
    'Open - Today',
    'Open - December 2024',
    'Open - January 2025',
    'Open - February 2025',
    'Completed - February 2025',
    'Completed - January 2025',
    'Completed - December 2024',
  ]);
});

it.each([
  ['Open', '2024-05-01', 'Open - Overdue', 4],
  ['Open', '2024-05-18', undefined, 4],
  ['Open', '2024-06-01', 'Open - June 2024', 5],
  ['Overdue', '2024-06-01', undefined, 1],
  ['Upcoming', '2024-05-01', undefined, 1],
  ['Upcoming', '2024-06-01', 'Open - June 2024', 2],
  ['Completed', '2024-05-01', undefined, 1],
  ['All', '2024-05-01', 'Open - Overdue', 6],
])('under "%s" a row moved to %s goes to %s, of %i headers', (name, date, header, count) => {
  // The one fixed header that is marked as loaded. A row of 18 May belongs to "Today", which
  // isn't, and the table expects no header for it.
  fixed['Overdue'].markLoaded();
  const headers = signal<readonly ListHeader<Row>[]>(headersOnShow(fixed, choice(name)));
  // May add to the headers: the June row under "Open" brings them from 4 to 5, and under
  // "Upcoming" from 1 to 2. Under "Overdue" the same row doesn't fit the choice, and nothing is
  // added.
  const found = service.findHeader(service.getGrouping(open(date), ...prefs), choice(name), headers);
  expect(found?.name).toBe(header);
  // A header that is returned must count as loaded, also one just made; without a header there is
  // nothing to check.
  expect(found?.eventComplete() ?? true).toBe(true);
  expect(headers()).toHaveLength(count);
});

it('a row leaves its day and the ticked rows; one that isn’t there takes no other along', () => {
  const days = TestBed.inject(TimesheetMultiHeaderListService);
  const day = { displayDate: 'Sat 05/18', date: '2024-05-18' };
  const header = days.createHeader<{ id: string }>(day, 'alert').markLoaded();
  const headers = signal<readonly (typeof header)[]>([header]);
  // One id ends with the other, so a match on part of an id would take the wrong row.
  header.items.set([{ id: '12' }, { id: '112' }]);
  toggleCheckbox(header.items()[0], header);

  // An id that isn't found must change nothing; a splice at index -1 would remove the last row.
  days.spliceFromList({ id: '7' }, day, headers);
  expect(header.checkedItems()).toHaveLength(1);
  days.spliceFromList({ id: '12' }, day, headers);
  // The tick has to go with the row, or the header would still count a row it no longer lists.
  expect([header.items(), header.checkedItems()]).toEqual([[{ id: '112' }], []]);
});
