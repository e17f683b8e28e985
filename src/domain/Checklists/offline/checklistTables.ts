import type { LocalTable } from '@/offline/localRows';

/** Photos taken offline. The area is always one of the server's, and `name` is the photo's file on the device. */
export const areaImageTable: LocalTable = {
  name: 'ChecklistImagesToChecklistArea',
  id: 'localImageId',
  columns: ['checklistAreaId', 'name'],
};
