/*
 * Plays through what follows when the request that creates a customer gets no reply. `loseReply`
 * brings a creator to that point, and each test then adds again and answers the requests in the
 * order in which they are sent: the name check, the account's customers, the first request
 * repeated, then a save or a removal. Whether the id in the repeated reply was already in the list
 * decides which of the two comes.
 */
import type { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { HistoryService } from '@/common/Navigation/historyService';
import { IS_LIVE } from '@/common/Requests/requestContext';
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
  // One address serves two questions: whether the lost request has taken the name, and whether the
  // draft's name is free. The tests tell them apart by their order and by the `id` in the body.
  const nameCheck = () => sent(http, '/checkCustomerNameWithDetails');
  const create = () => sent(http, '/Janitorial/Customer');

  creator.draft.change({ name: 'Alder Bank' });
  // Not awaited, because it can't finish before the replies below are given.
  void creator.add();
  (await nameCheck()).flush('{"data":null}');
  const first = await create();
  // An error without a status leaves it open whether the server made the customer. The creator
  // keeps the request and asks for the name at once, which is the second check.
  first.error(new ProgressEvent('error'));
  const secondCheck = await nameCheck();
  // The cached answer is from before the first try.
  expect(secondCheck.request.context.get(IS_LIVE)).toBe(true);
  // With this answer lost too, the creator still holds the first request, so the next `add` has to
  // settle the matter before it checks the draft.
  secondCheck.error(new ProgressEvent('error'));
  await shownDialog('Failed to create customer');
  await press('OK');

  /** The server is asked with the first request, whatever was typed since. */
  const answerAgain = async (reply: string) => {
    const again = await create();
    // The key has to be the same as well as the body, since it is what lets the server answer with
    // the record that it has already made.
    const keyOf = ({ request }: typeof first) => request.headers.get('Idempotency-Key');
    expect([again.request.body, keyOf(again)]).toEqual([first.request.body, keyOf(first)]);
    again.flush(reply);
  };
  return { http, go, creator, nameCheck, answerAgain };
}

/**
 * The creator takes from this answer just that the name is in use. The id it goes on with comes
 * from the repeated request, which may well be a different one.
 */
const namesake = '{"data":{"id":"77","name":"Alder Bank","isProspect":"0"}}';

/** The account's customers, before the first request is sent again. */
const list = async (http: HttpTestingController, ...ids: string[]) =>
  (await sent(http, '/getCustomerBuildingsForUser')).flush({ data: ids.map((id) => ({ id })) });

it('goes on with the customer that a try without a reply has made', async () => {
  const { http, go, creator, nameCheck, answerAgain } = await loseReply();
  void creator.add();
  // While the question fails, `add` stops with a notice and keeps the first request. The next
  // `add` below therefore starts with the same question again.
  (await nameCheck()).error(new ProgressEvent('error'));
  await shownDialog('could not be checked');
  await press('OK');

  creator.draft.change({ city: 'Salem' });
  const added = creator.add();
  (await nameCheck()).flush(namesake);
  // 77 is in the list, so the repeated request returns a customer that existed before it was
  // repeated, and the creator goes on with that one.
  await list(http, '12', '77');
  await answerAgain('{"data":{"id":"77","name":"Alder Bank"}}');
  const ownCheck = await nameCheck();
  // The draft is now checked under the id of the customer made, so its own name doesn't count as
  // taken.
  expect(JSON.parse(ownCheck.request.body as string)).toMatchObject({ id: '77' });
  ownCheck.flush('{"data":null}');
  const save = await sent(http, '/Janitorial/Customer/77');
  // The draft has counted its changes from the first request since the reply was lost. The name
  // went with that one, so the city alone is left to send.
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
  // 78 will not be in this list, so the creator takes it for a second customer of the name and
  // removes it again.
  await list(http, '12', '77');
  // The first request had never arrived, so this one made a second customer.
  await answerAgain('{"data":{"id":"78","name":"Alder Bank"}}');
  const removal = await sent(http, '/Janitorial/Customer/78');
  expect(removal.request.method).toBe('DELETE');
  removal.flush('{"data":true}');
  const newCheck = await nameCheck();
  // After the removal there is no customer to go on with, so the draft is checked as a new one and
  // meets the colleague's.
  expect(JSON.parse(newCheck.request.body as string)).toMatchObject({ id: '0' });
  newCheck.flush(namesake);
  await shownDialog('Customer Name Already In Use');
  expect(creator.draft.values()).toMatchObject({ name: 'Alder Bank', city: 'Salem' });
});

it('deletes no customer that was there before, though a colleague has one of the same name', async () => {
  const { http, creator, nameCheck, answerAgain } = await loseReply();
  creator.draft.change({ city: 'Salem' });
  void creator.add();
  (await nameCheck()).flush(namesake);
  // Here 78 is in the list although 77 has the same name. It may be in use by now, so it is
  // completed and not removed.
  await list(http, '77', '78');
  await answerAgain('{"data":{"id":"78","name":"Alder Bank"}}');
  const ownCheck = await nameCheck();
  expect(JSON.parse(ownCheck.request.body as string)).toMatchObject({ id: '78' });
  ownCheck.flush('{"data":null}');
  const save = await sent(http, '/Janitorial/Customer/78');
  expect(save.request.method).toBe('POST');
});

it('makes the customer anew when the one that it went on with is gone', async () => {
  const { http, creator, nameCheck, answerAgain } = await loseReply();
  void creator.add();
  (await nameCheck()).flush(namesake);
  await list(http, '77');
  await answerAgain('{"data":{"id":"78","name":"Alder Bank"}}');
  // It is deleted, and the reply is lost.
  (await sent(http, '/Janitorial/Customer/78')).error(new ProgressEvent('error'));
  // A removal without a reply doesn't count as done, so the creator holds on to 78. The name is
  // still refused, because the answer is 77.
  (await nameCheck()).flush(namesake);
  await shownDialog('Customer Name Already In Use');
  await press('OK');

  creator.draft.change({ name: 'Alder Bank North' });
  void creator.add();
  (await nameCheck()).flush('{"data":null}');
  const gone = { status: 404, statusText: 'Not Found' };
  // The 404 tells that 78 is gone after all. The creator drops the id and creates the customer
  // within the same `add`.
  (await sent(http, '/Janitorial/Customer/78')).flush('{"message":"Gone"}', gone);
  const anew = await sent(http, '/Janitorial/Customer');
  // `isActive` was never changed in the draft, so its presence shows that the whole record is sent
  // and not just the new name.
  expect(JSON.parse(anew.request.body as string)).toMatchObject({ name: 'Alder Bank North', isActive: '1' });
});
