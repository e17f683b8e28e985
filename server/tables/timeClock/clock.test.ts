/*
 * Tests the time clock through two signed-in clients, staff (employee 84) and master (employee
 * 82), on one running server. ask() calls an action on timesheets, and read() fetches a single one
 * as master. Timesheets stay from test to test, and some tests leave one open for staff, so a test
 * that expects nobody checked in has to rely on an earlier check-out or make its own.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import type { Client } from '../../testing/client.ts';
import { startServer } from '../../testing/startServer.ts';

let server: Awaited<ReturnType<typeof startServer>>;
let staff: Client;
let master: Client;

beforeAll(async () => {
  server = await startServer();
  [staff, master] = [server.client(), server.client()];
  await staff.signIn('staff');
  await master.signIn('master');
}, 30_000);
afterAll(() => server.stop());

const read = async (id: string) => (await master.api(`/Janitorial/EmployeeTimesheet/${id}`, {}, 'GET')).data;
const ask = async (client: Client, action: string, body: object = {}) =>
  (await client.api(`/Janitorial/EmployeeTimesheet/${action}`, body)).data;

const windows = { taskType: 'Ticket', taskTypeId: '702' };

it('clocks in and out whoever asks, whatever employee the body names', async () => {
  // The body names 82, but the timesheet has to belong to 84, who is signed in.
  const { id } = await ask(staff, 'openTimesheet', { ...windows, employeeId: '82' });
  expect(await ask(staff, 'isCheckedIn', { ...windows, employeeId: '84' })).toMatchObject({
    id,
    employeeId: '84',
  });
  // Unlike isCheckedIn, this action does take the employee from the body.
  expect(await ask(staff, 'getCurrentTimesheet', { employeeId: '84' })).toMatchObject([
    { itemNumber: '1002' },
  ]);
  // Exactly one, so the check-in made no second timesheet for the employee named in the body.
  expect(await ask(master, 'getCheckedInUserCount', { id: '702', taskType: 'Ticket' })).toEqual([1]);

  expect(await ask(staff, 'closeOpenTimesheets', { employeeId: '82' })).toEqual([
    { id, ...windows, onCheckOut: 1 },
  ]);
  expect(await ask(staff, 'isCheckedIn', windows)).toBeNull();
  // The admin is still at work.
  expect(await ask(master, 'getCurrentTimesheet', { employeeId: '82' })).toHaveLength(1);
});

it('counts nobody as checked in for working time that was entered without a clock', async () => {
  // There is no check-out time here, as with an open timesheet. The hours entered are what tells
  // the two apart.
  const typed = { employeeId: '84', ...windows, inDate: '2026-01-06', hoursWorked: '3', minutesWorked: '15' };
  const id = await master.make('/Janitorial/EmployeeTimesheet', typed);
  expect(await ask(staff, 'isCheckedIn', windows)).toBeNull();
  expect(await ask(staff, 'getCurrentTimesheet', { employeeId: '84' })).toEqual([]);
  expect(await ask(master, 'getCheckedInUserCount', { id: '702', taskType: 'Ticket' })).toEqual([0]);
  expect(await ask(staff, 'closeOpenTimesheets')).toEqual([]);
  // Must change nothing: taken for open, the timesheet would get its hours computed from inDate,
  // and the 3 h 15 would be lost.
  await ask(master, 'closeTimesheet', { id });
  expect(await read(id)).toMatchObject({ hoursWorked: '3', minutesWorked: '15' });
  // A timesheet without inTime is listed under its plain day, with no shift to the work day.
  const day = { inDate: '2026/01/06 00:00:00', filters: { employeeId: '84' } };
  expect(await ask(master, 'getTimesheetsForDate', day)).toMatchObject([{ id }]);
});

it("gives a cleaner the fence of their timesheet's building only", async () => {
  // This timesheet is left open; the last test closes it before it starts.
  const { id: timesheetId } = await ask(staff, 'openTimesheet', windows);
  const [row] = await ask(staff, 'getTimesheetGeoFence', { timesheetId });
  expect(row).toMatchObject({ ticketBuildingId: '13', inspectionBuildingId: null });
  expect(JSON.parse(row.secondaryGeofence)).toHaveLength(4);
  expect(JSON.parse(row.primaryGeofence)).toMatchObject({ radius: 80 });
  // Master's own timesheet, which staff can't see, so its fence has to stay hidden too.
  const [other] = await ask(master, 'getCurrentTimesheet', { employeeId: '82' });
  expect(await ask(staff, 'getTimesheetGeoFence', { timesheetId: other.id })).toEqual([]);
});

it("lists a night's work under the day on which the work day began", async () => {
  // Half past two at night in Portland.
  const night = { employeeId: '84', ...windows, inDate: '2026-01-05T10:30:00Z', inTime: '10:30:00' };
  // In January 10:30 in UTC is 02:30 in Portland on the 5th, before the new work day begins, so
  // the timesheet counts for the 4th and is absent from the 5th.
  await master.api('/Janitorial/EmployeeTimesheet', night);
  const on = (inDate: string, filters: object) => ask(master, 'getTimesheetsForDate', { inDate, filters });
  const listed = { taskName: 'Wash the windows', number: '1002', displayName: 'Luis Romero' };
  const place = { customerName: 'Harbor Dental', secondaryBuilding: 'Laboratory' };
  expect(await on('2026/01/04 00:00:00', { employeeId: '84' })).toMatchObject([{ ...listed, ...place }]);
  // A null building stands for all buildings of the customer.
  expect(await on('2026/01/04 00:00:00', { customerId: '12', customerBuildingId: null })).toHaveLength(1);
  // Ids have to match as a whole: 112 contains 12 but must not find it.
  expect(await on('2026/01/04 00:00:00', { customerId: '112', customerBuildingId: null })).toEqual([]);
  expect(await on('2026/01/05 00:00:00', { employeeId: '84' })).toEqual([]);
});

it('closes a single timesheet for a manager, once, by its own clock', async () => {
  // Clears what earlier tests left open for staff. Otherwise isCheckedIn at the end would still
  // find a timesheet on the same ticket.
  await ask(staff, 'closeOpenTimesheets');
  const { id } = await ask(staff, 'openTimesheet', windows);
  // The 9 h 30 in the body must be ignored. Only moments have passed since the check-in, so the
  // server counts 0 hours and 0 minutes.
  await ask(master, 'closeTimesheet', { id, hoursWorked: 9, minutesWorked: 30 });
  const closed = await read(id);
  expect(closed).toMatchObject({ outTime: expect.any(String), hoursWorked: '0', minutesWorked: '0' });
  // Closing again finds no open timesheet, so even the check-out time has to stay the same.
  await ask(master, 'closeTimesheet', { id });
  expect(await read(id)).toEqual(closed);
  expect(await ask(staff, 'isCheckedIn', windows)).toBeNull();
});
