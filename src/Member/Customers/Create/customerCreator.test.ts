import { TestBed } from '@angular/core/testing';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { HistoryService } from '@/common/Navigation/historyService';
import { NewCustomerDefaults } from '@/domain/Customers/newCustomerDefaults';
import { press, shownDialog } from '@/testing/dialogs';
import { RecordPhoto } from '../Photo/recordPhoto';
import { CustomerCreator } from './customerCreator';

/** A form whose first "Add" got no reply, and nor did the question whether it made the customer. */
async function loseReply() {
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
  const create = () => sent(http, '/Janitorial/Customer');

  creator.draft.change({ name: 'Alder Bank' });
  void creator.add();
  (await nameCheck()).flush('{"data":null}');
  const first = await create();
  first.error(new ProgressEvent('error'));
  (await nameCheck()).error(new ProgressEvent('error'));
  await shownDialog('Failed to create customer');
  await press('OK');

  /** The server is asked with the first request, whatever was typed since. */
  const answerAgain = async (reply: string) => {
    const again = await create();
    const keyOf = ({ request }: typeof first) => request.headers.get('Idempotency-Key');
    expect([again.request.body, keyOf(again)]).toEqual([first.request.body, keyOf(first)]);
    again.flush(reply);
  };
  return { http, go, creator, nameCheck, answerAgain };
}

const namesake = '{"data":{"id":"77","name":"Alder Bank","isProspect":"0"}}';

it('goes on with the customer that a try without a reply has made', async () => {
  const { http, go, creator, nameCheck, answerAgain } = await loseReply();
  void creator.add();
  (await nameCheck()).error(new ProgressEvent('error'));
  await shownDialog('could not be checked');
  await press('OK');

  creator.draft.change({ city: 'Salem' });
  const added = creator.add();
  (await nameCheck()).flush(namesake);
  await answerAgain('{"data":{"id":"77","name":"Alder Bank"}}');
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

it('leaves alone the customer of that name whom a colleague has added meanwhile', async () => {
  const { http, creator, nameCheck, answerAgain } = await loseReply();
  creator.draft.change({ city: 'Salem' });
  void creator.add();
  (await nameCheck()).flush(namesake);
  // The first request had never arrived, so this one made a second customer.
  await answerAgain('{"data":{"id":"78","name":"Alder Bank"}}');
  const removal = await sent(http, '/Janitorial/Customer/78');
  expect(removal.request.method).toBe('DELETE');
  removal.flush('{"data":true}');
  const newCheck = await nameCheck();
  expect(JSON.parse(newCheck.request.body as string)).toMatchObject({ id: '0' });
  newCheck.flush(namesake);
  await shownDialog('Customer Name Already In Use');
  expect(creator.draft.values()).toMatchObject({ name: 'Alder Bank', city: 'Salem' });
});
