/*
 * Pins the exact sentences that describeChange builds from a queued row. The table of cases goes
 * through one test body, which turns each case into a row with JSON texts for its fields and its
 * subject. A separate test covers metric units, as the table leaves them at the default.
 */
import { api } from '@/wiring/settings';
import { describeChange } from './describeChange';

// Each case gives the path, the fields, the expected text, then optionally the record's name and
// the member paths that may hold its id. With `room.id` as such a path, `{ room: { id: '1' } }` is
// a change and `{ room: {} }` an addition. For Report/3, `reportid: '3'` repeats the target and is
// left out, so `notes` is the single field and gets named; `city` with `zip` leaves two, so only
// the customer is told. In the case of `taxes`, `usetaxes` must not count as a field, or the
// sentence would lose “payroll taxes”.
it.each<[string, object, string, string?, string[]?]>([
  ['Janitorial/Inspections/4', { id: '4', score: 87 }, 'Changing the score of an inspection'],
  ['Janitorial/InspectionInspectToItem/16', { ratingLevelsId: '1' }, 'Changing the rating of a rated item'],
  ['Janitorial/InspectionInspect/5', { name: 'Lobby 1', areaScore: 93 }, 'Changing the inspect “Lobby 1”'],
  [
    'Janitorial/ChecklistTasksToChecklistAreas/6',
    { isDone: '1' },
    'Changing the tick of a task of a checklist',
  ],
  ['Janitorial/CustomerBuilding', { buildingname: 'Annex' }, 'Adding the customer building “Annex”'],
  ['Janitorial/Customer/3', { city: 'Bend' }, 'Changing the city of the customer “Acme”', 'Acme'],
  [
    'Janitorial/Report/3',
    { reportid: '3', notes: 'Key' },
    'Changing the notes of the bid “Clinic nightly”',
    'Clinic nightly',
  ],
  ['Janitorial/Report/3', { frequencyid: '7' }, 'Changing the frequency of a bid'],
  ['Janitorial/Users_proposals/3', { id: '3', userhours: '4.0' }, 'Changing the hours of a proposal'],
  [
    'Janitorial/Users_proposals/3',
    { id: '3', taxes: '9.0', usetaxes: 'd' },
    'Changing the payroll taxes of a proposal',
  ],
  ['Janitorial/Customer/3', { city: 'Bend', zip: '1' }, 'Changing the customer “Acme”', 'Acme'],
  ['Janitorial/Checklist/setResultForActiveChecklistsInTicket', { ticketId: '7' }, 'Changing a checklist'],
  ['Carpet/Report/delete', { db: 'Carpet', reportId: '9' }, 'Deleting a bid'],
  ['Carpet/Report_Area_Room/saveRoom', { room: { id: '1' } }, 'Changing a room', undefined, ['room.id']],
  ['Carpet/Report_Area_Room/saveRoom', { room: {} }, 'Adding a room', undefined, ['room.id']],
  [
    'Carpet/Report_Area_Room/saveRoom',
    { roomInfo: { description: 'Hall', qty: '1', length: '20.0', width: 15, sqft: 300, surface: 'hardwax' } },
    'Adding the room “Hall”, 20 × 15 ft, waxable',
    undefined,
    ['roomInfo.id'],
  ],
  [
    'Janitorial/Users_areaRoom/addMeasurementToRoom',
    { measurementInfo: { description: 'Office', qty: 3, length: 0, width: 0, sqft: '120.5' } },
    'Adding the room “Office”, 3 of 120.5 sq ft',
    undefined,
    [],
  ],
  [
    'Janitorial/Users_areaRoom/addRoomToArea',
    { report_id: '5', area_id: 'Lobby', a2b_id: '50', sqft: 400, floortype: 'wood' },
    'Adding the room “Lobby”, 400 sq ft, wood',
    undefined,
    [],
  ],
  [
    'Janitorial/Users_stairwells/saveStairs',
    { stairInfo: { description: 'East', qty: 2, sqft: 3 } },
    'Adding the stairwell “East”, 2 of 3 stories',
    undefined,
    ['stairInfo.roomid'],
  ],
  [
    'Carpet/Report_Area_Room/saveRoom',
    { roomInfo: { id: '1', surface: 'wood' } },
    'Changing the room “Hall”, wood',
    'Hall',
    ['roomInfo.id'],
  ],
  ['Janitorial/Users_areaRoom/calculateItemCounts', {}, 'Changing a room', undefined, ['*']],
  ['Janitorial/Users_areaBuilding/deleteArea', { id: '4' }, 'Deleting an area'],
  ['Janitorial/Users_taskstoarea/setTaskDesc', { id: '4' }, 'Changing a task'],
  ['Tile/Report_Worktype_Area/deleteWorktype', { id: '4' }, 'Deleting a kind of work'],
  ['carpet/CP_User_WorkTypeWording/deleteWording', { id: '4' }, 'Deleting a wording'],
  ['Tickets/Ticket/removeTemplateId', { id: '701' }, 'Changing a ticket'],
])(
  'tells a change to %s in the words of the screens',
  (path, fields, text, recordName: string | null = null, names?: string[]) => {
    // JSON.stringify gives undefined for a missing `names`, which becomes null here; an empty list
    // stays '[]', and such cases expect an addition.
    const [params, subject] = [fields, names].map((value) => JSON.stringify(value) ?? null);
    const ofRow = { owner: '7', query: null, requestKey: 'k', recordName };
    // The type is SAVE in every case, so “Deleting” can come only from an action whose name starts
    // with “delete”; `removeTemplateId` is therefore told as a change.
    expect(describeChange({ ...ofRow, type: 'SAVE', url: `${api}/${path}`, params, subject })).toBe(text);
  },
);

it('tells a room in the units in which it was measured', () => {
  const roomInfo = { description: 'Hall', length: '19.6850394', width: '9.8425197' };
  // No member is named as the id, so the room counts as new.
  const row = { type: 'SAVE', url: `${api}/Carpet/Report_Area_Room/saveRoom`, subject: '[]' } as const;
  const ofRow = { owner: '7', query: null, requestKey: 'k', recordName: null };
  const params = JSON.stringify({ roomInfo });
  // The lengths are held in feet: 19.6850394 × 0.3048 is 6 m and 9.8425197 × 0.3048 is 3 m, told
  // without decimals.
  expect(describeChange({ ...ofRow, ...row, params }, true)).toBe('Adding the room “Hall”, 6 × 3 m');
});
