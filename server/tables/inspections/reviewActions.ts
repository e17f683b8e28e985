// What the performance review and the report of a completed inspection are made of.
import { actionsOf } from '../../api/actions.ts';
import type { Call } from '../../api/call.ts';
import type { UserRecords } from '../../rights/userRecords.ts';
import type { Fields, Row, Value } from '../../store/table.ts';
import { isOn, sameId, toUtcIso } from '../../store/values.ts';
import { buildingName } from '../customers/places.ts';
import { customer } from '../customers/tables.ts';
import { inspectsOf, itemImages, ratedItems } from './ratedItems.ts';
import { inspect, inspection, inspectionArea, ratedItem, ratingLevel } from './tables.ts';

/** How many areas or items a review names as its best, and as those to work on. */
const named = 3;

/**
 * One score under the name by which it will be averaged; names may repeat.
 */
interface Scored {
  name: string;
  score: number;
}

/**
 * An empty list would give NaN. meansByName doesn't pass one, since a name enters its map together
 * with a first score.
 */
const mean = (scores: number[]) => scores.reduce((total, score) => total + score, 0) / scores.length;

/**
 * Scores are merged by name across the inspection: 'Mirrors' at 100 in one area and 50 in another
 * becomes one entry of 75.
 */
function meansByName(scores: Scored[]): Scored[] {
  const byName = new Map<string, number[]>();
  for (const { name, score } of scores) byName.set(name, [...(byName.get(name) ?? []), score]);
  return [...byName].map(([name, all]) => ({ name, score: mean(all) }));
}

/** "best" are those that reach the customer's goal, "targeted" the weakest of the others. */
function pick({ records, body }: Call, scores: Scored[]): Scored[] {
  const place = records.get(inspection, body['inspectionId']);
  // The 90 applies when the customer or its goal is missing. A goal of 0 is kept.
  const goal = Number(records.get(customer, place?.['customerId'])?.['scoreGoal'] ?? 90);
  // Any type other than 'best' is treated as "targeted".
  const isBest = body['type'] === 'best';
  // The comparison reads as (score >= goal) === isBest. With a goal of 90, a mean of 92 passes for
  // "best" and 85 for "targeted", so no name is in both. The best are sorted downwards and the
  // targeted upwards, so that the cut keeps the most telling ones.
  return meansByName(scores)
    .filter(({ score }) => score >= goal === isBest)
    .sort((a, b) => (isBest ? b.score - a.score : a.score - b.score))
    .slice(0, named);
}

/** The rated items with their levels; those rated N/A are left out. */
function leveledItems(records: UserRecords, inspectionId: unknown): { item: Row; level: Row }[] {
  const levels = new Map(records.find(ratingLevel).map((level) => [level['id'], level]));
  return ratedItems(records, inspectsOf(records, inspectionId)).flatMap((item) => {
    const level = levels.get(item['ratingLevelsId']);
    // flatMap drops the empty array, so an item without a known level counts neither as good nor
    // as bad.
    return level ? [{ item, level }] : [];
  });
}

/** How many items were rated at each level of the scales in use. */
export function ratingCounts(records: UserRecords, inspectionId: unknown): Fields[] {
  const levels = leveledItems(records, inspectionId).map(({ level }) => level);
  // A scale counts as in use once one of its levels was chosen, so one whose items are all N/A
  // doesn't appear.
  const scales = new Set(levels.map(({ ratingId }) => ratingId));
  // Starts from the levels and not from the items, so a level that nobody chose is listed with
  // '0'. The highest percentage comes first.
  return records
    .find(ratingLevel, {}, { sort: '-levelPercent' })
    .filter(({ ratingId }) => scales.has(ratingId))
    .map(({ id, name, color }) => {
      const ratingCount = levels.filter((level) => level['id'] === id).length;
      return { name, color, ratingCount: String(ratingCount) };
    });
}

export const areaReviewActions = actionsOf(inspectionArea, {
  getDataForBestAndTargetedTable: (call) => {
    const areas = new Map(
      call.records
        .find(inspectionArea, { inspectionId: call.body['inspectionId'] ?? null, isTemplate: '0' })
        .map((area) => [area['id'], String(area['areaDescription'])]),
    );
    // Two areas with the same description share one mean, because pick groups by name.
    const scores = inspectsOf(call.records, call.body['inspectionId']).map((row) => ({
      name: areas.get(row['inspectionAreaId']) ?? '',
      score: Number(row['areaScore']),
    }));
    // Rounded after the choice, so a mean of 89.6 is targeted under a goal of 90 and yet shown as
    // '90'.
    return pick(call, scores).map(({ name, score }) => ({
      areaDescription: name,
      avgScore: String(Math.round(score)),
    }));
  },
});

export const itemReviewActions = actionsOf(ratedItem, {
  getDataForBestAndTargetedList: (call) => {
    // An item's score is the percentage of its level; its weight plays no part here.
    const scores = leveledItems(call.records, call.body['inspectionId']).map(({ item, level }) => ({
      name: String(item['itemDescription']),
      score: Number(level['levelPercent']),
    }));
    return pick(call, scores).map(({ name }) => ({ itemDescription: name }));
  },
});

