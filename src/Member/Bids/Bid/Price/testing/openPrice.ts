/*
 * Opens the price store of a trade against a faked server, for the tests of the price screens. It
 * replaces the HTTP backend and the bid's shell, starts the app, creates the store and waits until
 * its load is filled. Requests are answered by the last part of their address, and writes are
 * noted for the caller.
 */
import { HttpBackend, HttpResponse, type HttpRequest } from '@angular/common/http';
import type { Provider, Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { defer } from 'rxjs';
import { startApp } from '@/common/Account/testing/signedInApp';
import { MemberFrame } from '@/common/Frame/memberFrame';
import type { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import type { Fields } from '@/domain/Bids/Records/wire';
import { moduleLookupConst, type TradeKey } from '@/wiring/tradeTable';
import { BidShell } from '../../bidShell';
import { PriceTab } from '../priceTab';

/** The server's answers by the action, and what the writes to it do. Other reads find nothing. */
export type PriceServer = Record<string, (body: Fields) => unknown>;

const standard: PriceServer = {
  getCurrencyForUser: () => [{ xml1: '$', xml2: '¢' }],
  getProposal_forReport: ({ report_id }) => [{ id: '3', report_id, wages: '15.00' }],
};

/** The price of bid 5, loaded. `sent` gives the writes since the last call, by their actions. */
export async function openPrice<T extends { load: PageLoad<unknown> }>(
  key: TradeKey,
  store: Type<T>,
  server: PriceServer,
  providers: Provider[] = [store],
) {
  const writes: Record<string, Fields>[] = [];
  // A test's own answers replace the standard ones of the same name.
  const answers = { ...standard, ...server };
  const handle = ({ url, body }: HttpRequest<unknown>) =>
    defer(async () => {
      const name = url.split('/').at(-1)!;
      const fields = JSON.parse(String(body ?? '{}')) as Fields;
      // Counts as a write what begins with one of these words, or consists of digits alone:
      // "updateBid" and "5" do, "getProposal_forReport" does not.
      if (/^(update|add|set|save|\d+$)/.test(name)) writes.push({ [name]: fields });
      return new HttpResponse({ body: JSON.stringify({ data: answers[name]?.(fields) ?? [] }) });
    });
  // Has to come before the app starts, since providers can't be overridden once the test injector
  // exists.
  TestBed.overrideProvider(HttpBackend, { useValue: { handle } });
  const bid = { id: '5', userAccessId: '12', buildingTypeId: '2', name: 'Clinic' };
  const shell = { trade: moduleLookupConst[key], bid: () => bid, update: () => undefined };
  TestBed.configureTestingModule({
    providers: [MemberFrame, PriceTab, { provide: BidShell, useValue: shell }, ...providers],
  });
  await startApp();
  const opened = TestBed.inject(store);
  await vi.waitFor(() => expect(opened.load.state()).toBe('filled'));
  // The splice empties the list, so the next call starts afresh. Of two writes with the same
  // action, the later one remains.
  return { store: opened, sent: () => Object.assign({}, ...writes.splice(0)) as Record<string, Fields> };
}
