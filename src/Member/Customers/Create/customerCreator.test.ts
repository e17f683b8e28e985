import { TestBed } from '@angular/core/testing';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { HistoryService } from '@/common/Navigation/historyService';
import { NewCustomerDefaults } from '@/domain/Customers/newCustomerDefaults';
import { press, shownDialog } from '@/testing/dialogs';
import { RecordPhoto } from '../Photo/recordPhoto';
import { CustomerCreator } from './customerCreator';

const lost = () => new ProgressEvent('error');

it('goes on with the customer that a try without a reply has made', async () => {
  TestBed.configureTestingModule({
    providers: [
      CustomerCreator,
      { provide: RecordPhoto, useValue: { uploadPicked: async () => undefined } },
      { provide: NewCustomerDefaults, useValue: { setPreferences: async (record: object) => record } },
    ],
  });
  const { http } = await startApp();
  const go = vi.spyOn(TestBed.inject(HistoryService), 'go').mockResolvedValue(true);
  const creator = TestBed.inject(CustomerCreator);
  const nameCheck = () => sent(http, '/checkCustomerNameWithDetails');

  creator.draft.change({ name: 'Alder Bank' });
  void creator.add();
  (await nameCheck()).flush('{"data":null}');
  (await sent(http, '/Janitorial/Customer')).error(lost());
  (await nameCheck()).error(lost());
  await shownDialog('Failed to create customer');
  await press('OK');

  void creator.add();
  (await nameCheck()).error(lost());
  await shownDialog('could not be checked');
  await press('OK');

  creator.draft.change({ city: 'Salem' });
  const added = creator.add();
  (await nameCheck()).flush('{"data":{"id":"77","name":"Alder Bank","isProspect":"0"}}');
  const ownCheck = await nameCheck();
  expect(JSON.parse(ownCheck.request.body as string)).toMatchObject({ id: '77' });
  ownCheck.flush('{"data":null}');
  const save = await sent(http, '/Janitorial/Customer/77');
  expect(JSON.parse(save.request.body as string)).toEqual({ id: '77', city: 'Salem' });
  save.flush('{"data":{"id":"77","name":"Alder Bank","city":"Salem"}}');
  (await sent(http, '/session.php')).flush('{}');
  await added;
  expect(go).toHaveBeenCalledWith('member.customers.customer.info');
});
