import { table } from '../store/table.ts';

/** How often a building is cleaned, in visits a week. */
export const buildingFrequency = table('Janitorial/BuildingFrequency', {
  key: 'bfrequencyid',
  columns: 'bfrequencydesc',
  numbers: 'bfrequency printorder',
  shared: true,
});
