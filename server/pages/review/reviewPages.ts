/*
 * Two POST routes give out the record of a performance review. One has reviewRecord build it from
 * the tables as they are now; the other takes the record kept for one e-mail through keptReview,
 * having found that e-mail either by ids and a token or by a link's data. Only the link path does
 * without a signed-in user, and it alone writes a history row.
 */
import type { FastifyInstance } from 'fastify';
import { Refusal } from '../../refusal.ts';
import { requireUser } from '../../session/signedIn.ts';
import type { Site } from '../../site.ts';
import type { Fields } from '../../store/table.ts';
import { sentInspections } from '../../tables/email/histories.ts';
import { reviewHistory } from '../../tables/email/tables.ts';
import { keptReview, type ReviewLink } from './mailedReviews.ts';
import { readerOf } from './readerOf.ts';
import { reviewRecord } from './reviewRecord.ts';

/**
 * A function, so that each throw gets an error of its own.
 */
const notFound = () => new Refusal(404, 'Inspection not found');

/** The pages from which the app gets the record of a performance review. */
export function reviewPages(app: FastifyInstance, site: Site) {
  /** As it is now, for its account's users. */
  app.post('/inspections/inspectionReview/accessInspectionReview.php', (request) => {
    const { inspectionId, userId, token } = request.body as Fields;
    const user = requireUser(site, token);
    // A user id of another account gives false before reviewRecord is asked, and ends in the same
    // 404 as an unknown inspection.
    const record = String(userId) === user.account && reviewRecord(site, user, inspectionId);
    if (!record) throw notFound();
    return { data: record };
  });

  /** As it was e-mailed: for the account's users, and for whoever has the e-mail's link. */
  app.post('/inspections/inspectionReview/readOnlyInspectionReview.php', (request) => {
    const asked = request.body as Fields;
    // The mere presence of the key decides: an empty linkData still goes to linked and never falls
    // back to the token.
    return { data: 'linkData' in asked ? linked(asked) : sent(asked) };
  });

  function sent({ inspectionId, emailId, token }: Fields) {
    const user = requireUser(site, token);
    // Both ids must match one row, so an e-mail paired with another inspection's id finds nothing.
    const email = site.recordsFor(user).first(sentInspections.emails, { id: emailId, inspectionId });
    if (!email) throw notFound();
    return keptReview(site, user.account, email);
  }

  function linked({ linkData, type }: Fields) {
    // The account comes out of the link itself, as nobody is signed in here. Any other type leaves
    // link undefined, which the check below turns into the 404.
    const link = type === 'performanceReview' ? site.keys.read<ReviewLink>('review', linkData) : undefined;
    const records = link && site.records(link.account);
    const email = records?.get(sentInspections.emails, link?.emailId);
    if (!link || !records || !email) throw notFound();
    const record = keptReview(site, link.account, email);
    // Comes after keptReview, so a record that can't be loaded and throws leaves no "viewed" row.
    records.create(reviewHistory, {
      emailId: email['id'],
      historyType: 'viewed',
      historyDate: new Date().toISOString(),
      creator: readerOf(records, email),
    });
    return record;
  }
}
