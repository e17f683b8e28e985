/*
 * Checks bids at two depths. The first group starts one server and talks to it through signed-in
 * clients, so its tests share a database and the rows that earlier ones made. The second builds a
 * new site in a temporary directory for each test and calls the functions for areas, copying and
 * deleting directly, often comparing row counts before and after. Both rely on the demo data,
 * whose bids are addressed by fixed ids such as 501, so a change to that data can change the
 * numbers expected here.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, describe, expect, it, onTestFinished } from 'vitest';
import { fillWithDemo } from '../../demo/index.ts';
import { findUser } from '../../session/signedIn.ts';
import { Site } from '../../site.ts';
import type { Row } from '../../store/table.ts';
import { startServer } from '../../testing/startServer.ts';
import { addArea, removeArea } from './areas.ts';
import { copyBid, deleteBid } from './bids.ts';
import { areasOfBid, flightsOf } from './footage.ts';
import { areaItem, areaTask, bidTask, linksOf, workOf } from './partTables.ts';
import { bidsOf, combinedBid, combinedMember } from './tables.ts';
import { trades } from './trades.ts';

describe('through the API', () => {
  // Both are assigned in beforeAll, so they can be used inside tests but not while the table of
  // cases is being built.
  let server: Awaited<ReturnType<typeof startServer>>;
  let master: Awaited<ReturnType<typeof signIn>>;

  async function signIn(username: string) {
    const client = server.client();
    const { token } = await client.signIn(username);
    return {
      client,
      // Drops the status and keeps the data. Tests that expect a refusal call client.api or make
      // instead, where the status is kept.
      ask: async (path: string, body?: object) => (await client.api(path, body)).data,
      make: (task: string, module: string, data: object) =>
        client.json('/modules/createFromAngular.php', { data, task, module, token }),
    };
  }

  beforeAll(async () => {
    server = await startServer();
    master = await signIn('master');
  });
  afterAll(() => server.stop());

  const head = { Report__reportname: 'New', Report__linkId: '112', Report__customerBuildingId: '14' };
  // The building type decides the areas: type 21 has six usual ones, beginning with Kitchen, as
  // the tile case expects.
  const house = { ...head, Report__buildingType_id: '21' };
  // Building type 1 has seven usual areas, beginning with id 1, which gives the count of 7 in the
  // janitorial and disinfect cases.
  const janitorial = {
    report__reportname: 'New',
    report__linkId: '112',
    report__customerBuildingId: '14',
    report__buildingtypeid: '1',
    report__frequencyid: '3',
  };
  const disinfecting = {
    DisinfectBid__bidName: 'New',
    DisinfectBid__linkId: '112',
    DisinfectBid__customerBuildingId: '14',
    DisinfectBid__buildingTypeId: '1',
    DisinfectWorktype_2: '2',
  };

  // prettier-ignore
  it.each([
    ['janitorial', janitorial, 'Janitorial/report', 'Users_areaBuilding/getAreas_byReport', 7, { frequency__id: '3', area__id: '1' }],
    ['disinfect', disinfecting, 'Disinfecting/DisinfectBid', 'DisinfectBidArea/getAreas_byReport', 7, { areaId: '1', printOrder: '1.00' }],
    ['maidService', { ...house, maidService_cb: '40', weekly_cb: '44', monthly_cb: null }, 'Maid/Report', 'Report_Worktype/viewList', 2, { worktypeId: '40' }],
    ['carpet', { ...house, Worktype_2: '12', frequency_2: '6' }, 'carpet/CP_Report', 'Report_Building_Worktype/viewList', 1, { frequencyId: '6' }],
    ['tile', { ...house, Worktype_5: '38', frequency_5: '1' }, 'tile/HW_Report', 'HW_Report_Area/getAreas_byReport', 6, { description: 'Kitchen' }],
    ['constructionCleaning', { ...house, Worktype_1: '2' }, 'Construction/Report', 'Report_Worktype/viewList', 1, { description: 'Rough Clean' }],
    ['moving', { ...house, layoutIds: ['6', '3', '6'] }, 'Moving/Report', 'Report_Layout/getLayouts_byReport', 3, { layout_id: '6' }],
    ['window', { ...head, Cleaningtype_1: '1', Servicetype_4: '4' }, 'Window/Report', 'Report_Worktype/viewList', 2, { description: 'Window Cleaning' }],
  ])('creates a %s bid with what was chosen', async (module, data, address, parts, count, first) => {
    const { id } = (await master.make('create', module, data)).data;
    expect(await master.ask(`/${address}/getReportDataForMobile`, { reportId: id })).toMatchObject({
      id,
      name: 'New',
      customerId: '112',
      userAccessId: '61',
      primaryBuilding: 'House B',
    });
    // The number of rows follows from the form. The null monthly_cb adds no worktype, so maid
    // service has 2; the moving bid keeps layout 6 twice and has 3; the window bid has window
    // cleaning, which every new one gets, and the worktype of its service, while the cleaning type
    // adds none.
    const rows = await master.ask(`/${address.split('/')[0]}/${parts}`, { bidId: id });
    // The count must match exactly, but the first row may have more columns than those named.
    expect([rows.length, rows[0]]).toMatchObject([count, first]);
  });

  it('refuses a bid that the user may not make, and leaves nothing of it', async () => {
    const [custom, staff] = [await signIn('custom'), await signIn('staff')];
    const data = { ...janitorial, report__reportname: 'Refused' };
    const replies = [
      await staff.make('create', 'janitorial', data),
      await custom.make('create', 'janitorial', { ...data, userAccessId: '61' }),
      await custom.make('copy', 'janitorial', { newName: 'Refused', duplicate_reportId: '501' }),
      await master.make('create', 'janitorial', { ...data, report__linkId: '900' }),
      await master.make('create', 'janitorial', { ...data, report__linkId: '12' }),
      await master.make('create', 'janitorial', { ...data, report__frequencyid: '99' }),
    ];
    // In order: a user without the right to create, an owner out of reach, an original out of
    // reach, two customers that are not accepted, and a frequency that is not accepted.
    expect(replies.map(({ status }) => status)).toEqual([403, 404, 404, 404, 404, 400]);
    // Searches by the shared name, so a bid left behind by any of the creation attempts would show
    // up.
    expect(await master.ask('/Janitorial/report/getReportByName_user', { name: 'Refused' })).toEqual([]);
    // The status is read from the body of the reply, as in the cases above.
    const lost = await master.client.json('/modules/createFromAngular.php', { token: 'expired' });
    expect(lost).toEqual({ status: 401, data: 'session lost' });
  });

  it("imports another trade's areas and rooms, without the janitorial specials", async () => {
    const data = { fromImport: 'janitorial', reportId: '501', newName: 'Imported', Worktype_1: '11' };
    const { id } = (await master.make('import', 'carpet', data)).data;
    const areas = await master.ask('/Carpet/Report_Area/getAreas_byReport', { report_id: id });
    // The stairwells of bid 501 are missing, because importAreas skips areas for which hasRooms is
    // false.
    expect(areas.map((area: Row) => area['area_id'])).toEqual(['11', '12', '3', '5', '6', '7']);
    // The four surfaces add up to the total: 1236 + 800 + 240 + 224 = 2500.
    const footage = { total: '2500', carpet: '1236', hardwax: '800', hardnonwax: '240', wood: '224' };
    expect(await master.ask('/Carpet/Report_Area_Room/getFootage_forBuilding', { report_id: id })).toEqual(
      footage,
    );
    // Asks for the first area alone, so the 600 is part of the 1236 square feet of carpet in the
    // building.
    const area = { report_area_id: areas[0].id, report_id: id };
    expect(await master.ask('/carpet/CP_Report_Area_Room/getTotalCarpetedSqft_forArea', area)).toEqual([
      { sqft: '600' },
    ]);
  });

  it('gives imported sealing the frequency of the tiles, since the form sends none for it', async () => {
    // Worktype 40 comes without a frequency_6, yet both rows must end with frequency 6.
    const work = { Worktype_5: '38', frequency_5: '6', Worktype_6: '40' };
    const data = { fromImport: 'janitorial', reportId: '501', newName: 'Sealed', ...work };
    const { id } = (await master.make('import', 'tile', data)).data;
    const rows = await master.ask('/Tile/Report_Building_Worktype/viewList', { bidId: id });
    expect(rows).toMatchObject([{ frequencyId: '6' }, { frequencyId: '6' }]);
  });

  it('tells measured bids from the others', async () => {
    const both = async (path: string, ...ids: string[]) =>
      Promise.all(ids.map((reportId) => master.ask(path, { reportId })));
    expect(await both('/Janitorial/Report/hasMeasurementsOrDayPorter', '501', '502')).toEqual([1, 0]);
    // A bid without measurements answers with one row whose footage is null, neither an empty list
    // nor 0.
    expect(await both('/Window/Report_Floor/getCounts_forRecord', '505', '514')).toEqual([
      [{ footage: '92' }],
      [{ footage: null }],
    ]);
    const layouts = await both('/Moving/ReferencePrint/layoutMeasurementAreaData_byReport', '508', '517');
    expect(layouts.map((rows) => rows.length)).toEqual([2, 0]);
  });

  it("keeps a colleague's bid and its parts out of reach, but its name taken", async () => {
    const { ask, client, make } = await signIn('custom');
    // Fetched as master, so the id is real and the empty answer below comes from the other user's
    // rights.
    const [area] = await master.ask('/Janitorial/Users_areaBuilding/getAreas_byReport', { reportId: '501' });
    expect(await ask('/Janitorial/Users_areaRoom/getRooms_byArea', { areaId: area.id })).toEqual([]);
    expect(await ask('/Janitorial/report/getBids_byUserAccessId', { userAccess_id: '61' })).toEqual([]);
    const replies = [
      await client.api('/Janitorial/Users_areaBuilding/addAreaToReport', { reportId: '501', areaId: '6' }),
      await client.api('/Janitorial/Users_areaBuilding/renameArea', { id: area.id, desc: 'Mine' }),
      await client.api('/Janitorial/Report/delete', { reportId: '502' }),
      await client.api('/Janitorial/Report', { userAccess_id: '61', reportname: 'Planted' }),
      await make('create', 'janitorial', { ...janitorial, userAccessId: '61' }),
      await make('create', 'janitorial', { ...janitorial, userAccessId: '62' }),
    ];
    // The 403 is for a bid that this user can reach but not delete; what is out of reach gives
    // 404. The last two requests differ just in the owner, and 62 is accepted where 61 is not.
    expect(replies.map(({ status }) => status)).toEqual([404, 404, 403, 404, 404, 200]);
    // Asks whether another bid than the given one has the name. It belongs to 501, so it is taken
    // when 502 is edited and free for 501 itself.
    const taken = (reportid: string) =>
      ask('/Janitorial/report/checkBidNameEdit', { name: 'Main Street nightly', reportid });
    expect([await taken('502'), await taken('501')]).toEqual([1, 0]);
    expect(await (await signIn('staff')).ask('/Janitorial/report/getAllBidsForUser')).toEqual([]);
    // Or the app would propose a name that its check then refuses.
    expect(await ask('/Janitorial/report/getAllBidsForUser')).toContainEqual({
      reportname: 'Main Street nightly',
    });
  });

  it("marks the members of a combined bid among a customer's bids", async () => {
    const path = '/Janitorial/Report/getBidsForCustomerByAccessAndModule';
    const [member] = await master.ask(path, { customerId: '49', moduleName: 'Carpet' });
    const [single] = await master.ask(path, { customerId: '12', moduleName: 'Carpet' });
    expect([member.isCombined, single.isCombined]).toEqual(['1', '0']);
  });

  it('keeps the catalogue when the demo data is restored', async () => {
    // Comes last in this group, since it resets the data that the tests share.
    await server.switches.restoreDemo();
    // Replaces the shared client, so what follows runs in a session opened after the restore.
    master = await signIn('master');
    const [oneTime] = await master.ask('/Jnaitorial/BuildingFrequency/getBuildingFrequency', {
      frequencyId: 12,
    });
    expect(oneTime).toMatchObject({ bfrequencyid: '12', bfrequencydesc: 'One-Time' });
  });
});

describe('the parts of a bid', () => {
  // Returns two views of one site: `records` has the rights of user 61, while `all` is used for
  // counting and for calls that take plain records.
  async function demo() {
    const dataDir = mkdtempSync(join(tmpdir(), 'sparvik-'));
    const site = new Site({ dataDir });
    // Registered before the site is filled, so the clean-up also runs if filling fails. The
    // database is closed before its directory is removed.
    onTestFinished(() => {
      site.database.close();
      rmSync(dataDir, { recursive: true });
    });
    await fillWithDemo(site);
    return { all: site.records('41'), records: site.recordsFor(findUser(site, '61')!) };
  }

  it('are copied whole, share nothing with the original, and go with their bid', async () => {
    const { all, records } = await demo();
    // One count for each table that linksOf has as a key, in a fixed order, so two results can be
    // compared as arrays.
    const counts = () => [...linksOf.keys()].map((table) => all.count(table));
    const before = counts();
    // Collected in full before the first copy is made, so that no copy is copied again.
    const originals = trades.flatMap(({ moduleName: trade }) =>
      all.find(bidsOf[trade]).map(({ id }) => ({ trade, id })),
    );
    const copies = originals.map(({ trade, id }) => ({
      trade,
      id: copyBid(records, trade, id, 'Copy')['id'],
    }));
    // Twice the rows in every table means that each part was copied once.
    expect(counts()).toEqual(before.map((count) => count * 2));
    // With the originals gone the counts must fall back exactly to the start. A part shared with a
    // copy would vanish too and make them lower.
    for (const { trade, id } of originals) deleteBid(records, trade, id);
    expect(counts()).toEqual(before);
    for (const { trade, id } of copies) deleteBid(records, trade, id);
    // Any table that still has rows leaves a number in this list, which shows a part that outlived
    // its bid.
    expect(counts().filter(Boolean)).toEqual([]);
  });

  it('give a janitorial area tasks that are due no more often than the crew comes', async () => {
    const { all } = await demo();
    // Each call adds another General Offices area to bid 501, so the three calls below leave three
    // new areas.
    const frequencies = (frequencyId: string) => {
      const bidAreaId = addArea(all, 'Janitorial', '501', { id: 2, frequencyId })['id'];
      return all.find(areaTask, { bidAreaId }).map((task) => task['frequencyid']);
    };
    // Trash, dusting, high dusting, vacuuming, mopping.
    expect(frequencies('3')).toEqual(['3', '1', '10', '3', '3']);
    // High dusting keeps its own frequency 10, while the other four tasks are held to the 8 of the
    // area.
    expect(frequencies('8')).toEqual(['8', '8', '10', '8', '8']);
    expect(frequencies('12')).toEqual(['12', '12', '12', '12', '12']);
    // Three areas were added, but the bid still has a single row for the task.
    expect(all.count(bidTask, { reportid: '501', taskid: 1 })).toBe(1);
    // The new areas took the next whole positions, 9.00, 10.00 and 11.00.
    expect(areasOfBid(all, 'Janitorial', '501').at(-1)?.['printOrder']).toBe('11.00');
  });

  it("count fixtures by the footage, and give a new area the building's worktypes", async () => {
    const { all } = await demo();
    // The position in the print order picks the area, so this depends on the order of the demo
    // bid.
    const restrooms = areasOfBid(all, 'Janitorial', '501')[4];
    expect(all.first(areaItem, { bidAreaId: restrooms['id'] })).toMatchObject({
      itemdesc: 'Toilets',
      defaultqty: '3',
    });
    // No worktypes are passed, so those found below were taken from the building.
    const bidAreaId = addArea(all, 'Carpet', '504', { id: 4 })['id'];
    const work = all.find(workOf.Carpet.area.worktypes, { bidAreaId });
    // One area row for each of the building's two worktypes, with its frequency.
    expect(work.map((row) => row['frequencyId'])).toEqual(['7', '4']);
    expect(all.count(workOf.Carpet.area.tasks, { workId: work[0]['id'] })).toBe(3);
  });

  it('lose the stairwells with their area, and a combined bid with its base', async () => {
    const { all, records } = await demo();
    expect(flightsOf(all, '501')).toBe(4);
    // Index 6 is the stairwell area. The flights are stored on the bid and not in the area, so
    // removeArea must clear them separately.
    removeArea(all, 'Janitorial', areasOfBid(all, 'Janitorial', '501')[6]);
    expect(flightsOf(all, '501')).toBe(0);
    // Bid 513 is an ordinary member, so the combined bid survives with two members left.
    deleteBid(records, 'Carpet', '513');
    expect([all.count(combinedBid), all.count(combinedMember)]).toEqual([1, 2]);
    // Bid 512 is the base, so the combined bid goes along with its remaining members.
    deleteBid(records, 'Janitorial', '512');
    expect([all.count(combinedBid), all.count(combinedMember)]).toEqual([0, 0]);
  });
});
