/*
 * Gives `WholeBodies` queued writes that hold only part of a record and checks that they come out
 * complete. Each case has a path, the queued body, the server's answers and the fields that must
 * go out. Only the HTTP backend is replaced, so the completion runs through the app's own
 * services.
 */
import { HttpBackend, HttpResponse, type HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { startApp } from '@/common/Account/testing/signedInApp';
import { WholeBodies } from '@/common/Requests/wholeBodies';
import { api } from '@/wiring/settings';
import { AreaService } from './Areas/areaService';
import type { Fields } from './Records/wire';
import { WorksheetLists } from './Worksheets/worksheetLists';

/**
 * Keyed by the last part of the URL, which is an action's name or, for a plain read, the id: `5`
 * answers `Janitorial/DisinfectBid/5`. An answer gets the parsed body, so it can depend on what is
 * asked.
 */
type Answers = Record<string, (body: Fields) => unknown>;

/** What goes out in place of a body that an earlier version of the app has queued. */
async function sentFor(path: string, body: object, answers: Answers): Promise<Fields> {
  const handle = ({ url, body: asked }: HttpRequest<string>) => {
    const answer = answers[url.split('/').at(-1)!]?.(JSON.parse(asked ?? '{}') as Fields);
    // A request without an answer of its own gets an empty list, which reads as "no rows".
    return of(new HttpResponse({ body: JSON.stringify({ data: answer ?? [] }) }));
  };
  // Has to come before anything is injected, because TestBed refuses overrides after that.
  TestBed.overrideProvider(HttpBackend, { useValue: { handle } });
  await startApp();
  // The instances aren't used. They are created so that their writes exist before `complete` looks
  // for the path.
  TestBed.inject(WorksheetLists);
  TestBed.inject(AreaService);
  const whole = TestBed.inject(WholeBodies).complete(`${api}/${path}`, JSON.stringify(body), '', {});
  return JSON.parse(await whole!) as Fields;
}

/**
 * This row and the two below are complete already. With no answers to draw on, they must come out
 * as they went in, and `screens: null` counts as present.
 */
const wholeRoom = { roomInfo: { id: '7', report_area_id: '3', description: 'Hall', sqft: '300' } };
const wholeStairs = { stairInfo: { roomid: '7', reportid: '5', qty: '2', frequencyid: '3' } };
const wholePanes = { paneInfo: { id: '7', report_floor_id: '1', panes: '4', screens: null } };
const line = { id: '1', report_id: '5', worktype_id: '11' };
/**
 * Account 12 gets no rows, so its standards must come from account 0. Moving then sends the wage
 * 18.00 found there, while Window keeps its queued 20.00 and takes only `pricegen_condition`.
 */
const standards: Answers = {
  getReportById: () => [{ id: '5', isCommercial: '1' }],
  // Only the system has standards for such a building.
  getProposal_forReport: ({ userAccess_id, isCommercial }) =>
    userAccess_id === '0' && isCommercial !== 0 ? [{ id: '1', wages: '18.00', pricegen_condition: '2' }] : [],
};

it.each<[string, object, Answers, object]>([
  [
    'carpet/CP_Report_Worktype/updateWorktype',
    { worktype: [{ ...line, carpetCondition: '5' }] },
    { getReportWorktype: ({ reportId }) => (reportId === '5' ? [{ ...line, sqft: '1800' }] : []) },
    { worktype: [{ ...line, carpetCondition: '5', sqft: '1800' }] },
  ],
  [
    'Janitorial/Report/setReportProposalData',
    { data: { reportid: '5', ps_area: 'Y' } },
    { getProposalSettingsByReportId: () => ({ ps_job: 'Y', ticketId: '3', showSystem: '1' }) },
    { data: { reportid: '5', ps_area: 'Y', ps_job: 'Y', ps_proposal: 'N', ticketId: '3', showSystem: '1' } },
  ],
  [
    'Moving/Report_Proposal/updateWage',
    { db: 'Moving', table: 'Report_Proposal', report_id: '5', userAccess_id: '12', unitsPerMonth: '3' },
    standards,
    { wage: '18.00', unitsPerMonth: '3' },
  ],
  [
    'Janitorial/DisinfectBid/updateWage',
    { db: 'Janitorial', table: 'DisinfectBid', id: '5', userAccessId: '12', wage: '20.00' },
    { 5: () => ({ id: '5', wages: '18.00' }) },
    { id: '5', wage: '20.00' },
  ],
  [
    'Window/Report_Proposal/updateProposalForPrice',
    { report_id: '5', userAccess_id: '12', data: { report_id: '5', userAccess_id: '12', wages: '20.00' } },
    standards,
    { data: { wages: '20.00', pricegen_condition: '2', pricegen_accessibility: '1', pricegen_incHWD: '1' } },
  ],
  [
    'Window/Report_Proposal_Gutter/updateGutterInfo',
    { report_id: '5', gutters: [{ floor: 1, gutter: 40 }] },
    { getProposal_forReport: () => [{ id: '77' }] },
    { gutters: [{ report_id: '5', floor: 1, gutter: 40, accessibility: 3, userProposal_id: '77' }] },
  ],
  [
    'Window/Report_Proposal_Floor/updateProposalFloors',
    { report_id: '5', floors: [{ floor: 1, cleaningtype_id: '2', french_price: 40 }] },
    { getProposalFloors: () => [{ id: '6', floor: '1', cleaningtype_id: '2', hwd: '3', french_price: '1' }] },
    { floors: [{ id: '6', floor: 1, cleaningtype_id: '2', hwd: '3', french_price: 40 }] },
  ],
  // Their whole rows don't name the list that they are in.
  ['Carpet/Report_Area_Room/saveRoom', wholeRoom, {}, wholeRoom],
  ['Janitorial/Users_stairwells/saveStairs', wholeStairs, {}, wholeStairs],
  ['Window/Report_Floor_Servicetype/savePaneCount', wholePanes, {}, wholePanes],
])('sends %s whole, however little of it %j holds', async (path, body, answers, whole) => {
  // Queued values win over stored ones: the floor keeps its `french_price` of 40 against the
  // server's '1' and gains `id` and `hwd`, although `floor` is 1 on one side and '1' on the other.
  expect(await sentFor(path, body, answers)).toMatchObject(whole);
});
