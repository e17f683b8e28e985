import type { Id } from '@/common/Requests/resource';
import type { ReportedArea } from '../inspectionService';
import type { InspectionSignatures } from '../inspectionSignaturesService';

/** What the sender of a performance review chose to show. */
export interface ReviewOptions {
  performanceToGoal: number;
  bestAreas: number;
  bestItems: number;
  scoreHistory: number;
  /** How many earlier inspections the score history covers, 2 to 12. */
  historyCount: number;
  /** 1 lets the inspection's number open the report of the inspection. */
  linkToInsp: number;
  /** A mask of what that report includes: 1 photos, 2 notes, 4 signatures. */
  notesAndImg: number;
}

/** The record that the web site keeps of a reviewed inspection. */
export interface InspectionReviewCache {
  inspectionData: ReviewedInspection;
  userData: ReviewCompany;
  customerBuildingData: ReviewedBuilding | null;
  /** "M-D-YY", as all dates that end in `completedDate`. */
  inspectionCompletedDate: string;
  reviewOptions?: { [option in keyof ReviewOptions]?: string | number };
  /** The inspection that the saved e-mail belongs to. */
  emailCacheInspectionId?: Id;
  performanceData: PerformanceShares | null;
  bestAreasData: ReviewedArea[];
  targetedAreasData: ReviewedArea[];
  bestItemsData: ReviewedItem[];
  targetedItemsData: ReviewedItem[];
  donutRatingsData: RatingCount[];
  scoreHistoryData: PastScore[];
  completedPDFData: ReportedArea[] | { [areaId: string]: ReportedArea };
  inspectImages: ReviewPhoto[];
  signatureData?: DrawnSignatures | null;
}

/** With what was drawn, as data URLs. A signer without one has signed all the same. */
export type DrawnSignatures = InspectionSignatures & {
  inspectorData?: string;
  cleanerData?: string;
  customerData?: string;
};

export interface ReviewedInspection {
  id: Id;
  inspectionNumber: string;
  /** A whole percent. */
  score: string | number | null;
  customerId: string;
  /** Empty for an inspection at the customer's own address. */
  customerBuildingId: string | null;
  /** The photos below carry their pictures. */
  isImagesHardCached?: boolean;
}

export interface ReviewCompany {
  /** Text, as the stored user id. */
  userId: string;
  companyName: string | null;
  companyAddress: string | null;
  companyAddress2?: string | null;
  companyCity: string | null;
  companyState: string | null;
  companyZip: string | null;
  /** A file name; empty when there is none. */
  companyLogo: string | null;
  /** Only its first letter counts: "d" puts the day first. */
  inspectionsDatePref: string | null;
}

export interface ReviewedBuilding {
  customerName: string | null;
  buildingName: string | null;
  buildingAddress: string | null;
  buildingCity: string | null;
  buildingState: string | null;
  buildingZip: string | null;
  /** Percent. */
  customerScoreGoal?: string | number | null;
}

/** The shares of the rated items, in percent. */
export interface PerformanceShares {
  meetExceedPercent: string | number;
  marginalPercent: string | number;
  needsAttentionPercent: string | number;
}

export interface ReviewedArea {
  areaDescription: string;
  /** Percent. */
  avgScore: string | number;
}

export interface ReviewedItem {
  itemDescription: string;
}

/** How many items were rated at a level. */
export interface RatingCount {
  name: string;
  ratingCount: string | number;
  /** Six hexadecimal digits, with or without "#". */
  color: string;
}

export interface PastScore {
  score: string | number | null;
  completedDate: string;
}

export interface ReviewPhoto {
  inspectToItemId: Id;
  name: string;
  /** The photo's key, for readers without an account. */
  reference: string;
  image?: { data: string; width: number; height: number };
}
