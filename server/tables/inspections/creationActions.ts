/*
 * Turns a template into an inspection, deletes an inspection together with its parts, and makes
 * the ticket for an inspection's findings. Creation copies the template's fields and areas under a
 * new id and writes a 'created' history entry, which updateCreatedEntry later rewrites from the
 * inspection's schedule. A ticket takes its name and place from the inspection, and its id is
 * saved back in the inspection's ticketId. checkInspectionHasTicket follows that link, so it finds
 * a ticket only after that last save.
 */
import { actionsOf, CountedRows } from '../../api/actions.ts';
import { Refusal } from '../../refusal.ts';
import { isOn } from '../../store/values.ts';
import { assignment } from '../employees/tables.ts';
import { inspectionKind } from '../scheduling/taskKinds.ts';
import { listDays } from '../taskLists.ts';
import { takeTicketNumber } from '../tickets/actions.ts';
import { ticket, ticketCategory, ticketHistory } from '../tickets/tables.ts';
import { timePrefs } from '../timeClock/tables.ts';
import { deficientInspects } from './deficiencies.ts';
import { inspection, inspectionHistory, inspectionTemplate } from './tables.ts';
import { copyTemplateAreas, removeInspectionParts } from './templateAreas.ts';

export const inspectionCreationActions = actionsOf(inspection, {
  /** For today, with everything that the template says. Gives the new inspection's id. */
  createInspectionFromTemplate: (call) => {
    const { records, user, body } = call;
    const template = records.get(inspectionTemplate, body['templateId']);
    // Thrown before the first create, so an unknown template leaves nothing half made.
    if (!template) throw new Refusal(404, 'There is no such template');
    const { customerId, customerBuildingId, isInternal, budgetHours, notes } = template;
    // The same day goes into the inspection and into its 'created' entry, so the two agree at the
    // start.
    const scheduledDate = listDays(call).today;
    // The area copies and the assignment below are written through `all`, which is taken for this
    // template. The inspection and its history entry go through the user's own `records`.
    const all = records.forChangeOf(inspectionTemplate, template['id']);
    // The order of keys matters: newFields is spread after the template's fields and would replace
    // those of the same name, while the name, template id and 'Open' status come last and can't be
    // replaced by it.
    const { id: inspectionId } = records.create(inspection, {
      customerId,
      customerBuildingId,
      isInternal,
      budgetHours,
      notes,
      scheduledDate,
      ...inspectionKind.newFields(records, all),
      name: body['name'],
      inspectionTemplateId: template['id'],
      inspectionStatus: 'Open',
    });
    // Needs the new id, so it can't move above the create.
    copyTemplateAreas(all, template['id'], inspectionId);
    records.create(inspectionHistory, {
      inspectionId,
      scheduledDate,
      userAccessId: user.accessId,
      historyType: 'created',
      date: new Date().toISOString(),
    });
    // Whoever inspects only what is assigned to them is given it.
    if (isOn(user.access['access_inspections_mobile']) && !isOn(user.access['access_inspections_full']))
      all.create(assignment, {
        assignedType: 'Inspection',
        assignedId: inspectionId,
        employeeId: user.employeeId,
      });
    return inspectionId;
  },
  // Its timesheets stay: they are somebody's pay.
  deleteInspection: ({ records, body: { inspectionId } }) => {
    // An inspection that isn't found ends the call without an error and before anything is
    // removed.
    if (!records.get(inspection, inspectionId)) return;
    // Taken while the inspection still exists, because the next line removes it and the later
    // removals still work through `all`.
    const all = records.forChangeOf(inspection, inspectionId);
    records.remove(inspection, inspectionId);
    removeInspectionParts(all, inspectionId);
    all.remove(inspectionHistory, { inspectionId });
    // The type is matched with the id, since the id alone doesn't say what kind of thing is
    // assigned.
    all.remove(assignment, { assignedType: 'Inspection', assignedId: inspectionId });
  },
  // Gives a list, which is empty when nothing matches; a missing id is searched for as null.
  getInspectionCustomerIds: ({ records, body }) =>
    records
      .find(inspection, { id: body['id'] ?? null })
      .map(({ customerId, customerBuildingId }) => ({ customerId, customerBuildingId })),
  checkInspectionHasTicket: ({ records, body }) => {
    // Goes from the inspection to its ticket. If either lookup finds nothing, both fields of the
    // reply are null instead of an error.
    const made = records.get(ticket, records.get(inspection, body['inspectionId'])?.['ticketId']);
    return { ticketId: made?.['id'] ?? null, ticketName: made?.['name'] ?? null };
  },
});

