/*
 * Fills the signal `page` from a review's record. `loadCurrent` combines the stored record with
 * fresh reads of the company, dates, building and, if wanted, signatures; `showSent` takes all of
 * it from the record. Both go through `show`, which works out the formatted fields and stores them
 * with `change`. Only after `show` can `loadCurrent` start the optional sections and the signature
 * images, because their results are merged into the `reviewData` that `show` has put on the page.
 */
import { inject, Injectable, signal } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { UsersService } from '@/common/Account/usersService';
import { cityStateZip } from '@/common/Filters/cityStateZip';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { CustomerBuildingService } from '@/domain/Customers/customerBuildingService';
import { InspectionService } from '@/domain/Inspections/inspectionService';
import {
  InspectionSignaturesService,
  type InspectionSignatures,
} from '@/domain/Inspections/inspectionSignaturesService';
import {
  InspectionAreasService,
  InspectionInspectService,
  InspectionInspectToItemService,
} from '@/domain/Inspections/ratingServices';
import type {
  DrawnSignatures,
  InspectionReviewCache,
  ReviewCompany,
  ReviewedBuilding,
  ReviewOptions,
} from '@/domain/Inspections/review/inspectionReview';
import { InspectionReviewService } from '@/domain/Inspections/review/inspectionReviewService';
import { formatReviewDate, reviewDateOrder } from '@/domain/Inspections/review/reviewDates';
import { ReviewPageData, type ReviewParams } from '@/domain/Inspections/review/reviewPageData';
import { signaturesIn } from '@/domain/Inspections/signatures/signature';
import { SignatureImageService } from '@/domain/Inspections/signatures/signatureImageService';

/** The parts of a review that its sender can leave out. */
export type ReviewSection = 'performanceToGoal' | 'bestAreas' | 'bestItems' | 'scoreHistory';

/** A mask of what the report includes. */
const withSignatures = 4;

/**
 * The two ways of loading differ here: `loadCurrent` takes two separate values from the inspection
 * service, while `showSent` uses the record's one date for both.
 */
interface InspectionDates {
  /**
   * Null goes on to the page as it is; only `readHistory` turns it into empty text for its
   * request.
   */
  completedDate: string | null;
  /** "M-D-YY". */
  reviewDate: string;
}

/** Fills the page's working data: from the web site's record alone, or with what the API says today. */
@Injectable()
export class ReviewLoader {
  private readonly reviews = inject(InspectionReviewService);
  private readonly users = inject(UsersService);
  private readonly buildings = inject(CustomerBuildingService);
  private readonly inspections = inject(InspectionService);
  private readonly inspects = inject(InspectionInspectService);
  private readonly areas = inject(InspectionAreasService);
  private readonly items = inject(InspectionInspectToItemService);
  private readonly signatures = inject(InspectionSignaturesService);
  private readonly signatureImages = inject(SignatureImageService);
  private readonly user = inject(SignedInUser);

  readonly page = signal(new ReviewPageData());
  /** Those that are read by themselves, each as its read stands. The others have come with the record. */
  readonly sections = signal<Partial<Record<ReviewSection, PageLoad<true>>>>({});

  /** They come last, and only the report of the inspection shows them. */
  signaturesAdded = Promise.resolve();

  /** For a user, as things stand. Resolves with the head of the page; the sections follow one by one. */
  async loadCurrent(id: string, reviewParams: ReviewParams): Promise<true> {
    const { userId } = this.user;
    const record = await this.reviews.accessCacheForView(id);
    // Tests a single bit, so other bits don't matter: 5 & 4 is 4 and asks for signatures, 3 & 4 is
    // 0 and doesn't. A missing `notesAndImg` counts as 0.
    const includesSignatures = Boolean((reviewParams.notesAndImg ?? 0) & withSignatures);
    // These reads don't depend on each other and run side by side. If one of them fails,
    // `loadCurrent` rejects before `show`, and the page keeps what it had.
    const [company, { statusDate, reviewDate }, building, signed] = await Promise.all([
      this.users.getUserInfoForReview({ userId }),
      this.inspections.getInspectionCompletedDate({ inspectionId: id }),
      this.buildings.getCustomerBuildingForReview({ inspectionId: id }),
      includesSignatures ? this.signatures.getSignatureByInspectionId({ inspectionId: id }) : null,
    ]);
    // The record's signatures may be older, or not wanted.
    const reviewData = { ...record, signatureData: undefined };
    const dates = { completedDate: statusDate, reviewDate: reviewDate ?? '' };
    // The fields of `company` are spread after `userId`, so a `userId` in the service's answer
    // would win over the signed-in one.
    this.show(reviewData, reviewParams, { userId, ...company }, building as Partial<ReviewedBuilding>, dates);
    // Has to follow `show`: `readHistory` takes its customer, building, score and dates from the
    // page's `inspectionData`.
    this.startSections(id, reviewParams);
    // Not awaited, so the head of the page doesn't wait for images. A failure rejects
    // `signaturesAdded` and not `loadCurrent`; without signatures the promise stays the resolved
    // one it began as.
    if (signed) this.signaturesAdded = this.addSignatures(id, signed);
    return true;
  }

  /** As it was e-mailed. The record has everything, and its company and dates count. */
  showSent(record: InspectionReviewCache, reviewParams: ReviewParams): void {
    const { userData, customerBuildingData, inspectionCompletedDate: date } = record;
    const dates = { completedDate: date, reviewDate: date };
    this.show(record, reviewParams, userData, customerBuildingData, dates);
  }

  /**
   * Copies the page into a new object, because a signal tells its readers only of a new reference.
   * The copy is shallow and `fields` comes last, so a key given as undefined also overwrites the
   * old value.
   */
  change(fields: Partial<ReviewPageData>): void {
    this.page.update((page) => Object.assign(new ReviewPageData(), page, fields));
  }

