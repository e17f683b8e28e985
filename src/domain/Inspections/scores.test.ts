/*
 * Pins down how scores round and what a missing one does at each level: items make up an inspect,
 * inspects an area, and the inspects of several areas the building. The helpers build only the
 * fields that the calculations read.
 */
import type { RatingLevel, ShownInspect, ShownItem } from './rating';
import { calculateAreaScore, calculateScore, calculateTotalBuildingScore } from './scores';

/**
 * The ids run from "1" for 100 % to "4" for 0 %. No level matches null, so such an item keeps a
 * null id.
 */
const ratingLevels = [100, 75, 50, 0].map((levelPercent, index) => ({
  id: String(index + 1),
  levelPercent: String(levelPercent),
})) as RatingLevel[];

/** Rated by the percentage of its level; null is N/A. */
const item = (percent: number | null, itemWeight = 1) =>
  ({
    ratingLevels,
    itemWeight,
    ratingLevelsId: ratingLevels.find(({ levelPercent }) => Number(levelPercent) === percent)?.id ?? null,
  }) as ShownItem;

const area = (...scores: (number | null)[]) => ({
  inspects: scores.map((areaScore) => ({ areaScore }) as ShownInspect),
});

describe('scores', () => {
  // The weighted mean is (100 × 2 + 50 × 1) / 3 = 83.3, so 83; the half is 125 / 2 = 62.5, so 63.
  it.each([
    ['nothing to rate', [], null],
    ['all N/A', [item(null), item(null, 3)], null],
    ['one item, whatever its weight', [item(75, 3)], 75],
    ['the weighted mean', [item(100, 2), item(50)], 83],
    ['a half, rounded up', [item(75), item(50)], 63],
    ['N/A without its weight', [item(100), item(null, 10)], 100],
    ['a level of 0 %, which counts', [item(100), item(0)], 50],
    ['items of no weight', [item(100, 0)], null],
  ])('of an inspect: %s', (_, items, score) => expect(calculateScore(items)).toBe(score));

  it.each([
    ['no inspects', area(), null],
    ['an inspect without a score as 0', area(90, null), 45],
  ])('of an area: %s', (_, rated, score) => expect(calculateAreaScore(rated)).toBe(score));

  it('of the building: every inspect weighs the same, whatever its area', () => {
    // (100 + 80 + 50) / 3 = 76.7, so 77; a mean of the area means 90 and 50 would give 70.
    expect(calculateTotalBuildingScore([area(100, 80), area(50), area()])).toBe(77);
    expect(calculateTotalBuildingScore([area()])).toBeNull();
  });
});
