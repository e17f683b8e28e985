/*
 * Writes review e-mails as if they had been sent, for completed inspections of four customers. For
 * each one, send records the mail with its recipients, lets the mail kind do its follow-up, and
 * sets the status on the history entry that results. Opened mails also get a viewed entry. The
 * logins, customers and rated inspections must exist before this runs.
 */
import { findUser } from '../../session/signedIn.ts';
import type { Site } from '../../site.ts';
import type { Row } from '../../store/table.ts';
import { customer } from '../../tables/customers/tables.ts';
import { inspectionMail } from '../../tables/email/mailKinds.ts';
import { recordSent } from '../../tables/email/recordSent.ts';
import { reviewHistory } from '../../tables/email/tables.ts';
import { inspection, inspectionHistory, inspectionPrefs } from '../../tables/inspections/tables.ts';
import { signIn } from '../../tables/site/tables.ts';

/**
 * Each id must belong to a customer of the account, because the columns of its row are read
 * without a check.
 */
const reviewed = ['12', '20', '21', '120'];

/** What became of a customer's reviews at its two addresses, the latest first. */
const outcomes = [['Sent'], ['Opened'], ['Opened', 'Delivered'], ['Opened', 'Returned'], ['Opened']];

/**
 * These options go to aboutJob as they are, the same for each review.
 */
const reviewOptions = {
  performanceToGoal: 1,
  bestAreas: 1,
  bestItems: 1,
  scoreHistory: 1,
  historyCount: 4,
  linkToInsp: 1,
  notesAndImg: 3,
};

/** Some customers get a review of each inspection the morning after, unless they had another e-mail about it. */
export function mailedReviews(site: Site) {
  const user = findUser(site, site.own.first(signIn, { username: 'master' })?.['accessId'])!;
  const records = site.records(user.account);
  // What the mail says is read through the records of this user, while rows are written through
  // those of the account.
  const visible = site.recordsFor(user);
  const shown = { goalByArea: '1', bestAndTargetedAreas: '1', bestAndTargetedItems: '1', scoreHistory: '1' };
  for (const { id } of records.find(inspectionPrefs)) records.save(inspectionPrefs, id, shown);

  for (const id of reviewed) {
    const { firstName, lastName, email: office } = records.get(customer, id)!;
    // The second address is the first with "office" replaced by "facilities". Without that word in
    // it, both would be the same.
    const addresses = [String(office), String(office).replace('office', 'facilities')];
    records
      .find(
        inspection,
        { customerId: id, inspectionStatus: 'Completed', isInternal: '0' },
        { sort: '-statusDate' },
      )
      .filter(
        ({ id: inspectionId }) => !records.first(inspectionHistory, { inspectionId, historyType: 'emailed' }),
      )
      .forEach((inspected, at) => {
        // The list is sorted by latest first, so the newest review is merely Sent, the next one
        // Opened, and the sixth starts over with Sent.
        const statuses = outcomes[at % outcomes.length];
        const email = send(inspected, String(firstName), statuses, addresses);
        // Viewed two hours after the recipient's status changed, as that is set one hour after
        // sending.
        if (statuses[0] === 'Opened')
          records.create(reviewHistory, {
            emailId: email['id'],
            historyType: 'viewed',
            creator: `${firstName} ${lastName}`,
            historyDate: hoursAfter(email['emailDate'], 3),
          });
      });
  }

  // The number of statuses decides the number of recipients: one status reaches only the office
  // address, two reach both.
  function send(inspected: Row, firstName: string, statuses: string[], addresses: string[]): Row {
    const about = inspectionMail.about(inspected, visible);
    // A date without a time parses as midnight UTC, so 41 hours later is 17:00 UTC on the next
    // day, which is morning on the Pacific coast.
    const emailDate = hoursAfter(inspected['statusDate'], 41);
    const email = recordSent(records, inspectionMail, {
      email: {
        ...about,
        ...inspectionMail.aboutJob!({ type: 'inspectionReview', reviewOptions }, user, visible),
        userAccessId: user.accessId,
        emailDate,
        emailSubject: `Quality review of ${about['buildingName']}`,
        emailMessage: `Hello ${firstName},\n\nHow did we do at ${about['buildingName']}? The link below opens our latest review.\n\n${user.company['companyname']}`,
      },
      recipients: statuses.map((statusType, at) => ({
        emailAddress: addresses[at],
        sendType: 'To',
        statusType,
        statusDate: statusType === 'Sent' ? null : hoursAfter(emailDate, 1),
      })),
      fileNames: [],
    });
    inspectionMail.afterSend!(records, email);
    // Counts on afterSend having written a history entry with this e-mail's id, so it can't move
    // above that call.
    const entry = records.first(inspectionHistory, { emailId: email['id'] })!;
    // With two recipients the last status wins: Opened and Returned leave the entry as Returned.
    records.save(inspectionHistory, entry['id'], { statusType: statuses.at(-1) });
    return email;
  }
}

/**
 * An unreadable date makes toISOString throw a RangeError.
 */
const hoursAfter = (date: Row[string], hours: number) =>
  new Date(Date.parse(String(date)) + hours * 3600_000).toISOString();
