/*
 * Tests `JanitorialProposals` against requests that are answered by hand, so each test also fixes
 * which requests are made and in what order.
 */
import { TestBed } from '@angular/core/testing';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { JanitorialProposals } from './janitorialProposals';

const reply = (data: unknown) => JSON.stringify({ data });
const ofBid = { userAccess_id: '12', reportid: '5', id: '9' };
const standard = { userAccess_id: '0', reportid: '1', wages: '10' };
/**
 * The empty `userAccessId` makes the read fall back to the signed-in user's, 12.
 */
const once = { id: '5', userAccessId: '', frequencyid: '12' };

it('a price without a row of its bid gets one before it is saved', async () => {
  const { http } = await startApp();
  const proposals = TestBed.inject(JanitorialProposals);
  const reading = proposals.readSet(once);
  const set = await sent(http, 'getProposalSetOneTime');
  expect(set.request.body).toContain('"userAccess_id":"12"');
  set.flush(reply([standard]));
  const found = await reading;
  // With no custom row the standard one takes its place, and the bid's is an empty object.
  expect(found).toEqual({ default: standard, custom: standard, bid: {} });

  const making = proposals.withBidRow(once, found);
  (await sent(http, 'createProposalForBid')).flush(reply(null));
  (await sent(http, 'getProposalSetOneTime')).flush(reply([standard, ofBid]));
  expect((await making).bid).toEqual(ofBid);
  // Once the row has an id, the very same set comes back and nothing is requested.
  expect(await proposals.withBidRow(once, await making)).toBe(await making);
});

// A missing choice counts as the standard wording. With "Y" the own price decides, while "N" names
// none even if one is found.
it.each([
  ['usestandard', false, true],
  [null, false, true],
  ['Y', true, true],
  ['Y', false, false],
  ['N', true, false],
])('a proposal with the wording "%s" (own price: %s) names the price: %s', async (choice, found, names) => {
  const { http } = await startApp();
  const asking = TestBed.inject(JanitorialProposals).namesPrice('5');
  // Both requests start together, and the answer needs both replies.
  (await sent(http, 'getCompensation')).flush(reply({ compensation: choice }));
  (await sent(http, 'findPrice')).flush(reply(found));
  expect(await asking).toBe(names);
});
