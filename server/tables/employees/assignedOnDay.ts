import { DateTime } from 'luxon';
import type { Call } from '../../api/call.ts';
import { scheduledDay, todayIn, zoneOf } from '../scheduling/taskDays.ts';
import { inspectionKind, ticketKind } from '../scheduling/taskKinds.ts';
import { assignment } from './tables.ts';

/** The employees with a ticket or inspection, of those that the user sees, on the day that many days before today. */
export function assignedOnDay(call: Call, daysAgo: number): Set<string> {
  const { records } = call;
  const zone = zoneOf(call);
  const day = DateTime.fromISO(todayIn(zone)).minus({ days: daysAgo }).toISODate();
  const tasks = [ticketKind, inspectionKind].flatMap(({ type, tasks }) =>
    records
      .find(tasks)
      .filter((task) => scheduledDay(task, zone) === day)
      .map(({ id }) => `${type} ${String(id)}`),
  );
  return new Set(
    records
      .find(assignment)
      .filter(({ assignedType, assignedId }) =>
        tasks.includes(`${String(assignedType)} ${String(assignedId)}`),
      )
      .map(({ employeeId }) => String(employeeId)),
  );
}
