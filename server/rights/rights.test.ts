/*
 * Checks against a running server what its users may read and change, with one signed-in client
 * for each demo login. The setup stores values that later tests look for, such as wages, an alarm
 * code and a timesheet. The tests share that server and its data and run in their order, so a
 * change made in one, such as a customer's city or a ticket's status, is still there for the next.
 */
import { afterAll, beforeAll, describe, expect, it } from 'vitest';
import signIns from '../demo/signIns.json' with { type: 'json' };
import type { Row } from '../store/table.ts';
import type { Client } from '../testing/client.ts';
import { startServer } from '../testing/startServer.ts';

let server: Awaited<ReturnType<typeof startServer>>;
const as: Record<string, Client> = {};
const tokens: Record<string, string> = {};

// The master's changes come after the loop, as they need its signed-in client. The timesheet for
// employee 81 gives the cleaner one of a colleague's that must stay hidden. The hook has 30
// seconds for all this.
beforeAll(async () => {
  server = await startServer();
  for (const { username } of signIns) {
    as[username] = server.client();
    tokens[username] = (await as[username].signIn(username))['token'];
  }
  // The two wages differ, so that a colleague's 55 can't be mistaken for the staff login's own 19.
  await as['master'].api('/Janitorial/Employee/81', { wage: '55' });
  await as['master'].api('/Janitorial/Employee/84', { wage: '19' });
  await as['master'].api('/Janitorial/Customer/12', { alarm: '4711' });
  await as['master'].api('/Janitorial/EmployeeTimesheet', { employeeId: '81' });
}, 30_000);
afterAll(() => server.stop());

const read = async (username: string, path: string) => (await as[username].api(path, {}, 'GET')).data;
/**
 * These pages take the token in the body, so it is added here; a `token` within `body` would
 * override it.
 */
const page = (username: string, path: string, body: object) =>
  as[username].json(path, { token: tokens[username], ...body });

describe('what the app offers a user', () => {
  // The frame's polls, the sync and the start of each area.
  const everyDay: [string, object?][] = [
    ['/Janitorial/Users/checkIsUser'],
    ['/Janitorial/Users/getOtherDatePreference'],
    ['/Janitorial/Customer/getCustomerBuildingsForUser'],
    ['/Janitorial/UserBuildingAccess/getBuildingsForUser'],
    ['/Calendar/User_CalendarPreferences/getUserPrefs'],
    ['/Janitorial/EmployeeTimePrefs/getWorkday'],
    ['/Janitorial/EmployeeTimePrefs/getContactSupervisor'],
    ['/Janitorial/EmployeeAlertStatus/getUnreadAlertsCount'],
    ['/Janitorial/currency/getCurrencyForUser'],
    ['/Janitorial/Employee/getActiveEmployees'],
    ['/Tickets/Ticket/getTicketsByUser'],
    ['/Janitorial/FollowUps/getFutureFollowUpsByLinkId', { linkId: '12', sendDate: '2020/01/01' }],
  ];
  const ownSettings: [string, object?][] = [
    ['/Janitorial/UserAccess/updateLanguage', { value: 'fr-CA' }],
    ['/Janitorial/UserAccess/updateDeviceInfo', { deviceId: 'phone' }],
    ['/Janitorial/UserStats/updateAppLoginLast'],
  ];

  it.each(signIns)('is answered for $username', async ({ username }) => {
    for (const [path, body] of everyDay) {
      // `expect.anything()` accepts an empty list or false but neither null nor undefined, so an
      // answer without data fails. The path is passed as the message, to show which call went
      // wrong.
      expect(await as[username].api(path, body), path).toMatchObject({
        status: 200,
        data: expect.anything(),
      });
    }
    for (const [path, body] of ownSettings)
      expect((await as[username].api(path, body)).status, path).toBe(200);
    const feedback = { email: { type: 'feedback', message: 'Nice' } };
    expect((await page(username, '/Email/emailFromJS.php', feedback)).status).toBe(200);
  });
});