export const inspectReviewActions = actionsOf(inspect, {
  getDataForPerformanceReview: ({ records, body }) => {
    const levels = leveledItems(records, body['inspectionId']).map(({ level }) => level);
    // The share is of items that have a level, so N/A doesn't lower it: 3 of 11 gives 27. Without
    // such items it is 0 instead of a division by zero.
    const share = (rows: Row[]) => (levels.length ? Math.round((100 * rows.length) / levels.length) : 0);
    const needsAttentionPercent = share(levels.filter((level) => isOn(level['deficient'])));
    // Takes exactly 100, so a level of 90 falls under marginal.
    const meetExceedPercent = share(levels.filter((level) => Number(level['levelPercent']) === 100));
    // The remainder, not a rounded share of its own, so the three add up to 100: with one of three
    // items in each group, 33 and 33 leave 34.
    const marginalPercent = levels.length ? 100 - needsAttentionPercent - meetExceedPercent : 0;
    return { meetExceedPercent, marginalPercent, needsAttentionPercent };
  },
});

export const inspectionReviewActions = actionsOf(inspection, {
  getInspectionCompletedDate: ({ records, body }) => {
    const { statusDate = null } = records.get(inspection, body['inspectionId']) ?? {};
    // Without a status date, reviewDate passes on the null and isn't formatted.
    return { statusDate, reviewDate: statusDate && shortDate(statusDate) };
  },
  getCompletedStandardInspectionsForReview: ({ records, body }) =>
    completed(records, { customerId: body['customerId'] ?? null, isInternal: '0' }).map((row) => ({
      ...row,
      building: buildingName(records, row),
    })),
  /** Those before this one at the same place, the oldest first. */
  getScoreHistoryForBuilding: ({ records, body }) => {
    const { inspectionId, completedDate, customerId = null, customerBuildingId, scoreHistoryCount } = body;
    // Brought to UTC ISO form, because the dates are compared as text below, and in that form the
    // order of text is the order of time.
    const until = toUtcIso(String(completedDate));
    // An empty building id counts as null, which is the customer's main place. The rows come
    // sorted by date, so the negative slice takes the latest: of five, a count of 3 keeps the last
    // three, still in order of date.
    return completed(records, { customerId, customerBuildingId: customerBuildingId || null })
      .filter(({ id, statusDate }) => !sameId(id, inspectionId) && String(statusDate) <= until)
      .slice(-Number(scoreHistoryCount))
      .map(({ score, statusDate }) => ({ score, completedDate: shortDate(statusDate) }));
  },
  getDataForCompletedInspectionPDF: ({ records, body: { inspectionId = null } }) => {
    const levels = new Map(records.find(ratingLevel).map((level) => [level['id'], level]));
    // Photos are looked up once for the inspection; each item then just checks whether its id is
    // in the set.
    const withPhotos = new Set(itemImages(records, inspectionId).map((image) => image['inspectToItemId']));
    const inspects = inspectsOf(records, inspectionId);
    const items = ratedItems(records, inspects).map(({ id, inspectId, ...item }) => {
      // Items without a level stay in the report, with this name and colour, unlike in
      // leveledItems, which leaves them out.
      const { name = 'N/A', color = 'CCCCCC' } = levels.get(item['ratingLevelsId']) ?? {};
      const level = { selectedLevelName: name, selectedLevelColor: color };
      return { ...item, ...level, id, inspectId, hasImages: withPhotos.has(id) };
    });
    const inspectsWithItems = inspects.map((row) => ({
      ...row,
      items: items.filter(({ inspectId }) => inspectId === row['id']),
    }));
    // An area that has no inspect is left out of the report.
    const ratedAreas = records
      .find(inspectionArea, { inspectionId, isTemplate: '0' })
      .filter(({ id }) => inspects.some(({ inspectionAreaId }) => inspectionAreaId === id));
    // inspectsWithItems was mapped from inspects, so both have the same order and `at` finds the
    // matching original row. An area rated more than once gets all its inspects.
    return Object.fromEntries(
      ratedAreas.map((area) => [
        area['id'],
        {
          ...area,
          inspects: inspectsWithItems.filter((_, at) => inspects[at]['inspectionAreaId'] === area['id']),
        },
      ]),
    );
  },
});

/** "M-D-YY", as reviews have all their dates. */
function shortDate(date: Value): string {
  // The first ten characters are the date without its time. '2030-01-02' becomes 2030, 1 and 2,
  // which drops the leading zeros, and then '1-2-30'.
  const [year, month, day] = String(date).slice(0, 10).split('-').map(Number);
  return `${month}-${day}-${String(year).slice(2)}`;
}

/**
 * The status is spread last, so a caller's conditions can't replace it. getScoreHistoryForBuilding
 * depends on the ascending sort for its slice.
 */
const completed = (records: UserRecords, where: Fields) =>
  records.find(inspection, { ...where, inspectionStatus: 'Completed' }, { sort: 'statusDate' });
