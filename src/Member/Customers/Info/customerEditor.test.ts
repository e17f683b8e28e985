/*
 * Checks that an editor opened after a picker has read the list shows that older row at once, and
 * that a newer row then fills in only what the user hasn't typed over. The list request is
 * answered twice: once for the picker, and once for the editor after a field has been edited.
 */
import { TestBed } from '@angular/core/testing';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { ActiveCustomer } from '@/domain/Customers/activeCustomer';
import { CustomerService } from '@/domain/Customers/customerService';
import { RecordLinks } from '../Form/recordLinks';
import { RecordPhoto } from '../Photo/recordPhoto';
import { CustomerEditor } from './customerEditor';

it('shows a customer as the last list had it, and keeps what was typed when a newer one arrives', async () => {
  TestBed.configureTestingModule({ providers: [CustomerEditor, RecordLinks, RecordPhoto] });
  const { http } = await startApp();
  const answerList = async (city: string) => {
    const row = {
      id: '12',
      buildingId: null,
      isProspect: '0',
      buildingName: 'Harbor',
      address: 'Pier 1',
      city,
    };
    (await sent(http, 'getCustomerBuildingsForUser')).flush(JSON.stringify({ data: [row] }));
  };
  const picker = TestBed.inject(CustomerService).getCustomerBuildingsByAccessAndFilters({}, 'withCustomers');
  await answerList('Salem');
  await picker;
  TestBed.inject(ActiveCustomer).set('customer', { id: '12', name: 'Harbor' });

  const editor = TestBed.inject(CustomerEditor);
  // The editor's own list request is still unanswered here, so 'Salem' can only come from the row
  // that the picker read.
  await vi.waitFor(() => expect(editor.draft()?.values().city).toBe('Salem'));
  expect(editor.isUpToDate()).toBe(false);
  editor.draft()!.change({ address: 'Pier 2' });
  await answerList('Portland');
  await vi.waitFor(() => expect(editor.isUpToDate()).toBe(true));
  // The typed address wins over the 'Pier 1' of the second answer, while the untouched city
  // follows it.
  expect(editor.draft()!.values()).toMatchObject({ address: 'Pier 2', city: 'Portland' });
});
