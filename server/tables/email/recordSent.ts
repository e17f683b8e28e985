import type { Records } from '../../store/records.ts';
import type { Fields, Row } from '../../store/table.ts';
import { dayOf } from './dailyLimits.ts';
import type { MailHistory } from './histories.ts';

export interface SentMail {
  /** Columns of the e-mail's own row. */
  email: Fields & { emailDate: string };
  recipients: Fields[];
  fileNames: string[];
}

/** Writes an e-mail into its history. A recipient's status is "Sent" unless given. */
export function recordSent(records: Records, history: MailHistory, mail: SentMail): Row {
  const { emailDate } = mail.email;
  const row = records.create(history.emails, { ...mail.email, emailDay: dayOf(emailDate) });
  const ofEmail = { [history.parent]: row['id'] };
  for (const recipient of mail.recipients) {
    records.create(history.recipients, {
      ...ofEmail,
      statusType: 'Sent',
      statusDate: emailDate,
      ...recipient,
    });
  }
  for (const name of mail.fileNames) records.create(history.attachments, { ...ofEmail, name });
  return row;
}
