/*
 * Drives the sent e-mail dialog in a started app, from its opening to the ways of leaving it. One
 * fixture serves all tests, while the helper chooses phone or desktop and whether the screen has a
 * record to come back to. The tests follow two stored ids, that of the record and that of the
 * viewed e-mail; which of them remains depends on how the dialog was left.
 */
import { TestBed } from '@angular/core/testing';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { openSitePage } from '@/common/Navigation/navigateService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { NetworkService } from '@/common/Utils/networkService';
import { PageAddress } from '@/common/Utils/pageAddress';
import { pause } from '@/common/Utils/pause';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { press, shownDialog } from '@/testing/dialogs';
import { siteroot } from '@/wiring/settings';
import {
  emailHistoryIdConst,
  mobileAppConst,
  selectedUserConst,
  ticketViewAttachConst,
} from '@/wiring/storageKeys';
import type { SentEmail } from './sentEmail';
import { SentEmailDialog } from './sentEmailDialog';

/**
 * Each odd value has its test: an item without a label, markup in a name and in the text, a
 * recipient in either spelling, and a file called just "pdf".
 */
const email: SentEmail = {
  emailInfo: {
    itemName: 'Without a label',
    customerName: 'Lot <B> "../"',
    historyDate: '2024-03-11T01:05:00Z',
    emailSubject: 'The subject',
    emailMessage: 'One\nTwo<script>alert(1)</script>',
    logoSrc: 'FILE_NOT_FOUND',
  },
  emailHistoryId: '5',
  recipients: [
    { emailAddress: 'ann@x.com', statusType: 'Sent', statusDate: '2024-03-11T01:05:00Z' },
    {
      email_address: 'bob@x.com',
      status_type: 'Opened',
      statusDateConverted: '2024-03-11 16:00:00',
      send_type: 'Bcc',
    },
  ],
  attachments: [{ name: 'R&D #1.PDF' }, { name: 'Offer.docx' }, { name: 'pdf' }],
  module: 'tickets',
  datePref: 'DD/MM/YYYY',
  timezonePref: 'America/New_York',
};
/**
 * "&", the space and "#" must be encoded, or they would split the query or cut it off. UAI is the
 * stored selected user, which goes before the signed-in one.
 */
const path = '/modules/openAttachment.php?UAI=30&id=5&name=R%26D%20%231.PDF&module=tickets';

async function open(mobileApp: 'Y' | 'N' = 'Y', isOfRecord = true) {
  const { storage, http } = await startApp();
  // Set before the dialog opens, because it asks for the device once, on creation.
  storage.set(mobileAppConst, mobileApp);
  storage.set(selectedUserConst, '30');
  const opener = TestBed.inject(SentEmailDialog);
  await opener.open(async () => email, isOfRecord ? { key: ticketViewAttachConst, id: '701' } : undefined);
  const dialog = await shownDialog('The subject');
  // The whole label must match. A missing button is passed over silently, so the failure shows in
  // the next expectation.
  const tap = (text: string) =>
    [...dialog.querySelectorAll('button')].find((each) => each.textContent.trim() === text)?.click();
  // A function, so that each call reads the storage anew.
  return { http, opener, dialog, tap, wayBack: () => storage.get(ticketViewAttachConst) };
}

afterEach(() => TestBed.inject(DialogOpener).dismissAll());

it("shows both spellings of a recipient in the user's zone, and forgets the way back on Close", async () => {
  const { dialog, wayBack } = await open();
  const lines = (selector: string) =>
    [...dialog.querySelectorAll(selector)].map((line) => line.textContent.replace(/\s+/g, ' ').trim());
  // New York is four hours behind UTC on that day, so 01:05 falls on the evening before. The item
  // has no label and takes no line.
  expect(lines('dt, dd').slice(0, 4)).toEqual(['Customer', 'Lot <B> "../"', 'Sent', '10/03/2024 09:05 PM']);
  // The second date names no zone and is read as UTC: 16:00 becomes noon.
  expect(lines('li > div')).toEqual([
    'To ann@x.com',
    'Sent: waiting delivery results',
    'Bcc bob@x.com',
    'Opened: 11/03/2024, 12:00 PM',
  ]);
  expect(wayBack()).toBe('701');
  await press('Close');
  // The id is removed only after the dialog's result has settled, a little later than the press.
  await vi.waitFor(() => expect(wayBack()).toBeNull());
});

