/*
 * Runs the composer in the started app with the HTTP backend replaced, and checks the requests
 * that go out, the dialogs that appear and the state that the router ends in. `compose` opens the
 * screen with the given parameters and returns handles on it, while a test replaces single replies
 * by name. The groups cover a ticket, a follow-up, a proposal and a combined proposal. Stored
 * values and provider overrides have to be in place before the step that reads them, mostly before
 * `compose`.
 */
import { HttpBackend, HttpErrorResponse, HttpResponse, type HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { UIRouter } from '@uirouter/angular';
import { defer } from 'rxjs';
import { SignedInUser } from '@/common/Account/signedInUser';
import { startApp } from '@/common/Account/testing/signedInApp';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { NavigateService } from '@/common/Navigation/navigateService';
import { ticketEmailInputs } from '@/domain/Tickets/ticketEmailInputs';
import { TicketEmailService } from '@/domain/Tickets/ticketEmailService';
import { INSPECTION_TICKET_PDF } from '@/domain/Tickets/ticketPrintService';
import { press, shownDialog } from '@/testing/dialogs';
import { siteroot } from '@/wiring/settings';
import { EmailController } from './email';

/**
 * The body is a JSON string, as for a request that reads its reply as text. Without a message it
 * is `{}`, because `stringify` leaves out `undefined`.
 */
const fails = (message?: string) =>
  new HttpErrorResponse({ status: 500, error: JSON.stringify({ message }) });
/**
 * Angular reports status 0 when no response arrived, so it stays open whether the server did the
 * work.
 */
const lost = new HttpErrorResponse({ status: 0 });
const picture = 'A'.repeat(24);

/**
 * This isn't JSON, so a caller that parses it fails: as the reply to `generateAttachmentKey.php`
 * it ends in "Failed to upload PDF", while sending and uploading succeed with it.
 */
const notice = '<br /><b>Notice</b>: Undefined index';

/** Replies by the last part of the URL. */
const usualReplies: Record<string, unknown> = {
  // Of these only the status counts.
  'emailFromJS.php': notice,
  'printFromAngular.php': notice,
  'ticketPrint.php': notice,
  'uploadEmailAttachments.php': notice,
  getLimitsForUser: { data: { ticketLimit: '5', followUpLimit: 5, janitorialLimit: 5, disinfectLimit: 5 } },
  getEmailCountForUser: { data: { count: '4' } },
  fullverify: { email: { status: 'valid' } },
  'generateAttachmentKey.php': 'key1',
  'getEmailPrefs.php': {
    emailPref: { emailSubject: 'Proposal', emailBody: 'One<br>Two' },
    emailData: {
      type: 'module',
      module: 'janitorial',
      itemId: '31',
      recipient: 'ann@x.com, bob@x.com',
      isProposal: true,
      pdfName: 'Bid.pdf.old.pdf',
      pdfData: {},
    },
  },
  getScheduledFollowUps: { data: [] },
  getEmailsByReportId: { data: [] },
  getUserCompanyInfo: { data: { logo: 'ours' } },
  getEmployeeByUserAccessId: { data: { id: '81', userId: '7', hasPhoto: '1' } },
  'getImage.php': picture,
  'getNode.php': 'dev2',
  queueBid: { data: '900' },
};

/**
 * Resolves once the screen has loaded or failed. An entry in `replies` wins over the usual reply
 * of the same name.
 */
async function compose(params: object, replies: Record<string, unknown> = {}) {
  const requests: HttpRequest<unknown>[] = [];
  // For example, `/Janitorial/Email_History/getEmailCountForUser` is looked up as
  // `getEmailCountForUser`, and a save to a URL that ends in a record's id is found under that id.
  const nameOf = ({ url }: HttpRequest<unknown>) => url.split('/').at(-1) ?? '';
  // `defer` runs the handler at each subscription, so a request is recorded when it is sent and
  // not when it is built.
  const handle = (request: HttpRequest<unknown>) =>
    defer(async () => {
      requests.push(request);
      // Looked up and serialised at each request, so a test can change a reply object while it
      // runs. A name without a reply gets an empty `data` object and doesn't fail.
      const reply = { ...usualReplies, ...replies }[nameOf(request)] ?? { data: {} };
      if (reply instanceof HttpErrorResponse) throw reply;
      // Whoever asked for text must get text, so objects are handed over as they are only to
      // requests that asked for JSON.
      const isAsIs = typeof reply === 'string' || request.responseType === 'json';
      return new HttpResponse({ body: isAsIs ? reply : JSON.stringify(reply) });
    });
  // Both calls come before the first `inject`, since TestBed takes no more providers or overrides
  // once its injector exists.
  TestBed.configureTestingModule({ providers: [MemberFrame] });
  TestBed.overrideProvider(HttpBackend, { useValue: { handle } });
  const { router } = await startApp();
  TestBed.inject(SignedInUser).update({ askFollowUp: '1' });

  // UI-Router drops values that a state doesn't declare, so a parameter missing from this list
  // wouldn't reach the composer.
  const names =
    'type module bidId cbId preview savePref imagePref emailPref emailData PDFService showFollowUpModal';
  // The empty tab gives `bids.bid` itself, the parent that the three tabs after it need.
  const bidTabs = ['', '.proposal', '.proposal2', '.followUp'].map((tab) => `bids.bid${tab}`);
  for (const name of ['email', 'bids', ...bidTabs, 'combined', 'combined.proposal']) {
    const own = ['email', 'bids.bid.followUp'].includes(name)
      ? Object.fromEntries(names.split(' ').map((param) => [param, null]))
      : {};
    TestBed.inject(UIRouter).stateRegistry.register({ name: `member.${name}`, params: own });
  }
  // Navigation must be finished before the component is created, because the composer copies the
  // router's parameters once, on construction.
  const history = TestBed.inject(HistoryService);
  await history.go('member.email', params);
  const fixture = TestBed.createComponent(EmailController);
  const page = fixture.nativeElement as HTMLElement;
  // A text area shows that the draft is there, an alert that loading has failed. Either ends the
  // wait, so a test of a failed load can use `compose` too.
  await vi.waitFor(() => expect(page.querySelector('textarea, [role=alert]')).not.toBeNull());

  // Searched anew at each call, so a test gets the button as it is rendered at that moment.
  const button = (text: string) =>
    [...page.querySelectorAll('button')].find((each) => each.textContent.includes(text))!;
  // Returns the bodies in the order of sending. JSON text is parsed, while objects and `FormData`
  // come back as the same instance.
  const bodies = (name: string) =>
    requests
      .filter((request) => nameOf(request) === name)
      .map(({ body }) => (typeof body === 'string' ? JSON.parse(body) : body));
  return {
    fixture,
    page,
    history,
    requests,
    button,
    bodies,
    jobs: () => bodies('emailFromJS.php').map(({ email }) => email),
    arrivesAt: (state: string) => vi.waitFor(() => expect(router.current.name).toBe(state)),
    // The frame draws "Cancel", not the composer, so its handler is called directly.
    cancel: () => TestBed.inject(MemberFrame).navigationDisplay().click?.(),
    // Covers a successful send up to the closed confirmation, which the composer waits for before
    // it leaves. The new state has to be awaited separately.
    async send() {
      button('Send').click();
      await shownDialog('Successfully Sent!');
      await press('OK');
    },
  };
}

/**
 * The default trade "Move In/Out" goes out as module `Moving`, whose sheet the site makes;
 * "Inspections" takes the path with a PDF from the device.
 */
function ticket(recipients = 'ann@x.com', moduleName = 'Move In/Out') {
  const inputs = ticketEmailInputs('701', { number: 1001, moduleName }, 'Brightside');
  return { ...inputs, emailData: { ...inputs.emailData, recipients } };
}

// `void` matters here: Vitest would take a returned function, which a spy is, for a clean-up and
// call it after the test.
beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => undefined));
// Real timers come back first, so that nothing afterwards waits on a stopped clock. Dialogs are
// closed because some tests end with one open, which the next `shownDialog` could find.
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  TestBed.inject(DialogOpener).dismissAll();
});