// The rows run from top to bottom on shared data, so those that get 200 may leave their change
// behind. In general a 403 stands for a right that is lacking and a 404 for a record that is out
// of the user's sight or doesn't exist. Pairs of rows show where the line runs: `limited` gets 404
// for an inspection at customer 112, but 200 once building 14 is named.
it.each([
  ['staff', 'POST', '/Janitorial/Customer/12', { name: 'Mine' }, 403],
  ['staff', 'POST', '/Janitorial/CustomerBuilding', { customerId: '12' }, 403],
  ['staff', 'POST', '/Janitorial/UserBuildingAccess/removeCustomerBuildings', { customerId: '12' }, 403],
  ['staff', 'POST', '/Janitorial/Customer/updateLinkReferences', { linkId: '12' }, 403],
  ['staff', 'POST', '/Janitorial/Report', { userAccess_id: '64' }, 403],
  ['staff', 'POST', '/Janitorial/FollowUps', { reportId: '501' }, 404],
  ['staff', 'POST', '/Janitorial/EmployeeTimePrefs/1', { workdayBegin: '00:00:00' }, 403],
  ['staff', 'POST', '/Janitorial/EmployeeAlertStatus', { userAccessId: '64', alertId: '801' }, 405],
  ['staff', 'POST', '/Tickets/Ticket/701', { status: 'Completed' }, 200],
  ['staff', 'DELETE', '/Tickets/Ticket/701', {}, 403],
  ['staff', 'POST', '/Tickets/Ticket', { customerId: '12' }, 403],
  ['staff', 'POST', '/Janitorial/Inspections', { customerId: '12' }, 403],
  ['staff', 'POST', '/Janitorial/Inspections/1', { score: '100' }, 403],
  ['staff', 'POST', '/Janitorial/Checklist', { customerId: '12' }, 403],
  ['custom', 'POST', '/Janitorial/Checklist', { ticketId: '701' }, 403],
  ['staff', 'POST', '/Janitorial/Checklist/1', { ticketId: '701' }, 403],
  ['staff', 'POST', '/Janitorial/EmployeeTimesheet/1', { notes: 'Late bus' }, 200],
  ['staff', 'POST', '/Janitorial/EmployeeTimesheet/1', { employeeId: '81' }, 404],
  ['staff', 'POST', '/Janitorial/EmployeeTimesheet', { employeeId: 81 }, 404],
  ['staff', 'POST', '/Janitorial/EmployeeTimesheet/2', { employeeId: '84' }, 404],
  ['limited', 'POST', '/Janitorial/UserBuildingAccess/removeCustomerBuildings', { customerId: '12' }, 403],
  ['limited', 'POST', '/Tickets/Ticket/702', { status: 'Completed' }, 404],
  ['limited', 'POST', '/Tickets/Ticket/701', { customerId: '20' }, 404],
  ['limited', 'POST', '/Tickets/Ticket', { customerId: '20' }, 404],
  ['limited', 'POST', '/Janitorial/Inspections', { customerId: '112' }, 404],
  ['limited', 'POST', '/Janitorial/Inspections', { customerId: '112', customerBuildingId: '14' }, 200],
  ['limited', 'POST', '/Janitorial/Checklist', { customerId: '20' }, 404],
  // From the schedule, without any right to inspections; completing one may raise a ticket.
  ['custom', 'POST', '/Janitorial/Inspections/1', { inspectionStatus: 'Completed' }, 200],
  ['custom', 'POST', '/Tickets/Ticket', { customerId: '20', isInspectionTicket: '1' }, 200],
  ['custom', 'POST', '/Janitorial/Inspections', { customerId: '12' }, 403],
  ['custom', 'POST', '/Janitorial/CustomerBuilding/16', { city: 'Salem' }, 200],
  ['custom', 'POST', '/Janitorial/UserBuildingAccess/removeCustomerBuildings', { customerId: '120' }, 200],
  ['custom', 'POST', '/Janitorial/FollowUps', { reportId: '502' }, 200],
  ['custom', 'POST', '/Janitorial/FollowUps', { reportId: '501' }, 404],
  ['custom', 'DELETE', '/Janitorial/Report/502', {}, 403],
  // Handing a bid to a colleague, after which it is out of sight.
  ['custom', 'POST', '/Carpet/Report/504', { userAccess_id: '61' }, 200],
  ['admin', 'POST', '/Janitorial/Employee/81', { mobile: '5035550666' }, 403],
  // Below what was deleted or withdrawn meanwhile: a 403 would log out whoever is writing there.
  ['limited', 'POST', '/Tickets/TicketHistory', { ticketId: '702' }, 404],
  ['master', 'POST', '/Tickets/TicketHistory', { ticketId: '99999' }, 404],
  ['master', 'POST', '/Tickets/TicketImage', { ticketHistoryId: '99999' }, 404],
  ['master', 'POST', '/Janitorial/InspectionHistory', { inspectionId: '99999' }, 404],
  ['master', 'POST', '/Janitorial/InspectionInspect', { inspectionId: '99999' }, 404],
  ['master', 'POST', '/Janitorial/InspectionInspectImage', { inspectToItemId: '99999' }, 404],
  [
    'master',
    'POST',
    '/Janitorial/InspectionSignatures/addSignature',
    { inspectionId: '99999', type: 'Customer' },
    404,
  ],
  ['master', 'POST', '/Janitorial/ChecklistImagesToChecklistArea', { checklistAreaId: '99999' }, 404],
  ['master', 'POST', '/Janitorial/CustomerBuilding', { customerId: '99999' }, 404],
  ['master', 'POST', '/Carpet/Report_Area_Room/saveRoom', { roomInfo: { report_area_id: '99999' } }, 404],
])('%s: %s %s %j gets %i', async (username, method, path, body, status) => {
  expect((await as[username].api(path, body, method)).status).toBe(status);
});

