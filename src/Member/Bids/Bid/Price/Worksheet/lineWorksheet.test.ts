/*
 * Opens the carpet, maid and moving worksheets with canned answers per request, edits their lines
 * through the store, saves, and compares the requests that went out. The answers are closures over
 * arrays and objects that a test goes on changing after the worksheet is open. This plays a
 * colleague's edits on the server, which the worksheet meets when it reads lines and wage anew
 * before a write or after a sync. What the expectations guard is the merge: a change made here
 * wins, and whatever was left alone follows the server.
 */
import { HttpErrorResponse } from '@angular/common/http';
import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { AppEvents } from '@/common/Utils/appEvents';
import { NetworkService } from '@/common/Utils/networkService';
import type { WorktypeLine } from '@/domain/Bids/Records/priceRows';
import type { Fields } from '@/domain/Bids/Records/wire';
import { press, shownDialog } from '@/testing/dialogs';
import { CarpetWorksheet } from '../Carpet/carpetWorksheet';
import { MaidWorksheet } from '../Maid/maidWorksheet';
import { MovingWorksheet } from '../Moving/movingWorksheet';
import { PriceTab } from '../priceTab';
import { openPrice } from '../testing/openPrice';
import type { SheetLine } from './lineWorksheet';
import type { Worksheet } from './worksheet';
import { worksheetProviders } from './worksheetProviders';

const carpet = {
  worktype_id: '11',
  sqft: '1236',
  carpetCondition: '3',
  userPriceSqft: '-1',
  userPriceVisit: '-1',
};
const flags = { panes: '0', pets: '0', stove: '0', fridge: '0' };
const rates = { basePrice: '0.3', priceDiff: '0.1', wagePercent: '0.02' };

/**
 * Answering with an id and wages makes the bid count as priced. `hasOwnWage` is then true from the
 * start, so a save leaves the wage out unless it was changed. A test of a first price passes its
 * own answer instead.
 */
async function openCarpet(
  getProposal_forReport = ({ report_id }: Fields): Fields[] => [{ id: '3', report_id, wages: '15.00' }],
) {
  // The request answers with this very array, so a test that changes a row in it changes what the
  // next read returns.
  const stored: WorktypeLine[] = ['1', '2'].map((id) => ({ id, ...carpet, ...rates }));
  const sheet = await openPrice(
    'carpet',
    CarpetWorksheet,
    { getReportWorktype: () => stored, getProposal_forReport },
    worksheetProviders(CarpetWorksheet),
  );
  return { ...sheet, stored };
}

afterEach(async () => {
  // Imports still under way finish first, so that whatever they open is there to be dismissed and
  // doesn't reach into the next test.
  await vi.dynamicImportSettled();
  TestBed.inject(DialogOpener).dismissAll();
});

/** Without the pause that lets users see a calculation. */
async function save(sheet: Worksheet) {
  await sheet.calculateAll(0);
  TestBed.inject(PriceTab).worksheetChanged.set(false);
  await sheet.save();
}

/** The lines that a save has sent, as id, area and condition. */
const linesIn = ({ updateWorktype }: Record<string, Fields>) =>
  (updateWorktype['worktype'] as WorktypeLine[]).map((line) => [
    line.id,
    line['sqft'],
    line['carpetCondition'],
  ]);

it('reads the lines again after a sync, on which unsaved inputs stay', async () => {
  const { store, stored } = await openCarpet();
  const [first, second] = store.lines();
  store.change(first, { area: '900' }, 'area');
  store.setField(second, 'carpetCondition', '5');
  for (const line of stored) line['sqft'] = '2236';
  TestBed.inject(AppEvents).emit('quietSyncComplete');
  // Waits on the second line, as the area text of the first stays "900" before and after the sync.
  await vi.waitFor(() => expect(store.lines()[1].area).toBe('2236.0'));
  expect(store.lines()).toMatchObject([
    // As typed, or the field would change under the user's hands.
    { squareFeet: 900, area: '900' },
    { squareFeet: 2236, row: { carpetCondition: '5' } },
  ]);
});

it('saves an area that nobody typed as the server has it', async () => {
  const { store, stored, sent } = await openCarpet();
  const [first, second] = store.lines();
  // The first line gets no `typedArea`, so `rowsToSave` drops its `sqft` and the stored 2236
  // stands. The second has 900 typed, which goes out with one decimal as "900.0".
  store.setField(first, 'carpetCondition', '5');
  store.change(second, { area: '900' }, 'area');
  stored[0]['sqft'] = '2236';
  await save(store);
  expect(linesIn(sent())).toEqual([
    ['1', '2236', '5'],
    ['2', '900.0', '3'],
  ]);
  expect(store.lines().map(({ squareFeet }) => squareFeet)).toEqual([2236, 900]);

  store.setField(store.lines()[1], 'carpetCondition', '4');
  stored[1]['sqft'] = '950.0';
  await save(store);
  expect(linesIn(sent())).toEqual([
    ['1', '2236', '3'],
    ['2', '950.0', '4'],
  ]);
});

