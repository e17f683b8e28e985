import type { Site } from '../../site.ts';
import { timesheet } from '../../tables/timeClock/tables.ts';
import { brightside } from '../account/people.ts';
import { daysFromNow } from '../days.ts';

export function demoTimeClock(site: Site) {
  const records = site.records(brightside);
  records.create(timesheet, {
    employeeId: '84',
    taskType: 'Ticket',
    taskTypeId: '701',
    inDate: daysFromNow(-1),
    outDate: daysFromNow(-0.9),
    hoursWorked: '2',
    minutesWorked: '24',
  });
}