it.each([
  ['staff', '/Janitorial/UserBuildingAccess/viewList', []],
  ['staff', '/Janitorial/EmployeeAlert/viewList', []],
  ['staff', '/Janitorial/FollowUps/viewList', []],
  ['limited', '/Janitorial/Customer/getCustomerBuildingsForUser', ['12', '112', '112']],
  ['limited', '/Janitorial/CustomerBuilding/viewList', ['14']],
])('%s sees of %s only %j', async (username, path, ids) => {
  // The ids are compared exactly, with order and repeats, so customer 112 has to appear twice in
  // its list.
  expect((await as[username].api(path)).data.map(({ id }: Row) => id)).toEqual(ids);
});

it('shows a cleaner no timesheets of others', async () => {
  const { data } = await as['staff'].api('/Janitorial/EmployeeTimesheet/viewList');
  // The set folds repeats but must still hold the cleaner's own id, so an empty answer fails just
  // as one with the timesheet of employee 81 does.
  expect([...new Set(data.map(({ employeeId }: Row) => employeeId))]).toEqual(['84']);
});

it('shows a user with granted buildings only the tickets at these', async () => {
  const { data } = await as['limited'].api('/Tickets/Ticket/getTicketsByUser');
  // Customer and building are joined into one text, in which a ticket without a building reads `12
  // null`. Compared as sets, neither the order nor the number of tickets matters.
  const places = data.map((row: Row) => `${row['customerId']} ${row['customerBuildingId']}`);
  expect(new Set(places)).toEqual(new Set(['12 null', '112 14']));
});

it("lets a cleaner finish their ticket's checklist", async () => {
  // `limited` makes the checklist because the staff login may not, as a row of the table above
  // shows; staff only completes the one that belongs to ticket 701.
  const copy = await as['limited'].make('/Janitorial/Checklist', { customerId: '12', ticketId: '701' });
  await as['staff'].api(`/Janitorial/Checklist/${copy}`, { isResults: '1' });
  expect(await read('staff', `/Janitorial/Checklist/${copy}`)).toMatchObject({ isResults: '1' });
});

it('takes only the notes of a timesheet that a cleaner sends back whole', async () => {
  const path = '/Janitorial/EmployeeTimesheet/1';
  // Read first, as the table above already changed the notes of this timesheet; the results are
  // compared with this state and not with fixed values.
  const before = await read('staff', path);
  const changed = { ...before, notes: 'Stairs too', hoursWorked: '12', outTime: '23:59:00', approved: '1' };
  await as['staff'].api(path, changed);
  expect(await read('staff', path)).toEqual({ ...before, notes: 'Stairs too' });
  // The same body from an admin goes through in full, which shows that its values are acceptable
  // and that it was the staff login's rights that held them back.
  await as['admin'].api(path, changed);
  expect(await read('admin', path)).toEqual(changed);
});

