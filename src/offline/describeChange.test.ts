import { api } from '@/wiring/settings';
import { describeChange } from './describeChange';

it.each([
  ['Janitorial/Inspections/4', { id: '4', score: 87 }, 'Changing the score of an inspection'],
  ['Janitorial/InspectionInspectToItem/16', { ratingLevelsId: '1' }, 'Changing the rating of a rated item'],
  ['Janitorial/InspectionInspect/5', { name: 'Lobby 1', areaScore: 93 }, 'Changing the inspect “Lobby 1”'],
  [
    'Janitorial/ChecklistTasksToChecklistAreas/6',
    { isDone: '1' },
    'Changing the tick of a task of a checklist',
  ],
  ['Janitorial/CustomerBuilding', { buildingname: 'Annex' }, 'Adding the customer building “Annex”'],
])('tells a change to %s in the words of the screens', (path, fields, text) => {
  const request = { type: 'SAVE', url: `${api}/${path}`, params: JSON.stringify(fields) } as const;
  expect(describeChange(request)).toBe(text);
});
