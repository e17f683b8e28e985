import { HttpResponse, type HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { openTestSql } from '@/device/testing/openTestSql';
import { FakeServer, sendQueue, setSignal, startApp } from '@/offline/testing/fakePhone';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { AreaService } from './areaService';
import { BidAreas, roomTableOf } from './bidAreas';

class RoomServer extends FakeServer {
  override async answer(request: HttpRequest<unknown>): Promise<HttpResponse<string>> {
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
  const { carpet } = moduleLookupConst;
  setSignal(server, false);
  const measurementInfo = { description: 'Hall', qty: 1, sqft: 100, report_area_id: '5' };
  await TestBed.inject(AreaService).addMeasurementToRoom({ ...roomTableOf(carpet), measurementInfo });
  setSignal(server, true);
  for (const trouble of troubles) {
    server.trouble = () => trouble;
    await sendQueue();
  }
  expect(await TestBed.inject(BidAreas).getRooms(carpet, '5')).toHaveLength(count);
});
