/** The types of follow-up in their order, as they are called on the screen. */
const titles = {
  opportunity: 'Thanks for Opportunity',
  walkthrough: 'After Walkthrough',
  first: '1st Follow-up',
  second: '2nd Follow-up',
  third: '3rd Follow-up',
  additional: 'Additional',
};

export type FollowUpType = keyof typeof titles;

/** By type; none for any other text. */
export const followUpTitles: Readonly<Record<string, string | undefined>> = titles;

interface TypeGroup {
  key: 'before' | 'after';
  heading: string;
  types: readonly FollowUpType[];
}

export const followUpGroups: readonly TypeGroup[] = [
  { key: 'before', heading: 'Before Submitting', types: ['opportunity', 'walkthrough'] },
  { key: 'after', heading: 'After Submitting', types: ['first', 'second', 'third', 'additional'] },
];

/** A search key for lists of follow-ups: people search for the title they see, not for the stored type. */
export function followUpTitleOf(row: { followUpType: string }): string | undefined {
  return followUpTitles[row.followUpType];
}