export const templateListActions = actionsOf(inspectionTemplate, {
  getInspectionTemplatesByCustomerAndRowNum: ({ records, body }) => {
    const { id, isSecondaryBuilding, start, total } = body;
    // The one `id` of the request is a building's or a customer's, depending on
    // isSecondaryBuilding. For a customer, the null building leaves out templates that belong to
    // one of its buildings.
    const place = isSecondaryBuilding
      ? { customerBuildingId: id }
      : { customerId: id, customerBuildingId: null };
    // Rows are counted from 1: start 2 and total 40 give from = 1 and slice(1, 41), so the first
    // template by name is skipped. Sorting comes before the cut, as pages would otherwise not
    // follow one order.
    const from = Number(start) - 1;
    const page = records.find(inspectionTemplate, place, { sort: 'name' }).slice(from, from + Number(total));
    // Receives the rows of this page, not the whole list.
    return new CountedRows(
      page.map(({ id, name, isInternal, scheduled, frequency }) => ({
        id,
        name,
        isInternal,
        scheduled,
        frequency,
      })),
    );
  },
});

export const createdEntryActions = actionsOf(inspectionHistory, {
  /** The entry tells the first schedule, which is often chosen after the inspection was made. */
  updateCreatedEntry: ({ records, body: { inspectionId = null } }) => {
    const { scheduledDate, startTime, endTime } = records.get(inspection, inspectionId) ?? {};
    // Changes the existing entry in place and adds none. anyTime is derived from startTime: a
    // start that is set gives '0', a null or empty one gives '1'.
    for (const { id } of records.find(inspectionHistory, { inspectionId, historyType: 'created' }))
      records.save(inspectionHistory, id, {
        scheduledDate,
        startTime,
        endTime,
        anyTime: startTime ? '0' : '1',
      });
  },
});

export const inspectionTicketActions = actionsOf(ticket, {
  /** The ticket for what an inspection has found, where the phone had no signal to make it itself. */
  createInspectionTicket: (call) => {
    const { records, body } = call;
    // Object() turns a missing ticketData into an empty object, so taking the fields out of it
    // doesn't throw.
    const { inspectionId, userAccessId, date } = Object(body['ticketData']) as Record<string, unknown>;
    const source = records.get(inspection, inspectionId);
    if (!source) throw new Refusal(404, `There is no inspection ${String(inspectionId)}`);
    // The phone may send the time at which it made the ticket; without one, now is used. The
    // scheduled day, dateCreated and the history date all derive from this value, so a late upload
    // keeps its original day.
    const made = date ? new Date(String(date)) : new Date();
    const scheduledDate = listDays(call, made).today;
    const { lateAlert, lateAlertMin } = records.first(timePrefs) ?? {};
    // The category is recognised by its text, in upper or lower case, and the first match wins.
    // Without a match categoryId is left undefined and the ticket is still made.
    const category = records.find(ticketCategory).find((row) => /inspection/i.test(String(row['category'])));
    const { id: ticketId } = records.create(ticket, {
      scheduledDate,
      lateAlert,
      lateAlertMin,
      dateCreated: made.toISOString(),
      ticketNumber: takeTicketNumber(records),
      name: source['name'],
      moduleName: 'Inspections',
      categoryId: category?.['id'],
      status: 'Open',
      customerId: source['customerId'],
      customerBuildingId: source['customerBuildingId'],
      description: deficientInspects(records, inspectionId).length ? null : 'No deficiencies found!',
      isInspectionTicket: 1,
    });
    // Links the inspection to its ticket, which deficientAreas also relies on to get from a ticket
    // back to its inspection.
    records.save(inspection, inspectionId, { ticketId });
    records.create(ticketHistory, {
      ticketId,
      userAccessId,
      scheduledDate,
      type: 'created',
      anyTime: 1,
      date: made.toISOString(),
    });
    return ticketId;
  },
});
