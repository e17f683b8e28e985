/*
 * Turns a posted job into an e-mail file and an outbox entry. Feedback and limit notices take a
 * short path to a fixed address. Other jobs go through toCustomer, which settles the attachments,
 * checks recipients, kind and daily limit, and records the e-mail before the handler writes its
 * file. The steps lean on each other: the folder's key must be in the job before its files are
 * read, and the row must exist before its id can go into the review link.
 */
import type { FastifyInstance } from 'fastify';
import { Refusal } from '../../refusal.ts';
import { requireUser, type SignedIn } from '../../session/signedIn.ts';
import type { Site } from '../../site.ts';
import type { Row } from '../../store/table.ts';
import { limitsOf, sentToday } from '../../tables/email/dailyLimits.ts';
import { mailKinds, type MailKind } from '../../tables/email/mailKinds.ts';
import { recordSent } from '../../tables/email/recordSent.ts';
import { escapeHtml } from '../escapeHtml.ts';
import { keepReview, reviewUrl } from '../review/mailedReviews.ts';
import { siteRoot } from '../siteRoot.ts';
import type { Attachment } from './attachmentFolders.ts';
import { checklistSheet } from './checklistSheet.ts';
import { foldersOf, requireMailer } from './mailer.ts';
import { writeMailFile, type Mail } from './mailFile.ts';
import { queuedProposal } from './proposalSheet.ts';

/**
 * The page itself reads emailAttachmentPDF only for a combined bid, reviewOptions only for a
 * checklist and attemptType only for a limit notice. A kind's aboutJob gets a copy of the whole
 * job.
 */
interface Job {
  type: string;
  itemId?: string;
  recipients?: unknown;
  emailBCC?: unknown;
  subject?: unknown;
  message?: unknown;
  attachmentKey?: string | null;
  emailAttachmentPDF?: string | null;
  attemptType?: string;
  reviewOptions?: { notesAndImg?: unknown } | null;
}

type Letter = Omit<Mail, 'from'>;

/**
 * Empty parts are dropped, so "a, ;b " gives a and b, and a missing value gives an empty list.
 */
const addressesOf = (text: unknown) =>
  String(text ?? '')
    .split(/[,;]/)
    .map((address) => address.trim())
    .filter(Boolean);

