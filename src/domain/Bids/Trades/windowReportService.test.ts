/*
 * Moves a line of panes to another floor while the signal is off, and checks what is sent once it
 * is back. The server's lines are replaced between the save and the sending, so the body has to
 * come from the later lines and not from those at the time of the move.
 */
import { HttpResponse, type HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { goneText } from '@/common/Requests/requestFailure';
import { openTestSql } from '@/device/testing/openTestSql';
import { provideSync } from '@/domain/Sync/provideSync';
import { FakeServer, sendQueue, setSignal, startApp, untold } from '@/offline/testing/fakePhone';
import { WindowReportService } from './windowReportService';

const floors = [
  { id: '1', floorName: '1st' },
  { id: '2', floorName: '2nd' },
];
const line = { id: '8', report_floor_id: '1', windowtype_id: '1', panes: '4', screens: null };

class PaneServer extends FakeServer {
  lines = [line];

  override async answer(request: HttpRequest<unknown>): Promise<HttpResponse<string>> {
    const { url } = request;
    // An empty list is truthy, so a server without lines still answers with `[]` and doesn't fall
    // through to the base class.
    const data = url.endsWith('/getFloors') ? floors : url.endsWith('ForBid') && this.lines;
    return data ? new HttpResponse({ url, body: JSON.stringify({ data }) }) : super.answer(request);
  }
}

it.each([
  [
    'keeps what a colleague counts',
    [{ ...line, panes: '9' }],
    [{ ...line, panes: '9', report_floor_id: '2' }],
    [],
  ],
  ['makes none anew that a colleague deletes', [], [], [goneText]],
])('moves a line of panes without a signal, and %s', async (_, lines, made, refused) => {
  const server = new PaneServer();
  startApp(openTestSql(), server, { providers: [provideSync()] });
  setSignal(server, false);
  const moved = { id: '8', report_floor_id: '2' };
  const rest = { shown: {}, asked: { reportId: '5' } };
  await TestBed.inject(WindowReportService).savePaneCount({ paneInfo: moved }, rest);
  server.lines = lines;
  setSignal(server, true);
  await sendQueue();
  const sent = server.made.map((body) => (JSON.parse(body) as { paneInfo: object }).paneInfo);
  // The count '9' is the colleague's, floor '2' is the move, '2nd' is looked up from that floor,
  // and the empty type is the default.
  expect(sent).toEqual(made.map((whole) => ({ ...whole, floor: '2nd', type: '' })));
  expect(await untold()).toEqual(refused);
});
