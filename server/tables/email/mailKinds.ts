/*
 * Describes each kind of mail that can be sent: where its history is kept, which daily limit
 * applies, which record it is about and what is stored of that record. The fields from about and
 * aboutJob become columns of the e-mail's row, and afterSend reads them back from that row to
 * update other tables. A column that afterSend needs must therefore be supplied by one of the
 * first two. The mailKinds map at the end picks the kind by the type of the job.
 */
import type { UserRecords } from '../../rights/userRecords.ts';
import type { SignedIn } from '../../session/signedIn.ts';
import type { Records } from '../../store/records.ts';
import type { Fields, Row, Table } from '../../store/table.ts';
import { isOn } from '../../store/values.ts';
import { userAccess } from '../account/tables.ts';
import { bidsOf, janitorialBid } from '../bids/tables.ts';
import { tradeOf, trades, type TradeName } from '../bids/trades.ts';
import { checklist } from '../checklists/tables.ts';
import { buildingName } from '../customers/places.ts';
import { employee } from '../employees/tables.ts';
import { followUps } from '../followUps/tables.ts';
import { inspection, inspectionHistory } from '../inspections/tables.ts';
import { ticket, ticketHistory } from '../tickets/tables.ts';
import * as sent from './histories.ts';

/**
 * A kind is itself a MailHistory, so it fits wherever one is asked for, as in recordSent.
 */
export interface MailKind extends sent.MailHistory {
  /** The column of the account's daily limits. */
  limit: string;
  /** The table of the record that the job's `itemId` names. */
  item: Table;
  /** What the history keeps of that record. */
  about(item: Row, records: UserRecords): Fields;
  /** What it keeps of the job, beside the text. */
  aboutJob?(job: Fields, user: SignedIn, records: UserRecords): Fields;
  /**
   * Takes the row as stored, with its id and emailDate, so it can only run once the e-mail has
   * been written.
   */
  afterSend?(records: Records, email: Row): void;
  /** The mail ends with a link to the app's page for customers, since no file is attached. */
  hasLink?: true;
}

export const ticketMail: MailKind = {
  ...sent.sentTickets,
  limit: 'ticketLimit',
  item: ticket,
  // The names are copied, so the history keeps them as they were at sending. An empty ticket name
  // gives way to the ticket number.
  about: (item, records) => ({
    ticketId: item['id'],
    ticketName: item['name'] || item['ticketNumber'],
    buildingName: buildingName(records, item),
  }),
  // Links the e-mail to the ticket's own history, under the same date as the mail.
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

export const inspectionMail: MailKind = {
  ...sent.sentInspections,
  limit: 'inspectionLimit',
  item: inspection,
  about: (item, records) => ({
    inspectionId: item['id'],
    inspectionName: item['name'] || item['inspectionNumber'],
    buildingName: buildingName(records, item),
  }),
  // Inspections and their reviews share this kind and its tables, so mailType is what tells them
  // apart later. The review history filters by it.
  aboutJob: ({ type: mailType, reviewOptions }) => ({
    mailType,
    reviewOptions: JSON.stringify(reviewOptions ?? {}),
  }),
  // The review history leaves out an e-mail that has no such entry.
  afterSend: (records, { id: emailId, inspectionId, userAccessId, emailDate: date }) =>
    records.create(inspectionHistory, {
      inspectionId,
      userAccessId,
      date,
      emailId,
      historyType: 'emailed',
      statusType: 'Sent',
    }),
  hasLink: true,
};

const checklistMail: MailKind = {
  ...sent.sentChecklists,
  limit: 'checklistLimit',
  item: checklist,
  about: ({ id }) => ({ checklistId: id }),
};

const followUpMail: MailKind = {
  ...sent.sentFollowUps,
  limit: 'followUpLimit',
  item: followUps,
  // The item is a follow-up, which only points to its bid, so the names come from there. With
  // useSecondaryBuilding on and building 14 on the bid, the mail names that building and is
  // labelled "Building". Otherwise the id is null, and the customer's name and "Customer" are
  // used.
  about: ({ reportId, followUpType, useSecondaryBuilding }, records) => {
    const { name, customer } = tradeOf.Janitorial.columns;
    const bid = records.get(janitorialBid, reportId);
    const customerBuildingId = isOn(useSecondaryBuilding) ? bid?.['customerBuildingId'] : null;
    return {
      reportId,
      followUpType,
      isAuto: '0',
      bidName: bid?.[name],
      buildingName: buildingName(records, { customerId: bid?.[customer], customerBuildingId }),
      buildingLabel: Number(customerBuildingId) ? 'Building' : 'Customer',
    };
  },
  // The numbers under which the two pictures will be archived once they are replaced.
  aboutJob: ({ useLogo, usePhoto, userAccessId }, user, records) => {
    // The photo is that of the employee behind the login named in the job, which takes two
    // lookups. If either finds nothing, photoNum is undefined.
    const sender = records.get(employee, records.get(userAccess, userAccessId)?.['employeeId']);
    return {
      logoNum: useLogo ? user.company['logoNum'] : null,
      photoNum: usePhoto ? sender?.['photoNum'] : null,
    };
  },
  // Sent by hand, it need not go out once more on its day.
  afterSend: (records, { reportId, followUpType }) => {
    // The e-mail's row doesn't hold the follow-up's id, so every follow-up of this bid and type is
    // deselected.
    for (const { id } of records.find(followUps, { reportId, followUpType }))
      records.save(followUps, id, { selected: '0' });
  },
};

/**
 * The limit's column is built from the trade's name: "Moving" gives "movingLimit". A new trade
 * needs a column of that form in userEmailLimits.
 */
const proposalMail = (moduleName: TradeName): MailKind => ({
  ...sent.sentProposalsOf[moduleName],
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
