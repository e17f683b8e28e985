/*
 * Puts together the actions on time preferences and timesheets. Those written out here answer
 * lists, totals and counts for a task, which the body names by taskType and taskTypeId; checking
 * in and out is left to the functions of the clock. Coordinates are written through stamp, like
 * the clock's other columns.
 */
import { actionsOf } from '../../api/actions.ts';
import type { Call } from '../../api/call.ts';
import type { Row } from '../../store/table.ts';
import { alert } from '../alerts/tables.ts';
import { employee } from '../employees/tables.ts';
import {
  closeOpenTimesheets,
  closeTimesheet,
  countCheckedIn,
  getCurrentTimesheet,
  getTimesheetGeoFence,
  getTimesheetsForDate,
  isCheckedIn,
  openTimesheet,
  stamp,
} from './clock.ts';
import { timePrefs, timesheet } from './tables.ts';

export const timePrefsActions = actionsOf(timePrefs, {
  getWorkday: ({ records }) => records.first(timePrefs)?.['workdayBegin'],
  getLateAlerts: ({ records }) => records.find(timePrefs),
  getContactSupervisor: ({ records }) => records.find(timePrefs),
  saveContactSupervisor: ({ records, body: { contactSupervisor = null, primarySupervisorId = null } }) => {
    // Both values are written to each row found, and one that is left out of the body is cleared
    // to null.
    for (const { id } of records.find(timePrefs))
      records.save(timePrefs, id, { contactSupervisor, primarySupervisorId });
  },
});

const taskIn = ({ body }: Call) => ({
  taskType: body['taskType'] ?? null,
  taskTypeId: body['taskTypeId'] ?? null,
});

/**
 * An open timesheet has null in both columns, which Number turns into 0, so it adds nothing to a
 * total.
 */
const minutesOf = (sheet: Row) => Number(sheet['hoursWorked']) * 60 + Number(sheet['minutesWorked']);

export const timesheetActions = actionsOf(timesheet, {
  getTimesheetsForTask: (call) => {
    const task = taskIn(call);
    const ofTask = { triggerType: task.taskType, triggerTypeId: task.taskTypeId };
    // Alerts are matched by the exact moment, so a check-in and its alert must carry the very same
    // value.
    const alerted = new Set(call.records.find(alert, ofTask).map(({ dateCreated }) => dateCreated));
    return call.records.find(timesheet, task).map((sheet) => {
      // If no employee is found, the names are empty and the timesheet is still listed.
      const { firstName = '', lastName = '' } = call.records.get(employee, sheet['employeeId']) ?? {};
      const { inDate, outDate } = sheet;
      return {
        ...sheet,
        firstName,
        lastName,
        displayName: `${firstName} ${lastName}`,
        displayDate: inDate,
        iconType: sheet['inLat'] ? 'location' : sheet['altCheckInPhoneIn'] && 'altCheckIn',
        // An alert bears the moment of its check-in or check-out.
        hasAlerts: alerted.has(inDate) || (outDate && alerted.has(outDate)) ? '1' : '0',
      };
    });
  },
  getTotalTime: (call) => {
    const sheets = call.records.find(timesheet, taskIn(call));
    // Summed in minutes before splitting, so that they carry over: 1 h 50 and 2 h 25 are 110 + 145
    // = 255 minutes, answered as 4 hours and 15 minutes.
    const minutes = sheets.reduce((sum, sheet) => sum + minutesOf(sheet), 0);
    const total = { totalHours: String(Math.floor(minutes / 60)), totalMinutes: String(minutes % 60) };
    // A task without timesheets gives an empty list, not a total of zero.
    return sheets.length ? [total] : [];
  },
  openTimesheet,
  closeOpenTimesheets,
  closeTimesheet,
  isCheckedIn,
  getCurrentTimesheet,
  getTimesheetsForDate,
  getTimesheetGeoFence,
  hasUsersCheckedIn: (call) => countCheckedIn(call, taskIn(call)) > 0,
  getCheckedInUserCount: (call) => {
    // In this request the task's id is called id, not taskTypeId, so taskIn can't read it.
    const { id: taskTypeId, taskType } = call.body;
    return [countCheckedIn(call, { taskType, taskTypeId })];
  },
  updateInCoordinates: ({ records, body }) => {
    const { id, inLat, inLong, accuracyIn } = body;
    // Only the named columns are passed on. Handing over the whole body would let a request write
    // the clock's other columns, such as the worked time.
    stamp(records, id, { inLat, inLong, accuracyIn });
  },
  updateOutCoordinates: ({ records, body }) => {
    const { id, outLat, outLong, accuracyOut } = body;
    stamp(records, id, { outLat, outLong, accuracyOut });
  },
});
