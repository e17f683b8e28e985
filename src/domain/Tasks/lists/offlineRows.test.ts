/*
 * Checks which cached rows `filteredRows` keeps, and in what order, for the statuses, the search,
 * the menu, the building and records made on the phone. `task` makes the rows, and `names` runs a
 * query for a status and gives the names that remain. Today is 10 March 2024 throughout, so days
 * 10, 11 and 12 are today and the two days after.
 */
import { onPhonesAroundTheWorld } from '@/common/Time/testing/deviceZones';
import { asShown } from '@/common/Time/wallClock';
import { listStatusChoices } from '../listStatusChoices';
import { defaultFilters, withChoice, withStatus } from './listFilters';
import { filteredRows, type OfflineQuery } from './offlineRows';
import type { KindMenu, TaskListRow } from './taskListKind';

interface Row extends TaskListRow {
  number?: string;
  building?: string;
  categoryId?: string;
}

const menu = {
  displayKey: 'categoryDisplay',
  param: 'category',
  field: 'categoryId',
} as unknown as KindMenu<Row>;
const kind = { menu, searchKeys: ['name', 'number', 'building'] as const, textsOf: (row: Row) => row };

/**
 * The day is not padded, so it needs two digits. What is in `more` comes last and can replace a
 * default, even the id with undefined.
 */
function task(name: string, day: number | null, more: Row = {}): Row {
  const date = day ? `2024/03/${day} 00:00:00` : null;
  return { id: name, name, status: 'Open', customerId: '1', scheduledDate: date, displayDate: date, ...more };
}

const cached = [
  task('later', 11, { customerBuildingId: '5', building: 'North Clinic' }),
  task('now B', 10, { number: '1002', categoryId: '3' }),
  task('now A', 10, { number: '1001', customerId: '2' }),
  task('sometime', null),
  task('done', 12, { status: 'Completed' }),
  task('skipped', 12, { status: 'Skipped' }),
];

function names(rows: Row[], status: string, more: Partial<OfflineQuery> = {}) {
  const choice = listStatusChoices.find(({ name }) => name === status)!;
  // The status is laid over the filters given, so a case can bring its own search or menu choice.
  const filters = withStatus(more.filters ?? defaultFilters(menu), choice);
  const today = asShown(new Date(2024, 2, 10, 8));
  // `filters` stands after `more`, or the filters without the status would win.
  return filteredRows(rows, kind, { today, ...more, filters }).map(({ name }) => name);
}

const withDate = (date: string) => task(date, null, { scheduledDate: date, displayDate: date });
/**
 * The row of zeros shows up under 'Open' alone: its date is not missing, so it is not unscheduled,
 * yet it is neither overdue, today nor upcoming.
 */
const inOtherForms = ['0000-00-00 00:00:00', '2024-03-09T23:59:59', '2024-03-10'].map(withDate);

onPhonesAroundTheWorld(() => {
  it.each([
    [
      'Open',
      ['sometime', '0000-00-00 00:00:00', '2024-03-09T23:59:59', 'now A', 'now B', '2024-03-10', 'later'],
    ],
    ['Overdue', ['2024-03-09T23:59:59']],
    ['Today', ['now A', 'now B', '2024-03-10']],
    ['Upcoming', ['later']],
    ['Unscheduled', ['sometime']],
    ['Completed', ['done']],
    ['Skipped', ['skipped']],
  ])('keeps and orders the rows of "%s"', (status, expected) => {
    expect(names([...cached, ...inOtherForms], status)).toEqual(expected);
  });
});

it('narrows by search, menu and building', () => {
  const filters = defaultFilters(menu);
  // With null the customer alone decides. With [] the row 'later' drops out, because it is at
  // building 5 and no building is listed.
  const at = (customerId: string[], customerBuildingId: string[] | null) => ({
    building: { customerId, customerBuildingId },
  });
  const cases: [Partial<OfflineQuery>, string[]][] = [
    [{ filters: { ...filters, searchValue: 'CLINIC' } }, ['later']],
    [{ filters: { ...filters, searchValue: '1001' } }, ['now A']],
    [{ filters: withChoice(filters, menu, { label: 'Tile', value: '3' }) }, ['now B']],
    [at(['1'], null), ['sometime', 'now B', 'later']],
    [at(['1'], []), ['sometime', 'now B']],
    [at([], ['5']), ['later']],
  ];
  for (const [query, expected] of cases) expect(names(cached, 'Open', query)).toEqual(expected);
});

it('puts open records from the offline store first, and closed ones among the others by their date', () => {
  const rows = [
    ...cached,
    { name: 'done here', localId: 1, status: 'Completed', displayDate: '2024-03-11T00:00:00.000Z' },
    task('first made', 20, { id: undefined, localId: 2 }),
    task('last made', 21, { id: undefined, localId: 3 }),
  ];
  // The local ids 3 and 2 come before rows without one, although their dates, 21 and 20 March, are
  // the latest.
  expect(names(rows, 'Open').slice(0, 3)).toEqual(['last made', 'first made', 'sometime']);
  // 'done here' has a local id too, but closed rows go by date alone: 12 March before 11 March.
  expect(names(rows, 'Completed')).toEqual(['done', 'done here']);
});
