/*
 * Declares the schedule and timesheet screens below one shared, abstract page. The dots in a key
 * name the parents, whose URLs are put in front: the timesheet detail ends in
 * `/schedules/timesheet/details`.
 */
import { needs } from './needs';
import { blank, frame, screen, type StateTable } from './screen';

/**
 * The detail's parameters have no place in its URL and are null unless given, hence the check for
 * `timesheetData` on entering.
 */
export const schedules = {
  'member.schedules': screen(
    '/schedules',
    async () => (await import('@/Member/Schedules/schedules')).SchedulesController,
    { abstract: true },
  ),
  'member.schedules.schedule': frame('/schedule'),
  'member.schedules.schedule.list': screen(
    '/list',
    async () => (await import('@/Member/Schedules/Schedule/scheduleList')).SchedulesListController,
  ),

  'member.schedules.timesheet': frame('/timesheet'),
  'member.schedules.timesheet.list': screen(
    '/list',
    async () => (await import('@/Member/Schedules/Timesheet/timesheetList')).TimesheetsListController,
    { params: { fromTaskType: false } },
  ),
  'member.schedules.timesheet.detail': screen(
    '/details',
    async () => (await import('@/Member/Schedules/Timesheet/timesheetDetail')).TimesheetsDetailController,
    { params: blank('timesheetData', 'datePref', 'timezonePref'), onEnter: needs('timesheetData') },
  ),
} satisfies StateTable;
