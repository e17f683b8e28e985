import type { DateOrder } from '@/common/Account/Preferences/dateOrder';
import type {
  InspectionReviewCache,
  ReviewCompany,
  ReviewedBuilding,
  ReviewedInspection,
  ReviewOptions,
} from './inspectionReview';

/** The charts of the page as they were drawn, each a PNG as a data URL. One that wasn't drawn is missing. */
export interface ChartImages {
  /** Performance by area. */
  column?: string;
  /** How the items were rated. */
  donut?: string;
  /** The score history. */
  line?: string;
}

/**
 * All that the performance review page works with, ready to be shown or printed: whoever opened it, a report is made
 * of this alone and asks the API for nothing. Parts that are still on their way are missing.
 */
export class ReviewPageData {
  /** What the review shows, and how the page was entered. */
  reviewParams: ReviewParams = {};
  /** The record of the web site. In view mode its parts are replaced by what the API answers. */
  reviewData?: InspectionReviewCache;
  inspectionData?: DatedInspection;
  userData?: ReviewCompany & { companyCityStateZip: string };
  /** Without a place, its texts are empty. */
  buildingData?: Partial<ReviewedBuilding> & { buildingCityStateZip: string };
  datePref: DateOrder = 'MM/DD/YYYY';
  /** For the labels of the score history. */
  historyDatePref: 'D/M' | 'M/D' = 'M/D';
  totalItemsChecked = 0;
  /** The colours of the donut, as "#rrggbb". */
  ratingSlices: string[] = [];
  pngCharts: ChartImages = {};
}

export type ReviewParams = Partial<ReviewOptions> & {
  id?: string;
  emailId?: number;
  fromView?: number;
  fromHistory?: number;
  /** For e-mails that are sent from the page. */
  useStandard?: number;
};

export interface DatedInspection extends ReviewedInspection {
  /** As the server sent it. */
  completedDate: string | null;
  /** In the order of `datePref`. */
  reviewDate: string;
  /** "M-D-YY". */
  historyDate: string;
}
