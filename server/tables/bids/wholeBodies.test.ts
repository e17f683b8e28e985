/*
 * Checks that a save replaces all the listed members of a row, so that a member missing from the
 * request ends up empty instead of keeping its old value. Each case names an action, a way to wrap
 * a row into its body, and a read that shows the result. One test body runs them all: it stores
 * every member, then sends just the first one and compares the row again. The server is shared, so
 * rows stay changed between cases.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import type { Fields, Row } from '../../store/table.ts';
import { startServer } from '../../testing/startServer.ts';

let server: Awaited<ReturnType<typeof startServer>>;
/**
 * Set only in `beforeAll`. The cases are collected before the server runs, so they hold paths and
 * plain functions and never call this themselves.
 */
let ask: (path: string, body: object) => Promise<unknown>;

beforeAll(async () => {
  server = await startServer();
  const client = server.client();
  await client.signIn('master');
  ask = async (path, body) => (await client.api(path, body)).data;
});
afterAll(() => server.stop());

interface Case {
  action: string;
  /** The request that stores this row. */
  bodyOf: (row: Fields) => Fields;
  /**
   * The path and body of a request that returns the row. Of a list, only the first row is looked
   * at.
   */
  read: string;
  asked: Fields;
  /** What the action stores of a row. */
  members: Fields;
}

const ownPrices = { userPriceSqft: '12.5', userPriceVisit: '400' };
const gutters = { gutter: '40', gutter_range: '2.5', gutter_price: '100' };
const home = { difficulty: '5', expectation: '4', stove: '1', fridge: '1', panes: '1', paneCount: '6' };
/**
 * Order matters in these objects: the first member is the one that the second request still sends,
 * here `wages`.
 */
const windowPrice = {
  wages: '17.00',
  pricegen_accessibility: '4',
  pricegen_condition: '5',
  pricegen_incStandard: '1',
  pricegen_incSliding: '1',
  pricegen_incFrench: '1',
  pricegen_incScreens: '1',
  pricegen_incGrids: '1',
  pricegen_incHWD: '1',
  pricegen_incGutters: '1',
};
/**
 * The six values differ, so a count stored in another kind's column would be noticed.
 */
const counts = { standard: '9', sliding: '8', french: '7', screens: '6', grids: '5', hwd: '4' };
/**
 * For 'screens' this gives `screens_range` '3.5' and `screens_price` '30'.
 */
const pairsOf = (kinds: string[]) =>
  Object.fromEntries(
    kinds.flatMap((kind) => [
      [`${kind}_range`, '3.5'],
      [`${kind}_price`, '30'],
    ]),
  );
const extras = pairsOf(['screens', 'grids', 'hwd']);

/**
 * Names the proposal of a bid. The reads of the Moving and Window proposals send it as it is, and
 * the Moving update spreads the row over it.
 */
const ofBid = (db: string, report_id: string) => ({
  db,
  table: 'Report_Proposal',
  report_id,
  userAccess_id: '61',
});
/**
 * The carpet and construction updates take a list of worktypes, even for one.
 */
const worktypes = (worktype: Fields) => ({ worktype: [worktype] });

