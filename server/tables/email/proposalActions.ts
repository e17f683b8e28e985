/*
 * Lists the proposals that were mailed for a bid, with their text and recipients. Each trade keeps
 * its bids and e-mails in tables of its own, so the same actions are built once per trade. The
 * answers use the app's own field names, which differ from the columns.
 */
import { actionsOf } from '../../api/actions.ts';
import type { Call } from '../../api/call.ts';
import type { UserRecords } from '../../rights/userRecords.ts';
import { bidsOf } from '../bids/tables.ts';
import { trades } from '../bids/trades.ts';
import { buildingName } from '../customers/places.ts';
import { statusNow } from './deliveryStatus.ts';
import { sentProposalsOf } from './histories.ts';

export const sentProposalActions = trades.flatMap(({ moduleName, columns }) => {
  const { emails, recipients } = sentProposalsOf[moduleName];
  // The column is the parent that histories.ts sets for proposals, not the usual emailId.
  const recipientsOf = (records: UserRecords, emailHistoryId: unknown) =>
    records.find(recipients, { emailHistoryId });
  return [
    actionsOf(emails, {
      // The app names the bid's owner, and a colleague or an earlier owner may have sent them.
      getEmailsByUserAccessId: ({ records, body: { report_id = null } }: Call) =>
        records.find(emails, { report_id }, { sort: '-emailDate' }).flatMap((email) => {
          // The list has one line per e-mail, showing just its first recipient and that one's
          // status. An e-mail without recipients is left out.
          const [first] = recipientsOf(records, email['id']);
          return first
            ? [
                {
                  id: email['id'],
                  emailDateFormatted: email['emailDate'],
                  email_address: first['emailAddress'],
                  status: statusNow(first),
                },
              ]
            : [];
        }),
      getEmailEntry: ({ records, body }) => {
        const email = records.get(emails, body['id']);
        // The text is shown only while the bid can still be found, since both names are read from
        // it.
        const bid = email && records.get(bidsOf[moduleName], email['report_id']);
        // Trades name their customer column differently, so it is passed on as the customerId that
        // buildingName expects.
        return (
          bid && {
            reportname: bid[columns.name],
            buildingname: buildingName(records, { ...bid, customerId: bid[columns.customer] }),
            email_subject: email['emailSubject'],
            email_message: email['emailMessage'],
          }
        );
      },
    }),
    actionsOf(recipients, {
      getRecipientsByEmailHistoryId: ({ records, body }) =>
        recipientsOf(records, body['emailHistoryId']).map((row) => ({
          email_address: row['emailAddress'],
          status_type: statusNow(row),
          statusDateConverted: row['statusDate'],
          send_type: row['sendType'],
        })),
    }),
  ];
});
