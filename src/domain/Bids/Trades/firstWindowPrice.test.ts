import { HttpResponse, type HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { openTestSql } from '@/device/testing/openTestSql';
import { FakeServer, sendQueue, setSignal, startApp } from '@/offline/testing/fakePhone';
import type { GutterLine, ProposalFloor, WindowPrice } from '../Records/priceRows';
import type { Fields } from '../Records/wire';
import { WindowReportService } from './windowReportService';

/** Makes the price's row when its choices arrive. */
class PriceServer extends FakeServer {
  override async answer(request: HttpRequest<unknown>): Promise<HttpResponse<string>> {
    const reply = await super.answer(request);
    const action = request.url.split('/').at(-1)!;
    const hasPrice = this.made.some((body) => 'data' in JSON.parse(body));
    const rows = action === 'getProposal_forReport' && hasPrice ? [{ id: '77' }] : [];
    return action.startsWith('get') ? reply.clone({ body: JSON.stringify({ data: rows }) }) : reply;
  }
}

const rowsIn = (body: string) =>
  Object.values(JSON.parse(body) as object)
    .filter(Array.isArray)
    .flat() as Fields[];

it.each<[string, number, unknown]>([
  ['go out after a first price that met a server error', 500, '77'],
  ['go out without a first price that was refused', 422, undefined],
])('gutters and floors %s', async (_, trouble, link) => {
  const server = new PriceServer();
  startApp(openTestSql(), server);
  setSignal(server, false);
  const service = TestBed.inject(WindowReportService);
  const [report_id, asked] = ['5', { userAccess_id: '12' }];
  const data = { wages: '20.00', report_id, ...asked } as unknown as WindowPrice;
  const gutters = [{ floor: 1, gutter: 40 }] as unknown as GutterLine[];
  const floors = [{ floor: 1, cleaningtype_id: '2' }] as unknown as ProposalFloor[];
  await service.updateProposalForPrice({ report_id, ...asked, data }, { shown: { data } });
  await service.updateGutterInfo({ report_id, gutters }, { shown: { gutters }, asked });
  await service.updateProposalFloors({ report_id, floors }, { shown: { floors }, asked });

  setSignal(server, true);
  const troubles = [trouble];
  server.trouble = (_n, body) => (body.includes('"data"') ? troubles.shift() : undefined);
  await sendQueue();
  await sendQueue('quiet');
  expect(server.made.flatMap(rowsIn).map((row) => row['userProposal_id'])).toEqual([link, link]);
});
