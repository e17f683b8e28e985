/*
 * Follows a new pane line from a write without a signal, through a restart, to its sending, and
 * checks that it shows up under its own bid only. The fake server records which bids' lines are
 * fetched and can drop the signal at that moment.
 */
import { HttpResponse, type HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { openTestSql } from '@/device/testing/openTestSql';
import { FakeServer, sendQueue, setSignal, startApp } from '@/offline/testing/fakePhone';
import { WindowReportService } from '../Trades/windowReportService';
import { PaneLists } from './paneLists';

/** Two bids with a floor each. */
class WindowServer extends FakeServer {
  /** The bids whose lines were asked for. */
  asked: string[] = [];
  /** Takes the signal away when somebody asks for lines. */
  hidesLines = false;

  override async answer(request: HttpRequest<unknown>): Promise<HttpResponse<string>> {
    const { reportId } = JSON.parse(String(request.body)) as { reportId: string };
    const isOfLines = request.url.endsWith('getFloorServiceTypesForBid');
    if (isOfLines) this.asked.push(reportId);
    // Comes after the bid was recorded, so a fetch that loses its signal still counts as asked.
    if (isOfLines && this.hidesLines) setSignal(this, false);
    if (!this.reachable || !(isOfLines || request.url.endsWith('getFloors'))) return super.answer(request);
    // Bid 5 gets floor 75, the floor that the new line names below.
    return new HttpResponse({ body: JSON.stringify({ data: isOfLines ? [] : [{ id: `7${reportId}` }] }) });
  }
}

it('has a line that is sent after a restart only among those of its bid, and fetches these for its id', async () => {
  const [sql, server] = [openTestSql(), new WindowServer()];
  startApp(sql, server);
  setSignal(server, true);
  // Both bids are read while there is a signal, so each has a list to show without one.
  for (const bid of ['5', '6']) await TestBed.inject(PaneLists).getFloors(bid);
  setSignal(server, false);
  const paneInfo = { report_floor_id: '75', windowtype_id: '1', panes: 4 };
  const rest = { shown: {}, asked: { reportId: '5' } };
  await TestBed.inject(WindowReportService).savePaneCount({ paneInfo }, rest);

  // Starts again on the same database, from which the waiting write has to come back.
  startApp(sql, server);
  setSignal(server, true);
  // Creating it is enough: its fields register the lists that the sending must keep up to date.
  TestBed.inject(PaneLists);
  [server.asked, server.hidesLines] = [[], true];
  await sendQueue();
  expect(server.asked).toEqual(['5']);
  const { getFloorServiceTypesForBid: read } = TestBed.inject(WindowReportService);
  expect([await read({ reportId: '5' }), await read({ reportId: '6' })]).toEqual([[paneInfo], []]);
});