describe('a ticket', () => {
  it('has the site make its sheet, is sent once on a double tap, and leaves a checklist its ticks', async () => {
    // Bid pages keep a return address under the same key, and "Cancel" removes it. Here it holds
    // ticks, which must outlast the sending.
    localStorage.setItem('goBack', '{"ticks":[1]}');
    const mail = await compose(ticket());
    mail.button('Send').click();
    await mail.send();
    await mail.arrivesAt('member.home');

    // The sheet is made under the same `key1` that the mail job carries, which ties the two
    // together.
    expect(mail.bodies('ticketPrint.php')).toEqual([
      {
        id: '701',
        module: 'Moving',
        isTemplate: false,
        ticketNumber: 1001,
        inspectionId: null,
        attachmentKey: 'key1',
      },
    ]);
    expect(mail.bodies('uploadEmailAttachments.php')).toEqual([]);
    // `toMatchObject` also compares the length of an array, so a second job from the double tap
    // would fail here.
    expect(mail.jobs()).toMatchObject([
      {
        type: 'ticket',
        itemId: '701',
        recipients: 'ann@x.com',
        emailBCC: null,
        subject: 'Brightside Ticket (1001) Attached',
        attachmentKey: 'key1',
        emailAttachmentPDF: null,
        useLogo: null,
      },
    ]);
    expect(localStorage.getItem('goBack')).toBe('{"ticks":[1]}');
  });

  it('uploads a PDF that was made on the device, with the time that its photos take', async () => {
    // The override has to precede `compose`, which starts the injector.
    const openPDF = async () => ({ id: '701', blob: new Blob(['%PDF']) });
    TestBed.overrideProvider(INSPECTION_TICKET_PDF, { useValue: { openPDF } });
    const mail = await compose(ticket('ann@x.com', 'Inspections'));
    await mail.send();

    const [form] = mail.bodies('uploadEmailAttachments.php') as FormData[];
    expect([form.get('uploadKey'), form.get('attachmentKey')]).toEqual(['12_ticket', 'key1']);
    expect((form.get('12_ticket[0]') as File).name).toBe('1001.pdf');
    // Comparing by identity works because `bodies` doesn't copy a `FormData`.
    expect(mail.requests.find(({ body }) => body === form)?.timeout).toBe(120_000);
    expect(mail.bodies('ticketPrint.php')).toEqual([]);
  });

  it('is sent from a dialog too, with an address that is still being typed', async () => {
    // Only the running app and the recorded requests are wanted from `compose`, so the screen
    // itself is removed before the dialog opens.
    const mail = await compose(ticket());
    mail.fixture.destroy();
    const { result } = TestBed.inject(TicketEmailService).openEmailModal({ id: '702', number: 1002 });
    const dialog = await shownDialog('Attach');
    const to = dialog.querySelector('input')!;
    // The value is set without Enter or an input event, so no chip exists when the button is
    // clicked. Sending has to pick up the raw text.
    to.focus();
    to.value = 'bob@x.com';
    dialog.querySelector<HTMLElement>('[matButton=filled]')?.click();
    await result;
    await shownDialog('Successfully Sent!');
    expect(mail.jobs()).toMatchObject([{ itemId: '702', recipients: 'bob@x.com', attachmentKey: 'key1' }]);
  });

  it('is not sent as somebody who has signed in on another tab since it was opened', async () => {
    const mail = await compose(ticket());
    // Changes the user after the draft was opened, as a sign-in on another tab would. The send
    // must stop before a job is posted.
    TestBed.inject(SignedInUser).update({ userAccessId: 'another' });
    mail.button('Send').click();
    await shownDialog('no longer signed in');
    await press('OK');
    expect(mail.jobs()).toEqual([]);
  });

  const problem = 'There was a problem sending your email. Please try again.';
  // Dialogs are matched by their text content, in which a line break leaves no space:
  // `Mailbox<br>full` reads `Mailboxfull`. The limit counts as reached at 5 of 5, while the usual
  // count of 4 still passes.
  const limit = 'You have reached the daily email limit.Please contact support';
  // prettier-ignore
  it.each([
    ['no address', '', {}, 'Enter an email address', []],
    ['an invalid address', '<b>a@x', { fullverify: {} }, '<b>a@x is an invalid email address', []],
    ['the limit', 'a@x', { getEmailCountForUser: { data: { count: 5 } } }, limit, ['emailLimitAlert']],
    ['a missing limit', 'a@x', { getLimitsForUser: { data: {} } }, limit, ['emailLimitAlert']],
    ['unreadable limits', 'a@x', { getLimitsForUser: fails() }, problem, []],
    ['a failed sheet', 'a@x', { 'ticketPrint.php': fails() }, 'Failed to upload PDF', []],
    ['a refusal', 'a@x', { 'emailFromJS.php': fails('Mailbox<br>full') }, 'Mailboxfull', ['ticket']],
    ['a lost reply', 'a@x', { 'emailFromJS.php': lost }, 'your email may have been sent', ['ticket']],
    ['an unreadable key', 'a@x', { 'generateAttachmentKey.php': notice }, 'Failed to upload PDF', []],
  ])('stays ready for another try after %s', async (_, to, replies, words, posted) => {
    // Each case gives the recipients, the replaced replies, the words of the dialog and the types
    // of the jobs posted by the first try. At the limit that is an alert instead of the ticket.
    const mail = await compose(ticket(to), replies);
    mail.button('Send').click();
    await shownDialog(words);
    await press('OK');
    expect(mail.jobs().map(({ type }) => type)).toEqual(posted);
    // The same dialog must appear again, which it can't if the failure has left the button locked.
    mail.button('Send').click();
    await shownDialog(words);
  });
});

