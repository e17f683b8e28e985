/*
 * Answers questions about staff: the whole list, the active ones, those at work on a day, or one
 * person. The lists all start from `named`, which sorts by first name and adds the display name,
 * and are then narrowed in memory.
 */
import { actionsOf } from '../../api/actions.ts';
import type { Call } from '../../api/call.ts';
import type { Row } from '../../store/table.ts';
import { isOn } from '../../store/values.ts';
import { userAccess } from '../account/tables.ts';
import { timePrefs } from '../timeClock/tables.ts';
import { assignedOnDay } from './assignedOnDay.ts';
import { displayName, withDisplayName } from './people.ts';
import { employee, supervisor } from './tables.ts';

export const employeeActions = actionsOf(employee, {
  getEmployeeByUserAccessId: ({ records, body }) =>
    records.get(employee, records.get(userAccess, body['userAccessId'])?.['employeeId']),
  getEmployeesByUserId: named,
  getEmployeesByUserIdBuildingRestricted: (call) => {
    // `dateInt` counts days back from today: 0 or nothing is today, 1 is yesterday. The user's own
    // id is added, so they stay in the list on a day without work.
    const onSchedule = assignedOnDay(call, Number(call.body['dateInt'] ?? 0)).add(
      String(call.user.employeeId),
    );
    return named(call).filter(({ id }) => onSchedule.has(String(id)));
  },
  getActiveEmployees: (call) => named(call).filter(({ isActive }) => isOn(isActive)),
  getEmployeeName: ({ records, body }) => displayName(records.get(employee, body['id'])),
  getEmployeeContactInfo: (call) => named(call).find(({ id }) => id === String(call.body['id'])),
  markEmployeeInactive: ({ records, body }) => {
    records.save(employee, body['employeeId'], { isActive: '0' });
  },
});

export const supervisorActions = actionsOf(supervisor, {
  // Without preferences the search is for a null id, not for every supervisor.
  getPrimarySupervisorWithUserId: ({ records }) =>
    records.find(supervisor, { id: records.first(timePrefs)?.['primarySupervisorId'] ?? null }),
});

function named({ records }: Call): Row[] {
  return records.find(employee, {}, { sort: 'firstName' }).map(withDisplayName);
}
