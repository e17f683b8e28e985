import { actionsOf } from '../../api/actions.ts';
import { ticket, ticketHistory } from '../tickets/tables.ts';
import { limitsOf, sentToday } from './dailyLimits.ts';
import { mailHistories, sentDaySheets } from './histories.ts';
import { ticketMail } from './mailKinds.ts';
import { printQueue, userEmailLimits } from './tables.ts';

export const limitActions = actionsOf(userEmailLimits, {
  getLimitsForUser: ({ records }) => limitsOf(records),
});

export const countActions = [...mailHistories.values()].map(({ emails }) =>
  actionsOf(emails, { getEmailCountForUser: ({ records }) => ({ count: sentToday(records, emails) }) }),
);

export const daySheetActions = actionsOf(sentDaySheets.emails, {
  getEmailForTicket: ({ records, body: { emailId = null, ticketId = null } }) => {
    const email = records.get(sentDaySheets.emails, emailId);
    const item = records.get(ticket, ticketId);
    const isListed = records.count(ticketHistory, { ticketId, daySheetEmailId: emailId }) > 0;
    return email && item && isListed ? { ...email, ...ticketMail.about(item, records) } : null;
  },
});

/** The stand-in prints nothing, so an entry is done as soon as it is asked for. */
export const printQueueActions = actionsOf(printQueue, {
  queueBid: ({ records, body }) => records.create(printQueue, { combinedBidId: body['combinedBidId'] })['id'],
  getStatus: ({ records, body }) =>
    records.get(printQueue, body['id']) && { status: 'completed', progress: '100' },
});
