/*
 * Builds the demo checklists: blueprints for customers and buildings, and copies of them worked
 * through on tickets. `demoChecklists` creates a bare 'Evening round', which `checklistWork` later
 * finds by name and fills, so it has to run first. Tickets must be there as well, since they
 * decide which customers get blueprints. `addBlueprint` and `addAreas` write the blueprints, while
 * `start` copies one for a ticket and ticks tasks on the copy, leaving the blueprint as it was.
 */
import type { Site } from '../../site.ts';
import type { Records } from '../../store/records.ts';
import type { Row } from '../../store/table.ts';
import { areasOf, copyForTicket, tasksOf } from '../../tables/checklists/checklists.ts';
import {
  areaOfChecklist,
  checklist,
  checklistArea,
  checklistCategory,
  checklistTask,
  taskOfArea,
} from '../../tables/checklists/tables.ts';
import { ticket } from '../../tables/tickets/tables.ts';
import { brightside } from '../account/people.ts';
import { blueprints, categories, inSpanish, type Blueprint } from './blueprints.ts';

export function demoChecklists(site: Site) {
  const records = site.records(brightside);
  records.create(checklist, { checklistName: 'Evening round', customerId: '112', isResults: '0' });
}

/** Blueprints for many places, what was worked through on past tickets, and what is under way today. */
export function checklistWork(site: Site) {
  const records = site.records(brightside);
  // Comes before any blueprint is added, because `addAreas` and `addBlueprint` find their category
  // by name.
  categories.forEach((categoryName, at) =>
    records.create(checklistCategory, { categoryName, printOrder: at + 1 }),
  );
  const evening = records.first(checklist, { checklistName: 'Evening round' })!;
  addAreas(records, evening['id'], blueprints.nightly);

  const { nightly, clinic, restrooms, moveOut, empty } = blueprints;
  // Without a building the checklist belongs to the customer as a whole.
  const at = (blueprint: Blueprint, customerId: string, customerBuildingId?: string) =>
    addBlueprint(records, blueprint, customerId, customerBuildingId);
  const practice = at(clinic, '12');
  at(restrooms, '12');
  at(empty, '12');
  at(restrooms, '12', '12');
  at(restrooms, '12', '13');
  at(moveOut, '112', '14');
  at(moveOut, '112', '15');
  at(nightly, '120', '16');
  // Each customer with tickets counts once, however many tickets there are. The ids are made
  // strings so that the set compares them alike.
  const served = new Set(records.find(ticket).map(({ customerId }) => String(customerId)));
  for (const [index, id] of [...served].entries()) {
    at(nightly, id);
    // Every second customer, from the second on, gets the restroom check too.
    if (index % 2) at(restrooms, id);
  }

  // Today's ticket 704 is half done; 707 and the past rounds are complete, one of them not quite.
  start(records, practice, records.get(ticket, '704')!, '64', (task) => task % 3 !== 2);
  // The 14 most recent completed tickets, latest first.
  const past = records.find(ticket, { status: 'Completed' }, { sort: '-startTime' }).slice(0, 14);
  past.forEach((done, index) => {
    // Asking for no ticket keeps to blueprints; otherwise a copy that `start` made in an earlier
    // turn could be copied again.
    const own = records.first(checklist, { customerId: done['customerId'], ticketId: null });
    if (!own) return;
    // Rounds 1, 5, 9 and 13 leave tasks 3, 8, 13 and so on open, which is 4 of the 23 in a nightly
    // round. The other rounds are ticked throughout.
    const isTicked = (task: number) => index % 4 !== 1 || task % 5 !== 3;
    const { id } = start(records, own, done, ['64', '61', '65'][index % 3], isTicked);
    // Set on the copy alone, which marks it as results while the blueprint keeps its '0'.
    records.save(checklist, id, { isResults: '1' });
  });
}

function addBlueprint(
  records: Records,
  blueprint: Blueprint,
  customerId: string,
  customerBuildingId?: string,
): Row {
  const category = records.first(checklistCategory, { categoryName: blueprint.category });
  const row = records.create(checklist, {
    customerId,
    customerBuildingId,
    isResults: '0',
    checklistName: blueprint.name,
    userMainCategoryId: category?.['id'],
  });
  addAreas(records, row['id'], blueprint);
  return row;
}

function addAreas(records: Records, checklistId: unknown, { areas, category }: Blueprint) {
  const categoryId = records.first(checklistCategory, { categoryName: category })?.['id'];
  Object.entries(areas).forEach(([originalName, tasks], areaAt) => {
    const named = { areaName: originalName };
    // Areas are shared by name: 'Restrooms' has one row here, however many checklists include it.
    // What belongs to one checklist goes into `areaOfChecklist` below.
    const { id: areaId } = records.first(checklistArea, named) ?? records.create(checklistArea, named);
    const area = records.create(areaOfChecklist, {
      checklistId: String(checklistId),
      areaId,
      originalName,
      printOrder: areaAt + 1,
      originalNameLang: inSpanish[originalName] ? 'es-MX' : 'en',
      originalNameEn: inSpanish[originalName] ?? originalName,
    });
    tasks.forEach((task, taskAt) => {
      // A plain string counts as English and serves as its own translation.
      const { text, language, english } =
        typeof task === 'string' ? { text: task, language: 'en', english: task } : task;
      // Tasks are shared by their text, and a shared row keeps the category and print order of its
      // first use. 'Sweep and mop the floor' is task 1 at the entrance and task 5 in the kitchen;
      // only the `taskOfArea` rows hold both positions.
      const { id: checklistTaskId } =
        records.first(checklistTask, { taskDesc: text }) ??
        records.create(checklistTask, { taskDesc: text, categoryId, printOrder: taskAt + 1 });
      records.create(taskOfArea, {
        checklistTaskId,
        checklistAreasToChecklistId: area['id'],
        printOrder: taskAt + 1,
        taskDesc: text,
        taskDescLang: language,
        taskDescEn: english,
        isDone: '0',
      });
    });
  });
}

/** Begun by that user on the ticket, with the tasks ticked whose number says so. */
function start(
  records: Records,
  blueprint: Row,
  on: Row,
  userAccessId: string,
  isTicked: (task: number) => boolean,
): Row {
  // Tickets without a start time fall back to their scheduled date.
  const dateStarted = on['startTime'] ?? on['scheduledDate'];
  const copy = copyForTicket(records, blueprint, { ticketId: on['id'], userAccessId, dateStarted });
  // Tasks are numbered from 0 straight through the areas: in the practice's checklist, number 4 is
  // the first task of treatment room 1.
  const tasks = areasOf(records, copy['id']).flatMap(({ id }) => tasksOf(records, id));
  tasks.forEach(({ id }, at) => {
    if (isTicked(at)) records.save(taskOfArea, id, { isDone: '1' });
  });
  return copy;
}
