/*
 * Answers what was mailed about checklists: the e-mails of one checklist, a single e-mail with the
 * names around it, and the recipients of an e-mail. E-mails and recipients come from the pair of
 * tables in `sentChecklists`, joined by `emailId`. The status shown is worked out by `statusNow`
 * on each request and added to the stored rows.
 */
import { actionsOf } from '../../api/actions.ts';
import { buildingName } from '../customers/places.ts';
import { customer } from '../customers/tables.ts';
import { statusNow } from '../email/deliveryStatus.ts';
import { sentChecklists } from '../email/histories.ts';
import { personOf } from '../employees/people.ts';
import { listDays } from '../taskLists.ts';
import { checklist } from './tables.ts';

const { emails, recipients } = sentChecklists;

export const checklistEmailActions = actionsOf(emails, {
  /** An e-mail's status is that of the recipient whose status is the latest. */
  getEmailsByChecklistId: (call) => {
    const { records, body } = call;
    const days = listDays(call);
    return records
      .find(emails, { checklistId: body['checklistId'] ?? null }, { sort: '-id' })
      .map((email) => {
        // Newest status first, so the first row decides. An e-mail without recipients has no
        // `latest`, and its status is null.
        const [latest] = records.find(recipients, { emailId: email['id'] }, { sort: '-statusDate' });
        return {
          ...email,
          ...personOf(records, email['userAccessId']),
          statusDateTZ: days.clockOf(String(email['emailDate'])),
          statusType: latest ? statusNow(latest) : null,
        };
      });
  },
  getEmailById: ({ records, body }) => {
    const email = records.get(emails, body['id']);
    // Both the e-mail and its checklist must be found; if either is missing, the answer is an
    // empty list.
    const mailed = email && records.get(checklist, email['checklistId']);
    if (!mailed) return [];
    // A building id of null or '0' stands for the customer's own address, which gets no building
    // name.
    const isOwnBuilding = !Number(mailed['customerBuildingId']);
    return [
      {
        ...email,
        checklistName: mailed['checklistName'],
        buildingName: isOwnBuilding ? null : buildingName(records, mailed),
        customerName: records.get(customer, mailed['customerId'])?.['name'] ?? null,
      },
    ];
  },
});

export const checklistRecipientActions = actionsOf(recipients, {
  getRecipientsByEmailId: ({ records, body: { emailId = null } }) =>
    records.find(recipients, { emailId }).map((row) => ({ ...row, statusType: statusNow(row) })),
});
