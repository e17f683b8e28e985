import { Injectable, signal } from '@angular/core';
import { cityStateZip } from '@/common/Filters/cityStateZip';
import type { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import type {
  InspectionReviewCache,
  ReviewCompany,
  ReviewedBuilding,
} from '@/domain/Inspections/review/inspectionReview';
import { formatReviewDate, reviewDateOrder } from '@/domain/Inspections/review/reviewDates';
import { ReviewPageData, type ReviewParams } from '@/domain/Inspections/review/reviewPageData';

/** The parts of a review that its sender can leave out. */
export type ReviewSection = 'performanceToGoal' | 'bestAreas' | 'bestItems' | 'scoreHistory';

interface InspectionDates {
  completedDate: string | null;
  /** "M-D-YY". */
  reviewDate: string;
}

/** What the page has loaded. It reads nothing itself, so that a customer's browser needs little code. */
@Injectable()
export class ReviewStore {
  readonly page = signal(new ReviewPageData());
  /** Those that are read by themselves, each as its read stands. The others have come with the record. */
  readonly sections = signal<Partial<Record<ReviewSection, PageLoad<true>>>>({});

  /** Only the report of the inspection shows them. */
  addSignatures = () => Promise.resolve();

  /** As it was e-mailed. The record has everything, and its company and dates count. */
  showSent(record: InspectionReviewCache, reviewParams: ReviewParams): void {
    const { userData, customerBuildingData, inspectionCompletedDate: date } = record;
    const dates = { completedDate: date, reviewDate: date };
    this.show(record, reviewParams, userData, customerBuildingData, dates);
  }

  change(fields: Partial<ReviewPageData>): void {
    this.page.update((page) => Object.assign(new ReviewPageData(), page, fields));
  }

  show(
    reviewData: InspectionReviewCache,
    reviewParams: ReviewParams,
    company: ReviewCompany,
    building: Partial<ReviewedBuilding> | null,
    { completedDate, reviewDate }: InspectionDates,
  ): void {
    const { companyCity, companyState, companyZip } = company;
    const { buildingCity, buildingState, buildingZip } = building ?? {};
    const order = reviewDateOrder(company.inspectionsDatePref);
    this.change({
      reviewData,
      reviewParams,
      ...order,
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

  changeRecord(fields: Partial<InspectionReviewCache>): void {
    this.change({ reviewData: { ...this.page().reviewData!, ...fields } });
  }
}

/** How many items were rated, and the colour of each level. */
export function getDataForDonutChart({ donutRatingsData }: Pick<InspectionReviewCache, 'donutRatingsData'>) {
  const counts = donutRatingsData.map(({ ratingCount }) => Number(ratingCount));
  return {
    totalItemsChecked: counts.reduce((total, count) => total + count, 0),
    ratingSlices: donutRatingsData.map(({ color }) => `#${color.replace('#', '')}`),
  };
}