it('opens only PDFs and pictures on a phone, and keeps the way back for them', async () => {
  const { http, tap, wayBack } = await open();
  for (const name of ['Offer.docx', 'pdf']) {
    tap(name);
    await shownDialog('To View - Use Desktop');
    await press('OK');
    // Lets the refused attempt finish before the next tap, as both go through the same `runOnce`.
    await pause(0);
  }
  // The file type is checked before the id is stored, so a refusal leaves nothing behind.
  expect(localStorage.getItem('emailHistoryId')).toBeNull();

  // Listens before the tap, so that the event can't be missed.
  const opened = new Promise((resolve) =>
    window.addEventListener(openSitePage, (event) => resolve((event as CustomEvent).detail), { once: true }),
  );
  tap('R&D #1.PDF');
  (await sent(http, '/referer.php')).flush('');
  expect(await opened).toBe(`${siteroot}${path}&create=1&useReferer=1`);
  await vi.waitFor(() => expect(document.querySelector('.svDialog')).toBeNull());
  // The result was "attachment", so the record's id survives for the return.
  expect(wayBack()).toBe('701');

  // The viewed e-mail's id goes all the same, since this screen has its own way back.
  await vi.waitFor(() => expect(localStorage.getItem('emailHistoryId')).toBeNull());
});

it('names the viewed e-mail to the history that reopens it, and to no other', async () => {
  // Without a way back, the dialog's clean-up ends early and leaves the viewed id for the history.
  const { http, opener, tap } = await open('Y', false);
  tap('R&D #1.PDF');
  (await sent(http, '/referer.php')).flush('');
  await vi.waitFor(() => expect(document.querySelector('.svDialog')).toBeNull());

  const storage = TestBed.inject(LocalStorageService);
  const viewed = storage.get(emailHistoryIdConst)!;
  // The first call takes the id out of the storage and drops it, as it belongs to "tickets". The
  // second therefore finds nothing, even with the right name.
  expect([opener.takeViewedId('followUp'), opener.takeViewedId('tickets')]).toEqual([undefined, undefined]);
  storage.set(emailHistoryIdConst, viewed);
  expect(opener.takeViewedId('tickets')).toBe('5');
});

it('asks before it leads away from unsaved changes', async () => {
  const { http, tap } = await open();
  TestBed.inject(CheckChangesService).setCheckChanges(true);
  // Both the attachment and the text lead to another page on a phone, so both must ask first.
  for (const name of ['R&D #1.PDF', 'The subject']) {
    tap(name);
    await shownDialog('Changes NOT Saved');
    await press('Go Back');
    await pause(0);
  }
  // The question comes before the request, so going back sends nothing.
  http.expectNone(({ url }) => url.includes('/referer.php'));
  await shownDialog('The subject');
});

it('keeps nothing when the signal goes before an attachment is opened', async () => {
  const { http, tap, wayBack } = await open();
  TestBed.inject(NetworkService).setOnline(false);
  tap('R&D #1.PDF');
  // The failed request makes the outcome "offline": the dialog closes with null, and both ids are
  // removed.
  (await sent(http, '/referer.php')).error(new ProgressEvent('error'));
  await shownDialog('Need internet connection');
  await vi.waitFor(() => expect([wayBack(), localStorage.getItem('emailHistoryId')]).toEqual([null, null]));
});

it('downloads on a desktop, with the legend as a pop-over and the body as a dialog', async () => {
  const { dialog, tap, wayBack } = await open('N');
  // A way back was passed, but a desktop doesn't store it, because the page stays.
  expect(wayBack()).toBeNull();
  const leave = vi.spyOn(TestBed.inject(PageAddress), 'leaveFor').mockReturnValue();
  tap('R&D #1.PDF');
  // The plain path, without the `create` and `useReferer` that the phone adds.
  expect(leave).toHaveBeenCalledWith(path);

  const help = dialog.querySelector('sv-email-status-help button')!;
  help.dispatchEvent(new Event('mouseenter'));
  await vi.waitFor(() => expect(document.body.textContent).toContain('email received by server'));
  help.dispatchEvent(new Event('mouseleave'));
  await vi.waitFor(() => expect(document.body.textContent).not.toContain('email received by server'));

  tap('The subject');
  // A line break adds no text, so the two lines read as "OneTwo".
  const body = (await shownDialog('OneTwo')).querySelector('sv-email-body-view')!;
  // The newline has become a `<br>`, and the script is gone with its content.
  expect([...body.children].map(({ innerHTML }) => innerHTML)).toEqual(['One<br>Two']);
});
