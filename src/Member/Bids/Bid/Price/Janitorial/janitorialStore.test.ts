import { TestBed } from '@angular/core/testing';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import type { Proposal } from '@/domain/Bids/Proposals/proposal';
import { openPrice } from '../testing/openPrice';
import { JanitorialStore } from './janitorialStore';

afterEach(async () => {
  await vi.dynamicImportSettled();
  TestBed.inject(DialogOpener).dismissAll();
});

it('saves what was typed on top of what a colleague has changed since', async () => {
  const standard: Proposal = { id: '1', userAccess_id: '0', reportid: '0', overhead: '40', profit: '12' };
  const ofBid: Proposal = {
    id: '3',
    userAccess_id: '12',
    reportid: '5',
    usewages: 'd',
    wages: '15.00',
    usetaxes: 'd',
    taxes: '12.0',
    userhours: '6.0',
    finalprice: '3500.00',
  };
  const { store, sent } = await openPrice('janitorial', JanitorialStore, {
    proposalExistsForBid: () => '1',
    getReportDataForMobile: () => ({ reportid: '5', userAccessId: '12' }),
    getProposalSet: () => [standard, ofBid],
  });
  // A colleague has set another wage, and the Day Porter's hours have been worked in.
  Object.assign(ofBid, { wages: '20.00', userhours: '8.0' });
  store.change('taxes', '10');
  await store.save();
  expect(sent()['3']).toMatchObject({ id: '3', taxes: '10.0', wages: '20.00', userhours: '8.0' });
  expect(store.worksheet()).toMatchObject({ wages: '20.00', hours: '8.0' });
});
