import { actionsOf } from '../../api/actions.ts';
import type { Call } from '../../api/call.ts';
import type { Row } from '../../store/table.ts';
import { employee } from '../employees/tables.ts';
import { timePrefs, timesheet } from './tables.ts';

export const timePrefsActions = actionsOf(timePrefs, {
  getWorkday: ({ records }) => records.first(timePrefs)?.['workdayBegin'],
  getContactSupervisor: ({ records }) => records.find(timePrefs),
});

const taskIn = ({ body }: Call) => ({
  taskType: body['taskType'] ?? null,
  taskTypeId: body['taskTypeId'] ?? null,
});

const minutesOf = (sheet: Row) => Number(sheet['hoursWorked']) * 60 + Number(sheet['minutesWorked']);

export const timesheetActions = actionsOf(timesheet, {
  getTimesheetsForTask: (call) =>
    call.records.find(timesheet, taskIn(call)).map((sheet) => {
      const { firstName = '', lastName = '' } = call.records.get(employee, sheet['employeeId']) ?? {};
      return {
        ...sheet,
        firstName,
        lastName,
        displayName: `${firstName} ${lastName}`,
        displayDate: sheet['inDate'],
      };
    }),
  getTotalTime: (call) => {
    const sheets = call.records.find(timesheet, taskIn(call));
    const minutes = sheets.reduce((sum, sheet) => sum + minutesOf(sheet), 0);
    const total = { totalHours: String(Math.floor(minutes / 60)), totalMinutes: String(minutes % 60) };
    return sheets.length ? [total] : [];
  },
  // Colleagues count too, although the user may not see their timesheets.
  hasUsersCheckedIn: (call) => call.records.countInAccount(timesheet, { ...taskIn(call), outDate: null }) > 0,
});
