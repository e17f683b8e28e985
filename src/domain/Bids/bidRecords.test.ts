/*
 * Checks that both ways of reading a bid reject with `isGone`, whichever form of "none" the server
 * answers with.
 */
import { TestBed } from '@angular/core/testing';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { BidRecords } from './bidRecords';

it.each(['null', '[]', '{}'])('a bid that is answered with %s is gone', async (data) => {
  const { http } = await startApp();
  const records = TestBed.inject(BidRecords);
  const reads = [
    [records.read(moduleLookupConst.tile, '5'), '/getReportDataForMobile'],
    [records.readWhole(moduleLookupConst.tile, '5'), '/Report/5'],
  ] as const;
  for (const [read, address] of reads) {
    // The expectation is attached before the reply is flushed, so the rejection already has a
    // handler when it comes.
    const ended = expect(read).rejects.toMatchObject({ isGone: true });
    (await sent(http, address)).flush(`{"data":${data}}`);
    await ended;
  }
});
