/*
 * Runs the proposal pages against a real server, mostly through one client that is signed in once.
 * A test first makes a bid active in the session, then asks for pages that take no bid id of their
 * own. The server lives for the whole file, so what one test saves is still there for the next;
 * the tests that save therefore use different bids.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import type { Fields } from '../../store/table.ts';
import { startServer } from '../../testing/startServer.ts';

let server: Awaited<ReturnType<typeof startServer>>;
let client: ReturnType<typeof server.client>;

beforeAll(async () => {
  server = await startServer();
  client = server.client();
  await client.signIn('master');
});
afterAll(() => server.stop());

/**
 * Sets the bid that later requests of the shared client are about; another call replaces it.
 */
const open = (moduleName: string, reportId: string) =>
  client.json('/modules/setActiveReport.php', { moduleName, reportId });

it('combines the chosen parts of all members, in print order', async () => {
  await client.json('/modules/setActiveCombinedReport.php', { combinedBidId: '71' });
  const reply = await client.json('/modules/combinedBid/', { task: 'combinedBidPreview', load: true });
  // The reply is a list read by position: the company, the page number flag, the members by id,
  // and their order.
  const [company, numbers, members, order] = reply.data as unknown as [string, string, Fields, string[]];
  // The order comes as a list of its own because an object with number-like keys is always walked
  // in ascending order.
  expect([company, numbers, order]).toEqual(['Brightside Cleaning', 'Y', ['512', '513', '514']]);
  expect(members).toMatchObject({
    512: { reportName: 'Westgate full service', module: 'janitorial', includeJobSpecs: 'Y', badgeOrder: 3 },
    513: { module: 'carpet', includeProposal: 'Y', includeWorkSpecs: 'Y', includeBuildingMeasurements: 'N' },
    514: { module: 'window', workSpecs: [{ name: 'Windows' }] },
  });
});

it('renames and orders the sections of a proposal, and shows them so', async () => {
  await open('carpet', '504');
  const page = '/modules/carpet/proposalReports';
  // Reads the options anew on each call, so the same helper shows the state before and after the
  // changes.
  const options = async (body?: object) =>
    (await client.json(`${page}/getOptionsFromAngular.php`, body)).data as Record<string, Fields[]> & {
      record: Fields;
    };
  const { sections, customSections } = await options();
  // Skips the first two sections; the third and fourth are the ones to be swapped.
  const [, , whoWeAre, howWeWork] = sections;
  const proposal = { report_proposal_id: whoWeAre['report_proposal_id'] };
  // The angle brackets in the name let the preview below prove that it is escaped.
  await client.api('/Carpet/Proposal_Section_Details/saveSectionName', {
    ...proposal,
    section_id: whoWeAre['section_id'],
    section_name: 'About <us>',
  });
  // Gives the fourth section order 3 and the third order 4, so that they trade places.
  await client.api('/Carpet/Proposal_Section_Details/saveSectionOrder', {
    sections: [
      { ...howWeWork, section_order: 3 },
      { ...whoWeAre, section_order: 4 },
    ],
  });
  await client.api('/Carpet/Custom_Proposal_Sections_to_Proposal/saveSectionHeading', {
    user_proposals_id: customSections[0]['user_proposals_id'],
    custom_proposal_sections_id: customSections[0]['custom_id'],
    section_heading: 'Gentle on the planet',
  });
  const changed = await options({ order: 'Y' });
  expect(changed).toMatchObject({ orderSwitch: 'Y', record: { user_proposals__cb_pagenumbers: 'Y' } });
  // Indexes 2 and 3 are the two swapped sections, now with the new name in last place.
  expect(changed.sections.map((section) => section['section_name']).slice(2, 4)).toEqual([
    'How We Work',
    'About <us>',
  ]);

  const preview = String((await client.json(`${page}/?task=preview`, undefined, 'GET')).data);
  // The `s` flag lets `.` cross line breaks, so one pattern checks the order of all three headings
  // over the whole page.
  expect(preview).toMatch(/How We Work.*About &#60;us&#62;.*Gentle on the planet/s);
  expect(preview).toContain('href="/Mobile/#/member/bids/bid/proposal2"');
});

it('takes the form of the app’s list of sections', async () => {
  await open('tile', '510');
  const page = '/modules/tile/proposalReports/';
  // The form has to name the proposal's own id, which is read from the options first.
  const { record } = (await client.json(`${page}getOptionsFromAngular.php`)).data as unknown as {
    record: Fields;
  };
  const reply = await client.form(`${page}?task=proposalOptions`, {
    lastActive: 6,
    customSection: 'N',
    user_proposals__id: record['user_proposals__id'],
    user_proposals__cb_pagenumbers: 'N',
  });
  expect(String(reply.data)).toMatch(/<details open>\s*<summary class="row">Price/);
  // Reads the options again to show that the form was saved and not just echoed in its page.
  expect((await client.json(`${page}getOptionsFromAngular.php`)).data).toMatchObject({
    record: { user_proposals__cb_pagenumbers: 'N' },
  });
});

it('shows the proposal also after the browser was closed', async () => {
  const phone = server.client();
  await phone.signIn('master');
  // Empties the cookie after signing in, so the next call has to start without the old session.
  phone.cookie = '';
  await phone.json('/modules/setActiveReport.php', { moduleName: 'tile', reportId: '510' });
  // A plain fetch sends nothing but the cookie that the client holds after `setActiveReport`, as a
  // browser opening the page would.
  const page = await fetch(`${server.url}/modules/tile/proposalReports/?task=preview`, {
    headers: { cookie: phone.cookie },
  });
  // Comparing status and text together makes a failure show both.
  expect([page.status, await page.text()]).toEqual([200, expect.not.stringContaining('Sign in first')]);
});

it.each([
  ['carpet/_/task/areaMeasurements', 'areas'],
  ['moving/_/task/layoutMeasurements', 'areas'],
  ['disinfect/_/task/areas', 'areas'],
  ['window/_/task/paneCounts/', 'panes'],
  ['window/_/task/priceGenerator', 'price/window'],
])("leads from %s to the app's own tab", async (page, tab) => {
  // Without `manual`, fetch would follow the redirect and the `location` header would be lost.
  const reply = await fetch(`${server.url}/modules/${page}`, { redirect: 'manual' });
  expect(reply.headers.get('location')).toBe(`/Mobile/#/member/bids/bid/${tab}`);
});

it('shows nothing to a visitor who has opened no bid', async () => {
  const stranger = server.client();
  const reply = await stranger.json('/modules/tile/proposalReports/?task=preview', undefined, 'GET');
  // `sendShell` answers a refusal with 404 and puts its message on the page, whatever status the
  // refusal itself carries.
  expect([reply.status, String(reply.data)]).toEqual([404, expect.stringContaining('Sign in first')]);
});
