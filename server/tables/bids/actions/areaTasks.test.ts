/*
 * Runs the janitorial area and task actions against one started server, through a client that
 * signs in once before the tests. The ids of two areas of bid 501 are looked up at that point, and
 * the tests name the areas by them. Nothing is reset in between, so the tests share the records
 * and see what earlier ones changed. That is why they pick a shared task afresh or compare with a
 * list read beforehand.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import type { Row } from '../../../store/table.ts';
import { startServer } from '../../../testing/startServer.ts';

let server: Awaited<ReturnType<typeof startServer>>;
let ask: (path: string, body: object) => Promise<Row[]>;
let restrooms: unknown, hallways: unknown;

const areas = () => ask('Users_areaBuilding/getAreas_byReport', { reportId: '501' });
const tasksIn = (areaid: unknown) => ask('Users_tasks/getTasks_byAreaId_surface', { areaid });
const wordings = (rows: Row[]) => rows.map((row) => row['taskdesc']);

beforeAll(async () => {
  server = await startServer();
  const client = server.client();
  await client.signIn('master');
  ask = async (path, body) => (await client.api(`/Janitorial/${path}`, body)).data as Row[];
  const all = await areas();
  // The ids are found by the areas' names, so a renamed area would leave undefined here and the
  // later requests would name no area.
  const idOf = (name: string) => all.find((area) => area['areadesc'] === name)?.['u_a2b__id'];
  [restrooms, hallways] = [idOf('Restrooms'), idOf('Hallways')];
});
afterAll(() => server.stop());

/** A task that both areas have, as each of them lists it. */
async function sharedTask(): Promise<[Row, Row]> {
  const [here, there] = [await tasksIn(restrooms), await tasksIn(hallways)];
  // The two areas hold different rows for the task, with different ids. What they have in common
  // is usertaskid, the bid's own record of the task.
  const twinOf = (task: Row) => there.find((other) => other['usertaskid'] === task['usertaskid']);
  const task = here.find(twinOf)!;
  return [task, twinOf(task)!];
}

it('words a task for one area, until a wording for all areas replaces that', async () => {
  const [{ id, usertaskid: userTaskId }] = await sharedTask();
  const own = (user_areaId: unknown) => ask('Users_taskstoarea/getTaskDesc', { user_areaId, userTaskId });
  // The id is that of the row in the restrooms, because sharedTask puts that area first. The
  // hallways' row is untouched and still answers with an empty wording.
  await ask('Users_taskstoarea/setTaskDesc', { id, taskDesc: 'Only here' });
  expect([await own(restrooms), await own(hallways)]).toEqual(['Only here', '']);

  await ask('Users_taskstoarea/setAllTaskDesc', { reportId: '501', userTaskId, taskDesc: 'Everywhere' });
  // Empty again, because the wording for all areas also clears the one that this area had for
  // itself.
  expect(await own(restrooms)).toBe('');
  expect(wordings(await sharedTask())).toEqual(['Everywhere', 'Everywhere']);
});

it('deletes a task in one area only, offers it there again, and adds it once', async () => {
  const [{ id, taskid, taskdesc }] = await sharedTask();
  const offered = async () =>
    (await ask('Users_tasks/getNewTasks_byUA2BId', { ua2b_id: restrooms })).map((row) => row['taskid']);
  await ask('Users_tasks/deleteTask', { id });
  expect(wordings(await tasksIn(hallways))).toContain(taskdesc);
  expect(await offered()).toContain(taskid);

  // The second round finds the task already in the area and changes its frequency, so one row with
  // '10' is left instead of two.
  for (const userfrequencyid of ['2', '10']) {
    const data = { u_a2b__id: restrooms, user_tasks__taskid: taskid, userfrequencyid };
    await ask('Users_tasks/addTaskAngular', { data });
  }
  const added = (await tasksIn(restrooms)).filter((task) => task['taskid'] === taskid);
  expect(added).toMatchObject([{ taskdesc, userfrequencyid: '10' }]);
  expect(await offered()).not.toContain(taskid);
});

it('does no task more often than its area is visited, and leaves the other areas alone', async () => {
  // Read before the changes, to show at the end that the other area's rows are exactly as they
  // were.
  const before = await tasksIn(hallways);
  await ask('Users_taskstoarea/resetUserFreq', { user_areaid: restrooms });
  await ask('Users_areaBuilding/updateFrequency', { id: restrooms, frequencyid: '2' });
  const tasks = await tasksIn(restrooms);
  expect(new Set(tasks.map((task) => Number(task['userfrequencyid'])))).toEqual(new Set([0]));
  expect(new Set(tasks.map((task) => task['frequencyid']))).toEqual(new Set(['2', '1']));
  expect(await tasksIn(hallways)).toEqual(before);
});

it('saves an order that names a deleted area, and puts the Day Porter before Other Requirements', async () => {
  await ask('Users_areaBuilding/addAreaToReport', { reportId: '501', areaId: '171', frequencyId: 3 });
  // The first id belongs to no area. It must not keep the hallways' new place from being saved.
  const order = [
    { u_a2b__id: '999999', u_a2b__printorder: '1.00' },
    { u_a2b__id: hallways, u_a2b__printorder: '20.00' },
  ];
  await ask('Users_areaBuilding/updateAreaOrder', { areas: order });
  await ask('Users_areaBuilding/setDayPorterPrintOrder', { reportid: '501' });
  const names = (await areas()).map((area) => area['areadesc']);
  expect(names.slice(-3)).toEqual(['Hallways', 'Day Porter', 'Other Requirements']);
});
