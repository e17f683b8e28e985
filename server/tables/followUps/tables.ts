import { whoChanges, whoSees, type Rule } from '../../rights/rules.ts';
import { table } from '../../store/table.ts';
import { estimators, janitorialBid } from '../bids/tables.ts';

/** E-mails that are to go out for a janitorial bid. */
export const followUps = table('Janitorial/FollowUps', {
  columns: `
    reportId followUpType selected autoSend remind remindEmail remindText remindByText remindByEmail
    useSecondaryBuilding`,
  dates: 'sendDate remindDate',
  seenBy: whoSees(janitorialBid, 'reportId'),
  changedBy: whoChanges(janitorialBid, 'reportId'),
});

/** Whoever works on a colleague's bid starts from the colleague's own templates, which belong to no bid. */
const ofBid =
  (rule: Rule): Rule =>
  (user, row, records) =>
    row['reportId'] ? rule(user, row, records) : estimators(user, row, records);

/** The e-mail template of one type of follow-up, of a bid or of a user. */
export const followUpPrefs = table('Janitorial/FollowUpPrefs', {
  columns:
    'userAccessId reportId followUpType useCustom useLogo usePhoto sendSubject sendEmail sendBcc sendMessage',
  seenBy: ofBid(whoSees(janitorialBid, 'reportId')),
  changedBy: ofBid(whoChanges(janitorialBid, 'reportId')),
});

/** Files that go out with a follow-up. */
export const followUpAttachment = table('Janitorial/FollowUpEmailAttachment', {
  columns: 'followUpId name',
  seenBy: whoSees(followUps, 'followUpId'),
  changedBy: whoChanges(followUps, 'followUpId'),
});
