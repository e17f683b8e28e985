/*
 * Pins down the exact requests that the bid services put on the wire, and how some of the replies
 * are read. The cases go through `exchange`, which starts the app, makes one call, answers it and
 * returns the method and path, the body and the result. The fixtures below use distinct ids, so an
 * expected body shows which of them a request took.
 */
import { TestBed } from '@angular/core/testing';
import { startApp } from '@/common/Account/testing/signedInApp';
import { api } from '@/wiring/settings';
import { moduleLookupConst, type TradeModule } from '@/wiring/tradeTable';
import { AreaService } from './Areas/areaService';
import { BidAreas } from './Areas/bidAreas';
import { BidService } from './bidService';
import { HighlightUsageService } from './Proposals/highlightUsageService';
import { ProposalSectionService } from './Proposals/proposalSectionService';
import { CarpetReportService } from './Trades/carpetReportService';
import { MovingReportService } from './Trades/movingReportService';
import { TradeBids } from './Trades/tradeBids';
import { WorkLists } from './Work/workLists';
import type { WorkPlace } from './Work/workPlace';
import { WorkWrites } from './Work/workWrites';

const { janitorial, maid, carpet, construction, tile, window, moving, disinfecting } = moduleLookupConst;
/**
 * Functions, not values, because a service belongs to the running test's injector and can be
 * looked up only once `exchange` has started the app.
 */
const bids = () => TestBed.inject(BidService);
const trades = () => TestBed.inject(TradeBids);
const areas = () => TestBed.inject(BidAreas);
const lists = () => TestBed.inject(WorkLists);
const writes = () => TestBed.inject(WorkWrites);
const sections = () => TestBed.inject(ProposalSectionService);

/**
 * The owner and the user differ on purpose, since trades disagree on whom they send: adding work
 * to a Tile building sends `userAccessId: '1'`, the user, while adding a Window task sends '8',
 * the owner.
 */
const building = (trade: TradeModule): WorkPlace => ({
  trade,
  view: 'building',
  bid: '5',
  owner: '8',
  user: '1',
  isResidential: 0,
});
/**
 * An area has two ids. Its work is listed by '3', its place in the bid, while Tile's addable tasks
 * are asked for by '11', its place in the catalogue. The spread comes first so that `view` and
 * `isResidential` replace the building's. For Carpet the latter even changes the action: a
 * residential area is read from `CP_Report_Worktype_Area`, another from `Report_Worktype_Area`.
 */
const area = (trade: TradeModule, isResidential: 0 | 1 = 0): WorkPlace => ({
  ...building(trade),
  view: 'area',
  area: '3',
  catalogueArea: '11',
  isResidential,
});
/**
 * Carries two ids as well. The tasks of a building's work are listed by '2', whereas saving a
 * Carpet description and asking for an area's addable tasks use '4'.
 */
const work = { id: '2', description: '', Report_Worktype__id: '4' };
/**
 * The sign of the id matters when a task is added: '7' goes to `insertTask` as `task_id: '7'`, but
 * '-12' goes to `insertPreferenceCustomTask` as `preferenceTaskId: '12'`.
 */
const task = (id: string, fields = {}) => ({ id, description: '', ...fields });

/** The one request that `call` sends, and what it makes of the reply. */
async function exchange(call: () => Promise<unknown>, data: unknown = []) {
  const { http } = await startApp();
  const result = call();
  // The call may have work to do before it sends. `expectOne` throws until exactly one request is
  // open, and `waitFor` tries again, so a call that sends none, or two at once, fails here.
  const sent = await vi.waitFor(() => http.expectOne(() => true));
  // The reply has to go out before `result` is awaited, as the call can't finish without it.
  sent.flush(JSON.stringify({ data }));
  // Both request and reply bodies are JSON text. A request without a body gives null, since
  // `JSON.parse(null)` is null, and that is what the GET case expects.
  const { method, urlWithParams, body } = sent.request;
  return {
    line: `${method} ${urlWithParams.slice(api.length)}`,
    body: JSON.parse(body as string) as unknown,
    result: await result,
  };
}

