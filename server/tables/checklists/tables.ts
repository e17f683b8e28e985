import { anyOf, atGrantedPlace, everyone, withRight } from '../../rights/rules.ts';
import { table } from '../../store/table.ts';
import { isOn } from '../../store/values.ts';

export const checklist = table('Janitorial/Checklist', {
  columns: `
    userId userMainCategoryId buildingTypeId customerId customerBuildingId internalNotes checklistName
    originalUserMainCategoryId ticketId originalChecklistId userAccessId isResults`,
  dates: 'dateStarted',
  created: 'dateCreated',
  seenBy: atGrantedPlace,
  // Cleaners work through the checklist of their ticket without any right to checklists.
  changedBy: everyone,
  // Whoever works on a ticket may also discard its unfinished checklist.
  deletedBy: anyOf(
    withRight('access_checklists_full'),
    (_user, { ticketId, isResults }) => Boolean(Number(ticketId)) && !isOn(isResults),
  ),
});
