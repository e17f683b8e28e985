/*
 * Plays a janitorial bid that is changed offline on the phone while a colleague changes it on the
 * server, and checks where its areas and stairwells end up. The fake server keeps the bid's
 * frequency, two areas and a stairwell, and applies the requests that it accepts. Tests queue
 * their writes, let the server change or fail, send the queue and compare the state. The area at
 * "1" has a frequency of its own and must never move.
 */
import { HttpResponse, type HttpRequest } from '@angular/common/http';
import { goneText } from '@/common/Requests/requestFailure';
import { openTestSql } from '@/device/testing/openTestSql';
import { provideSync } from '@/domain/Sync/provideSync';
import {
  FakeServer,
  sendQueue,
  startApp,
  untold,
  writeOffline,
  type Trouble,
} from '@/offline/testing/fakePhone';

const report = 'Janitorial/Report';

/** Has a bid with one area that follows it, and one that is cleaned once a week. */
class BidServer extends FakeServer {
  readonly now = { bid: '5', areas: ['5', '1'] };
  stairs = { roomid: '8', frequencyid: '5', sqft: '4' };
  isDeleted = false;

  override async answer(request: HttpRequest<unknown>): Promise<HttpResponse<string>> {
    // Comes first, so that a request which fails there leaves the state below untouched.
    const reply = await super.answer(request);
    const fields = JSON.parse(String(request.body)) as Record<string, string> | null;
    // The id is given as a decimal, as in "5.0", while the areas have "5". The two match only
    // after the app has turned it into a plain number.
    if (request.method === 'GET')
      return reply.clone({
        body: JSON.stringify({ data: this.isDeleted ? null : { frequencyid: `${this.now.bid}.0` } }),
      });
    if (request.url.endsWith('/getStairwellsForReport'))
      return reply.clone({ body: JSON.stringify({ data: [{ ...this.stairs }] }) });
    if (request.url.endsWith('/saveStairs')) Object.assign(this.stairs, fields!['stairInfo']);
    else if (request.url.endsWith('/updateFrequencyForBid')) this.move(fields!);
    else if (request.url.endsWith('/addAreaToReport')) this.now.areas.push(String(fields!['frequencyId']));
    else if (request.url.endsWith(`${report}/501`)) this.now.bid = fields!['frequencyid'] ?? this.now.bid;
    return reply;
  }

  /** As a colleague's app does it. */
  change(frequencyId: string): void {
    // Moves the areas before the bid's frequency is overwritten, since the old one decides which
    // areas follow.
    this.move({ oldFrequencyId: this.now.bid, frequencyId });
    this.now.bid = frequencyId;
  }

  private move({ oldFrequencyId, frequencyId }: Record<string, string>): void {
    this.now.areas = this.now.areas.map((area) => (area === oldFrequencyId ? frequencyId : area));
    if (this.stairs.frequencyid === oldFrequencyId) this.stairs.frequencyid = frequencyId;
  }
}

let server: BidServer;
beforeEach(() => {
  server = new BidServer();
  startApp(openTestSql(), server, { providers: [provideSync()] });
});

const save = (fields: object): [string, object] => [`${report}/501`, { reportid: '501', ...fields }];

const add = (areaId: string, frequencyId: number): [string, object] => [
  'Janitorial/Users_areaBuilding/addAreaToReport',
  { reportId: '501', areaId, frequencyId },
];

it.each([
  ['as the phone knew it', undefined],
  ['that a colleague has changed', '2'],
  ['that a colleague has changed to the same', '3'],
])('takes the areas of a bid %s to the frequency that was chosen offline', async (_, colleagues) => {
  // The save with 3 fails in the first sync and gets through in the second. The trouble looks for
  // `frequencyid` in small letters, so it doesn't hit the areas' own move, which has
  // `frequencyId`.
  await writeOffline(server, save({ frequencyid: '10' }), save({ frequencyid: '3' }), save({ notes: 'Key' }));
  if (colleagues) server.change(colleagues);
  server.trouble = (_n, body) => (body.includes('"frequencyid":"3"') ? 500 : undefined);
  await sendQueue();
  server.trouble = () => undefined;
  await sendQueue();
  expect(server.now).toEqual({ bid: '3', areas: ['3', '1'] });
});

