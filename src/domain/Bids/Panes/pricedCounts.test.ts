import { HttpBackend, HttpErrorResponse, HttpResponse, type HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { defer } from 'rxjs';
import { startApp } from '@/common/Account/testing/signedInApp';
import { openTestSql } from '@/device/testing/openTestSql';
import { FakeServer, setSignal, startApp as startPhone } from '@/offline/testing/fakePhone';
import { WindowReportService } from '../Trades/windowReportService';
import { PaneLists } from './paneLists';
import { PricedCounts } from './pricedCounts';

const floors = [
  { id: '7', floorName: '1st', standard: '24', french: '0', screens_price: '20' },
  { id: '8', floorName: '2nd', standard: '16' },
  { id: '9', floorName: '3rd', standard: null },
];

async function count(id: string, isDown = false) {
  const writes: [string, unknown][] = [];
  const handle = ({ url, body }: HttpRequest<string>) =>
    defer(async () => {
      const name = url.split('/').at(-1)!;
      if (!name.startsWith('get')) writes.push([name, JSON.parse(body!)]);
      if (isDown && name === 'updateFloors') throw new HttpErrorResponse({ status: 500 });
      return new HttpResponse({ body: JSON.stringify({ data: name === 'getFloors' ? floors : [] }) });
    });
  TestBed.overrideProvider(HttpBackend, { useValue: { handle } });
  await startApp();
  const { outcome } = await TestBed.inject(PricedCounts).whileCounting('5', [id], () =>
    TestBed.inject(WindowReportService).saveCount({ id: '4', field: 'panes', value: 25 }),
  );
  return { outcome, writes };
}

it('empties the counts that the price of a floor was saved with before its panes change', async () => {
  const { outcome, writes } = await count('7');
  expect([outcome, writes.map(([name]) => name)]).toEqual(['saved', ['updateFloors', 'saveCount']]);
  const noCounts = { standard: null, sliding: null, french: null, screens: null, grids: null, hwd: null };
  expect(writes[0][1]).toEqual({
    report_id: '5',
    floors: [{ ...floors[0], ...noCounts }, floors[1], floors[2]],
  });
});

it('only changes the panes of a floor without such counts, and none when they can’t be emptied', async () => {
  expect((await count('9')).writes.map(([name]) => name)).toEqual(['saveCount']);
  TestBed.resetTestingModule();
  expect(await count('7', true)).toMatchObject({ outcome: 'failed', writes: [['updateFloors', {}]] });
});

it('empties the counts without a signal too, since a price may come first, but once for all that follow', async () => {
  const [server, sql] = [new FakeServer(), openTestSql()];
  server.trouble = (n) => ({
    reply: JSON.stringify({ data: server.addresses[n].includes('getFloors') ? floors : [] }),
  });
  startPhone(sql, server);
  setSignal(server, true);
  await TestBed.inject(PaneLists).getPricedFloors('5');
  setSignal(server, false);
  for (const id of ['9', '9', '8']) {
    await TestBed.inject(PricedCounts).whileCounting('5', [id], () =>
      TestBed.inject(WindowReportService).saveCount({ id: '4', field: 'panes', value: 25 }),
    );
  }
  const { rows } = await sql.execute<{ url: string }>(
    'SELECT url FROM Requests WHERE synced = 0 ORDER BY id',
  );
  const queued = rows.map(({ url }) => url.split('/').at(-1));
  expect(queued).toEqual(['updateFloors', 'saveCount', 'saveCount', 'updateFloors', 'saveCount']);
});
