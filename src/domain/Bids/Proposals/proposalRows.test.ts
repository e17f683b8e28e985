/*
 * Checks how a price gets its proposal rows and what is saved of it. The first test runs the
 * reading service against a mocked server; the other two call the pure functions behind it
 * directly, without starting the app.
 */
import { TestBed } from '@angular/core/testing';
import { startApp } from '@/common/Account/testing/signedInApp';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { ProposalRows } from './proposalRows';
import { janitorialPriceRecord, withFallbacks } from './proposalSet';

const reply = (data: unknown) => JSON.stringify({ data });

it("a window bid without a row gets the account's values, but none of its keys", async () => {
  const { http } = await startApp();
  const bid = { id: '5', userAccessId: '3', isCommercial: '1' };
  const reading = TestBed.inject(ProposalRows).readForWorksheet(moduleLookupConst.window, bid);
  // The reading isn't awaited yet, since it can't finish before the replies below. `match` also
  // takes the requests off the open list, so the ones found must be kept.
  const requests = await vi.waitUntil(() => {
    const found = http.match(() => true);
    return found.length > 0 && found;
  });
  const table = { db: 'Window', table: 'Report_Proposal' };
  // The bid's own row is asked for without the kind of building.
  expect(requests.map(({ request }) => JSON.parse(request.body as string) as unknown)).toEqual([
    { ...table, userAccess_id: '3', report_id: '5' },
    { ...table, userAccess_id: '3', report_id: '0', isCommercial: 1 },
    { ...table, userAccess_id: '0', report_id: '0', isCommercial: 1 },
  ]);
  const custom = { id: '20', report_id: '0', wages: '15' };
  [[], [custom], [{ id: '1', wages: '9' }]].forEach((rows, at) => requests[at].flush(reply(rows)));
  expect(await reading).toEqual({ bid: { wages: '15' }, custom, default: { id: '1', wages: '9' } });
});

// Without an `id`, the row is laid over a copy of the account's: condition 4 wins over 3, and
// wages of 15 are filled in.
it("a bid's first row that waits for a signal gets the account's values for what it lacks", () => {
  const custom = { id: '20', report_id: '0', wages: '15', pricegen_condition: '3' };
  const waiting = { report_id: '5', pricegen_condition: '4' };
  expect(withFallbacks({ bid: waiting, custom }, 'report_id').bid).toEqual({ ...waiting, wages: '15' });
});

it('a saved janitorial price marks only what the user has changed', () => {
  const figures = {
    wages: 1,
    taxes: 2,
    overhead: 3,
    otherexpenses: 4,
    profit: 5,
    minprofit: 6,
    finalprice: 7,
    hourly_rate: 8,
  };
  // Only `profitchange` turns from N to Y, and `coverletter` isn't sent.
  const row = { id: '9', overheadchange: 'N', useother: 'c', profitchange: 'N', coverletter: 'Dear' };
  expect(janitorialPriceRecord(row, { figures, changed: { profit: true } })).toEqual({
    ...figures,
    id: '9',
    usewages: 'd',
    userhours: '0.0',
    overheadchange: 'N',
    useother: 'c',
    profitchange: 'Y',
  });
});
