import { table } from '../../store/table.ts';

export const checklist = table('Janitorial/Checklist', {
  columns: `
    userId userMainCategoryId buildingTypeId customerId customerBuildingId internalNotes checklistName
    originalUserMainCategoryId ticketId originalChecklistId userAccessId isResults`,
  dates: 'dateStarted',
  created: 'dateCreated',
});
