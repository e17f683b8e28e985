import type { InspectionUserPrefs } from '@/domain/Inspections/inspectionUserService';
import type { ReviewOptions } from '@/domain/Inspections/review/inspectionReview';

/** How many earlier inspections the score history may cover. */
export const historyRange: readonly number[] = Array.from({ length: 11 }, (_, at) => at + 2);

/** What the user chose last. An account without preferences starts with the whole review. */
export function optionsOf(prefs: InspectionUserPrefs | undefined): ReviewOptions {
  const [least, most] = [historyRange[0], historyRange.at(-1)!];
  return {
    performanceToGoal: Number(prefs?.goalByArea ?? 1),
    bestAreas: Number(prefs?.bestAndTargetedAreas ?? 1),
    bestItems: Number(prefs?.bestAndTargetedItems ?? 1),
    scoreHistory: Number(prefs?.scoreHistory ?? 1),
    historyCount: Math.min(most, Math.max(least, Number(prefs?.historyCount ?? most))),
    linkToInsp: 0,
    notesAndImg: 0,
  };
}

/** What is kept for the next review. The user is asked each time about the link to the inspection. */
export const prefsOf = (options: ReviewOptions): Partial<InspectionUserPrefs> => ({
  goalByArea: options.performanceToGoal,
  bestAndTargetedAreas: options.bestAreas,
  bestAndTargetedItems: options.bestItems,
  scoreHistory: options.scoreHistory,
  historyCount: options.historyCount,
});
