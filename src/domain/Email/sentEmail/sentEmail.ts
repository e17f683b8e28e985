import type { Id } from '@/common/Requests/resource';
import type { EmailBody } from '../emailBody/bodyMarkup';

/** What the dialog says about a sent e-mail. A line with a label and a name shows only when it has both. */
export interface EmailInfo extends Omit<EmailBody, 'message'> {
  extraLabel?: string;
  extraName?: string | null;
  itemLabel?: string;
  itemName?: string | null;
  /** "Customer" unless given. */
  customerLabel?: string | null;
  customerName: string | null;
  /** When it was sent, in UTC. */
  historyDate: string;
  emailSubject: string | null;
  emailMessage: string | null;
}

export interface Recipient {
  emailAddress?: string | null;
  /** "Sent", "Delivered", "Opened" or "Returned". */
  statusType?: string | null;
  statusDate?: string | null;
  sendType?: string | null;
}

/** The history tables spell a recipient in either of two ways. */
export interface RecipientRow extends Recipient {
  email_address?: string | null;
  status_type?: string | null;
  statusDateConverted?: string | null;
  send_type?: string | null;
}

export interface AttachmentRow {
  name: string;
}

/** One e-mail of any history, as its opener hands it to `SentEmailDialog`. */
export interface SentEmail {
  emailInfo: EmailInfo;
  emailHistoryId: Id;
  recipients: RecipientRow[];
  attachments?: AttachmentRow[] | null;
  /** The history that it is in: a trade's `navName`, "followUp", "inspections", "tickets", "daySheet" or "checklists". */
  module: string;
  datePref: string;
  timezonePref: string | null | undefined;
}

/** "attachment" when the user has left for one, and will come back from the web site. */
export type SentEmailResult = 'attachment' | null;

export const toRecipient = (row: RecipientRow): Recipient => ({
  emailAddress: row.email_address ?? row.emailAddress,
  statusType: row.status_type ?? row.statusType,
  statusDate: row.statusDateConverted ?? row.statusDate,
  sendType: row.send_type ?? row.sendType,
});

/** The site's page that gives an attachment. `userAccessId` is the user whose mail is read. */
export function attachmentPath(email: SentEmail, name: string, userAccessId: string): string {
  const query = { UAI: userAccessId, id: email.emailHistoryId, name, module: email.module };
  const pairs = Object.entries(query).map(([key, value]) => `${key}=${encodeURIComponent(value)}`);
  return `/modules/openAttachment.php?${pairs.join('&')}`;
}