describe('a follow-up', () => {
  // `savePref` adds the "Save" button, and 44 is the id under which the template is stored.
  const followUp = {
    savePref: true,
    imagePref: true,
    PDFService: 'BidPrintService',
    emailPref: { emailSubject: 'Thanks', emailBody: 'One<br>Two' },
    emailData: {
      type: 'followUp',
      itemId: '5',
      isFollowUp: true,
      showBCC: true,
      recipients: 'ann@x.com',
      bccRecipients: '',
      imagePrefs: { id: '44', userAccessId: '13', useLogo: true, usePhoto: true },
    },
  };

  it('is sent with the pictures that are switched on', async () => {
    const mail = await compose(followUp);
    // Both pictures start switched on, so this click turns the logo off and leaves the photo.
    mail.button('Logo').click();
    await mail.send();
    // The `<br>` of the loaded text has become a line break, and no attachment key is fetched as
    // there is no PDF.
    expect(mail.jobs()).toMatchObject([
      {
        message: 'One\nTwo',
        useLogo: false,
        usePhoto: true,
        isAuto: 0,
        userAccessId: '13',
        attachmentKey: null,
      },
    ]);
    expect(mail.bodies('fullverify')).toEqual([{ email: 'ann@x.com' }]);
  });

  it('is sent without pictures that are not found', async () => {
    const mail = await compose(followUp, { 'getImage.php': fails() });
    // Without a picture there is no toggle for it, and both flags go out as false although the
    // settings say true.
    expect(mail.page.querySelector('[aria-pressed]')).toBeNull();
    await mail.send();
    expect(mail.jobs()).toMatchObject([{ useLogo: false, usePhoto: false }]);
  });

  it('saves its template', async () => {
    const mail = await compose(followUp);
    mail.button('Logo').click();
    mail.button('Save').click();
    await shownDialog('Email Saved');
    await press('OK');
    await mail.arrivesAt('member.home');
    // Only the field that differs from the loaded template is written, next to the id.
    expect(mail.bodies('44')).toEqual([{ id: '44', useLogo: '0' }]);
  });
});

