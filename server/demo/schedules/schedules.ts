import type { Site } from '../../site.ts';
import type { Records } from '../../store/records.ts';
import type { Row } from '../../store/table.ts';
import { assignment } from '../../tables/employees/tables.ts';
import { inspection, inspectionHistory } from '../../tables/inspections/tables.ts';
import { ticket } from '../../tables/tickets/tables.ts';
import { timesheet } from '../../tables/timeClock/tables.ts';
import { brightside } from '../account/people.ts';
import { companyDay, companyTime, companyWorkday } from '../days.ts';
import { worked } from '../timeClock/timeClock.ts';

const [maria, tom, luis, emma, ana, ben] = ['81', '82', '84', '85', '91', '92'];

/** What is inspected today and nearby, by whom; any time without an hour. */
const inspections: [name: string, place: string, day: number, by: string[], hour?: number][] = [
  ['Walk-through of the practice', '12', 0, [luis, emma], 16],
  ['Showroom before the opening', '120', 0, [emma, tom, maria], 8],
  ['Spot check of the restrooms', '19', 0, [emma]],
  ['Locker rooms', '20', 1, [emma], 11],
];

/** Beside the jobs that already have their people. */
const jobs: Record<string, string[]> = {
  'Scrub the pool deck': [luis, ben],
  'Dust the high vents': [luis, tom],
};

/** A full schedule for today, and four weeks of work behind it. */
export function demoSchedules(site: Site) {
  const records = site.records(brightside);
  const assign = (assignedType: string, assignedId: unknown, people: string[]) => {
    for (const employeeId of people) records.create(assignment, { employeeId, assignedId, assignedType });
  };
  inspections.forEach(([name, customerId, day, by, hour], at) => {
    const startTime = hour ? companyTime(day, hour) : null;
    const { id } = records.create(inspection, {
      name,
      customerId,
      inspectionNumber: 202 + at,
      inspectionStatus: 'Open',
      isInternal: '0',
      scheduledDate: startTime ?? companyDay(day),
      startTime,
      endTime: hour ? companyTime(day, hour + 1) : null,
    });
    assign('Inspection', id, by);
    records.create(inspectionHistory, {
      inspectionId: id,
      historyType: 'created',
      userAccessId: '61',
      date: companyTime(day - 7, 9),
      scheduledDate: startTime ?? companyDay(day),
      anyTime: hour ? '0' : '1',
      startTime,
    });
  });
  for (const [name, people] of Object.entries(jobs))
    assign('Ticket', records.first(ticket, { name })?.['id'], people);
  for (const employeeId of [tom, luis, emma, ana, ben]) workedWeeks(records, employeeId);
}

/** Each working day: the van is loaded, the job of the day with the way there, and some work at the base. */
function workedWeeks(records: Records, employeeId: string) {
  const jobs = finishedRounds(records, employeeId);
  const filledDays = records
    .find(timesheet, { employeeId })
    .filter(({ outDate }) => outDate)
    .map(({ inDate }) => companyWorkday(new Date(String(inDate))));
  for (let day = -28; day < 0; day++) {
    const date = companyDay(day);
    if ((day + Number(employeeId)) % 7 === 3 || filledDays.includes(date)) continue;
    const job = jobs.find(({ originalScheduledDate }) => String(originalScheduledDate).startsWith(date));
    const loading = 25 - (day % 4) * 5;
    const pause = day % 3 === 0 ? 30 : 0;
    const way = 20;
    // At a job with an hour of its own people check in four minutes after it, when the alerts say so too.
    let hour = job?.['startTime'] ? hourOf(job['startTime'], day) - (loading + pause + way - 4) / 60 : 15;
    const add = (taskType: string, minutes: number, job?: Row) => {
      const sheet = worked(job?.['id'] ?? null, employeeId, day, hour, minutes);
      records.create(timesheet, { ...sheet, taskType });
      hour += minutes / 60;
    };
    add('General', loading);
    hour += pause / 60;
    if (job) {
      add('Travel', way);
      add('Ticket', Math.round(Number(job['hours']) * 60) - (day % 5) * 9, job);
    }
    hour += 0.25;
    if (hour < 20) add('General', 95 - (day % 6) * 10);
  }
}

const hourOf = (time: unknown, day: number) =>
  (Date.parse(String(time)) - Date.parse(companyTime(day, 0))) / 3600_000;

/** Only tickets of a round: the single jobs tell their own story. */
function finishedRounds(records: Records, employeeId: string): Row[] {
  return records
    .find(assignment, { employeeId, assignedType: 'Ticket' })
    .map(({ assignedId }) => records.get(ticket, assignedId))
    .filter((row) => row?.['ticketTemplateId'] && row['status'] === 'Completed')
    .map((row) => row!);
}
