/*
 * Checks how the carpet worksheet saves upholstery while a colleague works on the same bid. The
 * stored rows stand in for the server: a test changes them behind the worksheet's back, saves, and
 * looks at what was sent. Own changes must win field by field, all else must stay as the colleague
 * left it, and a save that fails must lose neither changes nor prices.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import type { Fields } from '@/domain/Bids/Records/wire';
import { press, shownDialog } from '@/testing/dialogs';
import { PriceTab } from '../priceTab';
import { openPrice } from '../testing/openPrice';
import { worksheetProviders } from '../Worksheet/worksheetProviders';
import { CarpetWorksheet } from './carpetWorksheet';

// Imports under way are awaited first, or a dialog that one of them brings could open after the
// others were dismissed.
afterEach(async () => {
  await vi.dynamicImportSettled();
  TestBed.inject(DialogOpener).dismissAll();
});

it('keeps the pieces of upholstery that a colleague has entered meanwhile', async () => {
  const none = { qty: '0', protect: '0', deodorize: '0' };
  const [sofas, chairs, stools] = ['Sofas', 'Chairs', 'Stools'].map((name) => ({ ...none, name }));
  const stored: Record<string, Fields> = { 0: sofas, 1: chairs, 2: stools };
  let isCutOff = false;
  const { store, sent } = await openPrice(
    'carpet',
    CarpetWorksheet,
    {
      getUpholstry_byReport_isResidential: () => stored,
      saveByReportId: ({ upholstry }) => {
        // The rows are stored before the error is thrown, as when a server has done its work but
        // the reply gets lost.
        Object.assign(stored, structuredClone(upholstry));
        if (isCutOff) throw new HttpErrorResponse({ status: 504 });
      },
    },
    worksheetProviders(CarpetWorksheet),
  );
  // New objects take the places of the old ones, so the rows that the worksheet has already read
  // don't change with them.
  stored[0] = { ...sofas, qty: '3' };
  stored[1] = { ...chairs, protect: '1' };
  store.changeUpholstery(1, 'qty', '2');
  expect(TestBed.inject(CheckChangesService).getCheckChanges()).toBe(true);
  await store.calculateAll(0);
  TestBed.inject(PriceTab).worksheetChanged.set(false);
  await store.save();
  // Row 1 holds both changes: the quantity entered here and the protectant that the colleague
  // ticked.
  expect(sent()['saveByReportId']['upholstry']).toEqual([
    { ...sofas, qty: '3' },
    { ...chairs, qty: '2', protect: '1' },
    stools,
  ]);
  // Nothing has changed since, so no request may go out.
  await store.save();
  expect(sent()).not.toHaveProperty('saveByReportId');

  // The reply to the next save is lost, and the colleague goes on.
  const change = (pieces: string) => {
    store.changeUpholstery(1, 'qty', pieces);
    TestBed.inject(PriceTab).worksheetChanged.set(false);
  };
  isCutOff = true;
  change('4');
  const failing = store.save();
  await shownDialog('could not be saved');
  await press('OK');
  await failing;
  isCutOff = false;
  // The server now has '4' for the chairs, though the worksheet never heard so.
  stored[0] = { ...sofas, qty: '9' };
  // This is the quantity of the last save that was confirmed. It must be sent all the same, or the
  // '4' would stay on the server.
  change('2');
  await store.save();
  expect(sent()['saveByReportId']['upholstry']).toMatchObject([{ qty: '9' }, { qty: '2' }, stools]);
});

it('keeps the price of upholstery on show when a colleague’s changes can’t be read', async () => {
  let isDown = false;
  const { store } = await openPrice(
    'carpet',
    CarpetWorksheet,
    {
      getUpholstry_byReport_isResidential: () => ({ 0: { qty: '2', protect: '0', deodorize: '0' } }),
      // Opening the worksheet works; only the reading of the lines during the save fails.
      getReportWorktype: () => {
        if (isDown) throw new HttpErrorResponse({ status: 500 });
        return [];
      },
    },
    worksheetProviders(CarpetWorksheet),
  );
  const [{ price }] = store.upholstery();
  expect(price.high).toBeGreaterThan(0);
  isDown = true;
  const failing = store.save();
  await shownDialog('could not be saved');
  await press('OK');
  await failing;
  // The upholstery itself could still be read, so its rows may be new, but the price has to be the
  // earlier one and not zero.
  expect(store.upholstery()).toMatchObject([{ price }]);
});
