/*
 * Follows a room from a write without a signal, through the queue, to the list that is shown, with
 * fake servers that refuse, fail or accept it. A last test does the same for the footage of an
 * area. The tests switch the signal to decide where an answer can come from: without one, only
 * what the phone has kept is left.
 */
import { HttpResponse, type HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { openTestSql } from '@/device/testing/openTestSql';
import { FakeServer, sendQueue, setSignal, startApp } from '@/offline/testing/fakePhone';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { AreaService } from './areaService';
import { BidAreas, roomTableOf } from './bidAreas';
import { RoomLists } from './roomLists';

const { carpet } = moduleLookupConst;

class RoomServer extends FakeServer {
  override async answer(request: HttpRequest<unknown>): Promise<HttpResponse<string>> {
    // The server's own list is empty, so a room that the test counts can only come from the write
    // kept on the phone.
    const isRead = request.url.endsWith('/getRooms_byArea');
    return isRead ? new HttpResponse({ body: '{"data":[]}' }) : super.answer(request);
  }
}

it.each([
  ['keeps a room in its list after three syncs of server errors', [500, 500, 500], 1],
  ['takes a room that the server refuses out of its list', [422], 0],
  ['takes it out too when it is refused after those errors', [500, 500, 500, 422], 0],
])('%s', async (_, troubles, count) => {
  const server = new RoomServer();
  startApp(openTestSql(), server);
  setSignal(server, false);
  const measurementInfo = { description: 'Hall', qty: 1, sqft: 100, report_area_id: '5' };
  await TestBed.inject(AreaService).addMeasurementToRoom({ ...roomTableOf(carpet), measurementInfo });
  setSignal(server, true);
  for (const trouble of troubles) {
    // One status for each sync. A 500 leaves the room listed and its write can still be sent
    // again, while a 422 is final and takes the room away.
    server.trouble = () => trouble;
    await sendQueue();
  }
  expect(await TestBed.inject(BidAreas).getRooms(carpet, '5')).toHaveLength(count);
});

it('knows a room that was sent by its id, so that it can be changed without a signal', async () => {
  const rooms = [{ id: '7', description: 'Hall' }];
  const server = new FakeServer();
  startApp(openTestSql(), server);
  // Bound before the spy replaces it, or else the call inside the mock would end in the mock
  // itself.
  const answerOthers = server.answer.bind(server);
  vi.spyOn(server, 'answer').mockImplementation(async (request) => {
    // Without a signal no action is recognised, so the request falls through to the original
    // `answer`.
    const action = server.reachable ? request.url.split('/').at(-1) : undefined;
    if (action === 'saveRoom') rooms.push({ id: '8', description: 'Landing' });
    if (action === 'saveRoom') return new HttpResponse({ body: '{"data":true}' });
    if (action !== 'getRooms_byArea') return answerOthers(request);
    return new HttpResponse({ body: JSON.stringify({ data: rooms }) });
  });
  const listed = async () => (await TestBed.inject(RoomLists).getRooms(carpet, '1')).map(({ id }) => id);

  setSignal(server, true);
  expect(await listed()).toEqual(['7']);
  setSignal(server, false);
  await TestBed.inject(BidAreas).saveRoom(carpet, '1', { description: 'Landing' });
  expect(await listed()).toEqual(['7', undefined]);

  setSignal(server, true);
  await sendQueue();
  setSignal(server, false);
  // Nothing here read the list while there was a signal, and `saveRoom` answers only true, so the
  // id 8 must come from a reading that the sending set off.
  expect(await listed()).toEqual(['7', '8']);
});

it('marks the footage of the area that has got a room as outdated, and no other', async () => {
  const server = new FakeServer();
  startApp(openTestSql(), server);
  // The instance isn't used here. Injecting it creates it before the footage is first read.
  TestBed.inject(RoomLists);
  setSignal(server, true);
  const read = (id: string) => TestBed.inject(BidAreas).getAreaFootage(carpet, id);
  for (const id of ['5', '6']) await read(id);
  const measurementInfo = { description: 'Hall', sqft: 100, report_area_id: '5' };
  await TestBed.inject(AreaService).addMeasurementToRoom({ ...roomTableOf(carpet), measurementInfo });
  setSignal(server, false);
  // Area 6 was read just like area 5 but got no room, so it must come back without the mark.
  expect([await read('5'), await read('6')]).toEqual([{ isOutdated: true }, {}]);
});
