import { actionsOf, type Action } from '../../api/actions.ts';
import { Refusal } from '../../refusal.ts';
import type { Fields } from '../../store/table.ts';
import { isOn } from '../../store/values.ts';
import { kindNamed } from '../scheduling/taskKinds.ts';
import { withDisplayName } from './people.ts';
import { assignment, employee } from './tables.ts';

const removeAllOf =
  (assignedType: string): Action =>
  ({ records, body: { employeeId = null } }) => {
    for (const { id } of records.find(assignment, { employeeId, assignedType }))
      records.remove(assignment, id);
  };

export const assignmentActions = actionsOf(assignment, {
  getAssignedEmployees: ({ records, body: { assignedId = null, type = null } }) =>
    records.find(assignment, { assignedId, assignedType: type }).flatMap(({ employeeId }) => {
      const row = records.get(employee, employeeId);
      if (!row) return [];
      const { firstName, lastName, displayName, colorCode, mobile, email } = withDisplayName(row);
      return { employeeId, firstName, lastName, displayName, colorCode, mobile, email };
    }),

  assignEmployees: ({ records, body: { assignedId = null, assignedType = null, ...lists } }) => {
    const [toDelete, toInsert] = [idsIn(lists, 'toDelete'), idsIn(lists, 'toInsert')];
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
    const all = records.forChangeOf(kindNamed(assignedType).tasks, assignedId);
    for (const { id, employeeId } of all.find(assignment, { assignedId, assignedType })) {
      if (!isOn(all.get(employee, employeeId)?.['isActive'])) all.remove(assignment, { id });
    }
  },

  deleteAssignmentsByAssignedId: ({ records, body: { assignedId = null, assignedType = null } }) => {
    for (const { id } of records.find(assignment, { assignedId, assignedType }))
      records.remove(assignment, id);
  },

  removeTicketAssignments: removeAllOf('Ticket'),
  removeTicketTemplateAssignments: removeAllOf('TicketTemplate'),
  removeInspectionAssignments: removeAllOf('Inspection'),
  removeInspectionTemplateAssignments: removeAllOf('InspectionTemplate'),
});

function idsIn(lists: Fields, name: string): string[] {
  const ids: unknown = lists[name];
  if (!Array.isArray(ids)) throw new Refusal(400, `${name} must be a list`);
  return ids.map(String);
}
