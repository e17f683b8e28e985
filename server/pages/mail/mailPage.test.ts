/*
 * Tests the mail pages from end to end on one server: sign in, get a folder's key, fill the
 * folder, send, then read the mail from the outbox and the records that it left. The demo records
 * are restored before each test, so ids such as 701 and 501 and the day's counts start from the
 * same state. `signIn` gives a user's client with shortcuts bound to its token, and `lastMail`
 * parses the newest mail, so it has to follow the send that it checks.
 */
import { readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import PostalMime from 'postal-mime';
import { afterAll, beforeEach, expect, it } from 'vitest';
import type { Row } from '../../store/table.ts';
import { standardLimit } from '../../tables/email/dailyLimits.ts';
import { startServer } from '../../testing/startServer.ts';

const server = await startServer();
afterAll(() => server.stop());
beforeEach(() => server.switches.restoreDemo());

async function signIn(username: string) {
  const client = server.client();
  const { token } = await client.signIn(username);
  // The e-mail that `send` uses unless a test overrides parts of it.
  const job = { type: 'ticket', itemId: '701', recipients: 'ann@x.example', subject: 'Hi', message: 'Done' };
  return {
    client,
    token,
    newKey: async () => String((await client.json('/Email/generateAttachmentKey.php', { token })).data),
    send: (email: object = {}) =>
      client.json('/Email/emailFromJS.php', { token, email: { ...job, ...email } }),
    // This page takes no token, so the request depends on the session that the client has from
    // signing in.
    attachment: (query: Record<string, string>) =>
      client.json(`/modules/openAttachment.php?${new URLSearchParams(query).toString()}`, undefined, 'GET'),
  };
}

async function lastMail() {
  const file = (await server.switches.outbox()).at(-1)!.file!;
  // The file's name is made from the subject, so this also checks that a hostile subject can't
  // move it to another folder.
  expect(dirname(file)).toBe(join(server.dataDir, 'outbox'));
  return PostalMime.parse(readFileSync(file));
}

it('mails a ticket with its sheet and records it, and a hostile name stays text', async () => {
  // One value carries path steps, a quote and a tag, so it tests file names, headers and HTML at
  // once.
  const hostile = `../../O'Neil "<b>"`;
  const { client, newKey, send, attachment } = await signIn('master');
  await client.api('/Tickets/Ticket/701', { ticketNumber: hostile, name: hostile });
  const attachmentKey = await newKey();
  // The sheet is printed into the folder before the mail goes out, because the mail takes the
  // files that the key's folder holds.
  await client.json('/tickets/ticketPrint.php', { id: '701', attachmentKey });
  const subject = `${hostile}\r\nBcc: spy@x.example`;
  const job = {
    attachmentKey,
    subject,
    message: hostile,
    recipients: 'a@x.example, b@x.example',
    emailBCC: 'c@x.example',
  };
  expect((await send(job)).status).toBe(200);

  const mail = await lastMail();
  // Each slash becomes a hyphen when the file is put into its folder, so "../../" turns into
  // "..-..-". Quotes and brackets stay.
  const name = `..-..-O'Neil "<b>".pdf`;
  expect(mail).toMatchObject({
    to: [{ address: 'a@x.example' }, { address: 'b@x.example' }],
    bcc: [{ address: 'c@x.example' }],
    subject: `${hostile} Bcc: spy@x.example`,
    attachments: [{ filename: name, mimeType: 'application/pdf' }],
  });
  expect(mail.text?.trim()).toBe(hostile);
  // Latin-1 makes one character of each byte, so the text of a binary PDF can be searched. `[^]*`
  // also runs across line breaks.
  expect(Buffer.from(mail.attachments[0].content as ArrayBuffer).toString('latin1')).toMatch(
    /^%PDF[^]*Harbor Dental/,
  );

  const history = await client.api('/Tickets/TicketHistory/getTicketHistory', { ticketId: '701' });
  const { type, emailId, statusType } = history.data.at(-1);
  expect([type, statusType]).toEqual(['emailed', 'Sent']);
  const recipients = await client.api('/Tickets/TicketEmailRecipient/getRecipientsByEmailId', { emailId });
  // One record for each address: two from `recipients`, one from `emailBCC`.
  expect(recipients.data).toMatchObject([{ sendType: 'To' }, { sendType: 'To' }, { sendType: 'Bcc' }]);

  // The recorded e-mail leads back to the same file, under the cleaned name and not the one first
  // given.
  const query = { id: emailId, name, module: 'tickets' };
  expect((await attachment(query)).data).toMatch(/^%PDF/);
  // With `create` the page answers in HTML, where the name has to be escaped.
  expect((await attachment({ ...query, create: '1' })).data).not.toContain('<b>');
});

it("takes an uploaded file, and keeps folders and attachments from other accounts' users", async () => {
  const [master, other] = [await signIn('master'), await signIn('other')];
  const attachmentKey = await master.newKey();
  const upload = async (token: string) => {
    const body = new FormData();
    for (const [name, value] of Object.entries({ uploadKey: '1_ticket', attachmentKey, token }))
      body.append(name, value);
    // The field's name has to be the `uploadKey` followed by "[0]", or the page finds no file.
    body.append('1_ticket[0]', new File(['bytes'], '1001.pdf'));
    return (await fetch(`${server.url}/Email/uploadEmailAttachments.php`, { method: 'POST', body })).status;
  };
  // A forged token fails at the sign-in check. A real one from another account gets past it, but
  // the key is unknown there.
  expect([await upload('forged'), await upload(other.token), await upload(master.token)]).toEqual([
    403, 404, 200,
  ]);
  await master.send({ attachmentKey });
  const [{ content }] = (await lastMail()).attachments;
  expect(Buffer.from(content as ArrayBuffer).toString()).toBe('bytes');

  const demo = { id: '1', name: 'Entrance.jpg', module: 'tickets' };
  // A plain `fetch` carries no session, which makes this the stranger who gets 403.
  const stranger = await fetch(
    `${server.url}/modules/openAttachment.php?${new URLSearchParams(demo).toString()}`,
  );
  const statuses = [
    await master.attachment(demo),
    await other.attachment(demo),
    stranger,
    await other.send(),
  ];
  // The other account gets 404 for the attachment as well as for mailing ticket 701, since neither
  // is among its records.
  expect(statuses.map(({ status }) => status)).toEqual([200, 404, 403, 404]);
});

it("counts the day's e-mails for the whole account, and refuses one too many without a log-out", async () => {
  const [master, admin] = [await signIn('master'), await signIn('admin')];
  // The mails go out one after another from the master, yet the admin's count shows them all and
  // the admin is the one refused.
  for (let sent = 0; sent < standardLimit; sent++) await master.send();
  expect((await admin.client.api('/Tickets/TicketEmail/getEmailCountForUser')).data).toEqual({
    count: standardLimit,
  });
  // The status has to differ from the 403 that a missing sign-in gets.
  expect((await admin.send()).status).toBe(429);
  // The alert about the limit still goes out once the limit is used up.
  expect((await admin.send({ type: 'emailLimitAlert', attemptType: 'ticket' })).status).toBe(200);
});

it.each([
  ['janitorial', '501', '/Janitorial/Email_History', 'Main Street nightly.pdf'],
  ['disinfect', '506', '/Janitorial/DisinfectEmailHistory', 'Treatment rooms.pdf'],
  ['moving', '508', '/Moving/Email_History', 'House C move-out.pdf'],
])('prepares, mails and counts a %s proposal', async (module, id, history, filename) => {
  const { client, token, newKey, send } = await signIn('master');
  // The item to mail is taken from this answer, so the preferences and the mail page have to agree
  // on it.
  const { emailData } = (await client.json(`/modules/${module}/getEmailPrefs.php`, { token, reportId: id }))
    .data;
  const attachmentKey = await newKey();
  await client.json('/modules/printFromAngular.php', { token, id, module, attachmentKey });
  await send({ type: module, itemId: emailData.itemId, attachmentKey });
  // The attachment is named after the proposal, as the folder held nothing but the printed PDF.
  expect((await lastMail()).attachments).toMatchObject([{ filename }]);
  // Each kind of proposal is asked for through a history path of its own, and the one mail just
  // sent must be counted there.
  expect((await client.api(`${history}/getEmailCountForUser`)).data).toEqual({ count: 1 });
});

it("lists a proposal that was mailed for a colleague's bid with that bid", async () => {
  const { client, send } = await signIn('master');
  await send({ type: 'janitorial', itemId: '502' });
  // The list is asked for by the user access of the bid's owner, not of the master who mailed it.
  const ofBid = { userAccessId: '62', report_id: '502' };
  const { data } = await client.api('/Janitorial/Email_History/getEmailsByUserAccessId', ofBid);
  expect(data).toMatchObject([{ email_address: 'ann@x.example', status: 'Sent' }]);
});

it('mails a combined proposal only once it is printed, with its PDF, and keeps it with the base bid', async () => {
  const [master, other] = [await signIn('master'), await signIn('other')];
  const job = { type: 'combinedBid', itemId: '512', emailAttachmentPDF: '../All_cb.pdf' };
  // Nothing has been queued yet, so there is no PDF to send and the mail is refused.
  expect((await master.send(job)).status).toBe(404);
  await master.client.api('/Janitorial/CombinedBid_Queue/queueBid', { combinedBidId: '71' });
  // The calls run in the order written. The other account is refused even though the PDF now
  // exists.
  expect([(await other.send(job)).status, (await master.send(job)).status]).toEqual([404, 200]);

  const name = '..-All_cb.pdf';
  expect((await lastMail()).attachments).toMatchObject([{ filename: name }]);
  // The mail is kept with the base bid, so its file opens under the module "janitorial" and not
  // under "combinedBid".
  const query = { id: '1', name, module: 'janitorial' };
  const pdf = (await master.attachment(query)).data;
  // A PDF writes literal text in parentheses, so this finds whole strings: the names of the
  // combined bids, and a task.
  for (const text of ['Westgate full service', 'Westgate carpets', 'Westgate windows', 'Vacuum carpet'])
    expect(pdf).toContain(`(${text})`);
  expect((await other.attachment(query)).status).toBe(404);
});

it('mails no combined proposal without the bids that its sender may not see', async () => {
  const [master, custom] = [await signIn('master'), await signIn('custom')];
  // The base bid moves to another user access, which takes it out of the custom user's sight but
  // not the master's.
  await master.client.api('/Janitorial/Report/512', { userAccess_id: '63' });
  await custom.client.api('/Janitorial/CombinedBid_Queue/queueBid', { combinedBidId: '71' });
  const job = { type: 'combinedBid', itemId: '512' };
  // The custom user gets 409 instead of a proposal with a bid silently left out. The master, who
  // sees all the bids, can still send it.
  expect([(await custom.send(job)).status, (await master.send(job)).status]).toEqual([409, 200]);
});

it('mails a checklist with a report of its own, which has notes and photos only if asked', async () => {
  const { client, send } = await signIn('master');
  const lists = (await client.api('/Janitorial/Checklist/getChecklistsByUser')).data as Row[];
  const sentOf = async (checklistId: unknown): Promise<Row[]> =>
    (await client.api('/Janitorial/ChecklistEmail/getEmailsByChecklistId', { checklistId })).data;
  // Looks for the checklist that already has more than one e-mail. The others give an empty list,
  // which `flat` drops.
  const mailed = await Promise.all(lists.map(async ({ id }) => ((await sentOf(id)).length > 1 ? id : [])));
  const [itemId] = mailed.flat();
  const reportWith = async (notesAndImg: number) => {
    expect((await send({ type: 'checklist', itemId, reviewOptions: { notesAndImg } })).status).toBe(200);
    const pdf = Buffer.from((await lastMail()).attachments[0].content as ArrayBuffer).toString('latin1');
    // Says whether the PDF holds a task, a note and an image, in that order. "/Subtype /Image" is
    // how a PDF marks a picture.
    return ['Mop the floor', 'Note: Two tiles', '/Subtype /Image'].map((part) => pdf.includes(part));
  };
  // The second report must wait for the first, because `lastMail` reads whichever mail is newest.
  // The task shows in both, the note and the photo only with 1.
  expect([await reportWith(0), await reportWith(1)]).toEqual([
    [true, false, false],
    [true, true, true],
  ]);
  // The two reports just mailed add two entries to the two that the checklist had.
  expect((await sentOf(itemId)).map(({ statusType }) => statusType)).toEqual([
    'Sent',
    'Sent',
    'Opened',
    'Returned',
  ]);
});

it('records a follow-up with its bid, its addressee and its recipients', async () => {
  const { client, send } = await signIn('master');
  // The follow-up is made first, since the e-mail's item is the follow-up's own id and not the
  // bid's.
  const followUp = await client.api('/Janitorial/FollowUps', { reportId: '501', followUpType: 'first' });
  await send({
    type: 'followUp',
    itemId: followUp.data.id,
    emailBCC: 'me@x.example',
    useLogo: true,
    usePhoto: false,
  });

  const sent = await client.api('/Janitorial/FollowUpEmailHistory/getEmailsByReportId', { reportId: '501' });
  // The e-mail names only the follow-up, so the bid and building come through it. `logoNum` is set
  // because the logo was used, and `photoNum` is null because the photo was not.
  expect(sent.data).toMatchObject([
    {
      followUpType: 'first',
      bidName: 'Main Street nightly',
      buildingName: 'Harbor Dental',
      logoNum: '0',
      photoNum: null,
    },
  ]);
  const recipients = await client.api('/Janitorial/FollowUpEmailRecipient/getFollowUpRecipientsByHistoryId', {
    emailHistoryId: sent.data[0].id,
  });
  // The first is the default job's addressee, the second the blind copy.
  expect(recipients.data).toMatchObject([{ send_type: 'To' }, { email_address: 'me@x.example' }]);
});

it("shows a day sheet's e-mail to a cleaner of a listed ticket, but not the sheet itself", async () => {
  const [staff, master] = [await signIn('staff'), await signIn('master')];
  // The cleaner reaches the e-mail by way of ticket 702, which the day sheet lists.
  const email = await staff.client.api('/Janitorial/DaySheetEmail/getEmailForTicket', {
    emailId: '1',
    ticketId: '702',
  });
  expect(email.data).toMatchObject({ emailSubject: 'Day sheet' });
  // This is the same e-mail 1, but opening its file asks for the attachment's own record, which
  // the master may see and the cleaner may not.
  const sheet = { id: '1', name: 'Day sheet.pdf', module: 'daySheet' };
  expect([(await staff.attachment(sheet)).status, (await master.attachment(sheet)).status]).toEqual([
    404, 200,
  ]);
});
