/*
 * Puts employees on tickets, inspections and their templates, and takes them off again. An
 * assignment names its work by type and id, so `workTable` first turns the type into the table to
 * look in. Removals by employee or by work run through `removeAssignments`, which checks the work
 * behind each row. `assignEmployees` checks the work once, since all its rows belong to the same
 * one.
 */
import { actionsOf, type Action } from '../../api/actions.ts';
import { Refusal } from '../../refusal.ts';
import type { UserRecords } from '../../rights/userRecords.ts';
import type { Fields, Table } from '../../store/table.ts';
import { isOn } from '../../store/values.ts';
import { kindNamed } from '../scheduling/taskKinds.ts';
import { withDisplayName } from './people.ts';
import { assignment, employee } from './tables.ts';

/** The table of the task or template that an assignment is for. */
function workTable(assignedType: unknown): Table {
  // "InspectionTemplate" is cut to "Inspection" to find the kind, and its ending then picks
  // `kind.templates`; plain "Ticket" gives `kind.tasks`.
  const type = String(assignedType);
  const kind = kindNamed(type.replace(/Template$/, ''));
  return type.endsWith('Template') ? kind.templates : kind.tasks;
}

/** Who is assigned is open to everyone, so only the work itself tells who may take people off it. */
function removeAssignments(records: UserRecords, where: Fields): void {
  for (const { id, assignedId, assignedType } of records.find(assignment, where)) {
    const work = workTable(assignedType);
    // It is deleted side by side with its assignments, so it may be gone first.
    const isGone = !records.countInAccount(work, { id: assignedId });
    // An assignment whose work still exists but is not returned to this user is passed over
    // without a refusal, and the loop goes on with the rest.
    if (isGone || records.get(work, assignedId)) records.remove(assignment, id);
  }
}

const removeAllOf =
  (assignedType: string): Action =>
  ({ records, body: { employeeId = null } }) =>
    removeAssignments(records, { employeeId, assignedType });

export const assignmentActions = actionsOf(assignment, {
  getAssignedEmployees: ({ records, body: { assignedId = null, type = null } }) =>
    records.find(assignment, { assignedId, assignedType: type }).flatMap(({ employeeId }) => {
      // An employee whose row is not returned drops out of the list, and of the others only these
      // contact fields are passed on.
      const row = records.get(employee, employeeId);
      if (!row) return [];
      const { firstName, lastName, displayName, colorCode, mobile, email } = withDisplayName(row);
      return { employeeId, firstName, lastName, displayName, colorCode, mobile, email };
    }),

  assignEmployees: ({ records, body: { assignedId = null, assignedType = null, ...lists } }) => {
    // Both lists are read before anything is written, so a malformed one is refused while the
    // assignments are still untouched.
    const [toDelete, toInsert] = [idsIn(lists, 'toDelete'), idsIn(lists, 'toInsert')];
    if (!records.get(workTable(assignedType), assignedId)) throw new Refusal(404, 'There is no such work');
    const assigned = records.find(assignment, { assignedId, assignedType });
    for (const { id, employeeId } of assigned)
      if (toDelete.includes(String(employeeId))) records.remove(assignment, id);
    for (const employeeId of toInsert) {
      if (!records.get(employee, employeeId)) throw new Refusal(404, `There is no employee ${employeeId}`);
      // A colleague may have assigned the same person meanwhile.
      if (assigned.some((row) => row['employeeId'] === employeeId)) continue;
      records.create(assignment, { employeeId, assignedId, assignedType });
    }
  },

  // Whoever may reopen the task may do this.
  removeInactiveEmployees: ({ records, body: { assignedId, assignedType } }) => {
    // The type is passed on without cutting "Template", as this is about tasks only. Reads and
    // removals below go through `all`, not through the user's own `records`.
    const all = records.forChangeOf(kindNamed(assignedType).tasks, assignedId);
    for (const { id, employeeId } of all.find(assignment, { assignedId, assignedType })) {
      if (!isOn(all.get(employee, employeeId)?.['isActive'])) all.remove(assignment, { id });
    }
  },

  deleteAssignmentsByAssignedId: ({ records, body: { assignedId = null, assignedType = null } }) =>
    removeAssignments(records, { assignedId, assignedType }),

  removeTicketAssignments: removeAllOf('Ticket'),
  removeTicketTemplateAssignments: removeAllOf('TicketTemplate'),
  removeInspectionAssignments: removeAllOf('Inspection'),
  removeInspectionTemplateAssignments: removeAllOf('InspectionTemplate'),
});

/**
 * A missing list is refused as well, so a caller with nothing to add must send an empty one. Ids
 * become strings because they are compared with `employeeId` as text: [7, "8"] gives ["7", "8"].
 */
function idsIn(lists: Fields, name: string): string[] {
  const ids: unknown = lists[name];
  if (!Array.isArray(ids)) throw new Refusal(400, `${name} must be a list`);
  return ids.map(String);
}
