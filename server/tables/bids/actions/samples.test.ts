/*
 * Runs the sample ticket and sample inspection actions through the API of a started server. Both
 * tests build from bid 501, then read the result back through the ticket and inspection requests.
 * They share one server and one signed-in client, so what a test creates stays there for the next
 * one.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import type { Row } from '../../../store/table.ts';
import type { Client } from '../../../testing/client.ts';
import { startServer } from '../../../testing/startServer.ts';

let server: Awaited<ReturnType<typeof startServer>>;
let master: Client;

// Signing in has to finish before the first test, because the requests are made as this user.
beforeAll(async () => {
  server = await startServer();
  master = server.client();
  await master.signIn('master');
});
afterAll(() => server.stop());

/**
 * Gives just the data of an answer; a test that needs the status calls master.api itself.
 */
const ask = async (path: string, body: object) => (await master.api(path, body)).data;

it("makes a bid's areas and tasks the work of its sample ticket", async () => {
  // These add up to 62, with the empty entries counting as 0. It is the same number as
  // scheduledDays below and the daysofweek expected of a task.
  const days = ['', 32, 16, 8, 4, 2, ''];
  const data = {
    userId: '41',
    userAccessId: '61',
    reportId: '501',
    moduleName: 'Janitorial',
    name: 'Nightly',
    customerId: '12',
    customerBuildingId: null,
    categoryId: '3',
    isTemplate: 1,
    extendedData: '{"scheduledDays":62,"frequencyid":"5"}',
    days,
  };
  const id = await ask('/Tickets/TicketTemplate/createFromBid', { data });
  const names = await ask('/Tickets/TicketTemplate/getTemplateNamesForBid', { reportId: '501' });
  expect(names).toContainEqual({ id: String(id), templateName: 'Nightly' });

  const areas = (await ask('/Janitorial/AreasToTaskList/getAreas', {
    tasklist_id: id,
    isTemplate: '1',
  })) as Row[];
  expect(areas).toHaveLength(8);
  const tasks = await ask('/Janitorial/TasksToAreaTaskList/getTasks', { areastotasklist_id: areas[0]['id'] });
  // One match is enough: a task carries the days only if its frequency equals that of its area.
  expect(tasks).toContainEqual(
    expect.objectContaining({ taskdesc: expect.stringMatching(/./), daysofweek: '62' }),
  );
});

it('inspects the areas of a bid in its sample inspection, and makes none of a bid that the user may not see', async () => {
  // Returns the whole answer, so the same helper serves for the id of bid 501 and for the status
  // of a refused bid.
  const create = (bidId: string) =>
    master.api('/Davudorer/InspectionTemplates/createTemplate', {
      data: { bidId, customerId: '12', name: 'Walk-through' },
    });
  const { data: id } = await create('501');
  expect(
    await ask('/Davudorer/InspectionTemplates/getInspectionTemplateNamesForBid', { bidId: '501' }),
  ).toEqual([{ id: String(id), name: 'Walk-through' }]);
  const areas = await ask('/Janitorial/InspectionAreas/getAreas', { inspectionId: id, isTemplate: '1' });
  expect(areas).toHaveLength(8);
  expect((await create('99999')).status).toBe(404);
});
