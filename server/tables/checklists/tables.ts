import { atGrantedPlace, everyone, withRight } from '../../rights/rules.ts';
import { table } from '../../store/table.ts';

export const checklist = table('Janitorial/Checklist', {
  columns: `
    userId userMainCategoryId buildingTypeId customerId customerBuildingId internalNotes checklistName
    originalUserMainCategoryId ticketId originalChecklistId userAccessId isResults`,
  dates: 'dateStarted',
  created: 'dateCreated',
  seenBy: atGrantedPlace,
  // Cleaners work through the checklist of their ticket without any right to checklists.
  changedBy: everyone,
  deletedBy: withRight('access_checklists_full'),
});