it("gives a colleague's wage away by no read, action, filter or order", async () => {
  const ask = async (action: string, body: object) =>
    (await as['staff'].api(`/Janitorial/Employee/${action}`, body)).data;
  // The name beside `wage: null` proves that the colleague's record is found and only its wage
  // withheld.
  const owner = { firstName: 'Maria', wage: null };
  expect(await read('staff', '/Janitorial/Employee/81')).toMatchObject(owner);
  expect(await ask('getEmployeeByUserAccessId', { userAccessId: '61' })).toMatchObject(owner);
  expect(await ask('getEmployeeContactInfo', { id: '81' })).toMatchObject(owner);
  // A hit would confirm the wage that was asked for, so the answer must be empty although employee
  // 81 does earn 55.
  expect(await ask('getEmployees', { wage: '55' })).toEqual([]);
  // Sorting by wage could betray how others rank, so just the user's own row may come back, with
  // its wage of 19.
  expect(await ask('viewList', { sortParam: '-wage' })).toMatchObject([{ id: '84', wage: '19' }]);
  expect((await read('admin', '/Janitorial/Employee/81')).wage).toBe('55');
});

it('keeps an alarm code from a user without that right, whose save leaves it as it is', async () => {
  // What is read here is sent back whole below, so the hidden code travels back as null.
  const seen = await read('custom', '/Janitorial/Customer/12');
  expect(seen).toMatchObject({ alarm: null, firstName: 'Ana' });
  const { data: saved } = await as['custom'].api('/Janitorial/Customer/12', { ...seen, city: 'Salem' });
  expect(saved).toMatchObject({ alarm: null, city: 'Salem' });
  // The null in that save must not wipe the code stored in the setup, so it is read again by a
  // login that sees it.
  expect((await read('master', '/Janitorial/Customer/12')).alarm).toBe('4711');
  expect(await read('staff', '/Janitorial/Customer/12')).toMatchObject({ city: 'Salem', email: null });
});

it("minds colleagues' bids, which the user doesn't see, when a customer is changed", async () => {
  const ask = async (path: string, body: object) => (await as['custom'].api(`/Janitorial${path}`, body)).data;
  expect(await ask('/Customer/isCustomerLinked', { customerId: '120' })).toBe(true);
  const due = await ask('/FollowUps/getFutureFollowUpsByLinkId', { linkId: '12', sendDate: '2020/01/01' });
  // Report 501 is out of this login's sight, as a row of the table above gets 404 for it, yet its
  // follow-up is expected here beside that of 502.
  expect(due.map(({ reportId }: Row) => reportId)).toEqual(['501', '502']);

  // The customer has to be a prospect before the links are updated, as the bid's `linkType` is
  // expected to follow it. The master reads the bid, because the login that made the change
  // doesn't see it.
  await ask('/Customer/120', { isProspect: '1' });
  await ask('/Customer/updateLinkReferences', { linkId: '120' });
  expect((await read('master', '/Tile/Report/510')).linkType).toBe('prospect');
});

it('holds pictures to the rules of their records, and mail to those who are offered it', async () => {
  const status = async (username: string, path: string, body: object) =>
    (await page(username, path, body)).status;
  const save = (username: string, picture: object) =>
    status(username, '/images/saveImage.php', { imageData: 'eA==', ...picture });
  const get = (username: string, picture: object) => status(username, '/images/getImage.php', picture);

  const ofTicket = { imageType: 'Tickets', imageName: 'door', id: '702', itemId: '702' };
  // The awaits in the list run from left to right, so the picture is saved before it is asked for.
  expect([await save('staff', ofTicket), await get('staff', ofTicket)]).toEqual([200, 200]);
  expect([await save('limited', ofTicket), await get('limited', ofTicket)]).toEqual([404, 404]);

  const photo = { imageType: 'Customers', imageName: '20' };
  expect([await save('staff', photo), await save('custom', photo), await save('custom', photo)]).toEqual([
    403, 200, 200,
  ]);
  const archived = { ...photo, imageName: 'archive/20-0' };
  // An archived photo obeys the same rule as the current one: `limited` gets 404 for both.
  expect([
    await get('custom', archived),
    await get('limited', archived),
    await get('limited', photo),
  ]).toEqual([200, 404, 404]);
  expect(await save('staff', { imageType: 'Logo', imageName: 'brightside' })).toBe(400);

  const mail = (username: string) =>
    status(username, '/Email/emailFromJS.php', {
      email: { type: 'ticket', itemId: '703', message: 'Done', recipients: 'ann@example.com' },
    });
  // Both ask to mail the same ticket with the same body, so the difference between 403 and 200
  // comes from the user alone.
  expect([await mail('staff'), await mail('limited')]).toEqual([403, 200]);
});
