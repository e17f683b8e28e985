/*
 * Shows which follow-ups were sent and what became of them. The history list is made in steps:
 * rows get their bid's owner, are cut down to one user, get a status from their recipients, and
 * are then filtered, sorted and cut to a page. Filter and sort names from the request are looked
 * up in fixed lists, and an unknown one is refused with 400. Status is worked out at each reading
 * from the recipients' rows.
 */
import { actionsOf } from '../../api/actions.ts';
import type { UserRecords } from '../../rights/userRecords.ts';
import { Refusal } from '../../refusal.ts';
import type { Fields, Row } from '../../store/table.ts';
import { sameId } from '../../store/values.ts';
import { janitorialBid, ownerOf } from '../bids/tables.ts';
import { statusNow } from '../email/deliveryStatus.ts';
import { sentFollowUps } from '../email/histories.ts';

const { emails, recipients } = sentFollowUps;

/** The app names the server's columns. These are all that it may name. */
const filters: Record<string, (row: Row, wanted: unknown) => boolean> = {
  'FUER.statusType': (row, wanted) => isOneOf(wanted, row['statusType']),
  'FUEH.followUpType': (row, wanted) => isOneOf(wanted, row['followUpType']),
  // Finds the text anywhere in one of the four columns, whatever its case; an empty column counts
  // as empty text.
  searchBar: (row, wanted) =>
    ['buildingName', 'bidName', 'emailSubject', 'followUpType'].some((column) =>
      String(row[column] ?? '')
        .toLowerCase()
        .includes(String(wanted).toLowerCase()),
    ),
};
const sortColumns: Record<string, string> = {
  'FUER.statusDate': 'statusDate',
  'FUEH.emailDate': 'emailDate',
};

/**
 * A wanted value that is not a list matches no row.
 */
const isOneOf = (wanted: unknown, value: unknown) => Array.isArray(wanted) && wanted.includes(value);

export const sentFollowUpActions = actionsOf(emails, {
  getEmailsByReportId: ({ records, body }) =>
    records.find(emails, { reportId: body['reportId'] }, { sort: '-emailDate' }).map(withStatus(records)),
  getFollowUpEmailHistory: ({ records, body }) => {
    const email = records.get(emails, body['id']);
    // It is shown as markup, in which a line break is none.
    return email && { ...email, emailMessage: String(email['emailMessage']).replaceAll('\n', '<br>') };
  },
  getEmailHistoryDataByUAID: ({ records, body }) => {
    const { userAccessId, start, end, filterParams, sortParams } = body;
    // The order of steps matters: `withBid` may replace `userAccessId` with the bid's owner, so it
    // comes before the filter by user. The status comes after it, which saves looking up
    // recipients for other people's e-mails, but before filtering and sorting, which use it.
    const rows = records
      .find(emails)
      .map(withBid(records))
      .filter((row) => sameId(row['userAccessId'], userAccessId))
      .map(withStatus(records));
    // `start` and `end` count from 1 and are both included: 26 and 50 become slice(25, 50), the
    // 26th to the 50th row.
    return sorted(filtered(rows, filterParams as Fields), sortParams as Fields).slice(
      Number(start) - 1,
      Number(end),
    );
  },
});

export const sentFollowUpRecipientActions = actionsOf(recipients, {
  // Fields are renamed for the caller, and the status comes from `statusNow` rather than straight
  // from a column.
  getFollowUpRecipientsByHistoryId: ({ records, body: { emailHistoryId = null } }) =>
    records.find(recipients, { emailHistoryId }).map((row) => ({
      email_address: row['emailAddress'],
      status_type: statusNow(row),
      statusDateConverted: row['statusDate'],
      send_type: row['sendType'],
    })),
});

/** The status of an e-mail is that of the recipient whose status is the latest. */
function withStatus(records: UserRecords) {
  return (email: Row): Row => {
    // Sorted newest first, so the first row is the latest; it is undefined for an e-mail without
    // recipients, which then gets a null status and its own date.
    const [latest] = records.find(recipients, { emailHistoryId: email['id'] }, { sort: '-statusDate' });
    return {
      ...email,
      statusType: latest ? statusNow(latest) : null,
      statusDate: latest?.['statusDate'] ?? email['emailDate'],
    };
  };
}

/** Listed under the bid's owner, or once the bid is gone under whoever sent it. */
function withBid(records: UserRecords) {
  return (email: Row): Row => {
    // With a bid, its present owner replaces the stored user. Without one, `reportId` is emptied
    // so that nothing points to a missing bid.
    const bid = records.get(janitorialBid, email['reportId']);
    return bid ? { ...email, userAccessId: ownerOf(bid) } : { ...email, reportId: null };
  };
}

function filtered(rows: Row[], params: Fields): Row[] {
  // Each filter narrows what the one before it kept, so all must hold. No filters at all keep
  // every row.
  return Object.entries(params ?? {}).reduce((kept, [name, wanted]) => {
    // Looks at own names only, since "constructor" would otherwise be found on the object's
    // prototype.
    if (!Object.hasOwn(filters, name)) throw new Refusal(400, `The list can't be filtered by "${name}"`);
    return kept.filter((row) => filters[name](row, wanted));
  }, rows);
}

function sorted(rows: Row[], { column, order }: Fields): Row[] {
  if (!Object.hasOwn(sortColumns, String(column)) || !['ASC', 'DESC'].includes(String(order))) {
    throw new Refusal(400, `The list can't be sorted by "${String(column)} ${String(order)}"`);
  }
  const key = sortColumns[String(column)];
  // The comparison gives ascending order, and -1 turns it round.
  const direction = order === 'DESC' ? -1 : 1;
  return rows.sort((a, b) => direction * String(a[key]).localeCompare(String(b[key])));
}
