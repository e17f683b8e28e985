/*
 * Checks tickets, their history, their work lines and the rights to them through the API of one
 * server that is started once. Four users sign in beforehand, and data() sends a request as one of
 * them and keeps only the data of the answer. What a test writes stays there for the tests after
 * it, so a new test that takes a ticket number or deletes a ticket can upset the exact values
 * expected further down.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import type { Client } from '../../testing/client.ts';
import { startServer } from '../../testing/startServer.ts';

let server: Awaited<ReturnType<typeof startServer>>;
const as: Record<string, Client> = {};

beforeAll(async () => {
  server = await startServer();
  for (const username of ['master', 'staff', 'limited', 'other']) {
    as[username] = server.client();
    await as[username].signIn(username);
  }
});
afterAll(() => server.stop());

const data = async (username: string, path: string, body?: object) =>
  (await as[username].api(path, body)).data;

it('reads the scheduled day with the clock of its start, and keeps only the day of what comes back', async () => {
  // The 2.25 hours come back in two parts: 2.25 * 60 = 135 minutes, of which 135 / 60 gives 2
  // whole hours and 135 % 60 leaves 15 minutes.
  const schedule = { scheduledDate: '2030/07/15 00:00:00', startTime: '2030/07/15 21:30:00', hours: 2.25 };
  await data('master', '/Tickets/Ticket/710', schedule);
  const read = await data('master', '/Tickets/Ticket/getTicket', { ticketId: '710' });
  expect(read).toMatchObject({
    scheduledDate: '2030/07/15 21:30:00',
    category: 'Misc.',
    timeHrs: '2',
    timeMin: '15',
  });
  // A client that saves the whole record sends the moment as it was read. The clock of 21:30 must
  // not end up in the stored day.
  const saved = await data('master', '/Tickets/Ticket/710', { scheduledDate: read.scheduledDate });
  expect(saved.scheduledDate).toBe('2030/07/15 00:00:00');
});

it('hands each number out once, and counts for each account by itself', async () => {
  const numbers = [];
  // The order matters: other asks between two users of one account. Its 1001 comes from a counter
  // of its own, and limited still gets 1072, the number right after master's 1071.
  for (const username of ['master', 'other', 'limited']) {
    numbers.push((await data(username, '/Tickets/Ticket/getNewTicketNumber')).ticketNumber);
  }
  expect(numbers).toEqual(['1071', '1001', '1072']);
});

it("takes an entry's date in seconds, and answers it as a moment with its author", async () => {
  // The date is in seconds: 1,700,000,000 of them after the start of 1970 is 14 November 2023,
  // 22:13:20 in UTC. Read as milliseconds it would fall in January 1970.
  await data('staff', '/Tickets/TicketHistory', {
    ticketId: '712',
    userAccessId: '64',
    type: 'comment',
    date: 1_700_000_000,
  });
  const entries = await data('master', '/Tickets/TicketHistory/getTicketHistory', { ticketId: '712' });
  expect(entries.at(-1)).toMatchObject({ date: '2023/11/14 22:13:20', creator: 'Luis Romero' });
});

it('shows nothing of a ticket at a building that the user was not granted', async () => {
  const seenBy = async (username: string) => {
    // Asked as master, so that users who can't see the ticket still send a real area id. With an
    // invented id, an empty answer would prove nothing about their rights.
    const layouts = await data('master', '/Moving/WorkTicket_Layout/getAreasByWorkTicketId', { id: '705' });
    const answers = [
      await data(username, '/Tickets/Ticket/getTicket', { ticketId: '705' }),
      await data(username, '/Tickets/TicketHistory/getTicketHistory', { ticketId: '705' }),
      await data(username, '/Moving/WorkTicket_Layout_Task/getTasksForLayouts', { areaIds: [layouts[0].id] }),
    ];
    // Works for objects and lists alike: a missing answer becomes {}, and both {} and [] have no
    // keys, so they count as nothing shown.
    return answers.map((answer) => Object.keys(answer ?? {}).length > 0);
  };
  expect(await seenBy('staff')).toEqual([true, true, true]);
  expect(await seenBy('limited')).toEqual([false, false, false]);
  expect(await seenBy('other')).toEqual([false, false, false]);
});

it("tells a cleaner that a colleague is checked in, without showing the colleague's timesheet", async () => {
  const task = { taskType: 'Ticket', taskTypeId: '714' };
  const ask = (action: string) => data('staff', `/Janitorial/EmployeeTimesheet/${action}`, task);
  // Must be false first, so that the later true can only come from the timesheet that master adds.
  expect(await ask('hasUsersCheckedIn')).toBe(false);
  await data('master', '/Janitorial/EmployeeTimesheet', {
    ...task,
    employeeId: '82',
    inDate: '2030/07/15 08:00:00',
  });
  // The count covers the whole account, while the list holds only timesheets that staff may see,
  // hence true beside an empty list.
  expect([await ask('hasUsersCheckedIn'), await ask('getTimesheetsForTask')]).toEqual([true, []]);
});

it('copies a ticket with its work, and deletes only the copy, whichever request arrives first', async () => {
  // Tickets and templates share the parent column, so isTemplate has to say whose id is meant: 0
  // for a ticket, 1 for a template.
  const areasOf = (id: string, isTemplate = 0) =>
    data('master', '/Maid/WorkTicket_Area/getAreasByWorkTicketId', { id, isTemplate });
  const original = await areasOf('703');
  const worktypesOf = (areas: { id: string }[]) =>
    data('master', '/Maid/WorkTicket_Area_Worktype/getWorktypesByAreas', {
      areaIds: areas.map(({ id }) => id),
    });
  const worktypes = (await worktypesOf(original)).length;
  // Without any work types in the original, the comparisons of length below would hold even if
  // nothing were copied.
  expect(worktypes).toBeGreaterThan(0);

  const ticketId = await data('master', '/Tickets/Ticket/createCopy', { id: '703', name: 'Again' });
  await data('master', '/Tickets/TicketTemplate/createFromTicket', { id: '703', name: 'Each' });
  // The new template's id is looked up by its name, which therefore has to be unique in the test
  // data.
  const [{ id: templateId }] = await data('master', '/Tickets/TicketTemplate/viewList', {
    templateName: 'Each',
  });
  expect(await worktypesOf(await areasOf(ticketId))).toHaveLength(worktypes);
  expect(await worktypesOf(await areasOf(templateId, 1))).toHaveLength(worktypes);

  await data('master', '/Tickets/Ticket/deleteTicketCascade', { ticketId });
  // The lines outlive their ticket until their own request comes. They must stay visible to office
  // staff meanwhile, or that request would find nothing to delete.
  expect(await areasOf(ticketId)).toHaveLength(original.length);
  await data('master', '/Maid/WorkTicket_Area/deleteAreasAndTasks', { ticketId, isTemplate: 0 });
  expect(await data('master', '/Tickets/Ticket/getTicket', { ticketId })).toBeFalsy();
  expect(await areasOf(ticketId)).toEqual([]);
  // Compares the whole rows, ids included, so a deletion that reached the original's lines would
  // show here.
  expect(await areasOf('703')).toEqual(original);
});

it('lets only users with the full right delete a ticket', async () => {
  // Calls the client directly, because data() drops the status.
  expect((await as['staff'].api('/Tickets/Ticket/deleteTicketCascade', { ticketId: '712' })).status).toBe(
    403,
  );
  // The user of another account gets no error check here. What counts is that master still finds
  // the history, to which an earlier test added a comment.
  await data('other', '/Tickets/Ticket/deleteTicketCascade', { ticketId: '712' });
  expect(await data('master', '/Tickets/TicketHistory/getTicketHistory', { ticketId: '712' })).not.toEqual(
    [],
  );
});
