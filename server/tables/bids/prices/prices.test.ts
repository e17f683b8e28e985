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
  // What is left of a change that waited while a newer one was taken.
  await ask('/carpet/CP_Report_Worktype/updateWorktype', {
    worktype: [{ id: line['id'], itemsToMove: '4' }],
  });
  expect((await carpetLines())[0]).toMatchObject({ sqft: '1000.0', carpetCondition: '5', itemsToMove: '4' });

  const [area] = await ask<Line[]>('/Carpet/Report_Area/getAreas_byReport', { report_id: '504' });
  await ask('/Carpet/Report_Area_Room/addMeasurementToRoom', {
    measurementInfo: { report_area_id: area['id'], description: 'New', qty: 1, sqft: 100, surface: 'carpet' },
  });
  expect(Number((await carpetLines())[0]['sqft'])).toBe(Number(line['sqft']) + 100);
});

it('lets the area of a maid service follow the rooms, unless a user has typed one since', async () => {
  const lines = () => ask<Line[]>('/Maid/Report_Worktype/getReportWorktype', { reportId: '507' });
  const save = async (fields: Line) => {
    const [{ sqft: _area, ...line }] = await lines();
    await ask('/Maid/Report_Worktype/updateWorktype', { worktype: [{ ...line, ...fields }] });
    return (await lines())[0];
  };
  expect(await save({ difficulty: '5' })).toMatchObject({ difficulty: '5', sqft: '0' });
  expect(await save({ sqft: '900.0' })).toMatchObject({ sqft: '900.0' });
  expect(await save({ difficulty: '4' })).toMatchObject({ difficulty: '4', sqft: '900.0' });

  const [area] = await ask<Line[]>('/Maid/Report_Area/getAreas_byReport', { report_id: '507' });
  await ask('/Maid/Report_Area_Room/addMeasurementToRoom', {
    measurementInfo: { report_area_id: area['id'], description: 'New', qty: 1, sqft: 100, surface: 'carpet' },
  });
  expect((await lines())[0]).toMatchObject({ difficulty: '4', sqft: '0' });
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

it('keeps the wage of a move in/out bid when only its units per month are saved', async () => {
  const bid = { db: 'Moving', table: 'Report_Proposal', report_id: '508', userAccess_id: '61' };
  for (const fields of [{ wage: '15.00' }, { unitsPerMonth: '3' }]) {
    await ask('/Moving/Report_Proposal/updateWage', { ...bid, ...fields });
  }
  const rows = await ask<Line[]>('/Moving/Report_Proposal/getProposal_forReport', bid);
  expect(rows).toMatchObject([{ wages: '15.00', unitsPerMonth: '3' }]);
});

it('keeps one row for each floor of a window bid, though the app sends them as new again', async () => {
  const save = async (price: string) => {
    const prices = { standard_range: price, standard_price: price };
    const floors = [1, 2].map((floor) => ({ cleaningtype_id: '1', floor, ...prices }));
    const gutters = [1, 2].map((floor) => ({ floor, accessibility: 3, gutter: 40, gutter_price: price }));
    await ask('/Window/Report_Proposal_Floor/updateProposalFloors', { report_id: '514', floors });
    await ask('/Window/Report_Proposal_Gutter/updateGutterInfo', { report_id: '514', gutters });
  };
  await save('5');
  const data = { wages: '15.00' };
  const { id } = await ask<Line>('/Window/Report_Proposal/updateProposalForPrice', {
    data,
    report_id: '514',
  });
  await save('6');
  const floors = await ask<Line[]>('/Window/Report_Proposal_Floor/getProposalFloors', { bidId: '514' });
  const gutters = await ask<Line[]>('/Window/Report_Proposal_Gutter/getGutterInfo', { reportId: '514' });
  const ofProposal = { userProposal_id: id };
  expect(floors).toMatchObject([1, 2].map(() => ({ ...ofProposal, standard_price: '6' })));
  expect(gutters).toMatchObject([1, 2].map(() => ({ ...ofProposal, gutter_price: '6' })));
});

it('starts the first price of a window bid from the standards, and takes only what was changed into a later one', async () => {
  const save = async (data: Line) => {
    await ask('/Window/Report_Proposal/updateProposalForPrice', { data, report_id: '505' });
    const row = { db: 'Window', table: 'Report_Proposal', userAccess_id: '61', report_id: '505' };
    return (await ask<Line[]>('/Window/Report_Proposal/getProposal_forReport', row))[0];
  };
  const first = await save({ pricegen_condition: '5' });
  expect(first).toMatchObject({ wages: '13.00', pricegen_accessibility: '3', pricegen_condition: '5' });
  expect(await save({ wages: '15.00' })).toEqual({ ...first, wages: '15.00' });
});

it('makes the price row of a janitorial bid once', async () => {
  const create = () => ask('/Janitorial/Users_proposals/createProposalForBid', { reportId: '502' });
  await create();
  await create();
  const body = { reportId: '502', userAccess_id: '62' };
  const rows = await ask<Line[]>('/Janitorial/Users_proposals/getProposalSet', body);
  expect(rows.map((row) => row['reportid'])).toEqual(['0', '0', '502']);
});

it('adds up the hours of a cleaning day, with a share of what is done more rarely', async () => {
  const [bid] = await ask<Line[]>('/Janitorial/Report/getBidDataForPrice', { reportId: '512' });
  const hours = async () => {
    const body = { reportData: JSON.stringify(bid), recacheMeta: true };
    return (await ask<Line[]>('/Janitorial/ProposalPrint/buildingHoursSummaryByReport', body))[0];
  };
  const before = await hours();
  const [area] = await ask<Line[]>('/Janitorial/Users_areaBuilding/getAreas_byReport', { reportId: '512' });
  // Once a week, of three visits.
  const data = { u_a2b__id: area['id'], userfrequencyid: '1' };
  const customData = { taskdesc: 'Water the plants', minutes: '45' };
  await ask('/Janitorial/Users_tasks/addCustomTaskAngular', { data, customData });
  expect(await hours()).toEqual({ ...before, dailyAvgHoursCustom: '0.2500' });
});
