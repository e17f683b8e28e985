import { Refusal } from '../../refusal.ts';
import { findUser } from '../../session/signedIn.ts';
import type { Site } from '../../site.ts';
import type { Fields, Row } from '../../store/table.ts';
import { mailedReview } from '../../tables/site/tables.ts';
import { withoutLeftOut } from './leftOut.ts';
import { reviewRecord } from './reviewRecord.ts';

/** What the link of an e-mail stands for. */
export interface ReviewLink {
  account: string;
  emailId: string;
}

/** The URL at which the e-mail's addressee reads the review, without an account. */
export function reviewUrl(site: Site, root: string, link: ReviewLink): string {
  return `${root}/Mobile/#/member/review/inspection/${site.keys.make('review', link)}`;
}

/** Keeps what an e-mail leads to, as it is on being sent. */
export function keepReview(site: Site, email: Row): Fields {
  const sender = findUser(site, email['userAccessId']);
  const chosen = JSON.parse(String(email['reviewOptions'] ?? '{}')) as Fields;
  const review =
    sender && reviewRecord(site, sender, email['inspectionId'], Number(chosen['historyCount'] ?? 0));
  if (!review) throw new Refusal(404, 'Inspection not found');
  // The e-mail of an inspection that isn't about its performance leads to the report alone.
  const reviewOptions = {
    ...nothing,
    linkToInsp: email['mailType'] === 'inspectionReview' ? 0 : 1,
    ...chosen,
  };
  const record = {
    ...withoutLeftOut(review, reviewOptions),
    reviewOptions,
    emailCacheInspectionId: email['inspectionId'],
  };
  site.records(sender.account).create(mailedReview, { emailId: email['id'], record: JSON.stringify(record) });
  return record;
}

const nothing = {
  performanceToGoal: 0,
  bestAreas: 0,
  bestItems: 0,
  scoreHistory: 0,
  historyCount: 0,
  notesAndImg: 0,
};

/** The review as it was sent. The e-mails of the demo data get theirs when it is first asked for. */
export function keptReview(site: Site, account: string, email: Row): Fields {
  const kept = site.records(account).first(mailedReview, { emailId: email['id'] });
  return kept ? (JSON.parse(String(kept['record'])) as Fields) : keepReview(site, email);
}
