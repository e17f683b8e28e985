import { api } from '@/wiring/settings';
import { describeChange } from './describeChange';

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
  ['Janitorial/Customer/3', { city: 'Bend', zip: '1' }, 'Changing the customer “Acme”', 'Acme'],
  ['Janitorial/Checklist/setResultForActiveChecklistsInTicket', { ticketId: '7' }, 'Changing a checklist'],
  ['Carpet/Report/delete', { db: 'Carpet', reportId: '9' }, 'Deleting a bid'],
  ['Carpet/Report_Area_Room/saveRoom', { room: { id: '1' } }, 'Changing a room', undefined, ['room.id']],
  ['Carpet/Report_Area_Room/saveRoom', { room: {} }, 'Adding a room', undefined, ['room.id']],
  ['Janitorial/Users_areaRoom/calculateItemCounts', {}, 'Changing a room', undefined, ['*']],
  ['Janitorial/Users_areaBuilding/deleteArea', { id: '4' }, 'Deleting an area'],
  ['Janitorial/Users_taskstoarea/setTaskDesc', { id: '4' }, 'Changing a task'],
  ['Tile/Report_Worktype_Area/deleteWorktype', { id: '4' }, 'Deleting a kind of work'],
  ['carpet/CP_User_WorkTypeWording/deleteWording', { id: '4' }, 'Deleting a wording'],
  ['Tickets/Ticket/removeTemplateId', { id: '701' }, 'Changing a ticket'],
])(
  'tells a change to %s in the words of the screens',
  (path, fields, text, recordName: string | null = null, names?: string[]) => {
    const [params, subject] = [fields, names].map((value) => JSON.stringify(value) ?? null);
    const ofRow = { owner: '7', query: null, requestKey: 'k', recordName };
    expect(describeChange({ ...ofRow, type: 'SAVE', url: `${api}/${path}`, params, subject })).toBe(text);
  },
);
