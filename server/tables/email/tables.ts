import { everyone, nobody, officeStaff, whoSees, type Rule } from '../../rights/rules.ts';
import { table, type Table } from '../../store/table.ts';
import { bidsOf, combinedBid, janitorialBid } from '../bids/tables.ts';
import { checklist } from '../checklists/tables.ts';
import { inspection } from '../inspections/tables.ts';
import { ticket } from '../tickets/tables.ts';

const limitColumns = `
  checklistLimit followUpLimit inspectionLimit ticketLimit janitorialLimit maidLimit carpetLimit windowLimit
  tileLimit movingLimit constructionLimit disinfectLimit`;

export const userEmailLimits = table('Janitorial/UserEmailLimits', {
  columns: `userId ${limitColumns}`,
  seenBy: everyone,
  changedBy: nobody,
});

/**
 * Sent e-mails, which only the mail page writes. `emailDay` is the day in UTC that one counts against, and
 * `attachmentKey` names the folder of its files.
 */
function history(address: string, columns: string, seenBy: Rule): Table {
  return table(address, {
    columns: `userAccessId emailDay emailSubject emailMessage ${columns}`,
    dates: 'emailDate',
    guarded: [{ columns: 'attachmentKey', seenBy: nobody }],
    seenBy,
    changedBy: nobody,
  });
}

const partOf = (email: Table) => ({ seenBy: whoSees(email, 'emailId'), changedBy: nobody });

const recipientsOf = (email: Table) =>
  table(`${email.database}/${email.name}Recipient`, {
    columns: 'emailId emailAddress sendType statusType',
    dates: 'statusDate',
    ...partOf(email),
  });

const attachmentsOf = (email: Table) =>
  table(`${email.database}/${email.name}Attachment`, { columns: 'emailId name', ...partOf(email) });

export const ticketEmail = history(
  'Tickets/TicketEmail',
  'ticketId ticketName buildingName',
  whoSees(ticket, 'ticketId'),
);
export const ticketEmailRecipient = recipientsOf(ticketEmail);
export const ticketEmailAttachment = attachmentsOf(ticketEmail);

/** A day sheet lists tickets of many buildings. */
export const daySheetEmail = history(
  'Janitorial/DaySheetEmail',
  '',
  (user) => officeStaff(user) && !user.grants.length,
);
export const daySheetEmailRecipient = recipientsOf(daySheetEmail);
export const daySheetEmailAttachment = attachmentsOf(daySheetEmail);

export const checklistEmail = history(
  'Janitorial/ChecklistEmail',
  'checklistId',
  whoSees(checklist, 'checklistId'),
);
export const inspectionEmail = history(
  'Janitorial/InspectionEmail',
  'inspectionId',
  whoSees(inspection, 'inspectionId'),
);
export const followUpEmailHistory = history(
  'Janitorial/FollowUpEmailHistory',
  'reportId followUpType',
  whoSees(janitorialBid, 'reportId'),
);

/** The sent proposals of each trade, under the trade's `moduleName`. */
export const proposalEmailsOf: Record<string, Table> = Object.fromEntries(
  Object.entries(bidsOf).map(([trade, bids]) => {
    const name = trade === 'Disinfect' ? 'DisinfectEmailHistory' : 'Email_History';
    return [trade, history(`${bids.database}/${name}`, 'report_id', whoSees(bids, 'report_id'))];
  }),
);
export const proposalEmailTables = Object.values(proposalEmailsOf);

/** Combined proposals that are to be printed for an e-mail. */
export const printQueue = table('Janitorial/CombinedBid_Queue', {
  columns: 'combinedBidId',
  seenBy: whoSees(combinedBid, 'combinedBidId'),
  changedBy: everyone,
  actionsOnly: true,
});
