/*
 * Runs the list helpers on fixed data and compares results by value. Filter, search and sort share
 * the same four rows and are compared by id alone, so each expected list also checks the order;
 * the sharing works because none of these functions changes its input. A `ListHeader` then gets
 * those rows to be ticked, and two tests drive a `PagedList` through a fake `fetchPage`.
 */
import { ListHeader, type SortKey } from './listHeader';
import { PagedList } from './pagedList';
import { matchingRows, type RowFilters } from './rowFilter';
import { sortRows } from './sortRows';
import { svMultiColumnSearchFilter } from './rowSearch';
import { checkMasterBox, isAnyChecked, isMasterIndeterminate, toggleCheckbox } from './tickedRows';

interface Row {
  id: number;
  name: string | null;
  customerId?: string | number | null;
  type?: string;
}

/**
 * Customer 12 is a text here, 112 contains the same digits, one row has null and one has no
 * `customerId`. So a filter must compare whole values and tell null from undefined.
 */
const rows: Row[] = [
  { id: 9, name: 'beta', customerId: '12', type: 'opportunity' },
  { id: 10, name: null, customerId: 112 },
  { id: 2, name: 'Gamma', customerId: null, type: 'custom' },
  { id: 1, name: 'Beta' },
];
const ids = (some: readonly Row[]) => some.map((row) => row.id);

it.each<[RowFilters<Row> | null, number[]]>([
  [{ customerId: 12 }, [9]],
  [{ customerId: null }, [2]],
  [{ name: 'BETA', customerId: undefined }, [9, 1]],
  [null, [9, 10, 2, 1]],
])('the filter %o keeps %o', (filters, kept) => {
  expect(ids(matchingRows(rows, filters))).toEqual(kept);
});

// "betaopp" finds nothing because the fields are joined with a line break, and "null" finds
// nothing because a missing value is read as an empty text.
it.each([
  ['ETA', [9, 1]],
  ['thanks', [9]],
  ['custom', [2]],
  ['null', []],
  ['betaopp', []],
  // Phones leave a blank behind a word that they have suggested.
  ['beta ', [9, 1]],
  [' ', [9, 10, 2, 1]],
])('a search for "%s" finds %o', (text, found) => {
  const titleOf = (row: Row) => (row.type === 'opportunity' ? 'Thanks' : undefined);
  expect(ids(svMultiColumnSearchFilter(rows, ['name', 'type', titleOf], text))).toEqual(found);
});

// NFKC gives both spellings of an accented letter one form and turns the no-break space into a
// blank; the quotes are replaced separately.
it.each([
  ['Joe’s Diner', "joe's"],
  ["Joe's Diner", 'joe’s'],
  ['The “Loft”', '"loft"'],
  ['Nguyễn'.normalize('NFC'), 'nguyễn'.normalize('NFD')],
  ['Nguyễn'.normalize('NFD'), 'nguyễn'.normalize('NFC')],
  ['Harbor\u00a0Dental', 'harbor dental'],
])('"%s" is found by "%s", as another keyboard writes it', (name, text) => {
  expect(svMultiColumnSearchFilter([{ name }], ['name'], text)).toHaveLength(1);
});

// Names -name, id give 10 (no name, first when descending), 2, then the two betas by id: 1, 9.
// Reversing turns every key round.
it.each<[SortKey<Row>[], boolean, number[]]>([
  [['id'], false, [1, 2, 9, 10]],
  [['name'], false, [9, 1, 2, 10]],
  [['-name', 'id'], false, [10, 2, 1, 9]],
  [['-name', 'id'], true, [9, 1, 2, 10]],
])('sorted by %o, reversed %s, the rows are %o', (keys, reverse, order) => {
  expect(ids(sortRows(rows, keys, { reverse }))).toEqual(order);
});

// Compared as texts, "2024-03-11" would come before "2024/03/10", since "-" sorts before "/".
it('dates sort by their time, whoever wrote them', () => {
  const inOrder = ['2024-03-10T08:00:00', '2024/03/10 09:30:00', '2024-03-11', '2024/03/12 00:00:00'].map(
    (day) => ({ day }),
  );
  expect(sortRows(inOrder.toReversed(), ['day'])).toEqual(inOrder);
});

it('ticked rows keep their header’s order, and the master box ticks all or none', () => {
  const header = new ListHeader<Row>({ name: 'Today', propertyName: ['id'] });
  header.items.set(rows);
  // Row 10 is ticked and unticked again, which leaves 9 and 1, sorted by id. Ticks go by object
  // identity, so the very same row objects must be passed.
  for (const index of [0, 1, 3, 1]) toggleCheckbox(rows[index], header);
  expect(ids(header.checkedItems())).toEqual([1, 9]);
  expect(isMasterIndeterminate(header)).toBe(true);
  checkMasterBox(header);
  expect(header.checkedItems()).toHaveLength(4);
  checkMasterBox(header);
  expect(isAnyChecked([header])).toBe(false);
});

it('a paged list keeps its rows until those for other filters are there, and drops the page on its way', async () => {
  // Keeps the open requests in the order they were made, so that the test can answer them late or
  // in another order.
  const answers: { give: (page: string[]) => void; fail: () => void }[] = [];
  const pages = new PagedList<string>({
    pageSize: 2,
    fetchPage: () => new Promise((give, fail) => answers.push({ give, fail })),
  });
  const first = pages.loadMore();
  answers[0].give(['a', 'b']);
  await first;
  const stale = pages.loadMore();
  const refresh = pages.refresh();
  expect([pages.list(), pages.isOutdated()]).toEqual([['a', 'b'], true]);
  // The refresh is answered before the older request. One row on a page of two also marks the last
  // page.
  answers[2].give(['new']);
  answers[1].give(['c', 'd']);
  await Promise.all([stale, refresh]);
  expect([pages.list(), pages.isOutdated(), pages.hasMorePages()]).toEqual([['new'], false, false]);

  // The old rows would pass for what the new filters have found.
  const failing = pages.refresh();
  answers[3].fail();
  await failing;
  expect([pages.list(), pages.hasFailed()]).toEqual([[], true]);
});

it('a paged list that is read again keeps its rows until all pages have come, and over a failure', async () => {
  let stored = ['a', 'b', 'c', 'd', 'e'];
  const fetchPage = vi.fn(async (start: number, end: number) => stored.slice(start - 1, end));
  const pages = new PagedList<string>({ pageSize: 2, fetchPage });
  await pages.loadMore();
  await pages.loadMore();

  // Four rows were there, so positions 1 to 4 are read in two pages; the new row pushes "d" out.
  stored = ['new', ...stored];
  const reading = pages.readAgain();
  expect(pages.list()).toEqual(['a', 'b', 'c', 'd']);
  await reading;
  expect([pages.list(), pages.hasMorePages()]).toEqual([['new', 'a', 'b', 'c'], true]);

  stored = ['a', 'b', 'c'];
  await pages.readAgain();
  fetchPage.mockRejectedValueOnce(new Error('No signal'));
  await pages.readAgain();
  expect([pages.list(), pages.hasMorePages(), pages.hasFailed()]).toEqual([stored, false, false]);
});
