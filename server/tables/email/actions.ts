/*
 * Answers the app's questions about e-mails: daily limits and counts, day sheets, the print queue,
 * and the texts, attachments and history of inspection mails. Nothing is sent here. The rows read
 * were mostly written when a mail went out, and the hooks in mailKinds.ts decide what they hold,
 * so a change to a stored column or to the form of reviewOptions has to be made in both places.
 * Delivery statuses are worked out anew on each request.
 */
import { actionsOf } from '../../api/actions.ts';
import type { Fields, Row } from '../../store/table.ts';
import { fullName } from '../employees/people.ts';
import { inspection, inspectionHistory } from '../inspections/tables.ts';
import { ticket, ticketHistory } from '../tickets/tables.ts';
import { limitsOf, sentToday } from './dailyLimits.ts';
import { statusNow } from './deliveryStatus.ts';
import { mailHistories, sentDaySheets, sentInspections } from './histories.ts';
import { ticketMail } from './mailKinds.ts';
import { inspectionEmailPrefs, printQueue, reviewHistory, userEmailLimits } from './tables.ts';

export const limitActions = actionsOf(userEmailLimits, {
  getLimitsForUser: ({ records }) => limitsOf(records),
});

/**
 * One set of actions for each kind of mail. Despite the action's name, the count covers the whole
 * account for the current day in UTC, as the limit does.
 */
export const countActions = [...mailHistories.values()].map(({ emails }) =>
  actionsOf(emails, { getEmailCountForUser: ({ records }) => ({ count: sentToday(records, emails) }) }),
);

export const daySheetActions = actionsOf(sentDaySheets.emails, {
  getEmailForTicket: ({ records, body: { emailId = null, ticketId = null } }) => {
    const email = records.get(sentDaySheets.emails, emailId);
    const item = records.get(ticket, ticketId);
    // Both ids come from the caller, so the ticket's history must name this very sheet. Otherwise
    // any visible sheet could be paired with any visible ticket.
    const isListed = records.count(ticketHistory, { ticketId, daySheetEmailId: emailId }) > 0;
    // A day sheet's row names no ticket, so ticketId, ticketName and buildingName are added from
    // the ticket that was asked about.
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
    // Starting from 0, the first question gets 50 and "printing", the second 100 and "completed".
    // The cap keeps it at 100 however often the app asks again.
    const progress = Math.min(Number(entry['progress']) + 50, 100);
    // The progress has to be saved, since the next question starts from the stored value. Asking
    // is what moves the entry on.
    records.save(printQueue, entry['id'], { progress });
    return { status: progress === 100 ? 'completed' : 'printing', progress: String(progress) };
  },
});

/**
 * The keys are the text columns of inspectionEmailPrefs, so this object can stand in for an
 * account's own row.
 */
const standardInspectionEmail = {
  emailSubject: 'Quality review of {Building Name}',
  emailBody:
    'Hello {First Name},<br><br>How did we do at {Building Name}? The link below opens our latest review.<br><br>{companyname}',
  inspectionEmailSubject: 'Inspection of {Building Name}',
  inspectionEmailBody:
    'Hello {First Name},<br><br>We have inspected {Building Name}. The link below shows what we found.<br><br>{companyname}',
};

function reviewEntry(email: Row, { id: inspectionId, inspectionNumber }: Row) {
  // The options are stored as JSON text by inspectionMail in mailKinds.ts, which writes "{}" when
  // a job has none. The fields below are then undefined.
  const options = JSON.parse(String(email['reviewOptions'])) as Fields;
  return {
    inspectionId,
    inspectionNumber,
    emailId: email['id'],
    historyDate: email['emailDate'],
    itemLabel: 'Inspection',
    itemName: email['inspectionName'],
    customerLabel: 'Building',
    customerName: email['buildingName'],
    emailSubject: email['emailSubject'],
    emailMessage: email['emailMessage'],
    performanceGoalByArea: options['performanceToGoal'],
    bestAndTargetedAreas: options['bestAreas'],
    bestAndTargetedItems: options['bestItems'],
    scoreHistory: options['scoreHistory'],
    scoreHistoryCount: options['historyCount'],
    linkToInspection: options['linkToInsp'],
    notesAndImages: options['notesAndImg'],
  };
}

export const inspectionEmailActions = [
  actionsOf(inspectionEmailPrefs, {
    getStandardEmail: () => [standardInspectionEmail],
    // Until an account writes its own, it mails the standard text.
    getEmailPrefsByUser: ({ records }) => {
      // The result is a list in both cases, so the app reads the standard text just as it reads an
      // account's own.
      const own = records.find(inspectionEmailPrefs);
      return own.length ? own : [standardInspectionEmail];
    },
  }),
  actionsOf(sentInspections.attachments, {
    getAttachmentsByEmailHistoryId: ({ records, body }) => {
      // The id given is that of the inspection's history entry, not of the e-mail, so the entry is
      // looked up first. An unknown entry, or one without an e-mail, gives an empty list.
      const emailId = records.get(inspectionHistory, body['emailHistoryId'])?.['emailId'];
      return emailId ? records.find(sentInspections.attachments, { emailId }) : [];
    },
  }),
  actionsOf(reviewHistory, {
    /** The reviews that a customer was sent or has opened: a row for each recipient, under its entry's id. */
    getInspectionEmailHistory: ({ records, body: { customerId = null } }) =>
      records
        .find(sentInspections.emails, { mailType: 'inspectionReview' }, { sort: '-emailDate' })
        .flatMap((email) => {
          // The e-mail's row has no customer, so the inspection decides whether it belongs to the
          // one asked for.
          const inspected = records.first(inspection, { id: email['inspectionId'], customerId });
          // This entry is written right after sending, and its id is the one that
          // getAttachmentsByEmailHistoryId expects back.
          const entry = records.first(inspectionHistory, { emailId: email['id'] });
          if (!inspected || !entry) return [];
          const row = {
            ...reviewEntry(email, inspected),
            id: entry['id'],
            historyType: entry['historyType'],
          };
          const creator = fullName(records, email['userAccessId']);
          const mailed = records
            .find(sentInspections.recipients, { emailId: email['id'] })
            .map(({ emailAddress, sendType, statusDate, ...recipient }) => {
              // The stored status stays "Sent", so the one shown is derived from the time since
              // statusDate. The rest of the recipient's row serves only this call and is not
              // passed on.
              const statusType = statusNow({ ...recipient, emailAddress, statusDate });
              return { ...row, creator, emailAddress, sendType, statusDate, statusType };
            });
          // Of another table, whose ids may be the same.
          const visits = records
            .find(reviewHistory, { emailId: email['id'] })
            .map(({ id, ...visit }) => ({ ...row, ...visit, id: `${visit['historyType']}${id}` }));
          // A visit's own columns replace those of the mail, its date included, so the rows of all
          // e-mails are sorted again below, newest first.
          return [...mailed, ...visits];
        })
        .sort((a, b) => String(b['historyDate']).localeCompare(String(a['historyDate']))),
  }),
];