describe('a proposal', () => {
  const bid = { type: 'module', module: 'janitorial', bidId: '31' };
  // A list with one entry, enough to count as an existing follow-up or an earlier e-mail.
  const one = { data: [{ id: '1' }] };

  it('is loaded for the chosen recipient, counted for its trade, and followed by the review check', async () => {
    // The `source` in this entry becomes `emailSource` in the request for the draft. The entry is
    // gone once the e-mail has been sent.
    localStorage.setItem('recipient', '{"source":"building"}');
    // The failing statistics must not keep the screen from moving on to the follow-up tab.
    const mail = await compose(bid, { getUserStatsForUser: fails() });
    await mail.send();
    await mail.arrivesAt('member.bids.bid.followUp');

    expect(mail.bodies('getEmailPrefs.php')).toMatchObject([{ reportId: '31', emailSource: 'building' }]);
    expect(
      mail.requests.some(({ url }) => url.endsWith('/Janitorial/Email_History/getEmailCountForUser')),
    ).toBe(true);
    expect(mail.bodies('printFromAngular.php')).toMatchObject([
      { module: 'janitorial', attachmentKey: 'key1' },
    ]);
    // Unlike a follow-up, a proposal keeps its `<br>`, and the job's type is the trade instead of
    // `module`.
    expect(mail.jobs()).toMatchObject([
      {
        type: 'janitorial',
        recipients: 'ann@x.com, bob@x.com',
        message: 'One<br>Two',
        emailAttachmentPDF: 'Bid.pdf.old.pdf',
      },
    ]);
    expect(mail.bodies('getUserStatsForUser')).toHaveLength(1);
    // Shows that the composer went straight to the follow-up tab, without passing through the home
    // screen.
    expect(mail.history.getHistory().map(({ name }) => name)).not.toContain('member.home');
    expect(localStorage.getItem('recipient')).toBeNull();
  });

  it.each([
    [bid, { getScheduledFollowUps: one }, 'member.home'],
    [{ ...bid, preview: '1' }, { getEmailsByReportId: one }, 'member.bids.bid.proposal'],
    [{ ...bid, module: 'disinfect', preview: '1' }, {}, 'member.bids.bid.proposal2'],
  ])('offers no follow-ups for %j with %j', async (params, replies, state) => {
    // A scheduled follow-up leads home, and an earlier e-mail about the report leads to the
    // proposal tab. The `disinfect` bid has neither, yet ends on `proposal2` when it came from a
    // preview.
    const mail = await compose(params, replies);
    await mail.send();
    await mail.arrivesAt(state);
  });

  it.each([
    ['janitorial', '/elsewhere', '/modules/janitorial/proposalReports/_/task/preview'],
    ['tile', '/modules/tile/preview', '/modules/tile/preview'],
    ['tile', `${siteroot}/modules/tile/preview`, '/modules/tile/preview'],
    ['tile', '//evil.example/', undefined],
    ['tile', 'https://evil.example/', undefined],
  ])('is cancelled from a %s page with the return address %s', async (module, goBack, path) => {
    // The janitorial case ignores the stored address. For the others the site's own root is cut
    // off, and an address on another host gives no path, so "Cancel" goes home.
    localStorage.setItem('goBack', goBack);
    const mail = await compose({ ...bid, module, preview: '1' });
    // Returning true stands for a page that has opened, so the router is expected to stay on the
    // composer.
    const open = vi.spyOn(TestBed.inject(NavigateService), 'goToSitePage').mockReturnValue(true);
    await mail.cancel();
    expect(open.mock.calls.flat()).toEqual(path ? [path] : []);
    await mail.arrivesAt(path ? 'member.email' : 'member.home');
    expect(localStorage.getItem('goBack')).toBeNull();
  });

  it("sends the token to no page that a link's `module` names", async () => {
    // The trade's name becomes part of request URLs. An unknown one has to fail the load before
    // the first request, hence the empty list.
    const mail = await compose({ ...bid, module: '../other' });
    expect(mail.page.textContent).toContain("couldn't be loaded");
    expect(mail.requests).toEqual([]);
  });
});