it('has a price of the user’s own follow the one that they typed, whenever the area changes', async () => {
  const { store, stored, sent } = await openCarpet();
  const saveOwn = async (fields: Partial<SheetLine<WorktypeLine>>) => {
    store.change(store.lines()[0], fields, 'input');
    await save(store);
    const [saved] = sent()['updateWorktype']['worktype'] as WorktypeLine[];
    // The last call below changes nothing, so renewing takes its prices from the stored row.
    // Without this copy they would be the initial -1 and the typed total of 900 would be lost.
    Object.assign(stored[0], saved);
    return [saved.userPriceSqft, saved.userPriceVisit];
  };
  // With `each` in the lead the total follows: 28 × 1236 / 100 = 346.08, stored as 346, and 28 ×
  // 3000 / 100 = 840 for the next area.
  expect(await saveOwn({ typed: { each: '28', total: '', lead: 'each' } })).toEqual(['28', '346']);
  expect(await saveOwn({ area: '3000' })).toEqual(['28', '840']);
  // From here the total leads and the price per square foot follows: 900 × 100 / 3000 = 30.00,
  // then 90.00 for 1000 square feet and 45.00 for 2000.
  expect(await saveOwn({ typed: { each: '28', total: '900', lead: 'total' } })).toEqual(['30.00', '900']);
  expect(await saveOwn({ area: '1000' })).toEqual(['90.00', '900']);
  // A colleague has measured more since.
  stored[0]['sqft'] = '2000';
  expect(await saveOwn({})).toEqual(['45.00', '900']);
});

it('prices a maid service for what is measured by now, until an area is typed', async () => {
  const line = {
    ...flags,
    id: '1',
    worktype_id: '44',
    parent_id: '40',
    sqft: '0',
    forCarpet: 'Y',
    difficulty: '3',
  };
  const footage = { carpet: '800' };
  const { store, sent } = await openPrice(
    'maid',
    MaidWorksheet,
    { 5: () => ({ id: '5' }), getReportWorktype: () => [line], getFootage_forBuilding: () => footage },
    worksheetProviders(MaidWorksheet),
  );
  expect(store.lines()[0].squareFeet).toBe(800);
  expect(store.isUnmeasured(store.lines()[0])).toBe(false);
  footage.carpet = '950';
  store.setField(store.lines()[0], 'difficulty', '5');
  await save(store);
  expect(store.lines()[0]).toMatchObject({ squareFeet: 950, area: '950' });
  // The area is still sent as 0. Had 950 been stored, the line would stop following the
  // measurements, since `sizeOf` falls back to `measuredArea` only when the area is 0.
  expect(linesIn(sent())).toEqual([['1', '0', undefined]]);

  store.change(store.lines()[0], { area: '700' }, 'area');
  await save(store);
  expect(linesIn(sent())).toEqual([['1', '700.0', undefined]]);
  // An emptied input counts as a typed 0. It replaces the 700 with 0.0, and the line is back at
  // the measured 950.
  store.change(store.lines()[0], { area: '' }, 'area');
  await save(store);
  expect(linesIn(sent())).toEqual([['1', '0.0', undefined]]);
  expect(store.lines()[0].squareFeet).toBe(950);

  // With neither a stored nor a measured area, square feet and price are both 0, which is what
  // `isUnmeasured` asks for.
  footage.carpet = '0';
  await save(store);
  expect(store.isUnmeasured(store.lines()[0])).toBe(true);
});

it("keeps a colleague's wage when only a condition was changed here", async () => {
  const proposals: Fields[] = [];
  // The bid opens without a wage, so a save would store the one on show. `renewWage` runs before
  // that, finds the 20 and sets `hasOwnWage`.
  const { store, sent } = await openCarpet(() => proposals);
  proposals.push({ id: '3', wages: '20.00' });
  store.setField(store.lines()[0], 'carpetCondition', '5');
  await save(store);
  expect(sent()).not.toHaveProperty('updateWage');
  expect(store.wage()).toBe(20);

  // This time the wage was typed here, so 25.00 wins over the colleague's 21.00.
  proposals[0]['wages'] = '21.00';
  store.updateWage('25.00');
  await save(store);
  expect(sent()['updateWage']).toMatchObject({ wage: '25.00' });
});