it('takes them on to where a colleague has the bid, when only their own change waited', async () => {
  server.now.bid = '3';
  // The bid's save has arrived and the areas still wait at 5. The colleague's change from 3 to 2
  // misses them, so the queued move has to go from 5 to 2, not to the 3 in its body.
  const move = { reportId: '501', oldFrequencyId: '5', frequencyId: '3' };
  await writeOffline(server, [`${report}/updateFrequencyForBid`, move]);
  server.change('2');
  await sendQueue();
  expect(server.now).toEqual({ bid: '2', areas: ['2', '1'] });
});

it.each<Trouble>([422, 500])('leaves them with their bid while its own save meets %s', async (trouble) => {
  await writeOffline(server, save({ frequencyid: '3' }));
  // Stops the bid's save but not a move of its areas, whose body has `reportId`. A move that was
  // sent too early would therefore show in the state.
  server.trouble = (_n, body) => (body.includes('"reportid"') ? trouble : undefined);
  for (let sync = 0; sync < 4; sync++) await sendQueue();
  expect(server.now).toEqual({ bid: '5', areas: ['5', '1'] });
  server.change('2');
  server.trouble = () => undefined;
  // The colleague has taken the areas from 5 to 2 meanwhile. An old frequency of 5, noted in an
  // earlier try, would now leave them behind.
  await sendQueue();
  expect(server.now).toEqual({ bid: '3', areas: ['3', '1'] });
});

it('takes them along wherever the app is stopped', async () => {
  // Stops the app a little later in each round, until the sync ends before the stop does. That
  // last round is checked as well.
  for (let stops = 0, end: unknown = 'killed'; end === 'killed'; stops++) {
    const sql = openTestSql();
    server = new BidServer();
    startApp(sql, server, { providers: [provideSync()] });
    await writeOffline(server, save({ frequencyid: '3' }));
    // The same database and server go on through both restarts, so the third app finds just what
    // the stopped one had stored.
    const { death } = startApp(sql, server, { stepsToLive: stops / 2, providers: [provideSync()] });
    end = await Promise.race([sendQueue(), death]);
    startApp(sql, server, { providers: [provideSync()] });
    await sendQueue();
    expect(server.now).toEqual({ bid: '3', areas: ['3', '1'] });
  }
});

it('gives an area that was added offline the frequency that its bid has by now, but not the day porter', async () => {
  await writeOffline(server, add('6', 5), add('171', 4));
  // Area 6 was queued with 5 and gets the bid's 2. Area 171, the day porter, keeps its 4.
  server.change('2');
  await sendQueue();
  expect(server.now.areas).toEqual(['2', '1', '2', '4']);
});

it.each<[string, object[], string | undefined]>([
  ['on the phone', [{ frequencyid: '2' }], undefined],
  ['at the desk', [], '2'],
])('leaves a stairwell that is corrected offline at the frequency given %s', async (_, bids, colleagues) => {
  // A copy made before the bid changes, so it still says 5. The save must bring the new 6 square
  // feet without putting that 5 back.
  const stairInfo = { ...server.stairs, reportid: '501', sqft: '6' };
  await writeOffline(server, ...bids.map(save), ['Janitorial/Users_stairwells/saveStairs', { stairInfo }]);
  if (colleagues) server.change(colleagues);
  await sendQueue();
  expect(server.stairs).toMatchObject({ frequencyid: '2', sqft: '6' });
});

it.each([
  ['that its bid has by now', '41', '2'],
  ['of the measurement form, which is always the same', '13', '5'],
])('gives a stairwell that was added offline the frequency %s', async (_, areaid, frequencyid) => {
  const stairInfo = { areaid, reportid: '501', sqft: '4', frequencyid: '5' };
  await writeOffline(server, ['Janitorial/Users_stairwells/saveStairs', { stairInfo }]);
  // This takes the server's stairwell to 2 as well, so a 5 at the end can only have come from the
  // queued body.
  server.change('2');
  await sendQueue();
  expect(server.stairs).toMatchObject({ areaid, frequencyid });
});

it('leaves it to the server to refuse what is meant for a deleted bid', async () => {
  await writeOffline(server, save({ frequencyid: '3' }), add('6', 5));
  // The read now gives null instead of a bid. Preparing must get past that, so that both writes
  // reach the server and each gets its refusal.
  server.isDeleted = true;
  server.trouble = (_n, body) => (body.includes('501') ? 404 : undefined);
  await sendQueue();
  expect(await untold()).toEqual([goneText, goneText]);
});
