/*
 * Tests how the ticket list is grouped, filtered, sorted and cut into pages, with the clock held
 * at one moment. The set-up adds five tickets named "Probe ..." beside the demo data, and the
 * tests compare just those names. The tests only read, so their order doesn't matter.
 */
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import type { Row } from '../../store/table.ts';
import type { Client } from '../../testing/client.ts';
import { startServer } from '../../testing/startServer.ts';

let server: Awaited<ReturnType<typeof startServer>>;
let master: Client;

beforeAll(async () => {
  // 01:00 on 11 June in Los Angeles, where the work day of the 10th lasts until 05:00.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2030-06-11T08:00:00Z') });
  // The date is already set here, so the server takes 10 June as today from its start.
  server = await startServer();
  master = server.client();
  await master.signIn('master');
  const { data: prefs } = await master.api('/Janitorial/EmployeeTimePrefs/viewList');
  await master.api(`/Janitorial/EmployeeTimePrefs/${prefs[0].id}`, { workdayBegin: '05:00:00' });

  const tickets = {
    evening: { scheduledDate: '2030/06/11 00:00:00', startTime: '2030/06/11 04:00:00' },
    late: { scheduledDate: '2030/06/09 00:00:00', customerBuildingId: '13' },
    next: { scheduledDate: '2030/06/11 00:00:00', customerId: '112', categoryId: '999' },
    sometime: {},
    older: { status: 'Completed', statusDate: '2030/06/01 00:00:00' },
    newer: { status: 'Completed', statusDate: '2030/06/02 00:00:00' },
  };
  // Evening starts at 21:00 on the 10th in Los Angeles, so it is due today although its stored
  // date is the 11th. Next has no start time and keeps the 11th.
  for (const [name, fields] of Object.entries(tickets)) {
    await master.api('/Tickets/Ticket', {
      name: `Probe ${name}`,
      status: 'Open',
      customerId: '12',
      ...fields,
    });
  }
});
afterAll(async () => {
  await server.stop();
  vi.useRealTimers();
});

/**
 * Drops the rows of the demo data and the "Probe " before each name.
 */
const probes = (rows: Row[]) => rows.flatMap(({ name }) => /^Probe (.*)/.exec(String(name))?.[1] ?? []);
/**
 * The capitals in the search also check that case is ignored.
 */
const page = (body: object) =>
  master.api('/Tickets/Ticket/getTicketsByUserByRowNum', {
    start: 1,
    end: 25,
    statusSelect: 'Open',
    searchValue: 'PROBE',
    ...body,
  });

// A ticket without a date sorts first, and `start` and `end` are both included. With
// `buildingFilter` null, all buildings of customer 12 count; with an empty list, the ticket at
// building 13 drops out and those without a building stay.
it.each([
  [{}, ['sometime', 'late', 'evening', 'next']],
  [{ start: 2, end: 3 }, ['late', 'evening']],
  [{ statusSelect: 'Overdue' }, ['late']],
  [{ statusSelect: 'Today' }, ['evening']],
  [{ statusSelect: 'Upcoming' }, ['next']],
  [{ statusSelect: 'Unscheduled' }, ['sometime']],
  [{ statusSelect: 'Completed', sortValues: ['displayDate DESC'] }, ['newer', 'older']],
  [{ customerFilter: ['12'], buildingFilter: null }, ['sometime', 'late', 'evening']],
  [{ customerFilter: ['12'], buildingFilter: [] }, ['sometime', 'evening']],
  [{ customerFilter: [], buildingFilter: ['13'] }, ['late']],
  [{ categoryFilter: ['999'] }, ['next']],
])('answers the page of %o', async (body, expected) => {
  expect(probes((await page(body)).data)).toEqual(expected);
});

it('refuses a status or an order that it does not know', async () => {
  expect((await page({ statusSelect: 'Lost' })).status).toBe(400);
  expect((await page({ sortValues: ['hours; drop table'] })).status).toBe(400);
});

it("lists an evening's ticket under its day in the user's time zone", async () => {
  const { data } = await master.api('/Tickets/Ticket/getTicketsForGroup', {
    status: 'Open',
    grouping: 'Today',
  });
  expect(probes(data)).toEqual(['evening']);
  // The probes were made after the demo data, so the evening ticket is the last row. It names a
  // customer but no building, and its row has a building name all the same.
  expect(data.at(-1)).toMatchObject({
    displayDate: '2030/06/10 00:00:00',
    buildingName: 'Harbor Dental',
  });
});
