/*
 * Checks what is left of one older change once a newer one to the same URL is taken. The first
 * table has changes that lose some or all of their values, the second those that stay whole, and
 * the third those whose gaps are filled because they go out as they are.
 */
import { api } from '@/wiring/settings';
import { withoutOverwritten } from './withoutOverwritten';

/**
 * A null body makes a delete without params. The `rest` of '{}' marks an action that is filled in
 * when it is sent, so values may be left out of it; the last table sets it to null.
 */
const change = (path: string, body: object | null, subject?: readonly string[]) => ({
  owner: '7',
  type: body ? ('SAVE' as const) : ('DELETE' as const),
  url: `${api}/${path}`,
  query: null,
  params: body && JSON.stringify(body),
  requestKey: 'k',
  recordName: null,
  subject: subject ? JSON.stringify(subject) : null,
  rest: '{}',
});
const record = 'Janitorial/Customer/1';
const lines = 'Carpet/Report_Worktype/updateWorktype';
const floors = 'Window/Report_Floor/updateFloors';
/**
 * Paths to what names a record: `worktype.id` tells the rows of a list apart, while `reportId`
 * names the report around the floors.
 */
const ofLines = ['worktype.id'];
const ofFloors = ['reportId', 'floors.id'];

// The columns are path, older body, newer body, what is left, and subject. A null in the fourth
// means that the older change goes altogether. In the case with three worktypes, row 1 has no
// counterpart and stays, row 2 loses `n` but keeps `m`, and row 3 goes since only its id would
// remain. The ids '3' and 3 count as equal.
it.each<[string, object | null, object | null, object | null, string[]?]>([
  [record, { id: '1', notes: 'Key', city: 'Salem' }, { id: '1', city: 'Bend' }, { id: '1', notes: 'Key' }],
  [record, { id: '1', city: 'Salem' }, { city: 'Bend', notes: '' }, null],
  ['Janitorial/Report/8', { reportid: '8', a: 1, b: 1 }, { reportid: '8', b: 2 }, { reportid: '8', a: 1 }],
  [record, { id: 1, taskid: 0, city: 'Salem' }, { id: '1', city: 'Bend' }, { id: 1, taskid: 0 }],
  [record, { id: '1', customerId: '4' }, { id: '1', customerId: '5' }, null],
  [record, null, { city: 'Bend' }, null],
  [record, { city: 'Salem' }, null, null],
  // Rows by their ids, whatever else is in the lists
  [
    lines,
    {
      worktype: [
        { id: '1', n: 1 },
        { id: '2', n: 1, m: 1 },
        { id: '3', n: 1 },
      ],
    },
    {
      worktype: [
        { id: 3, n: 2 },
        { id: 2, n: 2 },
      ],
    },
    {
      worktype: [
        { id: '1', n: 1 },
        { id: '2', m: 1 },
      ],
    },
    ofLines,
  ],
  [
    floors,
    { reportId: '1', floors: [{ id: '1', n: 1 }] },
    { reportId: 1, floors: [{ id: '1', n: 2 }] },
    null,
    ofFloors,
  ],
  // New rows have no ids yet, and whoever saves a record has them all again
  [floors, { reportId: '1', floors: [{ n: 1 }] }, { reportId: '1', floors: [{ n: 2 }] }, null, ofFloors],
  [
    floors,
    { reportId: '1', floors: [{ id: '1', n: 1 }, { n: 1 }] },
    { reportId: '1', floors: [{ n: 2 }] },
    { reportId: '1', floors: [{ id: '1', n: 1 }] },
    ofFloors,
  ],
  // What stands beside the rows sets nothing by itself
  [
    'Carpet/Report_Area/updateAreaOrder',
    { report_id: '8', areas: [{ id: '1', printorder: '2' }] },
    { report_id: '8', areas: [{ id: '1', printorder: '3' }] },
    null,
    ['areas.id'],
  ],
  // Sets of settings, with what names their record and what the URL was made with
  [
    'Janitorial/Report/setReportProposalData',
    { db: 'Janitorial', data: { reportid: '8', ps_job: 'Y', ticketId: '3' } },
    { db: 'Janitorial', data: { reportid: '8', ticketId: '4' } },
    { db: 'Janitorial', data: { reportid: '8', ps_job: 'Y' } },
    ['data.reportid'],
  ],
  [
    'Janitorial/Users/setAddress',
    { userId: '7', data: { city: 'Salem', zip: '97' } },
    { userId: '7', data: { city: 'Bend' } },
    { userId: '7', data: { zip: '97' } },
    ['userId'],
  ],
  [
    'carpet/Report/changeAssignedUser',
    { reportId: '8', userAccessId: '3' },
    { reportId: '8', userAccessId: '4' },
    null,
    ['reportId'],
  ],
])('of a change to %s with %j, one with %j leaves %j', (path, older, newer, left, subject) => {
  const [rest] = withoutOverwritten([change(path, older, subject)], change(path, newer, subject));
  expect(rest ? JSON.parse(rest.params!) : null).toEqual(left);
});

