/*
 * Checks which recipient is stored for the e-mail composer when no further building is involved,
 * so that nobody has to be asked.
 */
import { TestBed } from '@angular/core/testing';
import { sent } from '@/common/Account/testing/signedInApp';
import { startBidApp } from '@/domain/Bids/testing/startBidApp';
import { recipientConst } from '@/wiring/storageKeys';
import { ProposalExit } from './proposalExit';

it('mails the proposal of a bid without a customer to whoever its user names', async () => {
  const { storage } = await startBidApp();
  const mail = { type: 'module', module: 'carpet', bidId: '5' } as const;
  await TestBed.inject(ProposalExit).toComposer({ customerId: '' }, mail);
  expect(storage.get(recipientConst)).toEqual({ email: '', source: 'cust' });
});

// The text "0" is truthy, so it takes the `Number` check in `findRecipient` to treat it like null
// and the empty text.
it.each([null, '', '0'])(
  'mails to the customer of a bid with the building %j',
  async (customerBuildingId) => {
    const { http, storage } = await startBidApp();
    const mail = { type: 'combinedBid', module: 'carpet', bidId: '5' } as const;
    const opening = TestBed.inject(ProposalExit).toComposer({ customerId: '3', customerBuildingId }, mail);
    // `toComposer` waits for this reply, so it must come before `opening` is awaited.
    (await sent(http, '/Customer/3')).flush('{"data":{"id":"3","email":"ana@x.com"}}');
    await opening;
    expect(storage.get(recipientConst)).toEqual({ email: 'ana@x.com', source: 'cust' });
  },
);
