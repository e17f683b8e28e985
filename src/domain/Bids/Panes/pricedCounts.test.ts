/*
 * Checks which of a floor's priced counts become null when its panes are counted anew, and that
 * this is written before the panes are. `count` replaces the HTTP backend with the fixtures below,
 * runs one `whileCounting` and returns its outcome with the writes in the order they were sent.
 * The last test does without `count`: it reads the floors once with a signal, goes offline, and
 * then looks at the requests waiting in the database.
 */
import { HttpBackend, HttpErrorResponse, HttpResponse, type HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { defer } from 'rxjs';
import { startApp } from '@/common/Account/testing/signedInApp';
import { openTestSql } from '@/device/testing/openTestSql';
import { FakeServer, sendQueue, setSignal, startApp as startPhone } from '@/offline/testing/fakePhone';
import type { PaneLine } from '../Records/windowRows';
import { WindowReportService } from '../Trades/windowReportService';
import { PaneLists } from './paneLists';
import { PricedCounts } from './pricedCounts';

const noCounts = { standard: null, sliding: null, french: null, screens: null, grids: null, hwd: null };
/** As the panes of the first floor, but for the screens, which were typed on the Price tab. */
const counts = { standard: '24', sliding: '0', french: '0', screens: '3', grids: '0', hwd: '4' };
const line = { id: '4', report_floor_id: '7', windowtype_id: '1', panes: '24', screens: null, hwd: '4' };
/**
 * The second floor has the same counts but no line to account for them, so a line moved there
 * changes them. The third has no count to empty.
 */
const floors = [
  { id: '7', floorName: '1st', ...counts, screens_price: '20' },
  { id: '8', floorName: '2nd', ...counts },
  { id: '9', floorName: '3rd', ...noCounts },
];
const answers: Record<string, unknown> = { getFloors: floors, getFloorServiceTypesForBid: [line] };

async function count(change: Partial<PaneLine>, { isDown = false, screens = '3', later = change } = {}) {
  const writes: [string, unknown][] = [];
  const stored = [{ ...floors[0], screens }, ...floors.slice(1)];
  let line = change;
  // `defer` runs this for each subscription, and a throw inside the async function reaches the
  // caller as the request's error.
  const handle = ({ url, body }: HttpRequest<string>) =>
    defer(async () => {
      const name = url.split('/').at(-1)!;
      // Switched while the floors are being read, so a `line` callback that was asked earlier
      // would still give `change`.
      if (name === 'getFloors') line = later;
      if (!name.startsWith('get')) writes.push([name, JSON.parse(body!)]);
      if (isDown && name === 'updateFloors') throw new HttpErrorResponse({ status: 500 });
      const data = name === 'getFloors' ? stored : (answers[name] ?? []);
      return new HttpResponse({ body: JSON.stringify({ data }) });
    });
  // The override must be in place before the first injection, and the reset lets one test call
  // `count` several times.
  TestBed.resetTestingModule().overrideProvider(HttpBackend, { useValue: { handle } });
  await startApp();
  const { outcome } = await TestBed.inject(PricedCounts).whileCounting(
    '5',
    () => line,
    () => TestBed.inject(WindowReportService).saveCount({ id: '4', field: 'panes', value: 25 }),
  );
  // Stays undefined when nothing had to be emptied.
  const emptied = writes.find(([name]) => name === 'updateFloors')?.[1];
  return { outcome, emptied, names: writes.map(([name]) => name) };
}

/**
 * Without an `id` it stands for a line still to be created. Its empty texts count as zero, so just
 * the count for its window type changes.
 */
const newLine = { report_floor_id: '7', panes: 2, screens: '', grids: '', hwd: '' };

it.each<[string, Partial<PaneLine>, object[]]>([
  ['a count', { id: '4', panes: 25 }, [{ standard: null }]],
  ['a new line', { ...newLine, windowtype_id: 2 }, [{ sliding: null }]],
  ['a line of another type', { id: '4', windowtype_id: 3 }, [{ standard: null, french: null }]],
  ['a deleted line', { id: '4', panes: '', hwd: '' }, [{ standard: null, hwd: null }]],
  [
    'a moved line',
    { id: '4', report_floor_id: '8' },
    [
      { standard: null, hwd: null },
      { standard: null, hwd: null },
    ],
  ],
])('empties only the priced counts that change with %s, before its panes', async (_, change, emptied) => {
  const { names, emptied: body } = await count(change);
  expect(names).toEqual(['updateFloors', 'saveCount']);
  // `PricedCounts` passes an id and nulls for the changed floors, yet the body must hold all three
  // floors whole. A floor without an entry in `emptied` is expected exactly as stored.
  const expected = floors.map((floor, at) => ({ ...floor, ...emptied[at] }));
  expect(body).toEqual({ report_id: '5', floors: expected });
});

// The line first says 24 panes, the same as stored, and says 25 once the floors are requested.
// Asking for it too early would find no change and leave the old count standing.
it('empties a count that only changes while the floors are read', async () => {
  const { emptied } = await count({ id: '4', panes: 24 }, { later: { id: '4', panes: 25 } });
  expect(emptied).toMatchObject({ floors: [{ id: '7', standard: null }, floors[1], floors[2]] });
});

// With no screens typed, the floor's 24 standard panes and 4 hwd equal its line's, so its other
// counts are emptied along with `standard`.
it('leaves a floor to its panes when nobody has typed over their counts', async () => {
  const { emptied } = await count({ id: '4', panes: 25 }, { screens: '0' });
  expect(emptied).toMatchObject({ floors: [{ ...floors[0], ...noCounts }, floors[1], floors[2]] });
});

// The second case adds panes to a floor whose counts are already null. In the third, the failed
// emptying must keep `saveCount` from being sent.
it('only changes the panes when no priced count changes, and none when it can’t be emptied', async () => {
  expect((await count({ id: '4', description: 'Street side' })).names).toEqual(['saveCount']);
  expect((await count({ ...newLine, report_floor_id: '9', windowtype_id: 1 })).names).toEqual(['saveCount']);
  const failed = await count({ id: '4', panes: 25 }, { isDown: true });
  expect(failed).toMatchObject({ outcome: 'failed', names: ['updateFloors'] });
});

it('empties the counts without a signal too, since a price may come first, but once for all that follow', async () => {
  const [server, sql] = [new FakeServer(), openTestSql()];
  server.trouble = (n) => {
    const data = answers[server.addresses[n].split('/').at(-1)!];
    return data ? { reply: JSON.stringify({ data }) } : undefined;
  };
  startPhone(sql, server);
  setSignal(server, true);
  // Read while there is a signal, so that the floors can still be found offline.
  await TestBed.inject(PaneLists).getPricedFloors('5');
  setSignal(server, false);
  const service = TestBed.inject(WindowReportService);
  const add = (report_floor_id: string, windowtype_id: number) => {
    const write = () => service.saveCount({ id: '4', field: 'panes', value: 25 });
    return TestBed.inject(PricedCounts).whileCounting(
      '5',
      () => ({ ...newLine, report_floor_id, windowtype_id }),
      write,
    );
  };
  // The third line repeats type 1, whose count the queue has already emptied, so it should add no
  // second emptying.
  for (const type of [1, 2, 1]) await add('9', type);
  // A price takes its counts from the panes when it is sent.
  await service.updateFloors({ report_id: '5', floors: [] }, { shown: { floors } });
  // The price queued just before ends what the earlier emptying covers, so `standard` must be
  // emptied again.
  await add('9', 1);

  const { rows } = await sql.execute<{ url: string; params: string }>(
    'SELECT url, params FROM Requests WHERE synced = 0 ORDER BY id',
  );
  const emptied = rows.map(({ url, params }) =>
    url.endsWith('updateFloors') ? JSON.parse(params).floors : 'line',
  );
  const [standard, sliding] = [[{ id: '9', standard: null }], [{ id: '9', sliding: null }]];
  expect(emptied).toEqual([standard, 'line', sliding, 'line', 'line', [], standard, 'line']);

  setSignal(server, true);
  await sendQueue();
  expect(server.made).toHaveLength(rows.length);
});
