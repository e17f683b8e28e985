/*
 * Checks that pane lines made without a signal have ids once the queue has been sent, so that a
 * later start without a signal can count on them. The first start reads the floors, loses the
 * signal, makes the lines and sends them; the second start uses the same database, and finds there
 * what the first one left.
 */
import { HttpResponse, type HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { UIRouterGlobals } from '@uirouter/angular';
import { openTestSql } from '@/device/testing/openTestSql';
import { PaneLists } from '@/domain/Bids/Panes/paneLists';
import { FakeServer, sendQueue, setSignal, startApp } from '@/offline/testing/fakePhone';
import { BidShell } from '../../bidShell';
import { PanesFormStore } from './panesFormStore';

/** A bid with one floor, whose panes nobody has counted yet. */
class WindowServer extends FakeServer {
  override async answer(request: HttpRequest<unknown>): Promise<HttpResponse<string>> {
    const action = request.url.split('/').at(-1)!;
    if (!this.reachable || !action.startsWith('getFloor')) return super.answer(request);
    // A line's id is its place among the bodies made so far plus one, so three sent lines come
    // back as 1, 2 and 3.
    const lines = this.made.map((body, at) => ({ ...JSON.parse(body).paneInfo, id: at + 1 }));
    return new HttpResponse({ body: JSON.stringify({ data: action === 'getFloors' ? [{ id: 7 }] : lines }) });
  }
}

it('makes lines without a signal that can be counted on without one, once they have been sent', async () => {
  const server = new WindowServer();
  const providers = [
    PanesFormStore,
    { provide: BidShell, useValue: { bid: () => ({ id: '5' }) } },
    { provide: UIRouterGlobals, useValue: { params: {} } },
  ];
  const sql = openTestSql();
  const open = async () => {
    const { floors } = TestBed.inject(PanesFormStore);
    await vi.waitFor(() => expect(floors.state()).toBe('filled'));
    return floors.value()![0].options.map(({ id }) => id);
  };
  startApp(sql, server, { providers });
  setSignal(server, true);
  // Read while the server can be reached, so that the form opened next has a floor to make lines
  // for.
  await TestBed.inject(PaneLists).getFloors('5');
  setSignal(server, false);
  expect(await open()).toEqual([undefined, undefined, undefined]);
  setSignal(server, true);
  await sendQueue();

  startApp(sql, server, { providers });
  setSignal(server, false);
  expect(await open()).toEqual(['1', '2', '3']);
});