describe('a combined proposal', () => {
  const combined = { type: 'combinedBid', module: 'tile', bidId: '31', cbId: '8', preview: '1' };
  // Moves the timers on by 5.1 seconds, which these tests use as one round of polling.
  const poll = () => vi.advanceTimersByTimeAsync(5100);
  // Only the two timeout functions are faked, and they also advance with real time, so that
  // starting the app and `waitFor` don't hang.
  beforeEach(
    () => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true }),
  );

  it('waits for the print queue, then goes out without a count or a PDF of its own', async () => {
    // This object is changed further down, and the next poll then reports the new status.
    const status = { progress: 40, status: 'running' };
    const mail = await compose(combined, { getStatus: { data: status } });
    await poll();
    await vi.waitFor(() => expect(mail.page.textContent).toContain('40%'));
    expect(mail.button('Send').disabled).toBe(true);
    status.status = 'completed';
    await poll();
    await vi.waitFor(() => expect(mail.button('Send').disabled).toBe(false));
    await mail.send();
    await mail.arrivesAt('member.combined.proposal');

    // The print job is queued for `cbId`, 8, while the session entry holds the bid's 31.
    expect(mail.bodies('queueBid')).toEqual([{ combinedBidId: '8', user_id: '7', node: 'dev2' }]);
    expect(mail.bodies('session.php')).toMatchObject([{ key: 'activeCombinedBidId', value: '31' }]);
    expect(mail.bodies('getEmailCountForUser')).toEqual([]);
    // The loaded name `Bid.pdf.old.pdf` becomes `Bid_cb.pdf`, the file from the print queue, so no
    // attachment key is needed.
    expect(mail.jobs()).toMatchObject([
      { type: 'combinedBid', attachmentKey: null, emailAttachmentPDF: 'Bid_cb.pdf' },
    ]);
  });

  it('stops asking when the screen is left', async () => {
    // The reply would complete the job at the first poll, so a poll that outlived the screen would
    // show up in either list.
    const mail = await compose(combined, { getStatus: { data: { status: 'completed' } } });
    mail.fixture.destroy();
    await poll();
    await poll();
    expect([...mail.bodies('getStatus'), ...mail.bodies('session.php')]).toEqual([]);
  });

  it.each([
    ['three failed polls', fails(), 3],
    ['a print job that has failed', { data: { progress: 40, status: 'failed' } }, 1],
  ])('gives up after %s', async (_, getStatus, polled) => {
    const mail = await compose(combined, { getStatus });
    // Five rounds are more than either case expects, which shows that polling has really stopped
    // after three failures or one failed job.
    for (let polls = 0; polls < 5; polls++) await poll();
    await vi.waitFor(() => expect(mail.page.textContent).toContain("couldn't be printed"));
    expect(mail.bodies('getStatus')).toHaveLength(polled);
    expect(mail.button('Send').disabled).toBe(true);
  });
});
