/*
 * Runs the item store against a fake phone and server to show which items at 0 get deleted. The
 * first half reads with a signal while deletions fail, which leaves the phone a copy with bins at
 * 0. The second half counts fans down without a signal, raises bins on the server, and then checks
 * what the queue sends.
 */
import { HttpResponse, type HttpRequest } from '@angular/common/http';
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ScreenSave } from '@/common/Forms/screenSave';
import { openTestSql } from '@/device/testing/openTestSql';
import { FakeServer, sendQueue, setSignal, startApp } from '@/offline/testing/fakePhone';
import { BidShell } from '../bidShell';
import { AreasFormStore } from './areasFormStore';
import { FormItemsStore } from './formItemsStore';

class ItemServer extends FakeServer {
  counts: Record<string, string> = { sinks: '2', bins: '0', fans: '1' };

  override async answer(request: HttpRequest<unknown>): Promise<HttpResponse<string>> {
    const { url } = request;
    // Item reads are answered here and don't reach the base class, so the 500 set through
    // `trouble` leaves them working.
    if (!this.reachable || !/getItems|getNewItems/.test(url)) return super.answer(request);
    const items = Object.entries(this.counts).map(([id, userqty]) => ({ id, userqty }));
    return new HttpResponse({ url, body: JSON.stringify({ data: url.includes('getNew') ? [] : items }) });
  }
}

function open(server: FakeServer) {
  // Without `u_a2b__id` the store would give empty lists and ask the server nothing.
  const selectedArea = signal({ u_a2b__id: '1', area__id: '6' });
  startApp(openTestSql(), server, {
    providers: [
      FormItemsStore,
      { provide: AreasFormStore, useValue: { selectedArea } },
      { provide: BidShell, useValue: { bid: () => ({ id: '501' }) } },
      { provide: ScreenSave, useValue: {} },
    ],
  });
  return TestBed.inject(FormItemsStore);
}

it('deletes only the items without a signal that were counted down here', async () => {
  const server = new ItemServer();
  const deleted = () =>
    server.addresses.filter((path) => path.includes('deleteItem')).map((path) => path.split('id=')[1]);
  const items = open(server);
  // The phone has read them, and an item that couldn't be deleted.
  setSignal(server, true);
  server.trouble = () => 500;
  await items.changeArea();
  await items.deleteZeroItems();
  server.trouble = () => undefined;
  server.addresses.length = 0;

  setSignal(server, false);
  await items.changeArea();
  // Takes fans from 1 to 0, which the store remembers as counted down here. Bins is at 0 only in
  // the phone's copy.
  items.updateCount(
    items.items().find(({ id }) => id === 'fans')!,
    -1,
  );
  await items.deleteZeroItems();
  expect(items.items().map(({ id }) => id)).toEqual(['sinks', 'bins']);
  // Plays a colleague who counts bins up, so deleting it now would lose 3.
  server.counts = { ...server.counts, bins: '3' };
  setSignal(server, true);
  // With the signal back, the screen still has the phone's copy.
  await items.deleteZeroItems();
  await sendQueue();
  expect(deleted()).toEqual(['fans']);
});
