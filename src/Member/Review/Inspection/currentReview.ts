/*
 * Reads a review live and puts it into the page's ReviewStore instead of returning it. The record
 * comes first, then the company, dates, building and signatures together, and once these are shown
 * each chosen section gets a PageLoad of its own. What a section reads is merged into the record,
 * so the page fills up as answers arrive. The history read takes the inspection from the store,
 * which is why showing must come before starting. Signature pictures wait until the store's
 * addSignatures is called.
 */
import { inject } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { UsersService } from '@/common/Account/usersService';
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
  ReviewedBuilding,
  ReviewOptions,
} from '@/domain/Inspections/review/inspectionReview';
import { InspectionReviewService } from '@/domain/Inspections/review/inspectionReviewService';
import type { ReviewParams } from '@/domain/Inspections/review/reviewPageData';
import { signaturesIn } from '@/domain/Inspections/signatures/signature';
import { SignatureImageService } from '@/domain/Inspections/signatures/signatureImageService';
import { ReviewStore, type ReviewSection } from './reviewStore';

/** A mask of what the report includes. */
const withSignatures = 4;

/**
 * The review of an inspection as it stands now, for a user. Only they need this, so the page fetches it on demand
 * and makes it in its own injection context.
 */
export class CurrentReview {
  private readonly store = inject(ReviewStore);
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

  /** For a user, as things stand. Resolves with the head of the page; the sections follow one by one. */
  async load(id: string, reviewParams: ReviewParams): Promise<true> {
    const { userId } = this.user;
    const record = await this.reviews.accessCacheForView(id);
    // The bit of value 4 decides: a mask of 6 (4 + 2) includes signatures, 3 (2 + 1) doesn't, and
    // a missing mask counts as 0.
    const includesSignatures = Boolean((reviewParams.notesAndImg ?? 0) & withSignatures);
    // None of these needs another's answer, so they are asked together. If one fails, the whole
    // load rejects before anything is shown. When signatures aren't wanted, the last entry is a
    // plain null, which Promise.all passes through.
    const [company, { statusDate, reviewDate }, building, signed] = await Promise.all([
      this.users.getUserInfoForReview({ userId }),
      this.inspections.getInspectionCompletedDate({ inspectionId: id }),
      this.buildings.getCustomerBuildingForReview({ inspectionId: id }),
      includesSignatures ? this.signatures.getSignatureByInspectionId({ inspectionId: id }) : null,
    ]);
    // The record's signatures may be older, or not wanted.
    const reviewData = { ...record, signatureData: undefined };
    const dates = { completedDate: statusDate, reviewDate: reviewDate ?? '' };
    this.store.show(
      reviewData,
      reviewParams,
      { userId, ...company },
      building as Partial<ReviewedBuilding>,
      dates,
    );
    // Not awaited: a section loads and fails by itself, without holding up the head of the page.
    this.startSections(id, reviewParams);
    // The report awaits this function before it reads the page, so the pictures are fetched only
    // when a report is made.
    if (signed) this.store.addSignatures = () => this.addSignatures(id, signed);
    return true;
  }

  /**
   * Holds the reads as functions, so that a section nobody chose is not asked for.
   */
  private startSections(inspectionId: string, options: Partial<ReviewOptions>): void {
    const reads: Record<ReviewSection, () => Promise<Partial<InspectionReviewCache>>> = {
      performanceToGoal: async () => ({
        performanceData: await this.inspects.getDataForPerformanceReview({ inspectionId }),
      }),
      bestAreas: async () => {
        // Both tables belong to one section, which is filled only when both answers are there.
        const ask = (type: 'best' | 'targeted') =>
          this.areas.getDataForBestAndTargetedTable({ inspectionId, type });
        const [bestAreasData, targetedAreasData] = await Promise.all([ask('best'), ask('targeted')]);
        return { bestAreasData, targetedAreasData };
      },
      bestItems: async () => {
        const ask = (type: 'best' | 'targeted') =>
          this.items.getDataForBestAndTargetedList({ inspectionId, type });
        const [bestItemsData, targetedItemsData] = await Promise.all([ask('best'), ask('targeted')]);
        return { bestItemsData, targetedItemsData };
      },
      scoreHistory: () => this.readHistory(inspectionId, options.historyCount ?? 0),
    };
    // A missing option or one of 0 drops out here: with bestAreas 1 and scoreHistory 0, only
    // bestAreas gets a load.
    const started = (Object.keys(reads) as ReviewSection[])
      .filter((section) => options[section])
      .map((section) => [section, new PageLoad(() => this.take(reads[section]))]);
    this.store.sections.set(Object.fromEntries(started) as Partial<Record<ReviewSection, PageLoad<true>>>);
  }

  /**
   * The record changes only after the read has succeeded, so a failed section leaves the store as
   * it was.
   */
  private async take(read: () => Promise<Partial<InspectionReviewCache>>): Promise<true> {
    this.store.changeRecord(await read());
    return true;
  }

  /** The earlier inspections of the place, and this one. */
  private async readHistory(inspectionId: string, scoreHistoryCount: number) {
    // The ! relies on load() having called show() before it starts the sections.
    const { completedDate, customerId, customerBuildingId, score, historyDate } =
      this.store.page().inspectionData!;
    const earlier = await this.inspections.getScoreHistoryForBuilding({
      inspectionId,
      completedDate: completedDate ?? '',
      customerId,
      customerBuildingId,
      scoreHistoryCount,
    });
    // The chart keeps the order given, so this inspection has to come last to end the line:
    // earlier scores 70 and 80 with 90 here give 70, 80, 90.
    return { scoreHistoryData: [...earlier, { score, completedDate: historyDate }] };
  }

  private async addSignatures(id: string, signed: InspectionSignatures): Promise<void> {
    const { Inspector, Cleaner, Customer } = await this.signatureImages.getImagesForReport(
      signaturesIn(signed),
      id,
    );
    // Whoever has no signature gets undefined as the picture, and the other fields stay as they
    // were read.
    const signatureData: DrawnSignatures = {
      ...signed,
      inspectorData: Inspector?.image,
      cleanerData: Cleaner?.image,
      customerData: Customer?.image,
    };
    this.store.changeRecord({ signatureData });
  }
}
