import { afterAll, beforeAll, expect, it } from 'vitest';
import { startServer } from '../../../testing/startServer.ts';

let server: Awaited<ReturnType<typeof startServer>>;
let ask: <T>(path: string, body: object) => Promise<T>;

beforeAll(async () => {
  server = await startServer();
  const client = server.client();
  await client.signIn('master');
  ask = async (path, body) => (await client.api(path, body)).data;
});
afterAll(() => server.stop());

type Line = Record<string, string>;
const carpetLines = () => ask<Line[]>('/carpet/CP_Report_Worktype/getReportWorktype', { reportId: '504' });

it('keeps the area of a line until the rooms are measured anew', async () => {
  const [line] = await carpetLines();
  await ask('/carpet/CP_Report_Worktype/updateWorktype', {
    worktype: [{ ...line, sqft: '1000.0', carpetCondition: '5', protectCarpet: true, basePrice: '99' }],
  });
  expect((await carpetLines())[0]).toMatchObject({
    sqft: '1000.0',
    carpetCondition: '5',
    protectCarpet: '1',
    basePrice: line['basePrice'],
  });

  const [area] = await ask<Line[]>('/Carpet/Report_Area/getAreas_byReport', { report_id: '504' });
  await ask('/Carpet/Report_Area_Room/addMeasurementToRoom', {
    measurementInfo: { report_area_id: area['id'], description: 'New', qty: 1, sqft: 100, surface: 'carpet' },
  });
  expect(Number((await carpetLines())[0]['sqft'])).toBe(Number(line['sqft']) + 100);
});

it.each([
  ['Carpet', 'Report_Proposal', { report_id: '504', userAccess_id: '63' }],
  ['Tile', 'Report_Proposal', { report_id: '510', userAccess_id: '62' }],
])('makes the proposal row of a %s bid once, with the first wage', async (db, table, bid) => {
  const rows = () => ask<Line[]>(`/${db}/${table}/getProposal_forReport`, { db, table, ...bid });
  expect(await rows()).toEqual([]);
  for (const wage of ['15.00', '16.50']) await ask(`/${db}/${table}/updateWage`, { db, table, ...bid, wage });
  expect(await rows()).toMatchObject([{ wages: '16.50' }]);
});
