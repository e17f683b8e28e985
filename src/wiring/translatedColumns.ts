/** Columns by database and table whose texts are kept with their language and an English copy. */
const workTicket = {
  WorkTicket_Area: ['area_desc'],
  WorkTicket_Area_Worktype: ['worktype_desc'],
  WorkTicket_Area_Worktype_Task: ['task_desc'],
  WorkTicket_Worktype: ['worktype_desc'],
  WorkTicket_Worktype_Task: ['task_desc'],
};

/**
 * Outer keys are databases, inner keys tables: `translatedColumns.Moving.WorkTicket_Layout` gives
 * `['layout_desc']`. Five databases point to the one `workTicket` object, so an edit to it reaches
 * all five. Keys match by exact spelling and case, and a database that isn't listed gives
 * undefined, so check for that before reading a table from it.
 */
export const translatedColumns: Record<string, Record<string, string[]>> = {
  Carpet: workTicket,
  Construction: workTicket,
  Maid: workTicket,
  Tile: workTicket,
  Window: workTicket,
  Janitorial: {
    areastotasklist: ['areadesc'],
    ChecklistAreasToChecklist: ['customName', 'originalName', 'notes'],
    ChecklistTasksToChecklistAreas: ['taskDesc'],
    InspectionAreas: ['areaDescription'],
    InspectionInspect: ['name'],
    InspectionInspectToItem: ['comment'],
    InspectionItems: ['itemDescription'],
    InspectionRatingLevels: ['name'],
    taskstoarea_tasklist: ['taskdesc'],
  },
  Moving: { WorkTicket_Layout: ['layout_desc'], WorkTicket_Layout_Task: ['task_desc'] },
  Tickets: { Ticket: ['description'], TicketHistory: ['comment'], TicketTemplate: ['description'] },
};
