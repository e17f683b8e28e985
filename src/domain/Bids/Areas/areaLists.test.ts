/*
 * Runs the area lists on a test database and a fake server whose signal can be switched off. Each
 * test first reads with a signal, so that the rows are kept, then makes a change and reads again
 * without one. The second read can't reach the server, so what it shows comes from the kept rows
 * and the change.
 */
import { HttpResponse, type HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { openTestSql } from '@/device/testing/openTestSql';
import { FakeServer, setSignal, startApp } from '@/offline/testing/fakePhone';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { JanReportService } from '../Trades/janReportService';
import { BidAreas } from './bidAreas';

class LayoutServer extends FakeServer {
  /**
   * The address of getLayoutsByReport contains '/getLayouts' too, so both layout actions return
   * the Studio layout. The base class still handles each request first, and only the body of its
   * reply is replaced.
   */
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
  // Reads the same bid through both layout actions, as each has a list of its own that must show
  // the new name.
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

it('takes the areas that follow their bid to its new frequency', async () => {
  const server = new FakeServer();
  startApp(openTestSql(), server);
  // For a move from 5 to 2, the first area follows. The second has another frequency and stays at
  // 1, and the third stays at 5 because it is the day porter.
  const rows = [
    { u_a2b__id: '1', area__id: '11', frequency__id: '5' },
    { u_a2b__id: '2', area__id: '12', frequency__id: '1' },
    { u_a2b__id: '3', area__id: '171', frequency__id: '5' },
  ];
  server.trouble = (n) =>
    server.addresses[n].includes('/getAreas') ? { reply: JSON.stringify({ data: rows }) } : undefined;
  const frequencies = async (bidId: string) => {
    const areas = await TestBed.inject(BidAreas).getAreas(moduleLookupConst.janitorial, bidId);
    return areas.map((area) => area.frequency__id);
  };
  setSignal(server, true);
  // Both bids get the same rows, so the second one shows that a move leaves other bids alone.
  await Promise.all(['501', '502'].map(frequencies));
  const move = { reportId: '501', oldFrequencyId: '5', frequencyId: '2', userAccessId: '7' };
  await TestBed.inject(JanReportService).updateFrequencyForBid(move);
  // The signal goes only after the move has been sent, so this test covers a change that was made
  // online.
  setSignal(server, false);
  expect(await Promise.all(['501', '502'].map(frequencies))).toEqual([
    ['2', '1', '5'],
    ['5', '1', '5'],
  ]);
});