// prettier-ignore
it.each<[string, object | null, () => Promise<unknown>]>([
  ['POST /Tile/Frequency/viewList', { sortParam: 'id' }, () => bids().viewList({ db: 'Tile', table: 'Frequency', sortParam: 'id' })],
  ['POST /Carpet/BuildingType/getBuildingtypeOptions_bySpecial', {}, () => bids().getBuildingTypes({ db: 'Carpet' })],
  ['POST /Maid/Report/getAssignedUser', { db: 'Maid', model: 'Report', bidId: '5' }, () => bids().getAssignedUser({ db: 'Maid', model: 'Report', bidId: '5' })],
  ['POST /Maid/Email_History/getEmailEntry?id=4', { id: '4' }, () => bids().getEmailEntry({ db: 'Maid', table: 'Email_History', id: '4' })],
  ['POST /..%2FUser/a%3Fb/viewList', {}, () => bids().viewList({ db: '../User', table: 'a?b' })],
  ['GET /Maid/Report/5', null, () => bids().get({ db: 'Maid', table: 'Report', id: '5' })],
  ['POST /Moving/BuildingType/getMovingBuildingTypes', null, () => TestBed.inject(MovingReportService).getMovingBuildingTypes()],
  ['POST /carpet/CP_User_WorkTypeWording/deleteWording?id=12', { id: '12', report_id: '40' }, () => TestBed.inject(CarpetReportService).deleteWording({ id: '12', report_id: '40' })],
  ['POST /Tile/Report_Area/renameArea?id=3', { db: 'Tile', table: 'Report_Area', id: '3', desc: 'Hall' }, () => TestBed.inject(AreaService).renameArea({ db: 'Tile', table: 'Report_Area', id: '3', desc: 'Hall' })],

  ['POST /Janitorial/Report/5', { reportid: '5', notes: 'n', customerBuildingId: null }, () => trades().saveBid(janitorial, { id: '6', reportid: '5', notes: 'n', customerBuildingId: null })],
  ['POST /Moving/Report/5', { id: '5', buildingName: 'b' }, () => trades().saveBid(moving, { id: '5', taskView: 'B', buildingName: 'b', bulidingName: 'c' })],
  ['POST /Janitorial/DisinfectBid/5', { id: '5', customerId: '2' }, () => trades().saveBid(disinfecting, { id: '5', customerId: '2', linkId: '2' })],
  ['POST /Carpet/Report/delete', { db: 'Carpet', reportId: '5' }, () => trades().deleteSelectedBid(carpet, '5')],
  ['POST /Janitorial/DisinfectBid/deleteBid', { bidId: '5' }, () => trades().deleteSelectedBid(disinfecting, '5')],
  ['POST /Construction/BuildingType/isResidential', { db: 'Construction', table: 'BuildingType', reportid: '5' }, () => trades().getResidentialByModule(construction, { id: '5', buildingTypeId: '2' })],
  ['POST /tile/HW_Report/getIsResidential', { db: 'Tile', table: 'Report', report_id: '5' }, () => trades().getResidentialByModule(tile, { id: '5', buildingTypeId: '2' })],

  ['POST /Janitorial/Users_areaRoom/deleteReportRoomsAngular', { db: 'Janitorial', table: 'Users_areaRoom', reportId: '5' }, () => areas().deleteAllRooms(janitorial, '5')],
  ['POST /Moving/Report_Layout_Room/deleteReportRoomsAngular', { db: 'Moving', table: 'Report_Layout_Room', report: { Report__id: '5' } }, () => areas().deleteAllRooms(moving, '5')],
  ['POST /Moving/Report_Layout_Room/getTotalSqft_forLayout?db=Moving&table=Report_Layout_Room', { db: 'Moving', table: 'Report_Layout_Room', report_layout_id: '3', report_id: '5' }, () => areas().getAreaTotal(moving, '5', '3')],
  ['POST /Janitorial/DisinfectBidRoom/saveRoom', { db: 'Janitorial', table: 'DisinfectBidRoom', roomInfo: { qty: 1, bidAreaId: '3' } }, () => areas().saveRoom(disinfecting, '3', { qty: 1 })],

  ['POST /Maid/Report_Building_Worktype_Task/getWorktypeTasks?table=Worktype', { db: 'Maid', table: 'Worktype', reportBuildingWorktypeId: '2' }, () => lists().getWorktypeTasksByModule(building(maid), work)],
  ['POST /Window/Report_Worktype_Task/getWorktypeTasks', { reportId: '5', reportWorktypeId: '2' }, () => lists().getWorktypeTasksByModule(building(window), work)],
  ['POST /Tile/Report_Worktype_Task/getUnusedWorktypeTasks', { db: 'Tile', table: 'Report_Worktype_Task', userAccessId: '1', reportWorktypeId: '4', areaId: '11', taskIds: ['6'], customTaskIds: ['9'] }, () => lists().getAddableTasks(area(tile), work, [task('1', { task_id: '6' }), task('2', { task_id: '0' }), task('3', { task_id: '0', preferenceWorktypeTaskId: '9' })])],
  ['POST /Window/Report_Worktype/getUnusedWorktypes', { report_id: '5', isComm: '1', userAccess_id: '8' }, () => lists().getAddableWorktypes(building(window))],
  ['POST /carpet/CP_Report_Worktype_Area/getWorktypesWithFrequecies_byAreaId', { report_area_id: '3' }, () => lists().getWorktypes(area(carpet, 1))],
  ['POST /Carpet/Report_Worktype_Area/getWorktypes_byAreaId_surface', { db: 'Carpet', report_area_id: '3' }, () => lists().getWorktypes(area(carpet))],
  ['POST /Janitorial/DisinfectBidWorktypesToAreas/getWorktypes_byAreaId', { db: 'Janitorial', table: 'DisinfectBidWorktypesToAreas', bidAreaId: '3', report_area_id: '3', isResidential: 1 }, () => lists().getWorktypes(area(disinfecting, 1))],
  ['POST /Tile/Report_Building_Worktype/addWorktypesToBuilding', { db: 'Tile', userAccessId: '1', reportId: '5', worktypes: [{ id: '36', frequency_id: '4' }] }, () => writes().addWorktype(building(tile), '36', '4')],
  ['POST /Maid/Report_Worktype/insertWorktype', { db: 'Maid', table: 'Report_Worktype', userAccessId: '1', report_area_id: '3', worktype_id: '42' }, () => writes().addWorktype(area(maid), '42')],
  ['POST /Window/Report_Worktype_Task/insertTask', { db: 'Window', table: 'Report_Worktype_Task', userAccessId: '8', task_id: '7', report_worktype_id: '2', report_id: '5' }, () => writes().addTask(building(window), work, task('7'))],
  ['POST /Window/Report_Worktype_Task/insertPreferenceCustomTask', { db: 'Window', table: 'Report_Worktype_Task', userAccessId: '8', preferenceTaskId: '12', report_worktype_area_id: '2' }, () => writes().addTask(building(window), work, task('-12'))],
  ['POST /Carpet/Report_Worktype/setDescriptionById?id=4', { db: 'Carpet', id: '4', description: 'n' }, () => writes().saveWorktype(building(carpet), work, { description: 'n' })],

  ['POST /Carpet/Proposal_Section_Details/saveSectionName', { report_proposal_id: '5', section_id: '3', section_name: 'n' }, () => sections().saveSectionName(sections().getSectionNameDataByModule('carpet', '5', '3', 'n'))],
  ['POST /Janitorial/Proposal_Section_Details/saveSectionName', { user_proposal_id: '5', section_id: '3', section_name: 'n' }, () => sections().saveSectionName(sections().getSectionNameDataByModule('', '5', '3', 'n'))],
  ['POST /Janitorial/DisinfectProposalAttachmentsToProposals/saveSectionHeading', { user_proposals_id: '5', custom_proposal_sections_id: '3', section_heading: 'h' }, () => sections().saveSectionHeading(sections().getSectionHeadingDataByModule('disinfect', '5', '3', 'h'))],
  ['POST /Maid/Proposal_Section_Details/saveSectionOrder', { sections: [{ id: '2' }] }, () => sections().saveSectionOrder(sections().getSectionOrderDataByModule('maidService', 'Proposal_Section_Details', [{ id: '2' }]))],
])('sends %s', async (line, body, call) => {
  // Some cases show what a service leaves out. Saving janitorial bid '5' drops `id: '6'` but keeps
  // the null building. For Tile's addable tasks, `task_id: '6'` goes into `taskIds`, a task with
  // '0' and preference 9 goes into `customTaskIds`, and one with '0' and no preference goes into
  // neither.
  const sent = await exchange(call);
  expect([sent.line, sent.body]).toEqual([line, body]);
});

