import { everyone, nobody, officeStaff, whoSees } from '../../rights/rules.ts';
import { table } from '../../store/table.ts';
import { combinedBid } from '../bids/tables.ts';
import { mailHistories } from './histories.ts';

const limitColumns = `
  checklistLimit followUpLimit inspectionLimit ticketLimit janitorialLimit maidLimit carpetLimit windowLimit
  tileLimit movingLimit constructionLimit disinfectLimit`;

export const userEmailLimits = table('Janitorial/UserEmailLimits', {
  columns: `userId ${limitColumns}`,
  seenBy: everyone,
  changedBy: nobody,
});

/** The account's own texts for the e-mails of inspections and of their reviews. */
export const inspectionEmailPrefs = table('Janitorial/InspectionEmailPrefs', {
  columns: 'userId emailSubject emailBody inspectionEmailSubject inspectionEmailBody',
  seenBy: everyone,
  changedBy: officeStaff,
});

/** Only the visits to mailed reviews: the e-mails themselves are in their own history. */
export const reviewHistory = table('Janitorial/InspectionEmailHistory', {
  columns: 'emailId historyType creator',
  dates: 'historyDate',
  seenBy: everyone,
  changedBy: nobody,
  actionsOnly: true,
});

export const historyTables = [...mailHistories.values()].flatMap(({ emails, recipients, attachments }) => [
  emails,
  recipients,
  attachments,
]);

/** Combined proposals that are to be printed for an e-mail. */
export const printQueue = table('Janitorial/CombinedBid_Queue', {
  columns: 'combinedBidId progress',
  seenBy: whoSees(combinedBid, 'combinedBidId'),
  changedBy: everyone,
  actionsOnly: true,
});
