import type { Table } from '../store/table.ts';

// What clients read of the replies to changes. Every other change is answered with nothing, so that no client comes to
// rely on more.

/** A create or save answers with the record. */
const tables = `
  Janitorial/Customer Janitorial/CustomerBuilding Janitorial/EmployeeSupervisor
  Janitorial/FollowUps Janitorial/FollowUpPrefs
  Janitorial/InspectionInspect Janitorial/InspectionInspectImage Janitorial/InspectionHistory
  Tickets/Ticket Tickets/TicketHistory`;

const actions = `
  addMeasurementToRoom addPreferenceWorktypeTask addWindowCleaningData closeOpenTimesheets copyChecklist createCopy
  createFromBid createInspectionFromTemplate createInspectToItemsFromArea createTemplate insertTaskFromBid openTimesheet
  queueBid saveMultipleInspectToItems saveStairs updateProposalForPrice updateTemplateByItem`;

const changing =
  /^(add|archive|calculate|change|clear|close|copy|create|delete|insert|mark|open|push|queue|remove|rename|reset|save|set|update)/i;

const answeredTables = new Set(tables.trim().split(/\s+/));
const answeredActions = new Set(actions.toLowerCase().trim().split(/\s+/));

export const answersRecord = ({ database, name }: Table) => answeredTables.has(`${database}/${name}`);

export const answersData = (action: string) =>
  !changing.test(action) || answeredActions.has(action.toLowerCase());
