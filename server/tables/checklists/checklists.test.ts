/*
 * Plays a cleaner's work on one ticket through the API of a started server, then checks how the
 * checklist list sorts and filters. The first test is one chain: the blueprint picked from the
 * list gives the id to copy, the copy's id leads to its areas and tasks, and the later calls look
 * at what those steps changed. Both tests share the server and its two signed-in clients, so what
 * the first one writes is still there for the second.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import type { Row } from '../../store/table.ts';
import type { Client } from '../../testing/client.ts';
import { startServer } from '../../testing/startServer.ts';

let server: Awaited<ReturnType<typeof startServer>>;
let master: Client;
let cleaner: Client;

beforeAll(async () => {
  server = await startServer();
  [master, cleaner] = [server.client(), server.client()];
  await master.signIn('master');
  await cleaner.signIn('staff');
});
afterAll(() => server.stop());

/**
 * The body is spread last, so a test can override any of these defaults, such as the null filters
 * that otherwise let every place through.
 */
const list = async (by: Client, body: object): Promise<Row[]> =>
  (
    await by.api('/Janitorial/Checklist/getChecklistsInRange', {
      start: 1,
      end: 100,
      searchValue: '',
      customerFilter: null,
      buildingFilter: null,
      ...body,
    })
  ).data;

/**
 * The empty building list still counts as a list: blueprints of further buildings drop out, and
 * only those at customer 12's own address stay.
 */
const blueprintsOfTicket = {
  checklistType: 'blueprint',
  sortValues: ['checklistName ASC'],
  omitZeroTasks: true,
  customerFilter: ['12'],
  buildingFilter: [],
  ticketFilter: '701',
};

it('copies a blueprint for a ticket, and leaves it as it was', async () => {
  const ask = async (path: string, body: object) => (await cleaner.api(`/Janitorial/${path}`, body)).data;
  const areasOf = (checklistId: unknown) =>
    ask('ChecklistAreasToChecklist/getChecklistAreasToChecklistByChecklistId', {
      checklistId,
      omitZeroTasks: true,
    });
  const offered = await list(cleaner, blueprintsOfTicket);
  expect(offered.map((row) => row['checklistName'])).toEqual([
    'Nightly round',
    'Practice deep clean',
    'Restroom check',
  ]);

  // The second by name, "Practice deep clean".
  const [, blueprint] = offered;
  const [{ id }] = await ask('Checklist/copyChecklist', {
    checklistCopyName: blueprint['checklistName'],
    checklistId: blueprint['id'],
    ticketId: '701',
    userAccessId: '61',
  });
  const [area] = await areasOf(blueprint['id']);
  const [copy] = await ask('ChecklistAreasToChecklist/getChecklistAreaToChecklistCopy', {
    ...area,
    checklistId: id,
  });
  const [task] = await ask('ChecklistTasksToChecklistAreas/getChecklistTasksByCATCID', { catcId: copy.id });
  await ask(`ChecklistTasksToChecklistAreas/${task.id}`, { isDone: '1' });

  // The copy was asked for with userAccessId 61 but belongs to 64, so the body doesn't decide
  // whose copy it is.
  expect(await ask('Checklist/getChecklistByUserId', { checklistId: id })).toMatchObject([
    { ticketId: '701', userAccessId: '64', originalChecklistId: blueprint['id'], completedTasks: '1' },
  ]);
  // All five areas of the blueprint still count no finished task, though one was ticked in the
  // copy.
  expect((await areasOf(blueprint['id'])).map((row: Row) => row['completedTasks'])).toEqual(
    Array(5).fill('0'),
  );
  // The blueprint just copied is no longer offered, since this user has a checklist made from it
  // in progress on ticket 701.
  expect(await list(cleaner, blueprintsOfTicket)).toHaveLength(offered.length - 1);

  await ask('Checklist/setResultForActiveChecklistsInTicket', { ticketId: '701' });
  expect(await list(cleaner, { checklistType: 'result', ticketFilter: '701', sortValues: [] })).toMatchObject(
    [{ id }],
  );
});

it('sorts and filters only by what it knows', async () => {
  const results = { checklistType: 'result', sortValues: ['displayDate DESC', 'dateStartedTZ DESC'] };
  const days = (await list(master, results)).map((row) => String(row['displayDate']));
  expect(days).toEqual([...days].sort().reverse());
  // Keeps shares up to 0.99, so a finished checklist, whose share is 1, falls out and the list
  // gets shorter.
  const unfinished = await list(master, { ...results, percentCompletion: 0.99 });
  expect(unfinished.length).toBeGreaterThan(0);
  expect(unfinished.length).toBeLessThan(days.length);

  const bad = { ...results, sortValues: ['1; drop table x DESC'] };
  expect((await master.api('/Janitorial/Checklist/getChecklistsInRange', bad)).status).toBe(400);
});
