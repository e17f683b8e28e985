import { actionsOf } from '../../api/actions.ts';
import { ticket, ticketHistory } from '../tickets/tables.ts';
import { limitsOf, sentToday } from './dailyLimits.ts';
import { mailKinds, ticketMail } from './mailKinds.ts';
import { daySheetEmail, userEmailLimits } from './tables.ts';

export const limitActions = actionsOf(userEmailLimits, {
  getLimitsForUser: ({ records }) => limitsOf(records),
});

export const countActions = [daySheetEmail, ...[...mailKinds.values()].map(({ emails }) => emails)].map(
  (emails) =>
    actionsOf(emails, { getEmailCountForUser: ({ records }) => ({ count: sentToday(records, emails) }) }),
);

export const daySheetActions = actionsOf(daySheetEmail, {
  getEmailForTicket: ({ records, body: { emailId = null, ticketId = null } }) => {
    const email = records.get(daySheetEmail, emailId);
    const item = records.get(ticket, ticketId);
    const isListed = records.count(ticketHistory, { ticketId, daySheetEmailId: emailId }) > 0;
    return email && item && isListed ? { ...email, ...ticketMail.about(item, records) } : null;
  },
});
