/** What each type of follow-up is called on the screen. */
export const followUpTitles: Readonly<Record<string, string | undefined>> = {
  opportunity: 'Thanks for Opportunity',
  walkthrough: 'After Walkthrough',
  first: '1st Follow-up',
  second: '2nd Follow-up',
  third: '3rd Follow-up',
  additional: 'Additional',
};

/** A search key for lists of follow-ups: people search for the title they see, not for the stored type. */
export function followUpTitleOf(row: { followUpType: string }): string | undefined {
  return followUpTitles[row.followUpType];
}
