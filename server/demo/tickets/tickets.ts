/*
 * Writes the demo tickets with their categories, templates, work lines and history into the
 * records of one account. Rounds become templates first, and their days come back as bookings, so
 * that single and generated tickets then pass through the same `addTicket`. Position in the joined
 * list gives a ticket its id and number. Days and hours stay plain numbers until `companyDay` and
 * `companyTime` turn them into dates.
 */
import type { Site } from '../../site.ts';
import type { Records } from '../../store/records.ts';
import type { Fields } from '../../store/table.ts';
import { addStandardCategories } from '../../tables/tickets/categories.ts';
import {
  ticket,
  ticketCategory,
  ticketCounter,
  ticketHistory,
  ticketTemplate,
} from '../../tables/tickets/tables.ts';
import { brightside, northwind } from '../account/people.ts';
import { companyDay, companyTime } from '../days.ts';
import { addFindings } from '../inspections/findings.ts';
import { addTicketTimesheets } from '../timeClock/timeClock.ts';
import { bookings, rounds, type Booking, type Job, type Round } from './jobs.ts';
import { addWorkLines } from './workLines.ts';

/** Two months of work behind the company and two ahead: single jobs, then the tickets of its regular rounds. */
export function demoTickets(site: Site) {
  const records = site.records(brightside);
  // Must come before the templates and tickets, since `columnsOf` looks up the id of a category by
  // its name.
  for (const account of [brightside, northwind]) addStandardCategories(site.records(account));

  const generated = rounds.flatMap((round, at) => addTemplate(records, round, at));
  // The single jobs keep ids 701 to 722. Behind them the rounds mix by day, so the storefront
  // glass of day -52 comes first, with id 723 and number 1023.
  const all = [...bookings, ...generated.sort((a, b) => a.day! - b.day!)];
  all.forEach((booking, at) => addTicket(records, booking, at));
  // The last number in use: 22 single and 48 generated tickets make 1070.
  records.create(ticketCounter, { lastNumber: 1000 + all.length });
  // This id and the one below depend on places in `bookings`: the ninth is the quarterly
  // walk-through, the seventh the showroom tiles of day -4, which fits the days of the timesheets.
  // An entry put in before them would shift both.
  addFindings(site, '709');
  addTicketTimesheets(records, '707');
}

/** The columns that a ticket and a template share. */
function columnsOf(records: Records, { place, description, hours, category, work, more }: Job): Fields {
  return {
    customerId: place[0],
    customerBuildingId: place[1],
    categoryId: records.first(ticketCategory, { category: category ?? work?.moduleName ?? 'Misc.' })?.['id'],
    moduleName: work?.moduleName,
    extendedData: work?.extendedData && JSON.stringify(work.extendedData),
    description,
    descriptionLang: 'en',
    descriptionEn: description,
    hours,
    ...more,
  };
}

/**
 * Hours may pass 24: a start of 25 with 2.5 hours ends at 27.5, still counted from the same day.
 */
function timesOf({ start, hours }: Job, day: number) {
  return start ? { startTime: companyTime(day, start), endTime: companyTime(day, start + hours) } : undefined;
}

/**
 * Writes the template with its own set of work lines, but returns the tickets unwritten, as they
 * get their numbers after sorting.
 */
function addTemplate(records: Records, round: Round, at: number): Booking[] {
  const { name, frequency, days, work } = round;
  const { id } = records.create(ticketTemplate, {
    ...columnsOf(records, round),
    ...timesOf(round, days[0]),
    templateName: name,
    templateNumber: 101 + at,
    scheduled: '1',
    frequency,
    startDate: companyDay(days[0]),
  });
  if (work) addWorkLines(records, work, id, { isTemplate: '1' });
  const more = { ...round.more, ticketTemplateId: id, templateName: name };
  // A skipped day is tested first, since it also lies before -3. Day -3 itself is still 'Open'.
  return days.map((day) => ({
    ...round,
    day,
    more: { ...more, originalScheduledDate: companyDay(day) },
    status: day === round.skipped ? 'Skipped' : day < -3 ? 'Completed' : 'Open',
  }));
}

function addTicket(records: Records, booking: Booking, at: number) {
  const { name, day, status = 'Open', work } = booking;
  const id = String(701 + at);
  const times = day === undefined ? undefined : timesOf(booking, day);
  // Data folders from before the story have the first three.
  records.remove(ticket, { id });
  // A job without a day gets no scheduled date, one with a day but no hour gets the day, and one
  // with both gets its start time.
  const row = {
    ...columnsOf(records, booking),
    ...times,
    name,
    ticketNumber: 1001 + at,
    status,
    dateCreated: companyTime(createdOn(booking), 9),
    scheduledDate: day === undefined ? null : (times?.startTime ?? companyDay(day)),
    statusDate: status === 'Open' ? null : companyDay(day!),
    lateAlert: !!times,
    lateAlertMin: '15',
  };
  records.create(ticket, row, id);
  if (work) addWorkLines(records, work, id, { isTemplate: '0' });
  for (const entry of historyOf(booking)) records.create(ticketHistory, { ticketId: id, ...entry });
}

/** Jobs without an hour are done in the late afternoon. */
const anyTimeStart = 16.5;

/**
 * Five days before the job, or before today if the job is still to come: day -8 gives -13, day 9
 * and no day give -5.
 */
const createdOn = ({ day = 0 }: Booking) => Math.min(day, 0) - 5;

function historyOf(booking: Booking): Fields[] {
  const { day, status = 'Open', notes = [], start = anyTimeStart, hours } = booking;
  const created = {
    type: 'created',
    userAccessId: '61',
    date: companyTime(createdOn(booking), 9),
    scheduledDate: day === undefined ? null : companyDay(day),
    anyTime: '1',
  };
  const comments = notes.map(([userAccessId, hour, comment, english]) => ({
    type: 'comment',
    userAccessId,
    date: companyTime(day!, hour),
    comment,
    commentLang: english ? 'es-MX' : 'en',
    commentEn: english ?? comment,
  }));
  // Only a closed ticket gets a last entry. The awnings, skipped without an hour, get it from user
  // 62 at 16.5 + 2 + 0.75 = 19.25.
  if (status === 'Open') return [created, ...comments];
  // Jobs run over at times.
  const [userAccessId, hour] = booking.closed ?? [status === 'Skipped' ? '62' : '64', start + hours + 0.75];
  return [created, ...comments, { type: status.toLowerCase(), userAccessId, date: companyTime(day!, hour) }];
}
