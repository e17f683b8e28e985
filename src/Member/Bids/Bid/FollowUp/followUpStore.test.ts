/*
 * Runs the store on a faked HTTP backend and checks what it writes and what it still counts as
 * changed. `open` starts the app, waits until the page is filled and hands out the replies, the
 * bid as the server has it and `sent`, which takes out the writes recorded so far. A test plays a
 * colleague by altering those replies or that bid, which the store sees once it reads again. A
 * step that ends in a dialog is started without `await`, since the test must answer the dialog
 * before the promise settles.
 */
import { HttpBackend, HttpErrorResponse, HttpResponse, type HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { defer } from 'rxjs';
import { startApp } from '@/common/Account/testing/signedInApp';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { asShown } from '@/common/Time/wallClock';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { press, shownDialog } from '@/testing/dialogs';
import { BidShell } from '../bidShell';
import { FollowUpStore } from './followUpStore';

const replies: Record<string, unknown> = {
  getGlobalPrefs: [{ followUpType: 'first', sendSubject: 'For {First Name}', useLogo: '1' }],
  getUserPrefs: [{ followUpType: 'first', useCustom: '0', useLogo: '1' }],
  getBidPrefs: [],
  getFollowUps: [],
  getBidsDatePreference: { dateFormat_bid: 'mm/dd/yyyy' },
  getEmployeeByUserAccessId: { email: 'maria@x.example', mobile: '5035550142' },
  '12': { id: '12', name: 'Harbor', firstName: 'Ann', email: 'ann@x.example', isProspect: '0' },
};

const createdIn: Record<string, string> = { FollowUpPrefs: 'getBidPrefs', FollowUps: 'getFollowUps' };

/** `refuses` tells which writes fail, and how. */
async function open(
  refuses: (write: { url: string; body: Record<string, string> }) => boolean | 504 = () => false,
) {
  // A copy, since tests replace entries and created rows are added, which would otherwise leak
  // into the next test.
  const reads = { ...replies };
  const writes: { url: string; body: Record<string, string> }[] = [];
  const handle = ({ url, body }: HttpRequest<unknown>) =>
    defer(async () => {
      const name = url.split('/').at(-1)!;
      // The calendar's request ends in `getUserPrefs` too, so it has to be picked out before the
      // lookup by name, which would answer it with the follow-up preferences.
      if (name === 'getUserPrefs' && url.includes('Calendar')) return answer({ phpTimeZone: 'UTC' });
      if (name in reads) return answer(reads[name]);
      const write = { url: url.split('/Janitorial/')[1], body: JSON.parse(String(body)) };
      // Recorded before it may be refused, so `sent()` also tells of writes that failed.
      writes.push(write);
      const refusal = refuses(write);
      if (refusal) throw new HttpErrorResponse({ status: refusal === true ? 422 : refusal, error: '{}' });
      const id = String((lastId += 1));
      // A created row joins the reply that lists its kind, so the store finds it when it reads
      // again. An update such as `FollowUps/101` has no entry in `createdIn` and leaves the reply
      // as it was.
      const read = createdIn[write.url];
      if (read) reads[read] = [...(reads[read] as object[]), { ...write.body, id }];
      return answer({ id });
    });
  // New ids start at 101, clear of the customer ids 12 and 13, which are looked up by the last
  // part of the URL as well.
  let lastId = 100;
  const answer = (data: unknown) => new HttpResponse({ body: JSON.stringify({ data }) });
  TestBed.overrideProvider(HttpBackend, { useValue: { handle } });
  const onServer = { id: '501', userAccessId: '61', linkId: '12', customerBuildingId: '' };
  let bid = { ...onServer };
  // A change to `onServer` reaches the store only through this reload, like a colleague's change
  // to a bid that is open in a tab.
  const reloadBidData = async () => void (bid = { ...onServer });
  const shell = { bid: () => bid, reloadBidData, trade: moduleLookupConst.janitorial };
  TestBed.configureTestingModule({ providers: [FollowUpStore, { provide: BidShell, useValue: shell }] });
  await startApp();
  const store = TestBed.inject(FollowUpStore);
  await vi.waitFor(() => expect(store.page.state()).toBe('filled'));
  return { store, reads, onServer, sent: () => writes.splice(0) };
}

afterEach(() => TestBed.inject(DialogOpener).dismissAll());

it('gives the bid twelve rows, and after a failure only those that are missing', async () => {
  let isDown = true;
  const { store, sent } = await open(({ body }) => isDown && body['followUpType'] === 'first');
  const first = store.prepareBid();
  await shownDialog('could not be prepared');
  await press('OK');
  expect(await first).toBe(false);
  // Six types with a template and a schedule each, the two refused rows included.
  expect(sent()).toHaveLength(12);
  expect(store.isChanged()).toBe(false);

  isDown = false;
  // The bid has ten rows by now, and normally a single template would do. After the failure the
  // store asks for both rows of each type, so the two of `first` are still made.
  expect(await store.prepareBid()).toBe(true);
  const rows = sent();
  expect(rows.map(({ url }) => url)).toEqual(['FollowUpPrefs', 'FollowUps']);
  // The user's row isn't custom, so the subject comes from the global one but the logo from the
  // user's. `{First Name}` becomes Ann, from the customer with the bid's link id 12.
  expect(rows[0].body).toMatchObject({
    reportId: '501',
    sendSubject: 'For Ann',
    sendEmail: 'ann@x.example',
    useLogo: '1',
  });
  expect(rows[1].body).toMatchObject({ selected: '0', remindText: '5035550142', sendDate: '' });
  expect(rows[1].body).not.toHaveProperty('remindByEmail');
});

it('keeps a schedule that was not saved as a change, and does not save a wrong date', async () => {
  // Matches updates, whose URL goes on with an id, so the rows themselves can still be created.
  const { store, sent } = await open(({ url }) => /^FollowUps\/\d/.test(url));
  await store.prepareBid();
  sent();
  store.change('first', { selected: true });
  const refused = store.save();
  await shownDialog('Enter Date');
  await press('OK');
  await refused;
  // The marks go three seconds after the message is closed, so they have to be looked at right
  // away.
  expect([sent(), store.problems()]).toEqual([[], { first: 'Enter Date' }]);

  store.change('first', { sendDate: asShown(new Date(2999, 0, 15)) });
  const failed = store.save();
  await shownDialog('could not be saved');
  await press('OK');
  await failed;
  expect(store.isChanged()).toBe(true);
  // The others may have gone out meanwhile.
  expect(sent().map(({ body }) => body['sendDate'])).toEqual(['2999/01/15 00:00:00']);
});

it('asks again about a schedule that is edited after "Don\'t Save"', async () => {
  const { store } = await open();
  const changes = TestBed.inject(CheckChangesService);
  TestBed.runInInjectionContext(() => changes.follow(store.isChanged));
  // Nothing puts the first edit back, so `isChanged` is true both before and after the second one,
  // and the question still has to come again.
  for (const edit of [{ selected: true }, { autoSend: false }]) {
    store.change('first', edit);
    const answer = changes.mayLeave();
    await shownDialog('Changes NOT Saved').then(() => press("Don't Save"));
    expect([await answer, changes.getCheckChanges()]).toEqual([true, false]);
  }
});

it('sends only what was changed, and the undoing of an edit that the server may have', async () => {
  let isDown = true;
  const { store, sent } = await open(({ url }) => isDown && /^FollowUps\/\d/.test(url) && 504);
  await store.prepareBid();
  sent();
  store.change('first', { autoSend: false });
  const failed = store.save();
  await shownDialog('could not be saved');
  await press('OK');
  await failed;
  isDown = false;
  // Back to the stored value, yet the 504 left `autoSend` in `unclear`, so it is sent once more.
  // The second save after this finds that list emptied and sends nothing.
  store.change('first', { autoSend: true });
  await store.save();
  await store.save();
  const id = store.entryOf('first').info.id;
  expect(sent().map(({ body }) => body)).toEqual([
    { id, autoSend: '0' },
    { id, autoSend: '1' },
  ]);
});

/** A colleague moves the bid to another customer and hands it to another estimator. */
function moveBid({ onServer, reads }: Awaited<ReturnType<typeof open>>) {
  // Altered in place, since `reloadBidData` copies from this very object.
  Object.assign(onServer, { linkId: '13', userAccessId: '62' });
  reads['13'] = { id: '13', name: 'Bay Dental', firstName: 'Bob', email: 'bob@x.example', isProspect: '0' };
  reads['getEmployeeByUserAccessId'] = { firstName: 'Nina', email: 'nina@x.example' };
  // The sender's name is filled in when the store reads, the customer's when the row is made:
  // together `Dear Bob, Nina`.
  reads['getGlobalPrefs'] = [{ followUpType: 'first', sendMessage: '{Dear First Name,} {User First Name}' }];
}

const movedTemplate = {
  reportId: '501',
  userAccessId: '62',
  sendEmail: 'bob@x.example',
  sendBcc: 'nina@x.example',
  sendMessage: 'Dear Bob, Nina',
};

it('addresses them to the customer that the bid has by now, signed by its estimator', async () => {
  const opened = await open();
  moveBid(opened);
  expect(await opened.store.prepareBid()).toBe(true);
  const rows = opened.sent().filter(({ body }) => body['followUpType'] === 'first');
  expect(rows).toMatchObject([{ body: movedTemplate }, { body: { remindEmail: 'nina@x.example' } }]);
});

it('makes them anew for a bid that was moved since they were scheduled, before one is sent or saved', async () => {
  const opened = await open();
  const { store, reads, sent } = opened;
  reads['getBidPrefs'] = [{ id: '22', followUpType: 'first', sendEmail: 'ann@x.example' }];
  const scheduled = { selected: '1', sendDate: '2999-01-15T00:00:00Z', autoSend: '1' };
  reads['getFollowUps'] = ['first', 'second'].map((followUpType) => ({
    id: `for ${followUpType}`,
    followUpType,
    ...scheduled,
  }));
  await store.page.reload();
  // Moving a bid removes its follow-ups.
  const move = () => {
    moveBid(opened);
    reads['getBidPrefs'] = reads['getFollowUps'] = [];
  };
  move();
  // The tab still holds rows for this type, but online they aren't relied on: the store reads
  // again, finds none and makes all twelve.
  expect(await store.prepare('first')).toBe(true);
  expect(store.entryOf('first').template.sendEmail).toBe('bob@x.example');
  expect(sent()).toHaveLength(12);

  store.change('first', { selected: true, sendDate: asShown(new Date(2999, 0, 15)) });
  await store.save();
  store.change('first', { autoSend: false });
  sent();
  move();
  await store.save();
  // Only `autoSend` was edited since the last save, but the selection and the date were stored in
  // a row that is gone, so the new row needs them as well.
  expect(sent().at(-1)!.body).toMatchObject({
    selected: '1',
    sendDate: '2999/01/15 00:00:00',
    autoSend: '0',
  });
  // This selection came from the row that the move removed, not from an edit here, so it isn't
  // carried over.
  expect(store.entryOf('second').info.selected).toBe(false);
});

const types = ['opportunity', 'walkthrough', 'first', 'second', 'third', 'additional'];

it('makes no second row of what a colleague has scheduled since the tab was opened', async () => {
  const { store, reads, sent } = await open();
  const scheduled = { selected: '1', sendDate: '2999-01-15T00:00:00Z', autoSend: '0' };
  // `first` is at index 2, so its template gets id 22 and its schedule id 32.
  reads['getBidPrefs'] = types.map((followUpType, at) => ({ id: `${at + 20}`, followUpType }));
  reads['getFollowUps'] = types.map((followUpType, at) => ({ id: `${at + 30}`, followUpType, ...scheduled }));
  expect(await store.prepareBid()).toBe(true);
  expect(sent()).toEqual([]);
  expect(store.entryOf('first').info).toMatchObject({ id: '32', selected: true, autoSend: false });
  expect(store.isChanged()).toBe(false);
  store.change('first', { selected: false });
  await store.save();
  expect(sent()).toEqual([{ url: 'FollowUps/32', body: { id: '32', selected: '0' } }]);
});

it('brings a schedule that a colleague has stored first only what was entered here', async () => {
  const { store, reads, sent } = await open(({ url }) => url === 'FollowUps' && 504);
  // One template is enough for a bid to count as prepared, so the save makes no other rows and its
  // sole write is the schedule of `first`.
  reads['getBidPrefs'] = [{ id: '22', followUpType: 'first' }];
  await store.page.reload();
  store.change('first', { selected: true, sendDate: asShown(new Date(2999, 0, 15)) });
  const failed = store.save();
  await shownDialog('could not be saved');
  await press('OK');
  await failed;
  expect(sent()).toHaveLength(1);

  // The failed try may be what the server has.
  store.change('first', { selected: false });
  expect(store.isChanged()).toBe(true);
  reads['getFollowUps'] = [{ id: '32', followUpType: 'first', selected: '1', autoSend: '0' }];
  await store.save();
  // The selection and the date were entered here. `autoSend` wasn't, so it is left out and the
  // colleague's `0` stands.
  expect(sent()).toEqual([
    { url: 'FollowUps/32', body: { id: '32', selected: '0', sendDate: '2999/01/15 00:00:00' } },
  ]);
  expect(store.entryOf('first').info).toMatchObject({ selected: false, autoSend: false });
  expect(store.isChanged()).toBe(false);
});
