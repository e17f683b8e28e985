/*
 * Creates one checklist with a single area and 200 open tasks, already tied to a ticket and a
 * user. The rows are written top down, because the area needs the checklist's id and the tasks
 * need the area's.
 */
import type { Site } from '../../site.ts';
import { areaOfChecklist, checklist, taskOfArea } from '../../tables/checklists/tables.ts';
import { brightside } from '../account/people.ts';
import { daysFromNow } from '../days.ts';

/**
 * Fixed, so the checklist can be found under the same id each time.
 */
const id = '9000';

/** Checklist 9000, in progress on the ticket 704, to feel how ticking behaves: 200 tasks in one area. */
export function largeChecklist(site: Site) {
  const records = site.records(brightside);
  records.create(
    checklist,
    {
      checklistName: 'Cascade Tower, every room',
      customerId: '12',
      isResults: '0',
      ticketId: '704',
      userAccessId: '62',
      dateStarted: daysFromNow(0),
    },
    id,
  );
  const { id: checklistAreasToChecklistId } = records.create(areaOfChecklist, {
    checklistId: id,
    printOrder: 1,
    originalName: 'Rooms',
    originalNameLang: 'en',
  });
  for (let room = 1; room <= 200; room++) {
    // The task ids put a 9 before the room number, from '91' to '9200', so no two are alike.
    records.create(taskOfArea, {
      checklistAreasToChecklistId,
      checklistTaskId: `9${room}`,
      printOrder: room,
      isDone: '0',
      taskDesc: `Empty the bins and wipe the desks of room ${room}`,
      taskDescLang: 'en',
    });
  }
}
