/*
 * Checks what `RoomAccess` sends and shows when a room is changed with or without a signal while a
 * colleague changes it too. `RoomServer` keeps the rooms, and a test assigns `rooms` directly to
 * play the colleague. The usual path is to list the area with a signal, change the room without
 * one, let the server's room differ, and have `sendQueue` deliver what waited. The server replaces
 * its room by the body it gets, so a field that a request leaves out is lost and shows in the
 * comparison.
 */
import { HttpResponse, type HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { goneText } from '@/common/Requests/requestFailure';
import { openTestSql } from '@/device/testing/openTestSql';
import type { BidArea, RoomMeasurement } from '@/domain/Bids/Records/bidArea';
import { provideSync } from '@/domain/Sync/provideSync';
import { SendFailures } from '@/offline/sendFailures';
import { FakeServer, sendQueue, setSignal, startApp } from '@/offline/testing/fakePhone';
import { moduleLookupConst, type TradeKey } from '@/wiring/tradeTable';
import { BidShell } from '../bidShell';
import { RoomAccess } from './roomAccess';
import { draftOf, type RoomDraft } from './roomDraft';
import { Units } from './units';

/**
 * 12.5 times 10.3 is exactly 128.75, finer than the tenth the editor shows, so a rounded size that
 * is sent back can be told from this one.
 */
const size = { qty: '1', length: '12.5', width: '10.3', sqft: '128.75', surface: 'carpet' };
const hall = { description: 'Hall', ...size };

/** Has one room, in the list that `asked` names. */
class RoomServer extends FakeServer {
  constructor(
    public rooms: RoomMeasurement[],
    private readonly asked: object,
  ) {
    super();
  }

  override async answer(request: HttpRequest<unknown>): Promise<HttpResponse<string>> {
    const [{ url }, body] = [request, JSON.parse(String(request.body)) as Record<string, object>];
    if (this.reachable && /\/get(Rooms|Stairwells)/.test(url)) {
      // A request for another area or bid gets an empty list, so a wrong id fails the test.
      const isAsked = Object.entries(this.asked).every(([name, value]) => body[name] === value);
      return new HttpResponse({ url, body: JSON.stringify({ data: isAsked ? this.rooms : [] }) });
    }
    // Comes first, so that a request this throws on leaves the rooms as they were.
    const reply = await super.answer(request);
    // It stores what the body has, and nothing else.
    if (/\/save(Room|Stairs)$/.test(url)) this.rooms = [body['roomInfo'] ?? body['stairInfo']];
    return reply;
  }
}

let server: RoomServer;
let access: RoomAccess;

function open(trade: TradeKey, room: RoomMeasurement, asked: object) {
  server = new RoomServer([room], asked);
  const shell = { trade: moduleLookupConst[trade], bid: () => ({ id: '501' }) };
  const providers = [provideSync(), RoomAccess, { provide: BidShell, useValue: shell }];
  startApp(openTestSql(), server, { providers });
  setSignal(server, true);
  access = TestBed.inject(RoomAccess);
}

/** As its user sees the room at that moment. */
async function change(area: BidArea, changes: Partial<RoomDraft>, units = new Units(false)) {
  const [room] = await access.list(area);
  // Fields outside `changes` equal the shown ones, so `RoomAccess` finds them unchanged.
  const draft = { ...draftOf(room, access.kindOf(area), units), ...changes };
  return (await access.change(area, room, draft, units)).outcome;
}

it.each<[TradeKey, string, BidArea, RoomMeasurement, object]>([
  ['janitorial', 'room', { u_a2b__id: '1' }, { roomid: '7', areaid: '1' }, { areaId: '1' }],
  [
    'janitorial',
    'stairwell',
    { u_a2b__id: '1', area__id: '13' },
    { roomid: '7', areaid: '1', reportid: '501', frequencyid: '5' },
    { reportId: '501' },
  ],
  ['carpet', 'room', { id: '1' }, { id: '7', report_area_id: '1' }, { area_id: '1' }],
  ['disinfecting', 'room', { id: '1' }, { id: '7', bidAreaId: '1' }, { area_id: '1' }],
  ['moving', 'room', { id: '1' }, { id: '7', report_layout_id: '1' }, { layout_id: '1' }],
])(
  'renames a %s %s without a signal, and keeps what a colleague corrects',
  async (trade, _, area, row, asked) => {
    const room = { ...row, ...hall };
    open(trade, room, asked);
    // Read with a signal first, so that there is a copy to list without one.
    await access.list(area);
    setSignal(server, false);
    expect(await change(area, { description: 'Lobby' })).toBe('queued');
    expect(await access.list(area)).toEqual([{ ...room, description: 'Lobby' }]);

    // 20 times 10.3 is 206. The description stays Hall, so the two people change different fields.
    const corrected = { ...room, length: '20', sqft: '206', surface: 'wood', frequencyid: '2' };
    server.rooms = [corrected];
    setSignal(server, true);
    await sendQueue();
    expect(server.rooms).toEqual([{ ...corrected, description: 'Lobby' }]);
  },
);

describe('a room of a carpet bid', () => {
  const area = { id: '1' };
  const room = { id: '7', report_area_id: '1', ...hall };
  beforeEach(() => open('carpet', room, { area_id: '1' }));

  it('keeps its exact size when a metric user only renames it', async () => {
    // 12.5 feet are 3.81 metres and show as 3.8, which would come back as about 12.47 feet. So
    // only the name may count as changed.
    await change(area, { description: 'Lobby' }, new Units(true));
    expect(server.rooms).toEqual([{ ...room, description: 'Lobby' }]);
  });

  it('takes its length, width and square feet from one person', async () => {
    await access.list(area);
    setSignal(server, false);
    await change(area, { length: '10.0', sqft: '103.0' });
    // 12.5 times 20 is 250. Sending just the typed fields would pair a length of 10.0 and 103.0
    // square feet with this width of 20.
    server.rooms = [{ ...room, width: '20', sqft: '250' }];
    setSignal(server, true);
    await sendQueue();
    expect(server.rooms).toMatchObject([{ length: '10.0', width: '10.3', sqft: '103.0' }]);
  });

  it('is not made anew when a colleague has deleted it', async () => {
    await access.list(area);
    setSignal(server, false);
    await change(area, { qty: '3' });
    server.rooms = [];
    setSignal(server, true);
    await sendQueue();
    // The change of a missing room becomes a failure to tell the user about, not a new room.
    expect(server.made).toEqual([]);
    expect(await TestBed.inject(SendFailures).untold()).toMatchObject([
      { description: 'Changing the room “Hall”', reason: goneText },
    ]);
  });

  it('shows what a newer change has left of a refused one, once that is taken', async () => {
    await access.list(area);
    setSignal(server, false);
    await change(area, { description: 'Lobby', surface: 'wood' });
    setSignal(server, true);
    // A 422 refuses the change, so neither Lobby nor wood is stored.
    server.trouble = () => 422;
    await sendQueue();
    server.trouble = () => undefined;
    // Only the name is typed now, yet the wood of the refused change must go along.
    await change(area, { description: 'Porch' });
    await sendQueue();
    expect(server.rooms).toEqual([{ ...room, description: 'Porch', surface: 'wood' }]);
    setSignal(server, false);
    expect(await access.list(area)).toMatchObject([{ description: 'Porch', surface: 'wood' }]);
  });
});