// Each trade answers in its own form. Janitorial sends a flag; Window sends rows, where a footage
// of '0' counts as measured but null doesn't; Maid sends rows in a list or an object, where one
// row is enough.
it.each([
  ['janitorial', '1', true],
  ['janitorial', '0', false],
  ['window', [{ footage: '0' }], true],
  ['window', [{ footage: null }], false],
  ['window', [], false],
  ['maid', {}, false],
  ['maid', [], false],
  ['maid', { 7: { sqft: '10' } }, true],
] as const)('whether a %s bid is measured, by the reply %j: %s', async (key, reply, expected) => {
  const { result } = await exchange(
    () => trades().getMeasurementDataByModule(moduleLookupConst[key], '5'),
    reply,
  );
  // `toBe` asks for a real boolean, so passing on the server's '1' or a number of rows would fail.
  expect(result).toBe(expected);
});

it.each(['reportname', 'reportName'])("knows the name of a customer's bid by %s", async (field) => {
  const request = { userAccessId: '61', customerId: '12', moduleName: 'Carpet' };
  const { result } = await exchange(
    () => bids().getBidsForCustomerByAccessAndModule(request),
    [{ reportId: '5', [field]: 'Halls' }],
  );
  // Matched in part, because the row keeps the member it came with, so `reportname` may stand
  // beside `reportName`.
  expect(result).toMatchObject([{ reportId: '5', reportName: 'Halls' }]);
});

