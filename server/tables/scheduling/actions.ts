/*
 * Serves the schedule actions of tickets and inspections, and a bulk change of ticket status. The
 * two factories take a task kind, which supplies the tables and column names, so both kinds share
 * one set of handlers. Work on a template's tasks goes through a GeneratedTasks object made for
 * the call, and `firstDay` turns the date in the request into the day from which tasks are
 * touched.
 */
import { DateTime } from 'luxon';
import { actionsOf } from '../../api/actions.ts';
import type { Call } from '../../api/call.ts';
import { Refusal } from '../../refusal.ts';
import type { Fields, Row } from '../../store/table.ts';
import { scheduledMoment } from '../tickets/readTicket.ts';
import { ticket, ticketHistory } from '../tickets/tables.ts';
import { GeneratedTasks } from './generatedTasks.ts';
import { scheduledDay, todayIn, zoneOf } from './taskDays.ts';
import { inspectionKind, ticketKind, type TaskKind } from './taskKinds.ts';

/**
 * These calls run before the factories appear in the text; that works for function declarations,
 * which are hoisted, but would fail if they became `const` arrows.
 */
export const ticketScheduleActions = scheduleActionsOf(ticketKind);
export const inspectionScheduleActions = scheduleActionsOf(inspectionKind);
export const ticketTemplateActions = templateActionsOf(ticketKind);
export const inspectionTemplateActions = templateActionsOf(inspectionKind);

function scheduleActionsOf(kind: TaskKind) {
  // Making the object already asks for the records with which the user may change the template, so
  // each handler does this before it touches a task.
  const generatedBy = (call: Call) =>
    new GeneratedTasks(kind, call.records, call.body['templateId'], zoneOf(call));
  return actionsOf(kind.tasks, {
    getScheduleInfo: ({ records, body }) =>
      records.find(kind.tasks, { id: body['id'] }).map((task) => {
        const { startTime, endTime, lateAlert, lateAlertMin, [kind.columns.template]: templateId } = task;
        return {
          scheduledDate: scheduledMoment(task),
          startTime,
          endTime,
          lateAlert,
          lateAlertMin,
          templateId,
        };
      }),

    getMinMaxScheduledDates: (call) => {
      const zone = zoneOf(call);
      const { id, templateId } = call.body;
      const tasks = call.records.find(
        kind.tasks,
        { [kind.columns.template]: templateId },
        { sort: 'originalScheduledDate' },
      );
      // An id that isn't among the template's tasks gives -1, and `nearest` then answers null on
      // both sides.
      const at = tasks.findIndex((task) => task['id'] === String(id));
      // Takes the first task that has a day, so the earlier ones must come in reversed. With tasks
      // on 3, 10 and 17 June and the id of the middle one, the limits are 3 and 17 June.
      // Neighbours follow the order of their original dates, even if one was moved.
      const nearest = (others: Row[]) => {
        const day = at < 0 ? undefined : others.map((task) => scheduledDay(task, zone)).find(Boolean);
        return day ? `${day}T00:00:00` : null;
      };
      return { minDate: nearest(tasks.slice(0, at).reverse()), maxDate: nearest(tasks.slice(at + 1)) };
    },

    updateByTemplate: (call) => {
      const generated = generatedBy(call);
      const { keys, dateType, returnData } = call.body;
      // The values sent along override the stored dates only for finding the first day; the fields
      // copied into the tasks are still those of the stored template.
      const template = { ...generated.template, ...(returnData as Fields | null) };
      generated.update(listOf(keys), firstDay(call, dateType ?? 'today', template));
    },

    checkDeleteScheduled: (call) => {
      // The template isn't saved yet, so its new date comes with the request.
      const { type, date } = Object(call.body['deleteDate']) as Fields;
      // The one date is passed as both start and end, so that whichever of the two `type` names
      // finds it.
      return generatedBy(call).blocking(firstDay(call, type, { startDate: date, endDate: date }));
    },

    deleteScheduled: (call) => {
      const generated = generatedBy(call);
      // Here `deleteDate` is itself the name or date, not an object as in the check, and the dates
      // come from the stored template.
      generated.delete(firstDay(call, call.body['deleteDate'], generated.template));
    },
  });
}

function templateActionsOf(kind: TaskKind) {
  return actionsOf(kind.templates, {
    updateTemplateByItem: (call) => {
      const task = call.records.get(kind.tasks, call.body['itemId']);
      if (!task) throw new Refusal(404, `There is no such ${kind.type}`);
      const generated = new GeneratedTasks(kind, call.records, task[kind.columns.template], zoneOf(call));
      return generated.takeOver(task, listOf(call.body['keys']));
    },
  });
}

/**
 * Maps a ticket status to the type of its history entry. A status without an entry here is refused
 * before any ticket is saved.
 */
const entryTypes = new Map([
  ['Open', 're-opened'],
  ['Completed', 'completed'],
  ['Skipped', 'skipped'],
]);

export const bulkStatusActions = actionsOf(ticket, {
  updateStatusInBulk: ({ records, user, body: { ticketIds, status, statusDate, date } }) => {
    const type = entryTypes.get(String(status));
    if (!type) throw new Refusal(400, `"${String(status)}" is no status`);
    for (const ticketId of listOf(ticketIds)) {
      records.save(ticket, ticketId, { status, statusDate });
      records.create(ticketHistory, { ticketId, userAccessId: user.accessId, type, date });
    }
  },
});

/** The first day that a change concerns. `from` names a date of the template, or is a date in the account's pattern. */
function firstDay(call: Call, from: unknown, { startDate, endDate }: Fields): string {
  if (from === 'today') return todayIn(zoneOf(call));
  const stored = (date: unknown) => DateTime.fromISO(String(date), { zone: 'utc' });
  const pattern = String(call.user.company['dateFormat_invoice']).startsWith('d')
    ? 'dd/MM/yyyy'
    : 'MM/dd/yyyy';
  // The names "startDate" and "endDate" don't fit the pattern and give an invalid day, which the
  // next lines replace. An end date of 2030-06-30 gives 2030-07-01, as the end day itself still
  // belongs to the template. Whatever stays invalid, such as a missing template date, is refused
  // below.
  let day = DateTime.fromFormat(String(from), pattern);
  if (from === 'startDate') day = stored(startDate);
  if (from === 'endDate') day = stored(endDate).plus({ days: 1 });
  if (!day.isValid) throw new Refusal(400, `There is no date "${String(from)}"`);
  return day.toISODate();
}

/**
 * Ids may arrive as numbers; as strings they compare with the keys and ids used elsewhere.
 */
function listOf(value: unknown): string[] {
  if (!Array.isArray(value)) throw new Refusal(400, 'A list was expected');
  return value.map(String);
}
