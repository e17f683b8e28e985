/*
 * Checks that the web site is asked to drop its copies after measurements have reached the server,
 * also when the signal, a request or the app itself fails in between. Before each test, two rooms
 * are measured without a signal on each of two bids, so four requests wait in the queue. `sync`
 * then sends the queue and runs the uploaders, and the tests compare what the server made with
 * what the site last copied.
 */
import { HttpErrorResponse, HttpResponse, type HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { openTestSql } from '@/device/testing/openTestSql';
import { UPLOADERS } from '@/domain/Sync/uploader';
import { FakeServer, sendQueue, setSignal, startApp } from '@/offline/testing/fakePhone';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { BidShell } from '../bidShell';
import { RoomAccess } from './roomAccess';

/** Its web site copies the measurements whenever it is asked to drop its copies. */
class SiteServer extends FakeServer {
  readonly asked: string[] = [];
  /**
   * The number of made requests at the last copy. When it equals `made.length`, the site has
   * missed nothing.
   */
  copied = 0;
  siteFails = false;

  override async answer(request: HttpRequest<unknown>): Promise<HttpResponse<string>> {
    const { url, body } = request;
    if (!this.reachable || !url.endsWith('/invalidateCacheFromAngular.php')) return super.answer(request);
    // Noted before the failure below, so failed attempts count as well.
    this.asked.push((JSON.parse(String(body)) as { bidId: string }).bidId);
    if (this.siteFails) throw new HttpErrorResponse({ status: 503, url });
    this.copied = this.made.length;
    return new HttpResponse({ url, body: 'true' });
  }
}

const sql = openTestSql();
let server: SiteServer;

/**
 * Starts the app again on the same database, so what an earlier start stored is still there.
 * `stepsToLive` lets a test stop the app on the way.
 */
function open(bidId = '501', stepsToLive?: number) {
  const shell = { trade: moduleLookupConst.janitorial, bid: () => ({ id: bidId }) };
  const providers = [RoomAccess, { provide: BidShell, useValue: shell }];
  return startApp(sql, server, { stepsToLive, providers });
}

async function measure(count: number) {
  const access = TestBed.inject(RoomAccess);
  for (let room = 0; room < count; room++) {
    await access.save({ u_a2b__id: '1' }, { description: `Hall ${room}` });
    await access.dropSiteCache();
  }
}

async function sync() {
  const uploaders = TestBed.inject(UPLOADERS);
  // The queue goes first: a site that copied before the rooms arrived would keep old measurements.
  const run = await sendQueue();
  for (const uploader of uploaders) await uploader.sync(run);
  return run;
}

beforeEach(async () => {
  server = new SiteServer();
  // Bid 501 comes last and stays open, so later measurements in the tests belong to it.
  for (const bidId of ['502', '501']) {
    open(bidId);
    setSignal(server, false);
    await measure(2);
  }
  setSignal(server, true);
});

it('tells the web site once for each bid of the rooms that were measured without a signal', async () => {
  await sync();
  // The second run must not ask again.
  await sync();
  expect([server.asked, server.copied]).toEqual([['502', '501'], 4]);
  await measure(1);
  expect(server.asked).toEqual(['502', '501', '501']);
});

it('tells it later when the signal goes between a change and the request', async () => {
  await sync();
  const rows = async () => (await sql.execute('SELECT * FROM MeasuredBids')).rows;
  server.siteFails = true;
  // Not awaited, because the signal has to go while the request is under way.
  void TestBed.inject(RoomAccess).dropSiteCache();
  setSignal(server, false);
  await vi.waitFor(async () => expect(await rows()).toMatchObject([{ bidId: '501' }]));
  server.siteFails = false;
  setSignal(server, true);
  await sync();
  // Skips the two requests of the first `sync`. The failed attempt and its repetition remain.
  expect(server.asked.slice(2)).toEqual(['501', '501']);
});

it.each<[string, () => void]>([
  ['the request fails', () => (server.siteFails = true)],
  ['a room has to wait', () => (server.trouble = (n) => (n === 0 ? 500 : undefined))],
])('tells it again when %s at first', async (_, fail) => {
  fail();
  expect((await sync()).needsRetry).toBe(true);
  server.siteFails = false;
  await sync();
  expect([server.made.length, server.copied]).toEqual([4, 4]);
  const { length } = server.asked;
  await sync();
  expect(server.asked).toHaveLength(length);
});

it('tells it wherever the app is stopped', async () => {
  // Copies of both tables as they are before anything is sent, so that each round below starts
  // from the same state.
  await sql.execute('CREATE TABLE Day AS SELECT * FROM Requests');
  await sql.execute('CREATE TABLE DayBids AS SELECT * FROM MeasuredBids');
  // Each round lets the app live half a step longer, from 0 to 0.5 to 1, until `sync` finishes
  // before the app is killed.
  for (let stops = 0, end: unknown = 'killed'; end === 'killed'; stops++) {
    for (const [table, day] of [
      ['Requests', 'Day'],
      ['MeasuredBids', 'DayBids'],
    ]) {
      await sql.execute(`DELETE FROM ${table}`);
      await sql.execute(`INSERT INTO ${table} SELECT * FROM ${day}`);
    }
    server = new SiteServer();
    const { death } = open('501', stops / 2);
    setSignal(server, true);
    end = await Promise.race([sync(), death]);
    // A new start without a limit has to finish whatever the stopped one left, without making a
    // room twice.
    open();
    setSignal(server, true);
    await sync();
    expect([server.made.length, server.copied]).toEqual([4, 4]);
  }
});