// Nothing here shows that both changes set the same record: the subject is missing or empty, an id
// is absent, or a value differs, as `field` does with in and out. The worktype without an id
// stays, whereas the floor without one went above because its `reportId` matched.
it.each<[string, object, object, string[]?]>([
  ['Janitorial/Customer', { name: 'A' }, { name: 'A' }],
  // Two rooms of one area, and a stored one beside a new one
  ['Carpet/Report_Area_Room/addRoom', { areaId: '5', sqft: 100 }, { areaId: '5', sqft: 200 }, []],
  ['Carpet/Report_Area_Room/saveRoom', { room: { areaId: '5' } }, { room: { areaId: '5' } }, ['room.id']],
  ['Carpet/Report_Area_Room/saveRoom', { room: { id: '1', n: 1 } }, { room: { n: 2 } }, ['room.id']],
  ['Janitorial/Report/settings', { data: { id: '8', a: 1 } }, { data: { id: '9', a: 2 } }, ['data.id']],
  [
    'Window/Floor/saveCount',
    { id: '1', field: 'in', n: 1 },
    { id: '1', field: 'out', n: 2 },
    ['id', 'field'],
  ],
  [lines, { worktype: [{ n: 1 }] }, { worktype: [{ n: 2 }, { id: '1', n: 2 }] }, ofLines],
  // As earlier versions have queued it
  ['Tickets/Ticket/archive', { id: '1', n: 1 }, { id: '1', n: 1 }],
])('leaves a change to %s with %j whole after one with %j', (path, older, newer, subject) => {
  const row = change(path, older, subject);
  expect(withoutOverwritten([row], change(path, newer, subject))).toEqual([row]);
});

// Newer values fill what they overwrote: the room gets 80 and Lobby beside its own `areaId`. Floor
// 1 takes the newer `n` and keeps its `m`, floor 2 goes because only its id is left, and floor 3
// stays as it was.
it.each<[object, object, object, string[]]>([
  [
    { roomInfo: { id: '1', sqft: 90, desc: 'Hall', areaId: '5' } },
    { roomInfo: { id: '1', sqft: 80, desc: 'Lobby' } },
    { roomInfo: { id: '1', sqft: 80, desc: 'Lobby', areaId: '5' } },
    ['roomInfo.id'],
  ],
  [
    {
      reportId: '8',
      floors: [
        { id: '1', n: 1, m: 1 },
        { id: '2', n: 1 },
        { id: '3', n: 1 },
      ],
    },
    {
      reportId: '8',
      floors: [
        { id: '1', n: 2 },
        { id: '2', n: 2 },
      ],
    },
    {
      reportId: '8',
      floors: [
        { id: '1', n: 2, m: 1 },
        { id: '3', n: 1 },
      ],
    },
    ofFloors,
  ],
])('leaves no gaps in %j, which goes out as it is, after a change with %j', (older, newer, left, subject) => {
  // The `rest` of the older change alone decides this, so the newer one can keep '{}'.
  const row = { ...change('Carpet/Room/set', older, subject), rest: null };
  const [rest] = withoutOverwritten([row], change('Carpet/Room/set', newer, subject));
  expect(JSON.parse(rest.params!)).toEqual(left);
});
