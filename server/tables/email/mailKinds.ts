import type { UserRecords } from '../../rights/userRecords.ts';
import type { Records } from '../../store/records.ts';
import type { Fields, Row, Table } from '../../store/table.ts';
import { bidsOf } from '../bids/tables.ts';
import { trades, type TradeName } from '../bids/trades.ts';
import { checklist } from '../checklists/tables.ts';
import { buildingName } from '../customers/places.ts';
import { followUps } from '../followUps/tables.ts';
import { inspection } from '../inspections/tables.ts';
import { ticket, ticketHistory } from '../tickets/tables.ts';
import * as tables from './tables.ts';

/** The tables in which sent e-mails are kept. */
export interface MailHistory {
  emails: Table;
  recipients?: Table;
  attachments?: Table;
}

export interface MailKind extends MailHistory {
  /** The column of the account's daily limits. */
  limit: string;
  /** The table of the record that the job's `itemId` names. */
  item: Table;
  /** What the history keeps of that record. */
  about(item: Row, records: UserRecords): Fields;
  afterSend?(records: Records, email: Row): void;
}

export const ticketMail: MailKind = {
  emails: tables.ticketEmail,
  recipients: tables.ticketEmailRecipient,
  attachments: tables.ticketEmailAttachment,
  limit: 'ticketLimit',
  item: ticket,
  about: (item, records) => ({
    ticketId: item['id'],
    ticketName: item['name'] || item['ticketNumber'],
    buildingName: buildingName(records, item),
  }),
  afterSend: (records, { id: emailId, ticketId, userAccessId, emailDate: date }) =>
    records.create(ticketHistory, {
      ticketId,
      userAccessId,
      type: 'emailed',
      date,
      emailId,
      statusType: 'Sent',
    }),
};

/** The web site mails day sheets; the app only shows them. */
export const daySheetMail: MailHistory = {
  emails: tables.daySheetEmail,
  recipients: tables.daySheetEmailRecipient,
  attachments: tables.daySheetEmailAttachment,
};

const inspectionMail: MailKind = {
  emails: tables.inspectionEmail,
  limit: 'inspectionLimit',
  item: inspection,
  about: ({ id }) => ({ inspectionId: id }),
};

const checklistMail: MailKind = {
  emails: tables.checklistEmail,
  limit: 'checklistLimit',
  item: checklist,
  about: ({ id }) => ({ checklistId: id }),
};

const followUpMail: MailKind = {
  emails: tables.followUpEmailHistory,
  limit: 'followUpLimit',
  item: followUps,
  about: ({ reportId, followUpType }) => ({ reportId, followUpType }),
};

const proposalMail = (moduleName: TradeName): MailKind => ({
  emails: tables.proposalEmailsOf[moduleName],
  limit: `${moduleName.toLowerCase()}Limit`,
  item: bidsOf[moduleName],
  about: ({ id }) => ({ report_id: id }),
});

/** By the `type` of a mail job. */
export const mailKinds = new Map<string, MailKind>([
  ['ticket', ticketMail],
  ['checklist', checklistMail],
  ['inspection', inspectionMail],
  ['inspectionReview', inspectionMail],
  ['followUp', followUpMail],
  ...trades.map(({ navName, moduleName }) => [navName, proposalMail(moduleName)] as const),
]);

/** By the `module` in the URL of an attachment. */
export const mailHistories = new Map<string, MailHistory>([
  ['tickets', ticketMail],
  ['daySheet', daySheetMail],
]);
