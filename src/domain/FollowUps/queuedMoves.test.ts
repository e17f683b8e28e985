/*
 * Checks, on a fake phone and server, when the follow-ups of a bid that was moved offline are
 * removed. The server holds one bid and at most one follow-up, whose id names the building it was
 * scheduled for. A test queues a move, lets a colleague act or a request fail, sends the queue,
 * and reads what `followUp` has left.
 */
import type { HttpRequest, HttpResponse } from '@angular/common/http';
import { openTestSql } from '@/device/testing/openTestSql';
import { provideSync } from '@/domain/Sync/provideSync';
import { FakeServer, sendQueue, startApp, writeOffline, type Trouble } from '@/offline/testing/fakePhone';

/** Has a bid with a follow-up for its building. */
class BidServer extends FakeServer {
  /**
   * Its text is also the row's id, by which the removal tells old follow-ups from new ones. Empty
   * stands for none.
   */
  followUp = 'to building 7';
  private place: object = { linkId: '12', customerBuildingId: '7' };

  override async answer(request: HttpRequest<unknown>): Promise<HttpResponse<string>> {
    const { method, url, body } = request;
    const made = this.made.length;
    const reply = super.answer(request);
    const answer = async (data: unknown) => (await reply).clone({ body: JSON.stringify({ data }) });
    if (method === 'GET') return answer(this.place);
    if (url.endsWith('/getFollowUps')) return answer(this.followUp ? [{ id: this.followUp }] : []);
    // The reply isn't awaited here, so a write that the server took still has its effect when its
    // reply gets lost.
    if (this.made.length > made && url.endsWith('/removeAllFollowUpsByReportId')) this.followUp = '';
    if (this.made.length > made && url.endsWith('/501')) Object.assign(this.place, JSON.parse(String(body)));
    return reply;
  }

  /** As a colleague does it at the desk, who then schedules the follow-up anew. */
  move(customerBuildingId: string): void {
    Object.assign(this.place, { customerBuildingId });
    this.followUp = `to building ${customerBuildingId}`;
  }
}

const moveTo = (customerBuildingId: string): [string, object] => [
  'Janitorial/Report/501',
  { reportid: '501', linkId: '12', customerBuildingId },
];

let server: BidServer;
beforeEach(() => {
  server = new BidServer();
  startApp(openTestSql(), server, { providers: [provideSync()] });
});

/** Sends the queue while the bid's own save meets trouble. */
async function sendWith(trouble: Trouble): Promise<void> {
  // The bid's own save spells "reportid" in lower case. The removal sends `reportId`, so it passes
  // without trouble.
  server.trouble = (_n, body) => (body.includes('"reportid"') ? trouble : undefined);
  await sendQueue();
  server.trouble = () => undefined;
}

it.each([
  ['removes them', undefined, ''],
  ['removes those that a colleague has scheduled for another place', '9', ''],
  ['keeps those that a colleague has scheduled for the same place', '8', 'to building 8'],
])('a bid that was moved without a signal: %s', async (_, colleagues, left) => {
  await writeOffline(server, moveTo('8'));
  if (colleagues) server.move(colleagues);
  await sendQueue();
  expect(server.followUp).toBe(left);
});

it('removes them after a save whose reply got lost, but not those that a colleague has scheduled since', async () => {
  for (const [colleagues, left] of [
    [undefined, ''],
    ['9', 'to building 9'],
  ] as const) {
    await writeOffline(server, moveTo(colleagues ?? '8'));
    await sendWith('lost reply');
    if (colleagues) server.move(colleagues);
    // The server already has the bid at its new place by now, so only the note from the first try
    // still tells the former one.
    await sendQueue();
    expect(server.followUp).toBe(left);
    // The first round has left the bid at building 8, so the second needs a follow-up there before
    // it moves the bid to 9.
    server.followUp = 'to building 8';
  }
});

it.each<Trouble>([422, 500])('keeps them while the move meets %s, and when it is undone', async (trouble) => {
  await writeOffline(server, moveTo('8'));
  for (let sync = 0; sync < 4; sync++) await sendWith(trouble);
  expect(server.followUp).toBe('to building 7');
  // The note of the failed tries names building 7 too, so the places are equal and nothing is
  // removed.
  await writeOffline(server, moveTo('7'));
  await sendQueue();
  expect(server.followUp).toBe('to building 7');
  await writeOffline(server, moveTo('8'));
  await sendQueue();
  expect(server.followUp).toBe('');
});

it('removes them wherever the app is stopped', async () => {
  // Each round stops the app half a step later, on a new database and server, until the queue is
  // through before the stop comes.
  for (let stops = 0, end: unknown = 'killed'; end === 'killed'; stops++) {
    const sql = openTestSql();
    server = new BidServer();
    startApp(sql, server, { providers: [provideSync()] });
    await writeOffline(server, moveTo('8'));
    const { death } = startApp(sql, server, { stepsToLive: stops / 2, providers: [provideSync()] });
    end = await Promise.race([sendQueue(), death]);
    startApp(sql, server, { providers: [provideSync()] });
    await sendQueue();
    expect(server.followUp).toBe('');
  }
});
