/*
 * Checks that gutters and floors saved offline aren't sent before the window price they belong to.
 * The fake server makes the price's row when its choices arrive, and from then on the reads give
 * its id, 77. Each case lets the price fail in its own way first, then expects both lists to carry
 * that id.
 */
import { HttpResponse, type HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { openTestSql } from '@/device/testing/openTestSql';
import { FakeServer, sendQueue, setSignal, startApp, type Trouble } from '@/offline/testing/fakePhone';
import type { GutterLine, ProposalFloor, WindowPrice } from '../Records/priceRows';
import { WindowReportService } from './windowReportService';

/** Makes the price's row when its choices arrive. */
class PriceServer extends FakeServer {
  override async answer(request: HttpRequest<unknown>): Promise<HttpResponse<string>> {
    const reply = await super.answer(request);
    const action = request.url.split('/').at(-1)!;
    // Just the price's body has a `data` member, so the id can't be read before the price has
    // arrived.
    const hasPrice = this.made.some((body) => 'data' in JSON.parse(body));
    const rows = action === 'getProposal_forReport' && hasPrice ? [{ id: '77' }] : [];
    return action.startsWith('get') ? reply.clone({ body: JSON.stringify({ data: rows }) }) : reply;
  }
}

const [report_id, asked] = ['5', { userAccess_id: '12' }];

function saveChoices() {
  const data = { wages: '20.00', report_id, ...asked } as unknown as WindowPrice;
  const service = TestBed.inject(WindowReportService);
  return service.updateProposalForPrice({ report_id, ...asked, data }, { shown: { data } });
}

it.each<[string, Trouble[]]>([
  ['met a server error', [500]],
  ['met server errors in three syncs', [500, 500, 500]],
  ['was refused, until it is saved anew', [422]],
])('gutters and floors wait for a first price that %s', async (_, troubles) => {
  const server = new PriceServer();
  startApp(openTestSql(), server);
  setSignal(server, false);
  const service = TestBed.inject(WindowReportService);
  const gutters = [{ floor: 1, gutter: 40 }] as unknown as GutterLine[];
  const floors = [{ floor: 1, cleaningtype_id: '2' }] as unknown as ProposalFloor[];
  await saveChoices();
  await service.updateGutterInfo({ report_id, gutters }, { shown: { gutters }, asked });
  await service.updateProposalFloors({ report_id, floors }, { shown: { floors }, asked });

  setSignal(server, true);
  const left = [...troubles];
  // Hits the price alone, so gutters and floors that are missing from `made` have waited by
  // themselves. Each sync uses up one trouble: with three times 500 the fourth gets through.
  server.trouble = (_n, body) => (body.includes('"data"') ? left.shift() : undefined);
  for (const _trouble of troubles) await sendQueue();
  expect(server.made).toEqual([]);
  // A refused price isn't expected to go out again by itself, so the user's second save is played
  // here.
  if (troubles.includes(422)) await saveChoices();
  await sendQueue('quiet');
  // The price's `data` is an object and drops out, which leaves the two lists with one row each.
  const rows = server.made.flatMap((body) => Object.values(JSON.parse(body) as object).filter(Array.isArray));
  expect(rows).toMatchObject([[{ userProposal_id: '77' }], [{ userProposal_id: '77' }]]);
});
