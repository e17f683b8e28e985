// What actions, pages and the demo data share: checklists as they are shown, and their copies.
import type { Call } from '../../api/call.ts';
import type { UserRecords } from '../../rights/userRecords.ts';
import type { Records } from '../../store/records.ts';
import type { Fields, Row } from '../../store/table.ts';
import { isOn } from '../../store/values.ts';
import { customer, customerBuilding } from '../customers/tables.ts';
import { personOf } from '../employees/people.ts';
import { listDays } from '../taskLists.ts';
import { ticket } from '../tickets/tables.ts';
import { areaImage, areaOfChecklist, checklist, checklistCategory, taskOfArea } from './tables.ts';

/**
 * The kind isn't stored. It follows from two columns, so a change to `isResults` or `ticketId`
 * moves a checklist from one list to another.
 */
export type Kind = 'blueprint' | 'inProgress' | 'result';

/**
 * `isResults` is asked first because a result may keep its ticket: ticket 701 with `isResults` on
 * is a result, with it off it is in progress. A ticket id of null or '0' makes a blueprint.
 */
export function kindOf({ ticketId, isResults }: Row): Kind {
  if (isOn(isResults)) return 'result';
  return Number(ticketId) ? 'inProgress' : 'blueprint';
}

/**
 * Numbers as text. `percentTasksCompleted` is a share from 0 to 1 in spite of its name: 3 of 4
 * tasks give '0.75'.
 */
export interface Progress {
  completedTasks: string;
  numTasks: string;
  percentTasksCompleted: string;
}

/** How far each of these checklists has come. Asks once for them all, whose tasks may be thousands. */
export function progressOf(records: UserRecords, checklists: Row[]): Map<string, Progress> {
  // Without checklists there is no first id to read, so nothing is asked and the result is an
  // empty map.
  const all = checklists.length ? records.forPartsOf(checklist, checklists[0]['id']) : undefined;
  // Each checklist starts at zero, so one without areas or tasks still gets its counts.
  const counts = new Map(checklists.map(({ id }) => [String(id), { done: 0, tasks: 0 }]));
  // Leads from an area's id to the very count object held in `counts`, so counting through
  // `owners` fills `counts` too. The areas are found without a filter; one of a checklist that
  // wasn't asked about leads to undefined.
  const owners = new Map(
    all?.find(areaOfChecklist).map(({ id, checklistId }) => [id, counts.get(String(checklistId))]),
  );
  for (const task of all?.find(taskOfArea) ?? []) {
    const count = owners.get(task['checklistAreasToChecklistId']);
    // The task belongs to an area of some other checklist.
    if (!count) continue;
    count.tasks++;
    if (isOn(task['isDone'])) count.done++;
  }
  // With no tasks the share is 0, since 0 / 0 would come out as 'NaN'.
  return new Map(
    [...counts].map(([id, { done, tasks }]) => [
      id,
      {
        completedTasks: String(done),
        numTasks: String(tasks),
        percentTasksCompleted: String(tasks ? done / tasks : 0),
      },
    ]),
  );
}

/** Checklists with the names, addresses and counts that the app shows. */
export function shownChecklists(call: Pick<Call, 'records' | 'user'>, rows: Row[]): Row[] {
  const { records } = call;
  const days = listDays(call);
  const progress = progressOf(records, rows);
  // Each table is read once and indexed by id, so a row costs a lookup and not a search. The names
  // on the left must stay in the order of the tables below.
  const [customers, buildings, tickets, categories] = [
    customer,
    customerBuilding,
    ticket,
    checklistCategory,
  ].map((table) => new Map(records.find(table).map((row) => [row['id'], row])));
  return rows.map((row) => {
    const client = customers.get(row['customerId']);
    const building = buildings.get(row['customerBuildingId']);
    const started = row['dateStarted'];
    // Later entries win over columns of the same name in the row. A customer, building, ticket or
    // category that isn't found gives null, so the columns are there all the same.
    return {
      ...row,
      customerName: client?.['name'] ?? null,
      customerAddress: client?.['address'] ?? null,
      customerCity: client?.['city'] ?? null,
      customerState: client?.['state'] ?? null,
      customerZip: client?.['zip'] ?? null,
      buildingname: building?.['buildingname'] ?? null,
      buildingAddress: building?.['address'] ?? null,
      buildingCity: building?.['city'] ?? null,
      buildingState: building?.['state'] ?? null,
      buildingZip: building?.['zip'] ?? null,
      ...personOf(records, row['userAccessId']),
      ticketNumber: tickets.get(row['ticketId'])?.['ticketNumber'] ?? null,
      categoryName: categories.get(row['userMainCategoryId'])?.['categoryName'] ?? null,
      displayDate: started ? days.workdayOf(String(started)) : null,
      dateStartedTZ: started ? days.clockOf(String(started)) : null,
      ...progress.get(String(row['id'])),
    };
  });
}

/** A copy for one ticket, with every area and task in its order, and nothing ticked. */
export function copyForTicket(all: Records, blueprint: Row, fields: Fields): Row {
  const { id: _id, ...columns } = blueprint;
  // `fields` comes last, so the caller sets the ticket and the user and may override everything
  // above it. `originalChecklistId` is what later hides the blueprint from a user who has begun
  // it.
  const copy = all.create(checklist, {
    ...columns,
    dateCreated: null,
    dateStarted: new Date().toISOString(),
    isResults: '0',
    originalChecklistId: blueprint['id'],
    ...fields,
  });
  // An area has to be created before its tasks, which need its new id: if area 10 is copied as
  // area 50, the tasks are read by 10 and written with 50.
  for (const area of areasOf(all, blueprint['id'])) {
    const { id } = all.create(areaOfChecklist, { ...area, checklistId: copy['id'] });
    for (const task of tasksOf(all, area['id']))
      all.create(taskOfArea, { ...task, checklistAreasToChecklistId: id, isDone: '0' });
  }
  return copy;
}

/**
 * Takes anything with a `find`, so it works on a user's records as well as on wider ones. A
 * missing id is looked up as null.
 */
export const areasOf = (records: Pick<Records, 'find'>, checklistId: unknown) =>
  records.find(areaOfChecklist, { checklistId: checklistId ?? null }, { sort: 'printOrder' });

export const tasksOf = (records: Pick<Records, 'find'>, checklistAreasToChecklistId: unknown) =>
  records.find(
    taskOfArea,
    { checklistAreasToChecklistId: checklistAreasToChecklistId ?? null },
    { sort: 'printOrder' },
  );

/**
 * Tasks and images are found through the ids of the areas, so the areas go last; removed first,
 * they would leave their parts behind with nothing leading to them. The checklist itself stays,
 * for the caller to deal with.
 */
export function removeParts(all: Records, checklistId: unknown): void {
  for (const { id } of areasOf(all, checklistId)) {
    all.remove(taskOfArea, { checklistAreasToChecklistId: id });
    all.remove(areaImage, { checklistAreaId: id });
  }
  all.remove(areaOfChecklist, { checklistId });
}
