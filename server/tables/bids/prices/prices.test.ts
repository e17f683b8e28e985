/*
 * Checks price sheets, wages, proposal rows and cleaning hours by calling a started server as the
 * user "master". One server serves all the tests and nothing is reset between them, so what one
 * test saves is there for the next. That is why the tests mostly read a value first, change
 * something and compare with what they read.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { startServer } from '../../../testing/startServer.ts';

let server: Awaited<ReturnType<typeof startServer>>;
/**
 * Set in beforeAll like the server, so it can be called only once the hooks have run, not while
 * the tests are being declared.
 */
let ask: <T>(path: string, body: object) => Promise<T>;

beforeAll(async () => {
  server = await startServer();
  const client = server.client();
  await client.signIn('master');
  // Unwraps the response, so that the tests compare the answer of the action alone.
  ask = async (path, body) => (await client.api(path, body)).data;
});
afterAll(() => server.stop());

type Line = Record<string, string>;
const carpetLines = () => ask<Line[]>('/carpet/CP_Report_Worktype/getReportWorktype', { reportId: '504' });

// The save stores 1000 together with the area measured at that moment. The new room changes the
// measured area, so the two no longer match, and the line goes back to its rooms: the former area
// plus 100.
it('keeps the area of a line until the rooms are measured anew', async () => {
  const [line] = await carpetLines();
  await ask('/carpet/CP_Report_Worktype/updateWorktype', {
    worktype: [{ ...line, sqft: '1000.0', protectCarpet: true }],
  });
  // The flag is sent as a boolean but read back as the text "1", since a line's values are
  // answered as texts.
  expect((await carpetLines())[0]).toEqual({ ...line, sqft: '1000.0', protectCarpet: '1' });

  const [area] = await ask<Line[]>('/Carpet/Report_Area/getAreas_byReport', { report_id: '504' });
  await ask('/Carpet/Report_Area_Room/addMeasurementToRoom', {
    measurementInfo: { report_area_id: area['id'], description: 'New', qty: 1, sqft: 100, surface: 'carpet' },
  });
  expect(Number((await carpetLines())[0]['sqft'])).toBe(Number(line['sqft']) + 100);
});

// Every save has an area. Nobody typed the one that the rooms add up to, however it is written.
it.each([
  { trade: 'Construction', bid: '509', untyped: (measured: number) => [`${measured}`, measured.toFixed(1)] },
  { trade: 'Maid', bid: '507', untyped: (measured: number) => ['0', '0.0', measured.toFixed(1)] },
])('lets the area of a $trade line follow the rooms until a user types one', async (sheet) => {
  // A Maid line starts at "0" and not at the measured area, so for Maid a sent zero counts as
  // untyped too. The forms with one decimal are there because areas are compared after rounding to
  // one decimal.
  const { trade, bid, untyped } = sheet;
  const firstLine = async () =>
    (await ask<Line[]>(`/${trade}/Report_Worktype/getReportWorktype`, { reportId: bid }))[0];
  // The line is read afresh before each save, so that nothing but its area differs from what is
  // stored.
  const save = async (sqft: string) =>
    ask(`/${trade}/Report_Worktype/updateWorktype`, { worktype: [{ ...(await firstLine()), sqft }] });
  const [area] = await ask<Line[]>(`/${trade}/Report_Area/getAreas_byReport`, { report_id: bid });
  const addRoom = () =>
    ask(`/${trade}/Report_Area_Room/addMeasurementToRoom`, {
      measurementInfo: { report_area_id: area['id'], description: 'New', qty: 1, sqft: 100, surface: 'wood' },
    });
  const measured = async () =>
    Number(
      (await ask<Line>(`/${trade}/Report_Area_Room/getFootage_forBuilding`, { report_id: bid }))['total'],
    );
  // What a line shows when nobody has typed an area: Maid lines stay at "0" however many rooms
  // there are, the others show the current measurement.
  const followed = async () => (trade === 'Maid' ? '0' : String(await measured()));

  for (const sqft of untyped(await measured())) {
    // A typed area has to be there first. Without it, the check after the next save would pass
    // even if that save had cleared nothing.
    await save('900.0');
    expect(await firstLine()).toMatchObject({ sqft: '900.0' });
    await save(sqft);
    expect(await firstLine()).toMatchObject({ sqft: await followed() });
  }
  // Here no save clears the 900. The added room alone must end it, by changing what is measured.
  await save('900.0');
  await addRoom();
  expect(await firstLine()).toMatchObject({ sqft: await followed() });
});

