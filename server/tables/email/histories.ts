import {
  allOf,
  anyOf,
  everyone,
  managers,
  nobody,
  officeStaff,
  ownLogin,
  whoSees,
  type Rule,
} from '../../rights/rules.ts';
import { table, type Table } from '../../store/table.ts';
import { bidsOf, janitorialBid } from '../bids/tables.ts';
import { trades } from '../bids/trades.ts';
import { checklist } from '../checklists/tables.ts';
import { inspection } from '../inspections/tables.ts';
import { ticket, ticketHistory } from '../tickets/tables.ts';

/** The tables in which sent e-mails are kept. Only the mail page writes them. */
export interface MailHistory {
  emails: Table;
  recipients: Table;
  attachments: Table;
  /** The column in which a recipient or an attachment names its e-mail. */
  parent: string;
}

/** Each subject names these its own way. */
type Names = Record<keyof MailHistory, string>;

const usualNames = (emails: string): Names => ({
  emails,
  recipients: `${emails}Recipient`,
  attachments: `${emails}Attachment`,
  parent: 'emailId',
});

/** `emailDay` is the day in UTC that an e-mail counts against; `attachmentKey` names the folder of its files. */
function history(names: Names, columns: string, seenBy: Rule, filesSeenBy: Rule = everyone): MailHistory {
  const { parent } = names;
  const emails = table(names.emails, {
    columns: `userAccessId emailDay emailSubject emailMessage ${columns}`,
    dates: 'emailDate',
    guarded: [{ columns: 'attachmentKey', seenBy: nobody }],
    seenBy,
    changedBy: nobody,
  });
  const rules = { seenBy: whoSees(emails, parent), changedBy: nobody };
  const recipients = table(names.recipients, {
    columns: `${parent} emailAddress sendType statusType`,
    dates: 'statusDate',
    ...rules,
  });
  const attachments = table(names.attachments, {
    columns: `${parent} name`,
    ...rules,
    seenBy: allOf(rules.seenBy, filesSeenBy),
  });
  return { emails, recipients, attachments, parent };
}

export const sentTickets = history(
  usualNames('Tickets/TicketEmail'),
  'ticketId ticketName buildingName',
  whoSees(ticket, 'ticketId'),
);

/** Shown in the history of each ticket that it lists. The sheet itself holds tickets of other buildings too. */
export const sentDaySheets = history(
  usualNames('Janitorial/DaySheetEmail'),
  '',
  (_user, { id }, records) => records.count(ticketHistory, { daySheetEmailId: id }) > 0,
  (user) => officeStaff(user) && !user.grants.length,
);

export const sentChecklists = history(
  usualNames('Janitorial/ChecklistEmail'),
  'checklistId',
  whoSees(checklist, 'checklistId'),
);

/** Each has a link to a page of the inspection in place of a file. */
export const sentInspections = history(
  usualNames('Janitorial/InspectionEmail'),
  'inspectionId inspectionName buildingName mailType reviewOptions',
  whoSees(inspection, 'inspectionId'),
);

export const sentFollowUps = history(
  {
    emails: 'Janitorial/FollowUpEmailHistory',
    recipients: 'Janitorial/FollowUpEmailRecipient',
    attachments: 'Janitorial/FollowUpEmailHistoryAttachment',
    parent: 'emailHistoryId',
  },
  'reportId followUpType isAuto bidName buildingName buildingLabel logoNum photoNum',
  // Once the bid is gone, its e-mails are their sender's.
  anyOf(
    whoSees(janitorialBid, 'reportId'),
    allOf(
      (_user, { reportId }, records) => !records.countInAccount(janitorialBid, { id: reportId }),
      anyOf(managers, ownLogin('userAccessId')),
    ),
  ),
);

/** Under the trade's `moduleName`. */
export const sentProposalsOf: Record<string, MailHistory> = Object.fromEntries(
  Object.entries(bidsOf).map(([trade, bids]) => {
    const start = `${bids.database}/${trade === 'Disinfect' ? 'DisinfectEmail' : 'Email_'}`;
    const names = { ...usualNames(start), emails: `${start}History`, parent: 'emailHistoryId' };
    return [trade, history(names, 'report_id', whoSees(bids, 'report_id'))];
  }),
);

/** By the `module` in the URL of an attachment. */
export const mailHistories = new Map<string, MailHistory>([
  ['tickets', sentTickets],
  ['daySheet', sentDaySheets],
  ['checklists', sentChecklists],
  ['inspections', sentInspections],
  ['followUp', sentFollowUps],
  ...trades.map(({ navName, moduleName }) => [navName, sentProposalsOf[moduleName]] as const),
]);
