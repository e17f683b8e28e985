/*
 * Gives the demo's mail steps one sender, one date and a send function. Sending puts the
 * attachments into a new folder, then records the mail with that folder's key and the file names,
 * which is how the history finds its files.
 */
import type { Attachment } from '../../pages/mail/attachmentFolders.ts';
import { foldersOf } from '../../pages/mail/mailer.ts';
import { findUser } from '../../session/signedIn.ts';
import type { Site } from '../../site.ts';
import type { Fields } from '../../store/table.ts';
import type { MailHistory } from '../../tables/email/histories.ts';
import { recordSent } from '../../tables/email/recordSent.ts';
import { signIn } from '../../tables/site/tables.ts';
import { daysFromNow } from '../days.ts';

/** Yesterday's e-mails of the company's owner. */
export function demoMail(site: Site) {
  // The sign-in "master" must exist by now, since a missing user isn't handled.
  const user = findUser(site, site.own.first(signIn, { username: 'master' })?.['accessId'])!;
  const records = site.records(user.account);
  const date = daysFromNow(-1);

  /** Gives the e-mail's id. */
  function send(history: MailHistory, email: Fields, recipients: Fields[], files: Attachment[]) {
    const folders = foldersOf(site, user);
    const attachmentKey = folders.create();
    for (const file of files) folders.put(attachmentKey, file);
    // These fields come last, so they win over the same ones in email: a caller can't choose
    // another sender or date.
    const row = { ...email, userAccessId: user.accessId, emailDate: date, attachmentKey };
    return recordSent(records, history, { email: row, recipients, fileNames: files.map(({ name }) => name) })[
      'id'
    ];
  }

  return { user, records, visible: site.recordsFor(user), date, send };
}
