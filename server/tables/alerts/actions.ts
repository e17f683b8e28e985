/*
 * Raises alerts from the time clock and lets people list, read, mark and archive their copies of
 * them. An alert is one shared row, while each recipient has a status row with the read and
 * archived flags; the app addresses an alert by the id of that status row. Raising runs from the
 * timesheet through `raiseAlert` to a push for each recipient's devices. Reading runs through
 * `ownAlerts`, which joins the user's copies to their alerts, and then `alertView`, which adds the
 * names for the screen.
 */
import { actionsOf } from '../../api/actions.ts';
import type { Call } from '../../api/call.ts';
import { Refusal } from '../../refusal.ts';
import type { Fields, Row } from '../../store/table.ts';
import { isOn, toUtcIso } from '../../store/values.ts';
import { userAccess } from '../account/tables.ts';
import { buildingName } from '../customers/places.ts';
import { employee } from '../employees/tables.ts';
import { inspection } from '../inspections/tables.ts';
import { listDays } from '../taskLists.ts';
import { ticket } from '../tickets/tables.ts';
import { timesheet } from '../timeClock/tables.ts';
import { countUnread, raiseAlert } from './raiseAlert.ts';
import { alert, alertStatus } from './tables.ts';

export const alertActions = actionsOf(alert, {
  createTimesheetAlert: (call) => {
    const { alertType, onCheckOut } = call.body;
    if (alertType !== 'Denied GPS' && alertType !== 'Timed Out GPS') {
      throw new Refusal(400, `The time clock raises no "${String(alertType)}" alert`);
    }
    raiseForTimesheet(call, { alertType, onCheckOut });
  },
  createOffsiteAlert: (call) => {
    // `Object()` turns missing geo data into an empty object, so the alert is then raised without
    // a position. Picking the five fields keeps anything else the phone sends out of the row.
    const { lat, lng, accuracy, geofence, distance } = Object(call.body['geoData']) as Fields;
    const position = { lat, lng, accuracy, geofence, distance };
    raiseForTimesheet(call, { alertType: 'Offsite', onCheckOut: call.body['onCheckout'], ...position });
  },
  getAlertByAlertStatusId: (call) => {
    const [found] = ownAlerts(call, { id: call.body['alertStatusId'] });
    return found && alertView(call, found);
  },
});

export const alertStatusActions = actionsOf(alertStatus, {
  getUnreadAlertsCount: ({ records, user }) => countUnread(records, user.accessId),
  getDateHeaders: (call) => {
    // Days are taken from the same filtered list that `getAlertsForDate` uses, so a header stands
    // for at least one alert. They are ISO texts, which sort by date as plain text, newest first
    // here. `start` and `end` count from 1 and include both ends: 1 and 2 become `slice(0, 2)`,
    // which gives rows 1 and 2.
    const days = new Set(listedAlerts(call).map(({ row }) => row['workdayCreated']));
    return [...days]
      .sort((a, b) => String(b).localeCompare(String(a)))
      .map((date, at) => ({ date, rowNum: at + 1 }))
      .slice(Number(call.body['start']) - 1, Number(call.body['end']));
  },
  getAlertsForDate: (call) => {
    // Brings the header's date to the stored form, since the days are compared as text:
    // "2026-01-04T00:00:00" becomes "2026-01-04T00:00:00.000Z".
    const day = toUtcIso(String(call.body['inDate']));
    return listedAlerts(call)
      .filter(({ row }) => row['workdayCreated'] === day)
      .map((found) => alertView(call, found));
  },
  markRead: (call) => mark(call, { isRead: '1' }),
  markUnread: (call) => mark(call, { isRead: '0' }),
  markArchived: (call) => mark(call, { isArchived: '1' }),
  markActive: (call) => mark(call, { isArchived: '0' }),
  archiveAll: ({ records, user }) => {
    for (const { id } of records.find(alertStatus, { userAccessId: user.accessId, isArchived: '0' })) {
      records.save(alertStatus, id, { isArchived: '1' });
    }
  },
  checkAlertAccess: (call) => ({
    accessCheck: ownAlerts(call, { id: call.body['alertStatusId'] }).length,
  }),
  pushUnreadAlertCount: ({ body, records, user, devices, outbox }) => {
    // `clearBadge` sends a badge of 0 without marking anything as read, so the next count brings
    // the number back.
    const count = body['clearBadge'] ? 0 : countUnread(records, user.accessId);
    for (const to of devices.of(user.accessId)) outbox.send({ kind: 'push', to, text: `badge ${count}` });
  },
});

