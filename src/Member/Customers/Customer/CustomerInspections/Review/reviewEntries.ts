import type { ReviewRecipient } from '@/domain/Inspections/email/inspectionEmailTables';
import type { ReviewOptions } from '@/domain/Inspections/review/inspectionReview';

/** A review that was sent or viewed. */
export interface ReviewEntry {
  /** The first row, which stands for the entry. */
  first: ReviewRecipient;
  recipients: readonly ReviewRecipient[];
  status: string | undefined;
}

/** An e-mail to several people shows the last of these that any of them has. */
const emailStatus = ['Opened', 'Delivered', 'Sent', 'Returned'];

const getStatusToDisplay = (recipients: readonly ReviewRecipient[]) =>
  emailStatus.findLast((status) => recipients.some(({ statusType }) => statusType === status));

/** One for each id, in the order received. */
export function reviewEntries(rows: readonly ReviewRecipient[]): ReviewEntry[] {
  const entries = new Map<string, ReviewRecipient[]>();
  for (const row of rows) entries.set(row.id, [...(entries.get(row.id) ?? []), row]);
  return [...entries.values()].map((recipients) => ({
    first: recipients[0],
    recipients,
    status: getStatusToDisplay(recipients),
  }));
}

/** What the review showed. The history has its own names for these, and may lack some; the URL takes numbers only. */
export const optionsAsSent = (row: ReviewRecipient): ReviewOptions => ({
  performanceToGoal: Number(row.performanceGoalByArea ?? 0),
  bestAreas: Number(row.bestAndTargetedAreas ?? 0),
  bestItems: Number(row.bestAndTargetedItems ?? 0),
  scoreHistory: Number(row.scoreHistory ?? 0),
  historyCount: Number(row.scoreHistoryCount ?? 0),
  linkToInsp: Number(row.linkToInspection ?? 0),
  notesAndImg: Number(row.notesAndImages ?? 0),
});
