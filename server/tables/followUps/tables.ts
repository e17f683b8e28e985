import { whoChanges, whoSees } from '../../rights/rules.ts';
import { table } from '../../store/table.ts';
import { janitorialBid } from '../bids/tables.ts';

/** E-mails that are to go out for a janitorial bid. */
export const followUps = table('Janitorial/FollowUps', {
  columns: `
    reportId followUpType selected autoSend remind remindEmail remindText remindByText remindByEmail
    useSecondaryBuilding`,
  dates: 'sendDate remindDate',
  seenBy: whoSees(janitorialBid, 'reportId'),
  changedBy: whoChanges(janitorialBid, 'reportId'),
});

/** The e-mail template of one type of follow-up of a bid. */
export const followUpPrefs = table('Janitorial/FollowUpPrefs', {
  columns:
    'userAccessId reportId followUpType useCustom useLogo usePhoto sendSubject sendEmail sendBcc sendMessage',
  seenBy: whoSees(janitorialBid, 'reportId'),
  changedBy: whoChanges(janitorialBid, 'reportId'),
});
