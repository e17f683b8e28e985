import { needs } from './needs';
import { blank, frame, placeholder, screen, type StateTable } from './screen';

export const schedules = {
  'member.schedules': screen(
    '/schedules',
    async () => (await import('@/Member/Schedules/schedules')).SchedulesController,
    { abstract: true },
  ),
  'member.schedules.schedule': frame('/schedule'),
  'member.schedules.schedule.list': screen('/list', placeholder),

  'member.schedules.timesheet': frame('/timesheet'),
  'member.schedules.timesheet.list': screen('/list', placeholder, { params: { fromTaskType: false } }),
  'member.schedules.timesheet.detail': screen('/details', placeholder, {
    params: blank('timesheetData', 'datePref', 'timezonePref'),
    onEnter: needs('timesheetData'),
  }),
} satisfies StateTable;
