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

/** The PDF is made when the e-mail goes out. Until then each question finds the entry half-way further. */
export const printQueueActions = actionsOf(printQueue, {
  queueBid: ({ records, body }) =>
    records.create(printQueue, { combinedBidId: body['combinedBidId'], progress: 0 })['id'],
  getStatus: ({ records, body }) => {
    const entry = records.get(printQueue, body['id']);
    if (!entry) return null;
    const progress = Math.min(Number(entry['progress']) + 50, 100);
    records.save(printQueue, entry['id'], { progress });
    return { status: progress === 100 ? 'completed' : 'printing', progress: String(progress) };
  },
});
