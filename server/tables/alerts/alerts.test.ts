/*
 * Checks through the HTTP API who receives an alert, what it says, who may raise one and whose
 * copies get archived. All cases share one started server and three signed-in clients, so what one
 * case changes stays for the next. Expected numbers are therefore compared with values read
 * earlier in the same case.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import type { Row } from '../../store/table.ts';
import type { Client } from '../../testing/client.ts';
import { startServer } from '../../testing/startServer.ts';

let server: Awaited<ReturnType<typeof startServer>>;
const as: Record<string, Client> = {};

beforeAll(async () => {
  server = await startServer();
  for (const username of ['master', 'limited', 'staff']) {
    as[username] = server.client();
    await as[username].signIn(username);
  }
}, 30_000);
afterAll(() => server.stop());

const statuses = async (username: string, action: string, body: object = {}) =>
  (await as[username].api(`/Janitorial/EmployeeAlertStatus/${action}`, body)).data;

/**
 * Collects a user's list the way the app would, first the day headers and then the alerts of each
 * day. It covers at most 1000 days, the `end` asked for here.
 */
async function alertsOf(username: string, filters: object = {}, isArchived = 0): Promise<Row[]> {
  const days = await statuses(username, 'getDateHeaders', { start: 1, end: 1000, filters, isArchived });
  const asked = days.map(({ date }: Row) =>
    statuses(username, 'getAlertsForDate', { inDate: date, filters, isArchived }),
  );
  return (await Promise.all(asked)).flat();
}

it('tells those who handle alerts and may see the building, with what the timesheet says', async () => {
  const [count, limitedCount] = await Promise.all([
    statuses('master', 'getUnreadAlertsCount'),
    statuses('limited', 'getUnreadAlertsCount'),
  ]);
  // Without a registered device no push would be sent for master, and the outbox check below would
  // have nothing to find.
  await as['master'].api('/Janitorial/UserAccess/updateDeviceInfo', { deviceId: "master's phone" });
  // Half past two at night in Portland, before the work day starts: ticket 702 is out of the supervisor's sight.
  const sheet = { employeeId: '84', taskType: 'Ticket', taskTypeId: '702', inDate: '2026-01-05T10:30:00Z' };
  const timesheetId = Number(await as['master'].make('/Janitorial/EmployeeTimesheet', sheet));
  const geoData = { lat: 45.5, lng: -122.6, accuracy: 12, geofence: '[]', distance: 80.5 };
  // The login 61 sent here is a decoy: the alert must name 64, which the server finds through the
  // timesheet's employee.
  const body = { userAccessId: 61, timesheetId, onCheckout: 0, geoData };
  await as['staff'].api('/Janitorial/EmployeeAlert/createOffsiteAlert', body);

  expect(await statuses('master', 'getUnreadAlertsCount')).toBe(count + 1);
  expect(await statuses('limited', 'getUnreadAlertsCount')).toBe(limitedCount);
  // The distance singles out this alert among other offsite ones; it was sent as a number and
  // comes back as text.
  const raised = (await alertsOf('master', { alertType: 'Offsite', onCheckOut: 0 })).find(
    ({ distance }) => distance === '80.5',
  );
  expect(raised).toMatchObject({
    userAccessId: '64',
    displayName: 'Luis Romero',
    triggerTypeId: '702',
    dateCreated: '2026-01-05T10:30:00',
    workdayCreated: '2026-01-04T00:00:00',
  });
  // The count in the push must already contain the new alert, hence one more than before it was
  // raised.
  const text = `Offsite alert ${raised!['id']}, badge ${count + 1}`;
  expect((await server.switches.outbox()).at(-1)).toEqual({ kind: 'push', to: "master's phone", text });
});

it('refuses an alert about a timesheet that the user may not change', async () => {
  // The alert type is one the action accepts, so the 403 comes from the timesheet and not from the
  // check of the type.
  const body = { timesheetId: '1', alertType: 'Denied GPS', onCheckOut: 0 };
  const { status } = await as['limited'].api('/Janitorial/EmployeeAlert/createTimesheetAlert', body);
  expect(status).toBe(403);
});

it("archives a user's own copies only", async () => {
  const before = await alertsOf('limited');
  // With an empty list the last comparison would prove nothing.
  expect(before).not.toEqual([]);
  // `archiveAll` reads no id from the body, so the one sent must make no difference.
  await statuses('master', 'archiveAll', { id: '65' });
  expect(await alertsOf('master')).toEqual([]);
  expect(await alertsOf('limited')).toEqual(before);
});
