import { HttpResponse, type HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { openTestSql } from '@/device/testing/openTestSql';
import { FakeServer, setSignal, startApp } from '@/offline/testing/fakePhone';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { BidAreas } from './bidAreas';

class LayoutServer extends FakeServer {
  override async answer(request: HttpRequest<unknown>): Promise<HttpResponse<string>> {
    const reply = await super.answer(request);
    if (!request.url.includes('/getLayouts')) return reply;
    return reply.clone({ body: JSON.stringify({ data: [{ id: '1', description: 'Studio' }] }) });
  }
}

it('gives a layout its new name in every list as soon as it is renamed without a signal', async () => {
  const server = new LayoutServer();
  startApp(openTestSql(), server);
  const { moving } = moduleLookupConst;
  const areas = TestBed.inject(BidAreas);
  const names = async () => {
    const lists = await Promise.all([areas.getAreas(moving, '5'), areas.getAreasForTab(moving, '5')]);
    return lists.map(([layout]) => layout.description);
  };
  setSignal(server, true);
  expect(await names()).toEqual(['Studio', 'Studio']);
  setSignal(server, false);
  expect(await areas.renameArea(moving, '5', '1', 'Loft')).toEqual({ outcome: 'queued' });
  expect(await names()).toEqual(['Loft', 'Loft']);
});
