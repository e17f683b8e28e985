/*
 * Drives the store through a real load against a server of prepared answers, to see how typed
 * figures and those of colleagues come together. The bid's row is handed out as the same object on
 * every read, so a test changes it in place to act as a colleague, and the store sees that at its
 * next read. What a save sends is then looked up under the row's id, 3.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { AppEvents } from '@/common/Utils/appEvents';
import type { Proposal } from '@/domain/Bids/Proposals/proposal';
import { press, shownDialog } from '@/testing/dialogs';
import { calculatingTime } from '../priceTab';
import { openPrice, type PriceServer } from '../testing/openPrice';
import { JanitorialStore } from './janitorialStore';

// An import still under way could open a dialog after the dismissal and leave it to the next test,
// so the imports are awaited first.
afterEach(async () => {
  await vi.dynamicImportSettled();
  TestBed.inject(DialogOpener).dismissAll();
});

/** A bid of five visits a week. `ofBid` is its row, which colleagues may change. */
async function openJanitorial(fields: Proposal = {}, server: PriceServer = {}) {
  // The service's row and the bid's differ in their keys: the bid's carries the account 12 and the
  // report 5 that the report data below names.
  const standard: Proposal = {
    id: '1',
    userAccess_id: '0',
    reportid: '0',
    wages: '10',
    overhead: '40',
    profit: '12',
  };
  const ofBid: Proposal = {
    id: '3',
    userAccess_id: '12',
    reportid: '5',
    usewages: 'd',
    wages: '15.00',
    usetaxes: 'd',
    taxes: '12.0',
    userhours: '8.0',
    finalprice: '3500.00',
    ...fields,
  };
  // The test's own answers come last, so they can replace one of these or add one, such as the
  // answer to a save under '3'.
  const price = await openPrice('janitorial', JanitorialStore, {
    proposalExistsForBid: () => '1',
    getReportDataForMobile: () => ({ reportid: '5', userAccessId: '12', frequencyid: '5' }),
    viewList: () => [{ bfrequencyid: '5', bfrequency: '5' }],
    getProposalSet: () => [standard, ofBid],
    ...server,
  });
  return { ...price, ofBid };
}

it('saves what was typed on top of what a colleague has changed since', async () => {
  // The wage of 15.00 and the 6.0 hours are what the screen has loaded. Both are out of date by
  // the time of the save.
  const { store, sent, ofBid } = await openJanitorial({ userhours: '6.0' });
  // A colleague has set another wage, and the Day Porter's hours have been worked in.
  Object.assign(ofBid, { wages: '20.00', userhours: '8.0' });
  store.change('taxes', '10');
  await store.save();
  // Only the taxes were typed, so the wage and the hours must come from the read that precedes the
  // write, not from the screen.
  expect(sent()['3']).toMatchObject({ id: '3', taxes: '10.0', wages: '20.00', userhours: '8.0' });
  expect(store.worksheet()).toMatchObject({ wages: '20.00', hours: '8.0' });
});

it('prices what was typed anew when a sync has ended', async () => {
  const { store, ofBid } = await openJanitorial();
  store.change('hours', '6');
  // Changed in place without an event, so the screen still shows 15.00 until the sync is
  // announced.
  ofBid['wages'] = '20.00';
  TestBed.inject(AppEvents).emit('quietSyncComplete');
  await vi.waitFor(() => expect(store.worksheet().wages).toBe('20.00'));
  // As typed, or the field would change under the user's hands.
  expect(store.worksheet()).toMatchObject({ hours: '6', hoursPerMonth: '130.0', wagesPerMonth: '2600.00' });
});

it('keeps a wage that a sync has brought while the average of several cleaners was worked out', async () => {
  const { store, sent, ofBid } = await openJanitorial();
  ofBid['wages'] = '20.00';
  TestBed.inject(AppEvents).emit('quietSyncComplete');
  await vi.waitFor(() => expect(store.worksheet().wages).toBe('20.00'));
  // The average of 15.00 was worked out from the old wage. As it isn't to be used, the field is
  // only formatted again and must not fall back to it.
  store.setWage({ result: '15.00', use: false });
  expect(store.worksheet().wages).toBe('20.00');
  store.change('taxes', '10');
  await store.save();
  expect(sent()['3']).toMatchObject({ wages: '20.00', taxes: '10.0' });
});

it('leaves a percentage to the colleague who has typed it, if it was only suggested here', async () => {
  const { store, sent, ofBid } = await openJanitorial({ useoverhead: 'c', useprofit: 'c' });
  store.change('hours', '3');
  // Only setTimeout is replaced, so the pause of the recalculation can be skipped while the rest
  // of the asynchronous work runs as usual.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  const calculating = store.recalculate();
  await vi.advanceTimersByTimeAsync(calculatingTime);
  vi.useRealTimers();
  await calculating;
  Object.assign(ofBid, { overhead: '30.0', overheadchange: 'Y' });
  await store.save();
  // The overhead on this screen came from a suggestion, without the mark of having been typed. It
  // therefore gives way to the colleague's 30.0, while the typed hours are sent.
  expect(sent()['3']).toMatchObject({ userhours: '3.0', overhead: '30.0', overheadchange: 'Y' });
});

it('takes back a figure of which it never heard whether it was saved', async () => {
  const { store, sent, ofBid } = await openJanitorial(
    {},
    {
      '3': (record) => {
        // The record is stored before the error is thrown: the server has the new wage, but the
        // screen can't know it.
        Object.assign(ofBid, record);
        throw new HttpErrorResponse({ status: 504 });
      },
    },
  );
  const save = async (wage: string) => {
    store.change('wages', wage);
    // Not awaited yet, since the dialog comes up while the save is running and has to be closed
    // first.
    const saving = store.save();
    await shownDialog('Please Try Again');
    await press('OK');
    await saving;
    return sent()['3'];
  };
  expect(await save('20')).toMatchObject({ wages: '20.00' });
  // 15 equals the wage that was first loaded, so a plain comparison would find nothing typed and
  // leave the server at 20.00. The field has to be remembered as unclear for 15.00 to be sent.
  expect(await save('15')).toMatchObject({ wages: '15.00' });
});
