import type { Flag } from '@/wiring/sessionUser';

/** The names are those of the list's requests. */
export type ChecklistKind = 'blueprint' | 'inProgress' | 'result';

/** A checklist as its table keeps it. Without a ticket it is a blueprint, from which tickets get copies. */
export interface Checklist {
  id: string;
  userId: string | null;
  /** Its category. */
  userMainCategoryId: string | null;
  buildingTypeId: string | null;
  customerId: string | null;
  /** Null for the customer's own building. */
  customerBuildingId: string | null;
  internalNotes: string | null;
  checklistName: string | null;
  originalUserMainCategoryId: string | null;
  ticketId: string | null;
  /** The blueprint of a copy. */
  originalChecklistId: string | null;
  /** Who started the copy. */
  userAccessId: string | null;
  isResults: Flag | null;
  /** Both in UTC. */
  dateStarted: string | null;
  dateCreated: string | null;
}

/** With what only replies carry. */
export interface ShownChecklist extends Checklist, ChecklistProgress {
  customerName: string | null;
  customerAddress: string | null;
  customerCity: string | null;
  customerState: string | null;
  customerZip: string | null;
  buildingname: string | null;
  buildingAddress: string | null;
  buildingCity: string | null;
  buildingState: string | null;
  buildingZip: string | null;
  /** Who worked through it. */
  firstName: string | null;
  lastName: string | null;
  ticketNumber: string | null;
  categoryName: string | null;
  /** From 0 to 1. */
  percentTasksCompleted: string | number | null;
  /** Its work day. */
  displayDate: string | null;
  /** `dateStarted` by the user's clock. */
  dateStartedTZ: string | null;
}

/** How far a checklist has come. */
export interface ChecklistProgress {
  completedTasks: string | number;
  numTasks: string | number;
}

/** One area of one checklist. */
export interface ChecklistArea {
  id: string;
  checklistId: string;
  /** These three name what the area was made from, by which a copy's area is found. */
  areaId: string | null;
  checklistAreaId: string | null;
  customName: string | null;
  printOrder: string | number | null;
  originalName: string | null;
  copyId: string | null;
  notes: string | null;
  customNameLang: string | null;
  customNameEn: string | null;
  originalNameLang: string | null;
  originalNameEn: string | null;
  notesLang: string | null;
  notesEn: string | null;
}

export interface ShownChecklistArea extends ChecklistArea {
  completedTasks: string | number;
  totalTasks: string | number;
  hasImages: Flag;
}

export interface ChecklistTaskRow {
  id: string;
  /** The same for a blueprint's row and those of its copies. */
  checklistTaskId: string | null;
  checklistAreasToChecklistId: string;
  taskDesc: string | null;
  printOrder: string | number | null;
  isDone: Flag;
  taskDescLang: string | null;
  taskDescEn: string | null;
}

export interface ChecklistAreaImage {
  id: string;
  /** The area of the checklist. */
  checklistAreaId: string;
  name: string;
}

export interface ChecklistCategory {
  id: string;
  userId: string | null;
  mainId: string | null;
  categoryName: string | null;
  printOrder: string | number | null;
}

export function kindOfChecklist({
  ticketId,
  isResults,
}: Pick<Checklist, 'ticketId' | 'isResults'>): ChecklistKind {
  if (String(isResults) === '1') return 'result';
  return ticketId ? 'inProgress' : 'blueprint';
}

/** What the lists of a ticket's checklists are told of the ticket. */
export interface TicketOfChecklists {
  id: string;
  ticketNumber: string | null;
  customerId: string;
  /** Empty for the customer's own building. */
  customerBuildingId: string | null;
}