  /**
   * Everything goes into one `change`, so readers of `page` don't see the new record beside the
   * old company or building. A null building still gives a `buildingData` object, made from
   * undefined address parts.
   */
  private show(
    reviewData: InspectionReviewCache,
    reviewParams: ReviewParams,
    company: ReviewCompany,
    building: Partial<ReviewedBuilding> | null,
    { completedDate, reviewDate }: InspectionDates,
  ): void {
    const { companyCity, companyState, companyZip } = company;
    const { buildingCity, buildingState, buildingZip } = building ?? {};
    // The order follows the company's preference. It is spread into the page as well, and its
    // `datePref` formats the review date below.
    const order = reviewDateOrder(company.inspectionsDatePref);
    this.change({
      ...{ reviewData, reviewParams, ...order },
      inspectionData: {
        ...reviewData.inspectionData,
        completedDate,
        reviewDate: formatReviewDate(reviewDate, order.datePref),
        historyDate: reviewDate,
      },
      userData: { ...company, companyCityStateZip: cityStateZip(companyCity, companyState, companyZip) },
      buildingData: {
        ...building,
        buildingCityStateZip: cityStateZip(buildingCity, buildingState, buildingZip),
      },
      ...getDataForDonutChart(reviewData),
    });
  }

  /**
   * Builds a reader for each section but wraps only the chosen ones in a `PageLoad`. With
   * `bestAreas` true and the other three unset, `sections` holds the single key `bestAreas`.
   */
  private startSections(inspectionId: string, options: Partial<ReviewOptions>): void {
    // The `Record` type demands a reader for each `ReviewSection`, so a name added to that type
    // without one here doesn't compile.
    const reads: Record<ReviewSection, () => Promise<Partial<InspectionReviewCache>>> = {
      performanceToGoal: async () => ({
        performanceData: await this.inspects.getDataForPerformanceReview({ inspectionId }),
      }),
      bestAreas: async () => {
        const ask = (type: 'best' | 'targeted') =>
          this.areas.getDataForBestAndTargetedTable({ inspectionId, type });
        // The two lists arrive as a pair: if either read fails, neither is merged into the record.
        const [bestAreasData, targetedAreasData] = await Promise.all([ask('best'), ask('targeted')]);
        return { bestAreasData, targetedAreasData };
      },
      bestItems: async () => {
        const ask = (type: 'best' | 'targeted') =>
          this.items.getDataForBestAndTargetedList({ inspectionId, type });
        const [bestItemsData, targetedItemsData] = await Promise.all([ask('best'), ask('targeted')]);
        return { bestItemsData, targetedItemsData };
      },
      // Without a `historyCount`, 0 earlier inspections are asked for.
      scoreHistory: () => this.readHistory(inspectionId, options.historyCount ?? 0),
    };
    const started = (Object.keys(reads) as ReviewSection[])
      .filter((section) => options[section])
      .map((section) => [section, new PageLoad(() => this.take(reads[section]))]);
    this.sections.set(Object.fromEntries(started) as Partial<Record<ReviewSection, PageLoad<true>>>);
  }

  /**
   * The answer is awaited before `changeRecord` looks at the page. Sections that finish in a
   * different order therefore each add to the latest record and don't undo one another.
   */
  private async take(read: () => Promise<Partial<InspectionReviewCache>>): Promise<true> {
    this.changeRecord(await read());
    return true;
  }

  /** The earlier inspections of the place, and this one. */
  private async readHistory(inspectionId: string, scoreHistoryCount: number) {
    // The `!` relies on `show` having run, which sets `inspectionData`.
    const { completedDate, customerId, customerBuildingId, score, historyDate } = this.page().inspectionData!;
    const earlier = await this.inspections.getScoreHistoryForBuilding({
      ...{ inspectionId, completedDate: completedDate ?? '', customerId, customerBuildingId },
      scoreHistoryCount,
    });
    // This inspection goes last, with the unformatted `historyDate` in place of the formatted
    // `reviewDate`. Two earlier scores thus give three entries.
    return { scoreHistoryData: [...earlier, { score, completedDate: historyDate }] };
  }

  /**
   * A signer without an image gets undefined for its data, while the other fields of `signed` are
   * kept.
   */
  private async addSignatures(id: string, signed: InspectionSignatures): Promise<void> {
    const { Inspector, Cleaner, Customer } = await this.signatureImages.getImagesForSignature(
      signaturesIn(signed),
      id,
    );
    const signatureData: DrawnSignatures = {
      ...signed,
      inspectorData: Inspector?.image,
      cleanerData: Cleaner?.image,
      customerData: Customer?.image,
    };
    this.changeRecord({ signatureData });
  }

  /**
   * Replaces only the given keys of the record. `show` must have set `reviewData` before this
   * runs.
   */
  private changeRecord(fields: Partial<InspectionReviewCache>): void {
    this.change({ reviewData: { ...this.page().reviewData!, ...fields } });
  }
}

/** How many items were rated, and the colour of each level. */
export function getDataForDonutChart({ donutRatingsData }: Pick<InspectionReviewCache, 'donutRatingsData'>) {
  // `Number` lets counts that come as text be added: "3" and "4" give 7, where joining text would
  // give "034". An empty list gives a total of 0 and no slices.
  const counts = donutRatingsData.map(({ ratingCount }) => Number(ratingCount));
  return {
    totalItemsChecked: counts.reduce((total, count) => total + count, 0),
    ratingSlices: donutRatingsData.map(({ color }) => `#${color.replace('#', '')}`),
  };
}
