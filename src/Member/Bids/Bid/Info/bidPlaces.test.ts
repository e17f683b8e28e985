/*
 * Checks that a bid without a customer reads as having no place and nothing to choose, instead of
 * failing.
 */
import { TestBed } from '@angular/core/testing';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { linkOf } from '@/domain/Bids/Records/placeLink';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { BidPlaces } from './bidPlaces';

it.each([null, '', '0'])('a bid for the customer %j has no place, and none to choose', async (linkId) => {
  await startApp();
  const link = linkOf(moduleLookupConst.janitorial, { linkId });
  expect(await TestBed.inject(BidPlaces).read(link)).toEqual({
    customer: undefined,
    building: undefined,
    choices: [],
  });
});

it('a bid whose customer is gone has no place either', async () => {
  const { http } = await startApp();
  // Not awaited yet, because the read can't finish before both replies below are flushed. The
  // empty customer must win over the building list, so the choices stay empty too.
  const place = TestBed.inject(BidPlaces).read({ customerId: '12', buildingId: null });
  (await sent(http, '/Customer/12')).flush('{"data":{}}');
  (await sent(http, '/getCustomerBuildingList')).flush('{"data":[]}');
  expect(await place).toMatchObject({ customer: undefined, choices: [] });
});
