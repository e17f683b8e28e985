/*
 * Tests the schedule of one work day against a running server. The set-up writes probe tasks and
 * their assignments straight into the server's data directory, and the tests then ask for 10 June
 * 2030 as an office user or as a cleaner. The tests share these tasks, and one of them adds
 * timesheets to the morning task.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { brightside } from '../../demo/account/people.ts';
import { Site } from '../../site.ts';
import type { Row } from '../../store/table.ts';
import type { Client } from '../../testing/client.ts';
import { startServer } from '../../testing/startServer.ts';
import { assignment } from '../employees/tables.ts';
import { ticket } from '../tickets/tables.ts';

let server: Awaited<ReturnType<typeof startServer>>;
const clients: Record<string, Client> = {};
const [luis, emma] = ['84', '85'];

beforeAll(async () => {
  server = await startServer();
  for (const name of ['master', 'staff']) await (clients[name] = server.client()).signIn(name);
  // The company is in Los Angeles, seven hours behind UTC, and its work day starts at 04:00.
  const tasks: [name: string, fields: object, people: string[]][] = [
    ['morning', { startTime: '2030/06/10 15:00:00' }, [luis]],
    ['past midnight', { startTime: '2030/06/11 09:00:00' }, [luis, emma]],
    ['next morning', { startTime: '2030/06/11 11:00:00' }, [luis]],
    ['any time', { scheduledDate: '2030/06/10 00:00:00', customerId: '112', customerBuildingId: '14' }, []],
    ['sometime', {}, []],
    ['long done', { status: 'Completed' }, []],
  ];
  const records = new Site({ dataDir: server.dataDir }).records(brightside);
  for (const [name, fields, people] of tasks) {
    const { startTime } = fields as { startTime?: string };
    // `fields` is spread last, so that a probe can replace the defaults. One with neither a start
    // nor a date, such as "sometime", stays without a day.
    const row = {
      name: `Probe ${name}`,
      status: 'Open',
      customerId: '12',
      scheduledDate: startTime,
      ...fields,
    };
    const { id } = records.create(ticket, row);
    for (const employeeId of people)
      records.create(assignment, { employeeId, assignedId: id, assignedType: 'Ticket' });
  }
});
afterAll(() => server.stop());

const ask = (who: string, body: object) =>
  clients[who].api('/Tickets/Ticket/getTicketScheduleForEmployee', { selectedDate: '2030-06-10', ...body });
/**
 * Keeps only the probes, without their prefix, so that tasks of the demo account don't disturb the
 * comparison.
 */
const probes = (rows: Row[]) => rows.flatMap(({ name }) => /^Probe (.*)/.exec(String(name))?.[1] ?? []);

// "past midnight" starts at 09:00 UTC on the 11th, which is 02:00 in Los Angeles and so still the
// work day of the 10th. "next morning" starts at 04:00 there, just when the next work day begins,
// and must not show. "long done" has no day and isn't open, so it is missing everywhere too.
it.each([
  ['an employee', 'master', { filters: { 'ea.employeeId': emma } }, ['past midnight']],
  ['a customer', 'master', { filters: { 't.customerId': '12' } }, ['morning', 'past midnight', 'sometime']],
  [
    'a building',
    'master',
    { filters: { 't.customerId': '112', 't.customerBuildingId': '14' } },
    ['any time'],
  ],
  ['nobody', 'master', { filters: {}, employeeFilter: 'unassigned' }, ['any time', 'sometime']],
  [
    'a cleaner, whoever is asked for',
    'staff',
    { filters: { 'ea.employeeId': emma } },
    ['morning', 'past midnight'],
  ],
])('gives the work day of %s', async (_, who, body, expected) => {
  expect(probes((await ask(who, body)).data)).toEqual(expected);
});

// The hours typed in carry a date but no clock times. The sheet that the cleaner then opens must
// win, so the entry shows a start and no end.
it('tells of a task that somebody is at work on, whatever time was entered for it without a clock', async () => {
  const morning = async (): Promise<Row> =>
    (await ask('staff', {})).data.find(({ name }: Row) => name === 'Probe morning');
  const task = { taskType: 'Ticket', taskTypeId: (await morning())['id'] };
  const typed = { ...task, employeeId: luis, inDate: '2026-01-06', hoursWorked: '3', minutesWorked: '15' };
  await clients['master'].api('/Janitorial/EmployeeTimesheet', typed);
  await clients['staff'].api('/Janitorial/EmployeeTimesheet/openTimesheet', task);
  expect(await morning()).toMatchObject({ inTime: expect.any(String), outTime: null });
});

// An unknown name has to end in a refusal; if it were skipped, the answer would hold more tasks
// than were asked for.
it('refuses a filter that it does not know', async () => {
  expect((await ask('master', { filters: { '1=1 or t.id': '1' } })).status).toBe(400);
});
