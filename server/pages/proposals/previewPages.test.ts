/*
 * Tests the proposal previews through HTTP against one running server, signed in once for the
 * file. The helper preview makes a bid active and then asks for its preview, a list that the tests
 * read by position. The tests share the server and its data, so what one of them saves is still
 * there for the next. Some therefore read the present state first and compare with that.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import type { Fields } from '../../store/table.ts';
import { startServer } from '../../testing/startServer.ts';

/**
 * Assigned in beforeAll; the types are taken from startServer, so they follow its changes.
 */
let server: Awaited<ReturnType<typeof startServer>>;
let client: ReturnType<typeof server.client>;

beforeAll(async () => {
  server = await startServer();
  client = server.client();
  await client.signIn('master');
});
afterAll(() => server.stop());

/**
 * Two requests in a fixed order: the second one names no bid, so the first has to make it the
 * active one. An empty body asks for the preview with the choices that the bid already has.
 */
async function preview(module: string, reportId: string, body: object = {}): Promise<unknown[]> {
  await client.json('/modules/setActiveReport.php', { moduleName: module, reportId });
  // The folder of disinfect has a name of its own; the other modules here share one.
  const folder = module === 'disinfect' ? 'proposal' : 'proposalReports';
  const reply = await client.json(`/modules/${module}/${folder}/getPreviewHTMLFromAngular.php`, body);
  return reply.data as unknown as unknown[];
}

// The app reads the reply by position.
// prettier-ignore
it.each([
  ['carpet', '504', 14, { sections: 6, work: 7, custom: 11 }, ['Waiting rooms', 'Hot Water Extraction', '$420/visit']],
  ['constructionCleaning', '509', 14, { sections: 6, work: 7, custom: 11 }, ['Final Clean', '$190']],
  ['disinfect', '506', 14, { sections: 6, work: 7, custom: 11 }, ['Electrostatic Sprayer', '6.9¢/sq ft']],
  ['maidService', '507', 14, { sections: 6, work: 7, custom: 11 }, ['Empty waste baskets', '$135/visit']],
  ['moving', '508', 13, { sections: 6, work: 7, custom: 10 }, ['Clean the oven, range and hood', '$95 per apartment']],
  ['tile', '510', 14, { sections: 6, work: 7, custom: 11 }, ['Showroom tiles']],
  ['window', '505', 14, { sections: 6, work: 7, custom: 11 }, ['Wash and squeegee the glass', 'Quarterly', '$180/visit']],
  ['janitorial', '501', 51, { sections: 9, work: 10, custom: 16 }, ['Waiting Room', 'Empty waste baskets', '$1,895.00 a month']],
])('writes the proposal of a %s bid from the bid itself', async (module, id, length, places, texts) => {
  const reply = await preview(module, id);
  expect(reply).toHaveLength(length);
  expect(reply.slice(3, 5)).toEqual(['Y', 'Y']);
  // toMatchObject also compares the length of a list, so this asks for exactly eight sections. An
  // empty object accepts any section in its place.
  expect(reply[places.sections]).toMatchObject([{ cb: '' }, { cb: '' }, { cb: 'section_cb_3' }, {}, {}, {}, {}, {}]);
  expect(reply[places.custom]).toMatch(/^<div class="breakBefore"><\/div>/);
  // Searches both places at once, since a text may stand in a section for one trade and in the
  // work for another.
  const all = JSON.stringify([reply[places.sections], reply[places.work]]);
  for (const text of texts) expect(all).toContain(text);
});

it('prints the price that was typed into a new line', async () => {
  const bid = { report_id: '510' };
  const lines = '/Tile/User_WorkTypeWording';
  await client.api(`${lines}/addDescription`, bid);
  const { data } = await client.api(`${lines}/getWording_forReport`, bid);
  // The line just added is taken to be the last one. It is sent back whole with a new price, typed
  // with a comma as a user would do it.
  await client.api(`${lines}/updateWording`, { wording: [{ ...data.at(-1), price: '1,250' }] });
  expect(JSON.stringify(await preview('tile', '510'))).toContain('$1,250');
});

