/*
 * Tests how templates repeat: first the functions that compute days and clock times, then the
 * server's actions on tickets and inspections, and last who may change schedules and assignments.
 * The server tests share one server, one client signed in as `master`, and `records`, which reads
 * and writes the same data directory without passing through an action. Rows and changes stay from
 * one test to the next, so tests that use fixed ids first clear the assignments found there.
 */
import { DateTime } from 'luxon';
import { afterAll, beforeAll, describe, expect, it } from 'vitest';
import { brightside } from '../../demo/account/people.ts';
import { Site } from '../../site.ts';
import type { Records } from '../../store/records.ts';
import type { Row } from '../../store/table.ts';
import type { Client } from '../../testing/client.ts';
import { startServer } from '../../testing/startServer.ts';
import { checklist } from '../checklists/tables.ts';
import { assignment, employee } from '../employees/tables.ts';
import { movingWork } from '../tickets/workTables.ts';
import { recurringDays } from './recurrence.ts';
import { scheduleOn } from './taskDays.ts';

let server: Awaited<ReturnType<typeof startServer>>;
let master: Client;
/** Also those that no action makes or shows. */
let records: Records;
/**
 * Comes with the reply to signing in, and goes in the body of the calls to the scheduler.
 */
let token: string;
let timeZone: string;

beforeAll(async () => {
  server = await startServer();
  master = server.client();
  records = new Site({ dataDir: server.dataDir }).records(brightside);
  ({ token } = await master.signIn('master'));
  timeZone = (await master.api('/Calendar/User_CalendarPreferences/getUserPrefs')).data.phpTimeZone;
});
afterAll(() => server.stop());

/**
 * The date that many calendar days from now in the zone of `master`, as "YYYY-MM-DD". Adding days
 * rather than hours keeps the date right across a clock change.
 */
const day = (days: number) => DateTime.now().setZone(timeZone).plus({ days }).toISODate()!;

// 2024 is a leap year, so 30 days after 31 January is 1 March. The weekly case lands on Mondays
// and Fridays four weeks apart, and leaves out Monday 29 January since it precedes the start. The
// monthly case falls back to 29 February, then returns to the 31st. The daily case includes its
// end date.
it.each<[Row, string]>([
  [{ frequency: 'Every...', frequencyDays: '30' }, '01-31 03-01 03-31'],
  [{ frequency: 'Weekly', frequencyDays: '4', daysOfWeek: '34' }, '02-02 02-26 03-01 03-25 03-29'],
  [{ frequency: 'Monthly' }, '01-31 02-29 03-31'],
  [{ frequency: 'Daily', endDate: '2024-02-01T00:00:00.000Z' }, '01-31 02-01'],
])('repeats %j from 31 January on %s', (template, days) => {
  // The last two arguments bound the days asked for, and 31 March itself still counts.
  const all = recurringDays(
    { startDate: '2024-01-31T00:00:00.000Z', ...template },
    '2024-01-01',
    '2024-03-31',
  );
  // Cuts off "2024-" to match the short dates above.
  expect(all.map((each) => each.slice(5)).join(' ')).toBe(days);
});

it("keeps a winter template's clock times in the summer", () => {
  // In New York's winter these are 22:00 and 02:00. On 1 July, 22:00 is 02:00 UTC of the 2nd,
  // which is why the scheduled date reads one day later than the day asked for. The end at 02:00
  // would come before the start, so it moves to the next day.
  const template = { startTime: '2024-01-02T03:00:00.000Z', endTime: '2024-01-02T07:00:00.000Z' };
  expect(scheduleOn('2024-07-01', template, 'America/New_York')).toEqual({
    scheduledDate: '2024-07-02',
    startTime: '2024-07-02T02:00:00.000Z',
    endTime: '2024-07-02T06:00:00.000Z',
  });
});

