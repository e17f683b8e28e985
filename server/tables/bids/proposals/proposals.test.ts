/*
 * Runs proposal requests against a started server and checks that the matching reads return what
 * was stored. One server and one signed-in client serve all the tests, so whatever a test saves is
 * still there for the next one. Most tests write through one action and read back through another,
 * because a reply may use other names than the request.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import type { Row } from '../../../store/table.ts';
import { startServer } from '../../../testing/startServer.ts';

let server: Awaited<ReturnType<typeof startServer>>;
let client: ReturnType<typeof server.client>;

beforeAll(async () => {
  server = await startServer();
  client = server.client();
  await client.signIn('master');
});
afterAll(() => server.stop());

/**
 * Hands back only the reply's data, so the tests compare bodies and nothing else of a reply.
 */
const ask = async (path: string, body?: object): Promise<unknown> => (await client.api(path, body)).data;

// prettier-ignore
it.each([
  ['Tile/Report', '510', { proposal: 'N', measurement: 'Y', work: 'Y', taskView: 'A' }, { ps_proposal: 'N', ps_measurement: 'Y', ps_work: 'Y', taskView: 'A' }],
  ['Window/Report', '505', { proposal: 'Y', measurement: 'N', work: 'N', taskView: 'B' }, { ps_proposal: 'Y', ps_measurement: 'N', ps_work: 'N', taskView: 'B' }],
  ['Janitorial/DisinfectBid', '506', { proposal: '0', measurement: '1', useWorkspecs: '1', workSpecs: 'A' }, { useProposal: '0', useMeasurement: '1', useWorkSpecs: '1', workSpecs: 'A' }],
])('keeps what a proposal of %s holds', async (table, reportId, sent, stored) => {
  // For disinfecting bids the request says `useWorkspecs` while the reply says `useWorkSpecs`.
  // `toEqual` also fails if the reply holds a further column.
  await ask(`/${table}/setProposalSettingsByReportId`, { reportId, ...sent });
  expect(await ask(`/${table}/getProposalSettingsByReportId`, { reportId })).toEqual(stored);
});

it('keeps what a janitorial proposal holds, and has an answer before anything was chosen', async () => {
  const settings = async () =>
    (await ask('/Janitorial/report/getProposalSettingsByReportId', { reportId: '501' })) as Row;
  const before = await settings();
  expect(before).toMatchObject({ ps_proposal: 'Y', jobPromo: '0' });
  // The order is the page's index in `serviceHighlights`: screening 0, supplies 1, uniform 2,
  // badge 3.
  expect(JSON.parse(String(before['badgeData']))).toEqual({ checked: false, order: 3, isAlt: 0 });

  const badgeData = JSON.stringify({ checked: true, order: 3, isAlt: 1 });
  const chosen = { ps_job: 'N', inspectionId: '12', badgeData };
  const save = (data: object) =>
    ask('/Janitorial/Report/setReportProposalData', { data: { reportid: '501', ...data } });
  // Sends a whole earlier reply back, plus a name. `reportname` isn't in the settable list, so the
  // last check of this test must still find the old one.
  await save({ ...before, ...chosen, reportname: 'Not a setting' });
  expect(await settings()).toEqual({ ...before, ...chosen });
  // What isn't sent isn't chosen any more.
  await save({ ps_area: 'Y' });
  // `ps_proposal` was 'Y' at first but reads 'N' now, because the save without it emptied the
  // column and the read fills in its default.
  const none = { ps_proposal: 'N', ps_job: 'N', inspectionId: null, badgeData: before['badgeData'] };
  expect(await settings()).toEqual({ ...before, ...none, ps_area: 'Y' });
  const bid = await client.api('/Janitorial/Report/501', {}, 'GET');
  expect(bid.data).toMatchObject({ reportname: 'Main Street nightly' });
});

it('begins a combined bid when it is first asked for, and only once', async () => {
  const member = (action: string, body: object) => ask(`/Janitorial/CombinedBid_Report/${action}`, body);
  const base = { reportId: '507', module: 'maidService' };
  const row = (await member('getReportForBid', base)) as Row;
  // The second request must find the first one's row. A new combined bid would show up as a
  // different row.
  expect(await member('getReportForBid', base)).toEqual(row);
  const { combinedBidId } = row;
  expect(await member('getSecondaryReports', { combinedBidId })).toMatchObject([
    { position: '2', reportId: null },
  ]);
  // A member of another combined bid, and a trade that can't be combined.
  expect(await member('getReportForBid', { reportId: '513', module: 'carpet' })).toBe('');
  expect(await member('getReportForBid', { reportId: '506', module: 'disinfect' })).toBe('');
});

// Thousands separators and a currency sign still make a price, while zero and plain words don't.
it.each([
  ['1,250', true],
  ['$420', true],
  ['0.00', false],
  ['on request', false],
])('takes %j for a price: %s', async (price, isPrice) => {
  const lines = '/Carpet/User_WorkTypeWording';
  // The line is read first so that the update can send it whole with only its price changed.
  const [line] = (await ask(`${lines}/getWording_forReport`, { report_id: '504' })) as Row[];
  await ask(`${lines}/updateWording`, { wording: [{ ...line, price }] });
  expect(await ask('/Carpet/Report/hasPrice', { bidId: '504' })).toBe(isPrice);
});