it.each<[string, string, string, Fields | undefined]>([
  ['the wage of a first price as shown', '', '15', { wage: 15, unitsPerMonth: '1' }],
  ['a wage with the units shown', '', '25.00', { wage: '25.00', unitsPerMonth: '1' }],
  ['units with the stored wage', '3', '15', { wage: '15.00', unitsPerMonth: '3' }],
])('sends %s', async (_, units, wage, expected) => {
  const layout = { id: '1', description: 'Studio', sqft: '400', difficulty: '3', ...flags };
  const { store, sent } = await openPrice(
    'moving',
    MovingWorksheet,
    {
      getLayouts: () => [layout],
      // Bid 5 has no proposal of its own when no units are given, which makes it a first price.
      // With units it has a stored wage, and the changed units alone cause the request.
      getProposal_forReport: ({ report_id }) =>
        report_id === '5' && !units ? [] : [{ id: '3', wages: '15.00' }],
    },
    worksheetProviders(MovingWorksheet),
  );
  TestBed.inject(NetworkService).setOnline(false);
  store.setField(store.lines()[0], 'difficulty', '5');
  if (units) store.setUnitsPerMonth(units);
  // A 15 in the table stands for a wage that nobody types, hence the number 15 in the first case
  // and the text "25.00" in the second.
  if (wage !== '15') store.updateWage(wage);
  await save(store);
  const { updateLayouts, updateWage } = sent();
  expect(updateLayouts['layouts']).toMatchObject([{ difficulty: '5' }]);
  const ofBid = { db: 'Moving', table: 'Report_Proposal', report_id: '5', userAccess_id: '12' };
  expect(updateWage).toEqual({ ...ofBid, ...expected });
});

it.each<[string, 'maid' | 'moving', Type<MaidWorksheet | MovingWorksheet>, Fields]>([
  ['a maid service', 'maid', MaidWorksheet, { worktype_id: '44', parent_id: '40', paneCount: '0' }],
  ['a layout', 'moving', MovingWorksheet, { paneCount: '0' }],
])('sends the number of panes with their tick: %s', async (_, key, worksheet, fields) => {
  const rows = () => [{ id: '1', description: 'Weekly', sqft: '400', difficulty: '3', ...flags, ...fields }];
  const { store, sent } = await openPrice(
    key,
    worksheet,
    { 5: () => ({ id: '5' }), getReportWorktype: rows, getLayouts: rows },
    worksheetProviders(worksheet),
  );
  // The store is a union of two worksheets, whose `setField` would want a line that fits both row
  // types.
  store.setField(store.lines()[0] as never, 'panes', '1');
  await save(store);
  const { updateWorktype, updateLayouts } = sent();
  // The stored count is 0, yet the tick must bring a 1 along, as `countIn` reads an uncounted
  // field.
  expect(updateWorktype?.['worktype'] ?? updateLayouts['layouts']).toMatchObject([
    { id: '1', panes: true, paneCount: 1 },
  ]);
});

it('keeps what a colleague has set when a first price that failed is saved again', async () => {
  const proposals: Fields[] = [];
  let isRefused = true;
  const { store, sent } = await openPrice(
    'carpet',
    CarpetWorksheet,
    {
      getReportWorktype: () => ['1', '2'].map((id) => ({ id, ...carpet, ...rates })),
      getProposal_forReport: ({ report_id }) =>
        report_id === '5' ? proposals : [{ id: '1', wages: '15.00' }],
      updateWorktype: () => {
        if (isRefused) throw new HttpErrorResponse({ status: 504 });
      },
    },
    worksheetProviders(CarpetWorksheet),
  );
  store.setField(store.lines()[0], 'carpetCondition', '5');
  // Not awaited yet, because the dialog has to be answered while the save is under way.
  const failing = save(store);
  await shownDialog('could not be saved');
  await press('OK');
  await failing;
  // The wage is written beside the lines, so it goes out although they are refused. `lacksPrices`
  // then stays true.
  expect(sent()['updateWage']).toMatchObject({ wage: 15 });

  isRefused = false;
  proposals.push({ id: '3', wages: '20.00' });
  // The 15 counts as saved, so the colleague's 20 replaces it and no wage is sent. Both lines get
  // new prices, though only the first was changed.
  await save(store);
  const { updateWorktype, ...others } = sent();
  expect(updateWorktype['worktype']).toMatchObject([{ id: '1', carpetCondition: '5' }, { id: '2' }]);
  expect(others).toEqual({});
  expect(store.wage()).toBe(20);
});
