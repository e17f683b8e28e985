import type { LayoutLine } from '@/domain/Bids/Records/priceRows';
import type { WordingOption } from '../Decision/wordingText';

/** The second ends where the user writes the amount. */
export const movingWordings = (layouts: readonly LayoutLine[], buildingType: string): WordingOption[] => [
  ...layouts.map(({ description }) => ({
    text: `Complete Move In/Out Cleaning of ${description} ${buildingType} described in the attached Work Specifications`,
  })),
  {
    text: 'Units scheduled for cleaning found to be locked, inaccessible, or not canceled a minimum of 24 hrs. in advance of our arrival, will be subject to a lock-out charge of',
  },
];