// The flags go out as the app sends them, some as 'Y' and some as '1', and the reply keeps such a
// difference: the first ones come back as letters, the highlight pages as digits.
it('gives a janitorial proposal its chosen pages, and takes its samples apart where the app does', async () => {
  const reply = await preview('janitorial', '501', {
    proposal: 'N',
    buildingmeasurement: 'Y',
    areahours: '1',
    includeJobHighlight: '1',
    includeSampleTicket: '1',
    includeSampleInspection: '1',
    includeBadgeHighlight: '1',
  });
  expect(reply.slice(3, 9)).toEqual(['N', 'Y', 'Y', 'N', 'Y', 'N']);
  // A page takes two neighboring places, first its flag and then its HTML.
  expect(reply.slice(19, 21)).toEqual(['1', expect.stringContaining('Work_Plan_2125x2770.png')]);
  expect(reply.slice(41, 43)).toEqual(['1', expect.stringContaining('ID_Badges_2125x2770.png')]);
  // A page that was not asked for still has its place, with '0' as the flag; leaving it out would
  // shift all that follows.
  expect(reply[35]).toBe('0');
  const [ticket, inspection] = [String(reply[25]), String(reply[34])];
  expect(ticket).toContain('>Sample ticket<');
  expect(inspection).toContain('>Sample inspection<');
  // Takes off the last closing tag, which belongs to the wrapper around all areas, and cuts at the
  // start of each area. The first piece is what stands before the areas.
  const areas = ticket.slice(0, -'</div>'.length).split('<div class="taskListArea">');
  // More than five pieces means at least five areas, as the first piece is not one.
  expect(areas.length).toBeGreaterThan(5);
  // Each area must close its own table and box before the next begins, or cutting there would tear
  // the markup.
  for (const area of areas.slice(1)) expect(area).toMatch(/<\/tr><\/table><\/div>$/);
  // Equal numbers of pieces mean that the inspection has as many section headers as the ticket has
  // areas.
  expect(inspection.split('<div class="sectionHeader">')).toHaveLength(areas.length);
});

it.each([
  ['janitorial', '501', 10, 'Janitorial', 'saveJobSpecPageBreaks', 'jobSpecs', 'jobSpec_pageBreak'],
  ['moving', '508', 7, 'Moving', 'saveWorkSpecPageBreaks', 'workSpecs', 'pageBreak'],
])('keeps the page breaks of a %s bid', async (module, id, place, database, action, field, flag) => {
  // Asks the server anew on each call, so that the last comparison sees what was stored and not
  // the local copy.
  const entriesOf = async () => (await preview(module, id))[place] as Fields[];
  // Sets the flag on the second entry and clears it on the others, so both values have to survive
  // the saving.
  const changed = (await entriesOf()).map((entry, at) => ({ ...entry, [flag]: at === 1 }));
  await client.api(`/${database}/ProposalPrint/${action}`, { [field]: changed });
  expect(await entriesOf()).toEqual(changed);
});

it('keeps the page breaks of worktypes', async () => {
  const entriesOf = async () => (await preview('carpet', '504', { taskView: 'A' }))[7] as Fields[];
  const changed = await entriesOf();
  // Here the flag sits one level deeper, on the details of a worktype: this is the second detail
  // of the first one.
  (changed[0]['details'] as Fields[])[1]['worktype_pageBreak'] = true;
  // The view is sent along as in the reading above, so that the entries saved and the entries read
  // belong to the same view.
  await client.api('/Carpet/ProposalPrint/saveWorkSpecPageBreaks', { workSpecs: changed, taskView: 'A' });
  expect(await entriesOf()).toEqual(changed);
});

it('shows an account its own highlight page, as a picture', async () => {
  const { token } = await client.signIn('master');
  // The page reads a multipart form, so the fields can't go as JSON. fetch sets the content type
  // with its boundary by itself.
  const body = new FormData();
  for (const [name, value] of Object.entries({ token, promoType: 'Ticket', full: '1' }))
    body.set(name, value);
  const page = `${server.url}/member/preferences/janitorial/getCustomPromo.php`;
  // The inner request returns the address of the picture as text, and the outer one loads it. This
  // covers both routes, and also that the named picture exists as a file.
  const picture = await fetch(await (await fetch(page, { method: 'POST', body })).text());
  expect([picture.status, picture.headers.get('content-type')]).toEqual([200, 'image/png']);
});
