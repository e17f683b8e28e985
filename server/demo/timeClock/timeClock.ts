import type { Site } from '../../site.ts';
import type { Records } from '../../store/records.ts';
import { timesheet } from '../../tables/timeClock/tables.ts';
import { brightside } from '../account/people.ts';
import { companyTime, daysFromNow } from '../days.ts';

/** A closed timesheet of that many minutes, from an hour on the company's clock. */
export function worked(ticketId: unknown, employeeId: string, day: number, from: number, minutes: number) {
  const [inDate, outDate] = [companyTime(day, from), companyTime(day, from + minutes / 60)];
  return {
    employeeId,
    taskType: 'Ticket',
    taskTypeId: ticketId,
    inDate,
    inTime: inDate.slice(11, 19),
    outDate,
    outTime: outDate.slice(11, 19),
    hoursWorked: Math.floor(minutes / 60),
    minutesWorked: minutes % 60,
  };
}

export function demoTimeClock(site: Site) {
  site.records(brightside).create(timesheet, worked('701', '84', -1, 17.9, 150));
}

/** The admin is at work on a ticket right now. */
export function runningClock(site: Site) {
  const inDate = daysFromNow(-1.4 / 24);
  site.records(brightside).create(timesheet, {
    employeeId: '82',
    taskType: 'Ticket',
    taskTypeId: '713',
    inDate,
    inTime: inDate.slice(11, 19),
  });
}

/** Two people at work on a ticket four days ago, after a first look the day before. */
export function addTicketTimesheets(records: Records, ticketId: string) {
  records.create(timesheet, {
    ...worked(ticketId, '82', -5, 16, 30),
    notes: 'Tested the sealer in a corner.',
  });
  records.create(timesheet, worked(ticketId, '82', -4, 13, 142));
  records.create(timesheet, worked(ticketId, '83', -4, 13.25, 148));
}