// Both kinds must pass the same steps; the rows hold just the paths and column names in which they
// differ.
describe.each([
  {
    type: 'ticket',
    tasks: '/Tickets/Ticket',
    templates: '/Tickets/TicketTemplate',
    status: 'status',
    field: 'description',
  },
  {
    type: 'inspection',
    tasks: '/Janitorial/Inspections',
    templates: '/Davudorer/InspectionTemplates',
    status: 'inspectionStatus',
    field: 'notes',
  },
])('a recurring $type', ({ type, tasks, templates, status, field }) => {
  it('is generated once, follows its changes, and keeps what was completed', async () => {
    // Starting tomorrow and repeating every 30 days, this gives tasks on days 1, 31, 61 and 91.
    const template = {
      scheduled: 1,
      frequency: 'Every...',
      frequencyDays: 30,
      startDate: day(1),
      [field]: 'Old',
    };
    const templateId = await master.make(templates, template);
    const generate = () => master.json('/accessScheduler.php', { token, type, templateId, timeZone });
    const all = async (): Promise<Row[]> =>
      (await master.api(`${tasks}/viewList`, { [`${type}TemplateId`]: templateId })).data;
    const act = async (action: string, body: object) =>
      (await master.api(`${tasks}/${action}`, { templateId, ...body })).data;

    await generate();
    // Relies on the list coming in the order of the schedule, so that these are the tasks of days
    // 31 and 61.
    const [, second, third] = await all();
    // Moves a task off its computed day. The second run must neither fill day 31 again nor double
    // the other days.
    await master.api(`${tasks}/${second['id']}`, { scheduledDate: day(35) });
    await generate();
    expect((await all()).map((task) => task['scheduledDate'])).toEqual(
      [1, 35, 61, 91].map((days) => `${day(days).replaceAll('-', '/')} 00:00:00`),
    );
    // A task may move between its neighbours: for the one on day 61 these are days 35, as moved,
    // and 91.
    expect(await act('getMinMaxScheduledDates', { id: third['id'] })).toEqual({
      minDate: `${day(35)}T00:00:00`,
      maxDate: `${day(91)}T00:00:00`,
    });

    await master.api(`${tasks}/${second['id']}`, { [field]: 'New' });
    await master.api(`${tasks}/${third['id']}`, { [status]: 'Completed' });
    // The new text travels from the second task up to the template, and the next call hands it
    // down to the other tasks. The third keeps "Old" because it is completed, and the first, on
    // the start date the template was made with, is left alone too.
    await master.api(`${templates}/updateTemplateByItem`, { itemId: second['id'], keys: [field] });
    await act('updateByTemplate', { keys: [field], dateType: 'startDate' });
    expect((await all()).map((task) => task[field])).toEqual(['Old', 'New', 'Old', 'New']);

    const checkAfter = (date: string) =>
      act('checkDeleteScheduled', { deleteDate: { type: 'endDate', date } });
    // An end on day 60 would cut off the completed task of day 61, so the check reports it. An end
    // on day 61 still includes that task, and nothing is reported.
    expect(await checkAfter(day(60))).toMatchObject({ type: 'completed', items: [{ date: day(61) }] });
    expect(await checkAfter(day(61))).toBeNull();
    await act('deleteScheduled', { deleteDate: 'startDate' });
    // The open tasks of days 35 and 91 are gone; the first one and the completed one remain.
    expect((await all()).map((task) => task[status])).toEqual(['Open', 'Completed']);
  });
});

it('gives a generated ticket the work lines of its template, and deletes them with it', async () => {
  const data = async (path: string, body: object) => (await master.api(path, body)).data;
  const [layouts, tasks] = ['/Moving/WorkTicket_Layout', '/Moving/WorkTicket_Layout_Task'];
  const templateId = await master.make('/Tickets/TicketTemplate', { scheduled: 1, startDate: day(1) });
  // `workticket_id` holds the id of a template or of a ticket, and `isTemplate` tells which.
  const pantry = { workticket_id: templateId, isTemplate: 1, layout_desc: 'Pantry' };
  const pantryId = await master.make(layouts, pantry);
  await data(tasks, { workticket_layout_id: pantryId, task_desc: 'Wipe the jars' });

  await master.json('/accessScheduler.php', { token, type: 'ticket', templateId, timeZone });
  const [{ id }] = await data('/Tickets/Ticket/viewList', { ticketTemplateId: templateId });
  const areas = await data(`${layouts}/getAreasByWorkTicketId`, { id, isTemplate: 0 });
  expect(areas).toMatchObject([{ layout_desc: 'Pantry' }]);
  // Asking for the template's area and the ticket's together must give the line twice, once for
  // each, which shows that it was copied and not moved.
  const both = { areaIds: [pantryId, areas[0].id] };
  const jars = { task_desc: 'Wipe the jars' };
  expect(await data(`${tasks}/getTasksForLayouts`, both)).toMatchObject([jars, jars]);

  await data('/Tickets/Ticket/deleteScheduled', { templateId, deleteDate: 'today' });
  // Looks in the store itself, where a line left behind without its area would still turn up. Just
  // the template's own line may remain.
  expect(records.find(movingWork[1].table, jars)).toMatchObject([{ workticket_layout_id: pantryId }]);
});

