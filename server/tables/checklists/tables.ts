import {
  allOf,
  anyOf,
  atGrantedPlace,
  everyone,
  whoChanges,
  whoSees,
  withRight,
} from '../../rights/rules.ts';
import { table, type Table } from '../../store/table.ts';
import { isOn } from '../../store/values.ts';
import { ticket } from '../tickets/tables.ts';

export const checklist = table('Janitorial/Checklist', {
  columns: `
    userId userMainCategoryId buildingTypeId customerId customerBuildingId internalNotes checklistName
    originalUserMainCategoryId ticketId originalChecklistId userAccessId isResults`,
  dates: 'dateStarted',
  created: 'dateCreated',
  seenBy: atGrantedPlace,
  // Cleaners work through the checklist of their ticket without any right to checklists.
  changedBy: allOf(
    atGrantedPlace,
    anyOf(withRight('access_checklists_full'), whoChanges(ticket, 'ticketId')),
  ),
  // Read-only users too: their first tick copies a blueprint for the ticket.
  addedBy: withRight('access_checklists_full', 'access_checklists_read_only'),
  // Whoever works on a ticket may also discard its unfinished checklist.
  deletedBy: anyOf(
    withRight('access_checklists_full'),
    (_user, { ticketId, isResults }) => Boolean(Number(ticketId)) && !isOn(isResults),
  ),
});

const partOf = (parent: Table, column: string) => ({
  seenBy: whoSees(parent, column),
  changedBy: whoChanges(parent, column),
});

/** One area of one checklist. `areaId`, `checklistAreaId` and `copyId` name what it was made from. */
export const areaOfChecklist = table('Janitorial/ChecklistAreasToChecklist', {
  columns: `
    checklistId areaId checklistAreaId customName customNameLang customNameEn originalName originalNameLang
    originalNameEn copyId notes notesLang notesEn`,
  numbers: 'printOrder',
  ...partOf(checklist, 'checklistId'),
});

export const taskOfArea = table('Janitorial/ChecklistTasksToChecklistAreas', {
  columns: 'checklistTaskId checklistAreasToChecklistId taskDesc taskDescLang taskDescEn isDone',
  numbers: 'printOrder',
  ...partOf(areaOfChecklist, 'checklistAreasToChecklistId'),
});

/** A photo. `checklistAreaId` is the area of the checklist, not of the account. */
export const areaImage = table('Janitorial/ChecklistImagesToChecklistArea', {
  columns: 'checklistAreaId name',
  ...partOf(areaOfChecklist, 'checklistAreaId'),
});

const ofAccount = { seenBy: everyone, changedBy: withRight('access_checklists_full') };

export const checklistCategory = table('Janitorial/ChecklistUserMainCategory', {
  columns: 'userId mainId categoryName',
  numbers: 'printOrder',
  ...ofAccount,
});

export const checklistArea = table('Janitorial/ChecklistArea', { columns: 'userId areaName', ...ofAccount });

export const checklistTask = table('Janitorial/ChecklistTask', {
  columns: 'userId taskCode taskDesc categoryId notes moduleName',
  numbers: 'printOrder',
  ...ofAccount,
});
