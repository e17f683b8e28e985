/*
 * Runs the construction worksheet with its windows against a faked server, mostly to see what a
 * save sends when the signal, a colleague or a failure gets in the way. Each test gives openPrice
 * the answers by action, often from arrays that it changes later to play the part of the server's
 * store. The body of each request is then looked up by its action in sent(), which starts afresh
 * after it has been asked.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { AppEvents } from '@/common/Utils/appEvents';
import { NetworkService } from '@/common/Utils/networkService';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import type { Fields } from '@/domain/Bids/Records/wire';
import { press, shownDialog } from '@/testing/dialogs';
import { PriceTab } from '../priceTab';
import { openPrice } from '../testing/openPrice';
import { worksheetProviders } from '../Worksheet/worksheetProviders';
import { ConstructionWorksheet } from './constructionWorksheet';
import { WindowCleaning } from './windowCleaning';

afterEach(async () => {
  // An import still under way could open a dialog after the others have been dismissed, so it is
  // awaited first.
  await vi.dynamicImportSettled();
  TestBed.inject(DialogOpener).dismissAll();
});

it('without a signal, saves all but the first windows, which stay unsaved', async () => {
  let floors: Fields[] = [];
  const line = { id: '1', worktype_id: '2', sqft: '500', phase: '1', difficulty: '3' };
  const { store, sent } = await openPrice(
    'construction',
    ConstructionWorksheet,
    {
      getReportWorktype: () => [line],
      addWindowCleaningData: () => '8',
      updateCleaningFloorPanes: (body) => {
        // New floors come without an id and get one by their place. An id that a floor already has
        // would win, as the floor is spread last.
        floors = (body['floors'] as Fields[]).map((floor, at) => ({ id: String(at + 1), ...floor }));
      },
      getWindowCleaningFloorData: () => floors,
    },
    [WindowCleaning, ...worksheetProviders(ConstructionWorksheet)],
  );
  TestBed.inject(WindowCleaning).setPanes('1', '10');
  // The line is changed too, so that there is something that can be saved without a signal.
  store.setField(store.lines()[0], 'difficulty', '5');
  await store.calculateAll(0);

  TestBed.inject(NetworkService).setOnline(false);
  // Not awaited yet: the save goes on only once the dialog is answered.
  const saving = store.save();
  await shownDialog('windows can only be saved with a connection');
  await press('OK');
  await saving;
  expect(Object.keys(sent())).toEqual(['updateWorktype']);
  // The windows are not taken as saved while they must wait, so the 10 panes still count as a
  // change and go out with the next save.
  expect(TestBed.inject(CheckChangesService).getCheckChanges()).toBe(true);

  TestBed.inject(NetworkService).setOnline(true);
  await store.save();
  expect(sent()['updateWindowCleaningData']).toMatchObject({ data: { id: '8', paneTotal: 10 } });
  // All 20 floors are stored, most with 0 panes; the filter leaves those with windows.
  expect(floors.map(({ panes }) => panes).filter(Boolean)).toEqual([10]);
  expect(TestBed.inject(CheckChangesService).getCheckChanges()).toBe(false);
});

it.each([
  ['a bid without windows', []],
  ['windows whose first save was broken off', [{ id: '7', condition: '1', accessibility: 1 }]],
])('to %s, adds windows beside those that a colleague has entered meanwhile', async (_, found: Fields[]) => {
  // A copy, because the test replaces the first block and would otherwise alter the table of
  // cases.
  const blocks = structuredClone(found);
  const floors: Fields[] = [];
  const { store, sent } = await openPrice(
    'construction',
    ConstructionWorksheet,
    {
      getReportWorktype: () => [],
      getWindowCleaningData: () => blocks,
      getWindowCleaningFloorData: () => floors,
    },
    [WindowCleaning, ...worksheetProviders(ConstructionWorksheet)],
  );
  // From here on the server has what the colleague entered after this page was opened: another
  // condition, and 12 panes on the second floor.
  blocks[0] = { id: '7', condition: '5', accessibility: 1 };
  for (let at = 0; at < 20; at++) floors.push({ id: at + 70, floorNumber: at + 1, panes: at === 1 ? 12 : 0 });
  TestBed.inject(WindowCleaning).setPanes('1', '10');
  await store.calculateAll(0);
  TestBed.inject(PriceTab).worksheetChanged.set(false);
  await store.save();
  const saved = sent();
  // The first case finds the id of the block by asking again before it would add one. The second
  // has that id already and only takes over those of the floors.
  expect(saved).not.toHaveProperty('addWindowCleaningData');
  // The 10 panes entered here and the 12 of the colleague make 22. The condition is the
  // colleague's, since it was not touched here.
  expect(saved['updateWindowCleaningData']).toMatchObject({
    data: { id: '7', condition: '5', paneTotal: 22 },
  });
});

it('takes back first windows of which it never heard whether they were saved', async () => {
  const floors: Fields[] = [];
  const { store, sent } = await openPrice(
    'construction',
    ConstructionWorksheet,
    {
      getReportWorktype: () => [],
      addWindowCleaningData: () => '8',
      getWindowCleaningFloorData: () => floors,
      // The floors are stored before the error is thrown, as when the server did its work but the
      // reply was lost.
      updateCleaningFloorPanes: (body) => {
        floors.push(...(body['floors'] as Fields[]).map((floor, at) => ({ id: String(at + 1), ...floor })));
        throw new HttpErrorResponse({ status: 504 });
      },
    },
    [WindowCleaning, ...worksheetProviders(ConstructionWorksheet)],
  );
  const save = async (panes: string) => {
    TestBed.inject(WindowCleaning).setPanes('1', panes);
    await store.calculateAll(0);
    TestBed.inject(PriceTab).worksheetChanged.set(false);
    const saving = store.save();
    await shownDialog('could not be saved');
    await press('OK');
    await saving;
    return sent()['updateCleaningFloorPanes']['floors'] as Fields[];
  };
  expect(await save('10')).toHaveLength(20);
  // 0 is what the first floor had at the start, yet it must be sent, as the server may hold the
  // 10. The other floors match what was sent before and stay out.
  expect(await save('0')).toMatchObject([{ floorNumber: '1', panes: 0 }]);
});

it('leaves the windows alone when only a line was changed without a signal', async () => {
  const block = { id: '7', condition: '2', accessibility: '1' };
  // Every floor has an id, so these windows could be saved without a signal and no dialog holds up
  // the save.
  const floors = Array.from({ length: 20 }, (_, at) => ({ id: at + 70, floorNumber: at + 1, panes: '3' }));
  const line = { id: '1', worktype_id: '2', sqft: '500', phase: '1', difficulty: '3' };
  const { store, sent } = await openPrice(
    'construction',
    ConstructionWorksheet,
    {
      getReportWorktype: () => [line],
      getWindowCleaningData: () => [block],
      getWindowCleaningFloorData: () => floors,
    },
    [WindowCleaning, ...worksheetProviders(ConstructionWorksheet)],
  );
  const windows = TestBed.inject(WindowCleaning);
  // A sync brings what a colleague has chosen, who may go on.
  block.condition = '5';
  TestBed.inject(AppEvents).emit('quietSyncComplete');
  // The new condition changes the price of the windows as well, so they differ from what was
  // stored without any edit by the user.
  await vi.waitFor(() => expect(windows.block().condition).toBe('5'));
  const save = async () => {
    await store.calculateAll(0);
    TestBed.inject(PriceTab).worksheetChanged.set(false);
    await store.save();
    return Object.keys(sent());
  };
  TestBed.inject(NetworkService).setOnline(false);
  store.setField(store.lines()[0], 'difficulty', '5');
  // Without a signal, a change that only a sync has brought is not sent, as it could overwrite
  // what the colleague does next.
  expect(await save()).toEqual(['updateWorktype']);
  windows.choose('accessibility', '4');
  // A choice of the user's own is sent even so. No pane was edited, so the floors stay out of it.
  expect(await save()).toEqual(['updateWindowCleaningData']);
});

it.each(['getProposal_forReport', 'getPriceAdjustments_byWorktypeId'])(
  'keeps the old price on show, and tells that it is old, when a sync is followed by a failure of %s',
  async (action) => {
    const line = { id: '1', worktype_id: '2', sqft: '500', phase: '1', difficulty: '3' };
    let isDown = false;
    // Gives nothing at first, so that the sheet opens with a price, and fails once isDown is set.
    const answer = () => {
      if (isDown) throw new HttpErrorResponse({ status: 500 });
    };
    const server = { getReportWorktype: () => [line], [action]: answer };
    const providers = [WindowCleaning, ...worksheetProviders(ConstructionWorksheet)];
    const { store } = await openPrice('construction', ConstructionWorksheet, server, providers);
    const tab = TestBed.inject(PriceTab);
    const [price, reading] = [store.lines()[0].price, tab.reading()];
    expect(price).toBeDefined();

    isDown = true;
    TestBed.inject(AppEvents).emit('quietSyncComplete');
    // Compares the promises themselves: a new one shows that the sync has started another reading,
    // whose failure is then awaited.
    await vi.waitFor(() => expect(tab.reading()).not.toBe(reading));
    await expect(tab.reading()).rejects.toThrow();
    expect(store.lines()[0].price).toEqual(price);
  },
);
