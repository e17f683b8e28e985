import type { HttpRequest, HttpResponse } from '@angular/common/http';
import { openTestSql } from '@/device/testing/openTestSql';
import { provideSync } from '@/domain/Sync/provideSync';
import { FakeServer, sendQueue, startApp, writeOffline, type Trouble } from '@/offline/testing/fakePhone';

/** Has a bid with a follow-up for its building. */
class BidServer extends FakeServer {
  followUp = 'to building 7';
  private place: object = { linkId: '12', customerBuildingId: '7' };

  override async answer(request: HttpRequest<unknown>): Promise<HttpResponse<string>> {
    const { method, url, body } = request;
    if (method === 'GET') return (await super.answer(request)).clone({ body: this.bid() });
    const made = this.made.length;
    const reply = super.answer(request);
    if (this.made.length > made && url.endsWith('/removeAllFollowUpsByReportId')) this.followUp = '';
    if (this.made.length > made && url.endsWith('/501')) Object.assign(this.place, JSON.parse(String(body)));
    return reply;
  }

  /** As a colleague does it at the desk, who then schedules the follow-up anew. */
  move(customerBuildingId: string): void {
    Object.assign(this.place, { customerBuildingId });
    this.followUp = `to building ${customerBuildingId}`;
  }

  private bid = () => JSON.stringify({ data: this.place });
}

const toBuilding8 = { reportid: '501', linkId: '12', customerBuildingId: '8' };

it.each<[string, string | undefined, Trouble, string]>([
  ['removes them', undefined, undefined, ''],
  ['removes them before a save whose reply gets lost', undefined, 'lost reply', 'to building 8'],
  ['removes those that a colleague has scheduled for another place', '9', undefined, ''],
  ['keeps those that a colleague has scheduled for the same place', '8', undefined, 'to building 8'],
])('a bid that was moved without a signal: %s', async (_, colleagues, trouble, left) => {
  const server = new BidServer();
  startApp(openTestSql(), server, { providers: [provideSync()] });
  await writeOffline(server, ['Janitorial/Report/501', toBuilding8]);
  if (colleagues) server.move(colleagues);
  server.trouble = (_n, body) => (body.includes('"reportid"') ? trouble : undefined);
  await sendQueue();
  if (trouble) {
    expect(server.followUp).toBe('');
    server.move('8');
    server.trouble = () => undefined;
    await sendQueue();
  }
  expect(server.followUp).toBe(left);
});