it('logs the highlights of a proposal once, to the minute', async () => {
  // Only `Date` is faked. The timers that the app and `waitFor` depend on keep running.
  vi.useFakeTimers({ now: new Date('2026-03-01T14:05:37Z'), toFake: ['Date'] });
  const usage = TestBed.inject(HighlightUsageService);
  // A last argument of '1' means that the highlights are logged already, so the call reports
  // "saved" without a request. The call with '0' further down does send one.
  expect(await usage.prepareDataAndSave('7', '5', {}, '1')).toEqual({ outcome: 'saved', data: undefined });
  // Injecting the service has built the test module. It is dropped so that `exchange` can start
  // the app on a fresh one.
  TestBed.resetTestingModule();
  // The two `...Data` options are JSON text, of which `checked` is what counts: true becomes 1 and
  // false 0, and the testing highlight, which has no option here, becomes 0 too. `jobPromo` is
  // passed on as the string '1', and `includeTicket: '0'` gives `ticketSample: '0'` even though
  // there is a `ticketId`.
  const options = {
    includeTicket: '0',
    ticketId: '4',
    jobPromo: '1',
    badgeData: '{"checked":true,"order":3}',
    uniformData: '{"checked":false,"order":2,"isAlt":1}',
  };
  const { line, body } = await exchange(() =>
    TestBed.inject(HighlightUsageService).prepareDataAndSave('7', '5', options, '0'),
  );
  // Restored before the expectations, since a failing one would end the test and leave the fixed
  // date to those that follow.
  vi.useRealTimers();
  expect(line).toBe('POST /Janitorial/HighlightUsage');
  // The clock stood at 14:05:37, and the seconds go out as 00.
  expect(body).toMatchObject({
    userId: '7',
    bidId: '5',
    printDate: '2026/03/01 14:05:00',
    jobHighlight: '1',
    ticketSample: '0',
    badgeHighlight: 1,
    uniformHighlight: 0,
    testingHighlight: 0,
  });
});