export function mailPage(app: FastifyInstance, site: Site) {
  app.post('/Email/emailFromJS.php', async (request) => {
    const { token, email: job } = request.body as { token: string; email: Job };
    const isForMakers = job.type === 'feedback' || job.type === 'emailLimitAlert';
    const user = isForMakers ? requireUser(site, token) : requireMailer(site, token, job.type);
    const letter = isForMakers ? toMakers(job) : toCustomer(user, job, siteRoot(request));

    // The sender is the user's own company, whatever the job holds.
    const from = { name: String(user.company['companyname']), address: String(user.company['email']) };
    // Awaited before the outbox is told, because the outbox entry names this file.
    const file = await writeMailFile(site.dataDir, { from, ...letter });
    site.outbox.send({ kind: 'e-mail', to: letter.to.join(', '), text: letter.text, file });
    return true;
  });

  /** Synchronous from the count to the new row, so that two requests can't both take the day's last e-mail. */
  function toCustomer(user: SignedIn, sent: Job, root: string): Letter {
    // Noted before the job is replaced, since asProposalOfBaseBid changes the type to the module
    // of the bid.
    const isCombined = sent.type === 'combinedBid';
    const job = isCombined ? asProposalOfBaseBid(user, sent) : withOwnReport(user, sent);
    const letter = {
      to: addressesOf(job.recipients),
      bcc: addressesOf(job.emailBCC),
      subject: String(job.subject ?? ''),
      text: String(job.message ?? ''),
      attachments: job.attachmentKey ? foldersOf(site, user).filesOf(job.attachmentKey) : [],
    };
    if (!letter.to.length) throw new Refusal(400, 'Enter an email address');
    const kind = mailKinds.get(job.type);
    if (!kind) throw new Refusal(400, 'There is no such kind of email');
    // A combined proposal is recorded under the kind of its base bid, but that kind's limit
    // doesn't hold it back.
    if (!isCombined) checkLimit(user, kind);
    const email = record(user, kind, job, letter);
    // The link is made from the id of the new row, so the recorded text is the one without it.
    if (!kind.hasLink) return letter;
    const link = reviewUrl(site, root, { account: user.account, emailId: String(email['id']) });
    return { ...letter, text: `${letter.text}\n\n${link}` };
  }

  /** The print queue made its PDF, so the job comes without a folder. */
  function asProposalOfBaseBid(user: SignedIn, job: Job): Job {
    const { module, content } = queuedProposal(user, site.recordsFor(user), job.itemId);
    const name = String(job.emailAttachmentPDF ?? 'Proposal.pdf');
    return { ...job, type: module, attachmentKey: folderWith(user, { name, content }) };
  }

  /** The app makes no report of a checklist. */
  function withOwnReport(user: SignedIn, job: Job): Job {
    if (job.type !== 'checklist') return job;
    // Both 1 and "1" count as yes; missing options turn into the text "undefined" and count as no.
    const isWhole = String(job.reviewOptions?.notesAndImg) === '1';
    return { ...job, attachmentKey: folderWith(user, checklistSheet(site, user, job.itemId, isWhole)) };
  }

  function folderWith(user: SignedIn, file: Attachment): string {
    const folders = foldersOf(site, user);
    const attachmentKey = folders.create();
    folders.put(attachmentKey, file);
    return attachmentKey;
  }

  function checkLimit(user: SignedIn, { emails, limit }: MailKind) {
    const visible = site.recordsFor(user);
    // The count is taken before this e-mail is recorded: with a limit of 5, a count of 4 lets the
    // fifth through and a count of 5 refuses the sixth.
    if (sentToday(visible, emails) >= Number(limitsOf(visible)[limit])) {
      throw new Refusal(429, 'You have reached the daily email limit.');
    }
  }

  function record(user: SignedIn, kind: MailKind, job: Job, letter: Letter): Row {
    const visible = site.recordsFor(user);
    // Looked up with the user's own rights, while the rows below are written through the records
    // of the account.
    const item = visible.get(kind.item, job.itemId);
    if (!item) throw new Refusal(404, 'The record of this email no longer exists');
    // Later fields win: aboutJob may replace what about gave, and the fields written out here
    // replace both.
    const email = {
      ...kind.about(item, visible),
      ...kind.aboutJob?.({ ...job }, user, visible),
      userAccessId: user.accessId,
      emailDate: new Date().toISOString(),
      emailSubject: letter.subject,
      // The mail is plain text, and the app shows a sent body as markup.
      emailMessage: escapeHtml(letter.text),
      attachmentKey: job.attachmentKey,
    };
    const recipients = [
      ...letter.to.map((emailAddress) => ({ emailAddress, sendType: 'To' })),
      ...letter.bcc.map((emailAddress) => ({ emailAddress, sendType: 'Bcc' })),
    ];
    const fileNames = letter.attachments.map(({ name }) => name);
    const all = site.records(user.account);
    // afterSend and keepReview both work on the row that recordSent returns, so they must follow
    // it.
    return all.together(() => {
      const row = recordSent(all, kind, { email, recipients, fileNames });
      kind.afterSend?.(all, row);
      if (kind.hasLink) keepReview(site, row);
      return row;
    });
  }
}

/**
 * These mails leave no row and pass no limit check, so the notice that a limit was reached can
 * still go out.
 */
function toMakers({ type, message, attemptType }: Job): Letter {
  const [subject, text] =
    type === 'feedback'
      ? ['Feedback', String(message)]
      : ['Daily limit reached', `An email of the kind "${attemptType}" was refused.`];
  return { to: ['support@sparvik.example'], bcc: [], subject, text, attachments: [] };
}
