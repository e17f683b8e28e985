/*
 * Copies tickets into new tickets or templates, and deletes them with what hangs on them. Both
 * kinds of copy go through `copyInto`, which first makes the record and then walks each work tree
 * from the top down, since a line needs the id of its new parent. Deleting lines runs the other
 * way. The remaining actions cut the link from tickets to a template, or from inspections to a
 * ticket, and keep the records.
 */
import { actionsOf } from '../../api/actions.ts';
import type { UserRecords } from '../../rights/userRecords.ts';
import type { Fields, Row, Table } from '../../store/table.ts';
import { isOn } from '../../store/values.ts';
import { Refusal } from '../../refusal.ts';
import { assignment } from '../employees/tables.ts';
import { inspection } from '../inspections/tables.ts';
import { takeTicketNumber } from './actions.ts';
import { ticket, ticketHistory, ticketImage, ticketTemplate } from './tables.ts';
import { workTrees, type WorkLevel } from './workTables.ts';

const copied = `customerId customerBuildingId categoryId reportId moduleName extendedData hours directions
  description descriptionLang descriptionEn officeNotes`.split(/\s+/);

/** A new, unscheduled record with the ticket's place and work. An inspection's findings stay with their ticket. */
function copyInto(records: UserRecords, table: Table, ticketId: unknown, own: Fields): Row {
  const original = records.get(ticket, ticketId);
  if (!original) throw new Refusal(404, 'There is no such ticket');
  const fields = Object.fromEntries(copied.map((column) => [column, original[column]]));
  if (isOn(original['isInspectionTicket'])) fields['moduleName'] = null;
  // The caller's own fields come last and win over the copied ones.
  const copy = records.create(table, { ...fields, ...own });
  for (const levels of workTrees) {
    const { parent } = levels[0];
    // Tickets and templates share the tables of work lines, so the top level needs both the
    // parent's id and the mark of which kind it is.
    const to = { [parent]: copy['id'], isTemplate: table === ticketTemplate };
    copyLines(records, levels, { [parent]: ticketId, isTemplate: false }, to);
  }
  return copy;
}

function copyLines(records: UserRecords, [level, ...below]: WorkLevel[], from: Fields, to: Fields): void {
  for (const line of records.find(level.table, from)) {
    // If area 5 is copied as area 9, its lines are found under parent 5 and created under parent
    // 9. The levels below need no `isTemplate` in the search, as their parent is a line.
    const { id } = records.create(level.table, { ...line, ...to });
    if (below.length) copyLines(records, below, { [below[0].parent]: line['id'] }, { [below[0].parent]: id });
  }
}

/** From the bottom up, since a line is seen through its parent. */
function deleteLines(records: UserRecords, [level, ...below]: WorkLevel[], where: Fields): void {
  for (const { id } of records.find(level.table, where)) {
    if (below.length) deleteLines(records, below, { [below[0].parent]: id });
    records.remove(level.table, id);
  }
}

export const ticketActions = actionsOf(ticket, {
  createCopy: ({ records, user, body: { id, name } }) => {
    const date = new Date().toISOString();
    const own = { name, status: 'Open', ticketNumber: takeTicketNumber(records), dateCreated: date };
    const ticketId = copyInto(records, ticket, id, { ...own, userId: user.account })['id'];
    records.create(ticketHistory, { ticketId, userAccessId: user.accessId, type: 'created', date });
    return ticketId;
  },

  // Its timesheets stay: they are somebody's pay.
  deleteTicketCascade: ({ records, body: { ticketId } }) => {
    // A ticket that isn't found ends the action quietly, so deleting twice does no harm.
    if (!records.get(ticket, ticketId)) return;
    const all = records.forChangeOf(ticket, ticketId);
    records.remove(ticket, ticketId);
    // The images hang on the ids of the history entries, so they must go before the history does.
    for (const { id } of all.find(ticketHistory, { ticketId }))
      all.remove(ticketImage, { ticketHistoryId: id });
    all.remove(ticketHistory, { ticketId });
    all.remove(assignment, { assignedType: 'Ticket', assignedId: ticketId });
  },

  removeTemplateId: ({ records, body: { ticketTemplateId } }) => {
    if (!ticketTemplateId) throw new Refusal(400, 'Name the template');
    for (const { id } of records.find(ticket, { ticketTemplateId })) {
      records.save(ticket, id, { ticketTemplateId: null });
    }
  },
});

export const templateActions = actionsOf(ticketTemplate, {
  // The template starts with its schedule off, whatever the ticket's own date was.
  createFromTicket: ({ records, user, body: { id, name } }) =>
    copyInto(records, ticketTemplate, id, { templateName: name, userid: user.account, scheduled: 0 })['id'],
});

export const workLineActions = workTrees.map((levels) =>
  actionsOf(levels[0].table, {
    // `isTemplate` decides whose lines go, since a ticket and a template may have the same id.
    deleteAreasAndTasks: ({ records, body: { ticketId = null, isTemplate } }) =>
      deleteLines(records, levels, { [levels[0].parent]: ticketId, isTemplate: isOn(isTemplate) }),
  }),
);

export const inspectionActions = actionsOf(inspection, {
  removeTicketId: ({ records, body: { ticketId = null } }) => {
    for (const { id } of records.find(inspection, { ticketId }))
      records.save(inspection, id, { ticketId: null });
  },
});
