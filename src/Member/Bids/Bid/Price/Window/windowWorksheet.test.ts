import { TestBed } from '@angular/core/testing';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import type { Fields } from '@/domain/Bids/Records/wire';
import { openPrice } from '../testing/openPrice';
import { worksheetProviders } from '../Worksheet/worksheetProviders';
import { WindowWorksheet } from './windowWorksheet';

afterEach(async () => {
  await vi.dynamicImportSettled();
  TestBed.inject(DialogOpener).dismissAll();
});

it('changes the row that a sync has made of its first price', async () => {
  const rows: Fields[] = [];
  const { store, sent } = await openPrice(
    'window',
    WindowWorksheet,
    { getProposal_forReport: ({ report_id }) => (report_id === '5' ? rows : []) },
    worksheetProviders(WindowWorksheet),
  );
  const save = async (wage: string) => {
    store.wage.set(wage);
    await store.save();
    return sent()['updateProposalForPrice']['data'];
  };
  expect(await save('20.00')).not.toHaveProperty('id');
  rows.push({ id: '77', report_id: '5' });
  expect(await save('21.00')).toMatchObject({ id: '77', wages: '21.00' });
});
