/*
 * Checks when a price worked out by the server is reported as lacking changes, for writes that
 * wait in the queue, were sent later or went straight through. Where both bids are asked about,
 * the writes are meant for bid 5, so blaming the wrong bid shows as well. The order of the
 * signal's switches matters: a completed reading with a signal clears what was lacking, and asking
 * without one reveals what is still noted.
 */
import { HttpResponse, type HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { openTestSql } from '@/device/testing/openTestSql';
import { FakeServer, sendQueue, setSignal, startApp } from '@/offline/testing/fakePhone';
import { moduleLookupConst, type TradeModule } from '@/wiring/tradeTable';
import { DisinfectReportService } from '../Trades/disinfectReportService';
import { JanReportService } from '../Trades/janReportService';
import { AreaService } from './areaService';
import { AreaTaskService } from './areaTaskService';
import { BidAreas, areaTableOf, roomTableOf } from './bidAreas';
import { itemTable } from './itemLists';
import { WorktypeService } from './worktypeService';

const { janitorial, maid, carpet, tile, moving, construction, disinfecting } = moduleLookupConst;

/** Bid 5 has the area 50, and bid 6 the area 60. */
class AreaServer extends FakeServer {
  /**
   * Only requests for a bid's areas or layouts get a made-up body. The base class answers first in
   * either case, so whatever it does or throws still happens.
   */
  override async answer(request: HttpRequest<unknown>): Promise<HttpResponse<string>> {
    const reply = await super.answer(request);
    if (!/\/get(Areas|Layouts)_byReport/.test(request.url)) return reply;
    const { reportId, report_id, bidId } = JSON.parse(String(request.body)) as Record<string, string>;
    // The bid's id comes under differing names, depending on the request. With a 0 appended, '5'
    // gives the area '50'.
    const id = `${reportId ?? report_id ?? bidId}0`;
    return reply.clone({ body: JSON.stringify({ data: [{ id, u_a2b__id: id }] }) });
  }
}

let server: AreaServer;
beforeEach(() => {
  server = new AreaServer();
  startApp(openTestSql(), server);
  setSignal(server, true);
});

/** Of the bids 5 and 6. */
const lackChanges = (trade: TradeModule) =>
  Promise.all(['5', '6'].map((id) => TestBed.inject(BidAreas).lacksChanges(trade, id)));

const areas = () => TestBed.inject(AreaService);
const tasks = () => TestBed.inject(AreaTaskService);
const bids = () => TestBed.inject(JanReportService);
const work = () => TestBed.inject(WorktypeService);
/**
 * Gives back a function, so that a table row can hold the write without sending it while the tests
 * are being collected.
 */
const deleteArea = (trade: TradeModule) => () => TestBed.inject(BidAreas).deleteArea(trade, '50');
const move = { reportId: '5', oldFrequencyId: '5', frequencyId: '7', userAccessId: '7' };
/**
 * The `areaid` 60 is also the id of bid 6's area. Rules that looked at it before the bid's own id
 * would blame the wrong bid.
 */
const ofTask = { user_tasks__reportid: '5', user_tasks__taskid: '2', areaid: '60', u_a2b__id: '50' };
const ofItem = { reportid: '5', itemid: '2', areaid: '60', user_areaid: '50' };

// The optional pair tells whether bid 5 and bid 6 should lack the change. Without it, bid 5 alone
// should.
it.each<[string, TradeModule, () => Promise<unknown>, [own: boolean, other: boolean]?]>([
  ['the frequency of a bid', janitorial, () => bids().save('5', { frequencyid: '7' })],
  ['the frequency of its areas', janitorial, () => bids().updateFrequencyForBid(move)],
  [
    'the frequency of an area',
    janitorial,
    () => tasks().updateFrequency({ ...areaTableOf(janitorial), id: '50', frequencyid: '7', reportId: '5' }),
  ],
  ['a deleted area', janitorial, deleteArea(janitorial)],
  [
    'the difficulty of an area',
    janitorial,
    () => tasks().updateAreaDifficulty({ areaid: '50', density: 'heavy' }),
  ],
  [
    'the frequency of all tasks of an area',
    janitorial,
    () => tasks().resetUserFreq({ table: 'Users_taskstoitems', userAreaId: '50' }),
  ],
  ['a new task', janitorial, () => tasks().addTask({ data: ofTask })],
  ['a new item', janitorial, () => tasks().addOptionalItem({ data: ofItem })],
  [
    'stairwells',
    janitorial,
    () => areas().saveStairFrequency({ reportId: '5', frequencyId: '7', areaid: '50' }),
  ],
  // It names neither area nor bid.
  [
    'the number of an item',
    janitorial,
    () => tasks().saveQuantity({ ...itemTable, id: '50', qty: 3 }),
    [true, true],
  ],
  [
    'a room',
    tile,
    () =>
      areas().addMeasurementToRoom({
        ...roomTableOf(tile),
        measurementInfo: { areaid: '60', report_area_id: '50', sqft: 9 },
      }),
  ],
  [
    'a room of express entry',
    maid,
    () => areas().addRoomToArea({ ...roomTableOf(maid), sqft: 9, floortype: 'wood', ra_id: '50' }),
  ],
  ['a deleted area', carpet, deleteArea(carpet)],
  ['a deleted layout', moving, deleteArea(moving)],
  ['a deleted area', disinfecting, deleteArea(disinfecting)],
  [
    'a kind of work in an area',
    construction,
    () =>
      work().insertWorktype({
        db: 'Construction',
        table: 'Report_Worktype',
        report_area_id: '50',
        worktype_id: '2',
      }),
  ],
  [
    'a kind of work',
    disinfecting,
    () =>
      TestBed.inject(DisinfectReportService).insertWorktypeTotalBuilding({
        userAccessId: '7',
        bidId: '5',
        worktypeId: '2',
      }),
  ],
  ['not the name of a bid', janitorial, () => bids().save('5', { notes: 'Key' }), [false, false]],
  [
    'not the name of an area',
    carpet,
    () => TestBed.inject(BidAreas).renameArea(carpet, '5', '50', 'Hall'),
    [false, false],
  ],
  [
    'not the wording of a task',
    janitorial,
    () => tasks().setTaskDesc({ table: 'Users_taskstoarea', id: '5', taskDesc: 'Mop' }),
    [false, false],
  ],
])('a price without a signal lacks %s (%#)', async (_, trade, write, expected = [true, false]) => {
  // Both bids start out complete, so a later true can only come from the write.
  expect(await lackChanges(trade)).toEqual([false, false]);
  setSignal(server, false);
  expect(await write()).toMatchObject({ outcome: 'queued' });
  expect(await lackChanges(trade)).toEqual(expected);
});

/**
 * The trades' tables tie a room to its area by different fields, so the same area is given under
 * several names.
 */
const hall = { sqft: 9, report_area_id: '50', areaid: '50', bidAreaId: '50', report_layout_id: '50' };

it.each(Object.values(moduleLookupConst).filter((trade) => trade.areas))(
  'lacks, once the signal has gone, what was changed with it since the price was read: $key',
  async (trade) => {
    // The form reads the footage anew. A maid service's rooms are added up from that.
    const isKnown = trade === maid;
    // Kept as functions so that each write starts only in its own round, once the signal is on
    // again.
    const changes = [
      () => areas().addMeasurementToRoom({ ...roomTableOf(trade), measurementInfo: hall }),
      () => TestBed.inject(BidAreas).deleteAllRooms(trade, '5'),
    ];
    for (const change of changes) {
      setSignal(server, true);
      expect(await lackChanges(trade)).toEqual([false, false]);
      expect(await change()).toMatchObject({ outcome: 'saved' });
      setSignal(server, false);
      expect(await lackChanges(trade)).toEqual([true, false]);
      setSignal(server, true);
      await TestBed.inject(BidAreas).getBidFootage(trade, '5');
      setSignal(server, false);
      // Reading the footage clears the mark for the maid service alone. For the other trades the
      // price itself hasn't been read again, so it still lacks the change.
      expect(await lackChanges(trade)).toEqual([!isKnown, false]);
    }
  },
);

// An empty queue isn't enough: sending brings the changes to the server, but a price read before
// them still doesn't contain them.
it('goes on to lack what was sent until it is read anew', async () => {
  await lackChanges(janitorial);
  setSignal(server, false);
  await bids().save('5', { frequencyid: '7' });
  await deleteArea(janitorial)();
  setSignal(server, true);
  await sendQueue();
  setSignal(server, false);
  expect(await lackChanges(janitorial)).toEqual([true, false]);
  setSignal(server, true);
  expect(await lackChanges(janitorial)).toEqual([false, false]);
});

it('goes on to lack what the server got while the price was read, or when that failed', async () => {
  const lacks = (reading: Promise<unknown>) => TestBed.inject(BidAreas).lacksChanges(carpet, '5', reading);
  await lacks(Promise.resolve());
  await deleteArea(carpet)();
  // The error must come through to the caller, and the deletion must stay noted, which the next
  // question without a signal shows.
  await expect(lacks(Promise.reject(new Error('500')))).rejects.toThrow('500');
  setSignal(server, false);
  expect(await lacks(Promise.resolve())).toBe(true);

  setSignal(server, true);
  expect(await lacks(Promise.resolve())).toBe(false);
  // The deletion itself serves as the reading, so it reaches the server before that is over. A
  // price read meanwhile may not contain it and has to count as lacking it.
  expect(await lacks(deleteArea(carpet)())).toBe(true);
  setSignal(server, false);
  expect(await lacks(Promise.resolve())).toBe(true);
});

it('goes on to lack what was sent when the signal returns while an old price is read', async () => {
  const lacks = (reading: Promise<unknown>) => TestBed.inject(BidAreas).lacksChanges(carpet, '5', reading);
  await lacks(Promise.resolve());
  await deleteArea(carpet)();
  setSignal(server, false);
  // The signal comes back only in a later microtask, after `lacks` has been called without one.
  // Judging by the signal at the end would take the old price for a fresh one and forget the
  // deletion.
  const reading = Promise.resolve().then(() => setSignal(server, true));
  expect(await lacks(reading)).toBe(true);
  setSignal(server, false);
  expect(await lacks(Promise.resolve())).toBe(true);
});