// prettier-ignore
const cases: Case[] = [
  { action: '/Janitorial/Users_stairwells/saveStairs', bodyOf: ({ id, ...stairs }) => ({ stairInfo: { ...stairs, roomid: id, reportid: '501' } }),
    read: '/Janitorial/Users_stairwells/getStairwellsForReport', asked: { reportId: '501' },
    members: { description: 'North', qty: '2', sqft: '4', surface: 'carpet', frequencyid: '5' } },
  { action: '/carpet/CP_Report_Worktype/updateWorktype', bodyOf: worktypes,
    read: '/carpet/CP_Report_Worktype/getReportWorktype', asked: { reportId: '504' },
    members: { sqft: '950.0', carpetCondition: '5', itemsToMove: '4', protectCarpet: '1', deodorizeCarpet: '1', description: 'Steam', basePrice: '0.5', wagePercent: '0.03', ...ownPrices } },
  { action: '/Construction/Report_Worktype/updateWorktype', bodyOf: worktypes,
    read: '/Construction/Report_Worktype/getReportWorktype', asked: { reportId: '509' },
    members: { sqft: '950.0', difficulty: '5', buildingCondition: '4', expectation: '1', ...ownPrices } },
  { action: '/Moving/Report_Layout/updateLayouts', bodyOf: (layout) => ({ layouts: [layout] }),
    read: '/Moving/Report_Layout/getLayouts', asked: { report_id: '508' },
    members: { sqft: '950.0', ...home } },
  { action: '/Moving/Report_Proposal/updateWage', bodyOf: ({ wages: wage, ...row }) => ({ ...ofBid('Moving', '508'), ...row, wage }),
    read: '/Moving/Report_Proposal/getProposal_forReport', asked: ofBid('Moving', '508'),
    members: { wages: '15.00', unitsPerMonth: '3' } },
  { action: '/Tile/User_WorkTypeWording/updateWording', bodyOf: (wording) => ({ wording: [wording] }),
    read: '/Tile/User_WorkTypeWording/getWording_forReport', asked: { report_id: '510' },
    members: { wording: 'Buffing', price: '90', currency_symbol: 'major', price_unit: '/visit', unit: 'visit' } },
  { action: '/Window/Report_Proposal/updateProposalForPrice', bodyOf: (data) => ({ data, report_id: '505', userAccess_id: '61' }),
    read: '/Window/Report_Proposal/getProposal_forReport', asked: ofBid('Window', '505'),
    members: windowPrice },
  { action: '/Window/Report_Floor/updateFloors', bodyOf: (floor) => ({ floors: [floor], report_id: '505' }),
    read: '/Window/Report_Floor/getFloors', asked: { reportId: '505' },
    members: { ...counts, ...extras } },
  { action: '/Window/Report_Proposal_Floor/updateProposalFloors', bodyOf: (floor) => ({ floors: [{ ...floor, floor: '1', cleaningtype_id: '1' }], report_id: '505' }),
    read: '/Window/Report_Proposal_Floor/getProposalFloors', asked: { bidId: '505' },
    members: { userProposal_id: '1', ...counts, ...extras, ...pairsOf(['standard', 'sliding', 'french']) } },
  { action: '/Window/Report_Proposal_Gutter/updateGutterInfo', bodyOf: (gutter) => ({ gutters: [{ ...gutter, floor: '1' }], report_id: '505' }),
    read: '/Window/Report_Proposal_Gutter/getGutterInfo', asked: { reportId: '505' },
    members: { userProposal_id: '1', accessibility: '4', ...gutters } },
  { action: '/Tile/Report/setProposalSettingsByReportId', bodyOf: ({ ps_proposal: proposal, ps_measurement: measurement, ps_work: work, taskView }) => ({ reportId: '510', proposal, measurement, work, taskView }),
    read: '/Tile/Report/getProposalSettingsByReportId', asked: { reportId: '510' },
    members: { ps_proposal: 'Y', ps_measurement: 'Y', ps_work: 'Y', taskView: 'A' } },
];

it.each(cases)(
  'stores what a body of $action lacks as empty',
  async ({ action, bodyOf, read, asked, members }) => {
    // A reply may be one row or a list of rows. Wrapping and flattening makes both a list, and an
    // empty one gives undefined.
    const row = async () => ([await ask(read, asked)].flat() as Row[]).at(0);
    // Stays undefined if the read finds no row yet or its reply has no id, as with the Tile
    // settings.
    const id = (await row())?.['id'];
    const rest = Object.fromEntries(Object.keys(members).map((name) => [name, '']));
    // Entries keep the order in which the members were written, so `first` is the top one of the
    // case.
    const [[first, value]] = Object.entries(members);

    await ask(action, bodyOf({ id, ...members }));
    // Without this check, a member that the action never stores would pass as properly emptied
    // below.
    expect(await row()).toMatchObject(members);
    // The id is read again, since the first request may have been what created the row.
    await ask(action, bodyOf({ id: (await row())?.['id'], [first]: value }));
    // An empty member may come back as null or as an empty string, and both count as empty here.
    const stored = Object.entries((await row()) ?? {}).map(([name, now]) => [name, now ?? '']);
    // For the stairs, `description` must still be 'North', while `qty`, `sqft`, `surface` and
    // `frequencyid` must be empty. Columns outside `members` aren't compared.
    expect(Object.fromEntries(stored)).toMatchObject({ ...rest, [first]: value });
  },
);
