import type { TaskStatus } from '@/domain/Tasks/task';

/** A quality check of a building, as it travels. */
export interface Inspection {
  id: string;
  name: string;
  inspectionNumber: string;
  userId: string;
  customerId: string;
  customerBuildingId: string | null;
  /** Customers' reviews leave internal inspections out. */
  isInternal: string | number;
  inspectionStatus: TaskStatus;
  score: string | number | null;
  scheduledDate: string | null;
  budgetHours: string | number | null;
  startTime: string | null;
  endTime: string | null;
  notes: string | null;
  statusDate: string | null;
  lateAlert: string | number | null;
  lateAlertMin: string | null;
}

/** An entry of an inspection's time line. */
export interface InspectionHistory {
  id?: string;
  inspectionId: string;
  userId: string;
  userAccessId: string;
  historyType: string;
  comment: string | null;
  /** Travels, and is read back, as ISO text. */
  date: Date | string;
  scheduledDate: string | null;
  /** Not sent. */
  creator?: string;
}