it.each([
  ['Carpet', 'Report_Proposal', { report_id: '504', userAccess_id: '63' }],
  ['Tile', 'Report_Proposal', { report_id: '510', userAccess_id: '62' }],
])('makes the proposal row of a %s bid once, with the first wage', async (db, table, bid) => {
  const rows = () => ask<Line[]>(`/${db}/${table}/getProposal_forReport`, { db, table, ...bid });
  expect(await rows()).toEqual([]);
  // The first wage makes the row, and the second has to find it by its bid. A second row would
  // fail the check below, as toMatchObject wants lists of equal length.
  for (const wage of ['15.00', '16.50']) await ask(`/${db}/${table}/updateWage`, { db, table, ...bid, wage });
  expect(await rows()).toMatchObject([{ wages: '16.50' }]);
});

it.each([
  ['Report_Proposal_Floor', 'updateProposalFloors', 'floors', 'getProposalFloors'],
  ['Report_Proposal_Gutter', 'updateGutterInfo', 'gutters', 'getGutterInfo'],
])('changes the rows of %s that have an id, and adds the others', async (table, write, member, read) => {
  const rows = () => ask<Line[]>(`/Window/${table}/${read}`, { bidId: '514' });
  const save = (sent: object[]) => ask(`/Window/${table}/${write}`, { [member]: sent, report_id: '514' });
  await save([{ floor: 1 }, { floor: 2 }]);
  const [first, second] = await rows();
  // The second row is sent with its id and changes. The other has none and is added, although its
  // floor equals that of the first row. The first row isn't sent at all, and has to survive the
  // save.
  await save([{ ...second, floor: '3' }, { floor: 1 }]);
  expect(await rows()).toMatchObject([first, { ...second, floor: '3' }, { floor: '1' }]);
  // A row of another bid isn't this one's to change.
  await ask(`/Window/${table}/${write}`, { [member]: [{ ...first, floor: 4 }], report_id: '505' });
  expect((await rows())[0]).toEqual(first);
});

it('leaves the counts of a window price alone when panes are counted anew', async () => {
  const floors = () => ask<Line[]>('/Window/Report_Floor/getFloors', { reportId: '505' });
  const priced = (await floors()).map((floor): Line => ({ ...floor, standard: '12' }));
  await ask('/Window/Report_Floor/updateFloors', { floors: priced, report_id: '505' });
  const paneInfo = { report_floor_id: priced[0]['id'], windowtype_id: '1', panes: 3 };
  await ask('/Window/Report_Floor_Servicetype/savePaneCount', { paneInfo });
  // The 3 panes counted for the first floor must not replace the 12 in its price.
  expect(await floors()).toEqual(priced);
});

it('makes the price row of a janitorial bid once', async () => {
  const create = () => ask('/Janitorial/Users_proposals/createProposalForBid', { reportId: '502' });
  await create();
  await create();
  const body = { reportId: '502', userAccess_id: '62' };
  const rows = await ask<Line[]>('/Janitorial/Users_proposals/getProposalSet', body);
  // The two rows of bid 0 come along with the bid's own. Had the second call made another row, 502
  // would be listed twice.
  expect(rows.map((row) => Number(row['reportid']))).toEqual([0, 0, 502]);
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
  // 45 minutes once a week, spread over three visits, make 15 minutes a visit, which is 0.25
  // hours. The other sums have to stay as they were.
  expect(await hours()).toEqual({ ...before, dailyAvgHoursCustom: '0.2500' });
});
