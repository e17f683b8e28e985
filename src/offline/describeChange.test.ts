import { api } from '@/wiring/settings';
import { describeChange } from './describeChange';

it.each<[string, object, string, string?]>([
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
  ['Janitorial/Customer/3', { city: 'Bend', zip: '1' }, 'Changing the customer “Acme”', 'Acme'],
  ['Janitorial/Checklist/setResultForActiveChecklistsInTicket', { ticketId: '7' }, 'Changing a checklist'],
  ['Carpet/Report/delete', { db: 'Carpet', reportId: '9' }, 'Deleting a bid'],
  ['Carpet/Report_Area_Room/saveRoom', { roomInfo: {} }, 'Changing a room'],
  ['Janitorial/Users_areaBuilding/deleteArea', { id: '4' }, 'Deleting an area'],
  ['Janitorial/Users_tasks/addCustomTaskAngular', {}, 'Adding a task'],
  ['Tickets/Ticket/removeTemplateId', { id: '701' }, 'Changing a ticket'],
])(
  'tells a change to %s in the words of the screens',
  (path, fields, text, recordName: string | null = null) => {
    const params = JSON.stringify(fields);
    const request = { type: 'SAVE', url: `${api}/${path}`, params, recordName } as const;
    expect(describeChange(request)).toBe(text);
  },
);
