/** What each type of follow-up is called on the screen. */
export const followUpTitles: Readonly<Record<string, string | undefined>> = {
  opportunity: 'Thanks for Opportunity',
  walkthrough: 'After Walkthrough',
  first: '1st Follow-up',
  second: '2nd Follow-up',
  third: '3rd Follow-up',
  additional: 'Additional',
};
