import { allOf, anyOf, atGrantedPlace, whoChanges, withRight } from '../../rights/rules.ts';
import { table } from '../../store/table.ts';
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