/** Task, building, employee and work day are the timesheet's, whatever the phone says. */
function raiseForTimesheet(call: Call, fields: Fields) {
  const { records, body, devices, outbox } = call;
  const all = records.forChangeOf(timesheet, body['timesheetId']);
  const sheet = all.get(timesheet, body['timesheetId'])!;
  const { taskType: triggerType, taskTypeId: triggerTypeId, employeeId } = sheet;
  // A task of another type, or one that isn't found, leaves customer and building null.
  const { customerId = null, customerBuildingId = null } = taskOf(all, { triggerType, triggerTypeId }) ?? {};
  // The alert is dated by the clock time it concerns, the check-out or the check-in, and by the
  // present only if the sheet lacks that time. The work day follows from this moment and can be
  // the calendar day before.
  const moment = sheet[isOn(fields['onCheckOut']) ? 'outDate' : 'inDate'] ?? new Date().toISOString();

  const copies = raiseAlert(all, {
    ...fields,
    userAccessId: all.first(userAccess, { employeeId })?.['id'],
    triggerType,
    triggerTypeId,
    customerId,
    customerBuildingId,
    dateCreated: moment,
    workdayCreated: listDays(call, new Date(moment)).today,
  });
  for (const { id, userAccessId } of copies) {
    for (const to of devices.of(String(userAccessId))) {
      // The copies exist by now, so the badge number already includes this alert. The id in the
      // text is that of the recipient's copy.
      const text = `${String(fields['alertType'])} alert ${id}, badge ${countUnread(all, userAccessId)}`;
      outbox.send({ kind: 'push', to, text });
    }
  }
}

/**
 * `row` is the alert shared by all recipients, `status` the user's own copy with its flags.
 */
interface OwnAlert {
  row: Row;
  status: Row;
}

/** The user's copies with their alerts, which are read at once: a long list would take a second one by one. */
function ownAlerts({ records, user }: Call, where: Fields): OwnAlert[] {
  // The user's id comes after `where`, so a condition can't widen the search to somebody else's
  // copies.
  const statuses = records.find(alertStatus, { ...where, userAccessId: user.accessId });
  const [only, ...others] = statuses;
  const found = only && !others.length ? records.find(alert, { id: only['alertId'] }) : records.find(alert);
  const alerts = new Map(found.map((row) => [row['id'], row]));
  // A copy whose alert was not among the rows found is left out, so the result can be shorter than
  // the list of copies.
  return statuses.flatMap((status) => {
    const row = alerts.get(status['alertId']);
    return row ? [{ row, status }] : [];
  });
}

/** Those in the view and of the type that the list shows. */
function listedAlerts(call: Call): OwnAlert[] {
  const { isArchived, filters } = call.body;
  const wanted = Object.entries(Object(filters) as Fields);
  // A misspelt filter is refused, because it would otherwise match no row and look like an empty
  // list. Values are compared as text, so 0 from the app equals the stored '0'.
  const unknown = wanted.find(([name]) => name !== 'alertType' && name !== 'onCheckOut');
  if (unknown) throw new Refusal(400, `Alerts can't be filtered by "${unknown[0]}"`);
  return ownAlerts(call, { isArchived: isOn(isArchived) ? '1' : '0' }).filter(({ row }) =>
    wanted.every(([name, value]) => String(row[name]) === String(value)),
  );
}

function mark({ records, body }: Call, flags: Fields) {
  records.save(alertStatus, body['id'], flags);
}

const taskOf = (records: Pick<Call['records'], 'get'>, { triggerType, triggerTypeId }: Row) => {
  const table = { Ticket: ticket, Inspection: inspection }[String(triggerType)];
  return table && records.get(table, triggerTypeId);
};

/** The alert as its screen reads it, with the employee and the task it is about. */
function alertView({ records }: Call, { row, status }: OwnAlert): Row {
  const { id, isRead, isArchived } = status;
  const person = records.get(employee, records.get(userAccess, row['userAccessId'])?.['employeeId']);
  const task = taskOf(records, row);
  const number = task?.['ticketNumber'] ?? task?.['inspectionNumber'] ?? null;
  const { firstName = null, lastName = null } = person ?? {};
  // The order matters: `id` after `...row` replaces the alert's id with that of the copy, which
  // `markRead` and the other marking actions expect back.
  return {
    ...row,
    id,
    isRead,
    isArchived,
    employeeId: person?.['id'] ?? null,
    firstName,
    lastName,
    displayName: `${firstName} ${lastName}`,
    buildingName: buildingName(records, row),
    number,
    triggerNumber: number,
    taskName: task?.['name'] ?? null,
    triggerName: task?.['name'] ?? null,
  };
}
