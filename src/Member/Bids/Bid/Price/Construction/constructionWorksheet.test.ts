import { TestBed } from '@angular/core/testing';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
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
        floors = (body['floors'] as Fields[]).map((floor, at) => ({ id: String(at + 1), ...floor }));
      },
      getWindowCleaningFloorData: () => floors,
    },
    [WindowCleaning, ...worksheetProviders(ConstructionWorksheet)],
  );
  TestBed.inject(WindowCleaning).setPanes('1', '10');
  store.setField(store.lines()[0], 'difficulty', '5');
  await store.calculateAll(0);

  TestBed.inject(NetworkService).setOnline(false);
  const saving = store.save();
  await shownDialog('windows can only be saved with a connection');
  await press('OK');
  await saving;
  expect(Object.keys(sent())).toEqual(['updateWorktype']);
  expect(TestBed.inject(CheckChangesService).getCheckChanges()).toBe(true);

  TestBed.inject(NetworkService).setOnline(true);
  await store.save();
  expect(sent()['updateWindowCleaningData']).toMatchObject({ data: { id: '8', paneTotal: 10 } });
  expect(floors.map(({ panes }) => panes).filter(Boolean)).toEqual([10]);
  expect(TestBed.inject(CheckChangesService).getCheckChanges()).toBe(false);
});

it('adds its first windows to those that a colleague has entered meanwhile', async () => {
  const blocks: Fields[] = [];
  const floors = Array.from({ length: 20 }, (_, at): Fields => ({
    id: at + 70,
    floorNumber: at + 1,
    panes: 0,
  }));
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
  blocks.push({ id: '7', condition: '5', accessibility: 1 });
  floors[1]['panes'] = 12;
  TestBed.inject(WindowCleaning).setPanes('1', '10');
  await store.calculateAll(0);
  TestBed.inject(PriceTab).worksheetChanged.set(false);
  await store.save();
  const saved = sent();
  expect(saved).not.toHaveProperty('addWindowCleaningData');
  expect(saved['updateWindowCleaningData']).toMatchObject({
    data: { id: '7', condition: '5', paneTotal: 22 },
  });
});
