/*
 * Gathers everything about one inspection into a single object by running the same table actions
 * that answer the app's separate requests. All reading goes through the records that the user may
 * see, and the inspection is looked up first, so nothing else runs when it isn't found. Photos are
 * given as keys to fetch them by, signatures as the image data itself.
 */
import { existsSync, readFileSync } from 'node:fs';
import type { TableActions } from '../../api/actions.ts';
import type { SignedIn } from '../../session/signedIn.ts';
import type { Site } from '../../site.ts';
import type { Fields, Row } from '../../store/table.ts';
import { usersActions } from '../../tables/account/actions.ts';
import { customerBuildingActions } from '../../tables/customers/actions.ts';
import { itemImages } from '../../tables/inspections/ratedItems.ts';
import {
  areaReviewActions,
  inspectionReviewActions,
  inspectReviewActions,
  itemReviewActions,
  ratingCounts,
} from '../../tables/inspections/reviewActions.ts';
import { inspection, inspectionSignatures } from '../../tables/inspections/tables.ts';
import { fileOf, pictureKey } from '../imagePages.ts';

/**
 * Derived from the function, so a field added to the returned object is in this type too.
 * NonNullable takes away the undefined of an inspection that isn't found.
 */
export type ReviewRecord = NonNullable<ReturnType<typeof reviewRecord>>;

/** Enough for every choice that a sender has. */
const mostHistory = 12;

/**
 * Everything that the app shows of a reviewed inspection, as this user sees it now. The parts that the app can also
 * ask for one by one are the same answers. Nothing when the user doesn't see the inspection.
 */
export function reviewRecord(
  site: Site,
  user: SignedIn,
  inspectionId: unknown,
  scoreHistoryCount = mostHistory,
) {
  const records = site.recordsFor(user);
  const inspected = records.get(inspection, inspectionId);
  if (!inspected) return undefined;
  const { id, inspectionNumber, score, customerId, customerBuildingId } = inspected;
  // Runs one named action on this inspection for this user. The answer is used at once without
  // await, so an action called here has to answer synchronously. Fields in "more" are spread last
  // and would win over inspectionId.
  const ask = ({ actions }: TableActions, name: string, more: Fields = {}) =>
    actions[name]({
      user,
      records,
      outbox: site.outbox,
      devices: site.devices,
      body: { inspectionId: id, ...more },
    });
  // Answers in the order of the two types, which the destructuring below relies on: best first,
  // then targeted.
  const bestAndTargeted = (actions: TableActions, name: string) =>
    ['best', 'targeted'].map((type) => ask(actions, name, { type }));

  const { statusDate, reviewDate } = ask(inspectionReviewActions, 'getInspectionCompletedDate') as Row;
  const [bestAreasData, targetedAreasData] = bestAndTargeted(
    areaReviewActions,
    'getDataForBestAndTargetedTable',
  );
  const [bestItemsData, targetedItemsData] = bestAndTargeted(
    itemReviewActions,
    'getDataForBestAndTargetedList',
  );
  // The search goes by statusDate, while the record shows reviewDate. This inspection's own score
  // is appended after these rows, so the history has an entry even when there is nothing earlier.
  const earlier = ask(inspectionReviewActions, 'getScoreHistoryForBuilding', {
    completedDate: statusDate,
    customerId,
    customerBuildingId,
    scoreHistoryCount,
  }) as Row[];
  // A building without an answer becomes null and not undefined, since JSON would drop an
  // undefined member altogether.
  return {
    inspectionData: {
      id,
      inspectionNumber,
      score,
      customerId,
      customerBuildingId,
      isImagesHardCached: false,
    },
    userData: { userId: user.account, ...(ask(usersActions, 'getUserInfoForReview') as Row) },
    customerBuildingData: ask(customerBuildingActions, 'getCustomerBuildingForReview') ?? null,
    inspectionCompletedDate: reviewDate,
    performanceData: ask(inspectReviewActions, 'getDataForPerformanceReview'),
    bestAreasData,
    targetedAreasData,
    bestItemsData,
    targetedItemsData,
    donutRatingsData: ratingCounts(records, id),
    scoreHistoryData: [...earlier, { score, completedDate: reviewDate }],
    completedPDFData: ask(inspectionReviewActions, 'getDataForCompletedInspectionPDF'),
    inspectImages: itemImages(records, id).map((image) => photo(site, user, image)),
    signatureData: signatures(site, user, id),
  };
}

/** Its file stays when the photo is deleted, so a key does for a record that is kept. */
function photo(site: Site, { account }: SignedIn, { inspectToItemId, name }: Row) {
  // The key covers the account as well as the picture, because item ids and names alone don't say
  // whose file it is.
  const picture = { imageType: 'Inspects', itemId: String(inspectToItemId), imageName: String(name) };
  return { inspectToItemId, name, reference: pictureKey(site, { account, ...picture }) };
}

/** With the drawings themselves, since a signature can be given anew. */
function signatures(site: Site, user: SignedIn, inspectionId: Row[string]) {
  const signed = site.recordsFor(user).first(inspectionSignatures, { inspectionId });
  if (!signed) return null;
  // Each signer yields one pair or none: "Cleaner" with a cleanerTime and a file becomes
  // cleanerData, a data URL. The pair sits in a second array because flatMap takes one level away.
  const drawings = ['Inspector', 'Cleaner', 'Customer'].flatMap((imageName) => {
    const signer = imageName.toLowerCase();
    const file = fileOf(site, user.account, { imageType: 'Inspections', imageName }, String(inspectionId));
    // Both are needed: reading a file that isn't there would throw, and a drawing whose time is
    // empty doesn't count as a signature.
    if (!signed[`${signer}Time`] || !existsSync(file)) return [];
    return [[`${signer}Data`, `data:image/jpeg;base64,${readFileSync(file).toString('base64')}`]];
  });
  // The drawings join the row's own columns, so a signer without one simply has no Data member.
  return { ...signed, ...(Object.fromEntries(drawings) as Fields) };
}