it("doesn't let a cleaner run a template's schedule", async () => {
  const templateId = await master.make('/Tickets/TicketTemplate', { scheduled: 1 });
  const staff = server.client();
  await staff.signIn('staff');
  // Both ways to a schedule are tried: the action on tickets and the scheduler's own path.
  expect(
    (await staff.api('/Tickets/Ticket/deleteScheduled', { templateId, deleteDate: 'today' })).status,
  ).toBe(403);
  expect((await staff.json('/accessScheduler.php', { type: 'ticket', templateId, timeZone })).status).toBe(
    403,
  );
});

it('changes the status of several tickets with their history, or of none', async () => {
  const { id } = (await master.api('/Tickets/Ticket', { status: 'Open' })).data;
  const skip = (ticketIds: string[]) =>
    master.api('/Tickets/Ticket/updateStatusInBulk', { ticketIds, status: 'Skipped', date: 1714557599 });
  // One unknown id refuses the whole call, including the ticket that exists.
  expect((await skip([id, '999999'])).status).toBe(404);
  await skip([id]);
  // The match also checks the length, so a single entry shows that the refused call wrote no
  // history.
  expect((await master.api('/Tickets/TicketHistory/getTicketHistory', { ticketId: id })).data).toMatchObject([
    { type: 'skipped' },
  ]);
});

it("lets a cleaner close a ticket's checklists and drop those who have left, on that ticket alone", async () => {
  // This employee stays inactive for the tests that follow.
  records.save(employee, '83', { isActive: '0' });
  for (const assignedId of ['711', '712']) {
    // Assignments already stored under these ids would spoil the exact lists compared below.
    records.remove(assignment, { assignedId });
    for (const employeeId of ['82', '83'])
      records.create(assignment, { assignedId, assignedType: 'Ticket', employeeId });
    records.create(checklist, { ticketId: assignedId, isResults: '0' });
  }
  const staff = server.client();
  await staff.signIn('staff');
  await staff.api('/Janitorial/Checklist/setResultForActiveChecklistsInTicket', { ticketId: '711' });
  await staff.api('/Janitorial/EmployeeAssignments/removeInactiveEmployees', {
    assignedId: '711',
    assignedType: 'Ticket',
  });

  // Pairs the checklist's result mark with the people still assigned. Ticket 712 starts out the
  // same as 711 and is never named in a call, so its state must not change.
  const stateOf = (id: string) => [
    records.first(checklist, { ticketId: id })?.['isResults'],
    records.find(assignment, { assignedId: id }).map((row) => row['employeeId']),
  ];
  expect(stateOf('711')).toEqual(['1', ['82']]);
  expect(stateOf('712')).toEqual(['0', ['82', '83']]);
});

it('lets a supervisor of some buildings take nobody off the work elsewhere', async () => {
  const limited = server.client();
  await limited.signIn('limited');
  const ask = async (action: string, body: object) =>
    (await limited.api(`/Janitorial/EmployeeAssignments/${action}`, body)).status;
  const people = (assignedId: string) =>
    records.find(assignment, { assignedId, assignedType: 'Ticket' }).map((row) => row['employeeId']);
  // Of these two, the user sees only the first.
  for (const assignedId of ['701', '702']) {
    records.remove(assignment, { assignedId, assignedType: 'Ticket' });
    for (const employeeId of ['82', '84'])
      records.create(assignment, { assignedId, assignedType: 'Ticket', employeeId });
  }

  const elsewhere = { assignedId: '702', assignedType: 'Ticket' };
  // The ticket is out of this user's sight, so the answer is 404, as if it didn't exist, and
  // neither the removal nor the insertion happens.
  expect(await ask('assignEmployees', { ...elsewhere, toDelete: ['82'], toInsert: ['83'] })).toBe(404);
  await ask('deleteAssignmentsByAssignedId', elsewhere);
  // Names no ticket, so it reaches for the employee's assignments everywhere. It may take 82 off
  // ticket 701 but not off 702.
  await ask('removeTicketAssignments', { employeeId: '82' });
  expect([people('701'), people('702')]).toEqual([['84'], ['82', '84']]);

  // A template is deleted side by side with its assignments, so it may be gone first.
  records.create(assignment, { assignedId: '99999', assignedType: 'TicketTemplate', employeeId: '82' });
  // No template has this id, so there is no building to judge by, and the assignment must still
  // go.
  await ask('deleteAssignmentsByAssignedId', { assignedId: '99999', assignedType: 'TicketTemplate' });
  expect(records.find(assignment, { assignedId: '99999' })).toEqual([]);
});
