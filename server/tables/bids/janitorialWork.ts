import type { Records } from '../../store/records.ts';
import type { Row } from '../../store/table.ts';
import { sameId } from '../../store/values.ts';
import { areas } from './catalogue/buildings.ts';
import { entry } from './catalogue/entries.ts';
import { oneTimeId, taskFrequencies } from './catalogue/frequencies.ts';
import { items, tasks, workOfKind, type AreaWork, type Item, type Task } from './catalogue/janitorial.ts';
import { roomsOfArea, sqftOf, type Reader } from './footage.ts';
import { areaItem, areasOf, areaTask, bidTask, itemTask } from './partTables.ts';

/** The tasks and items that the catalogue has for an area of a janitorial bid. */
export const catalogueWorkOf = (area: Row): AreaWork => workOfKind[entry(areas, area['catalogueId']).kind];

/** A task is done as often as it is due, but no more often than the crew comes. */
export function defaultFrequency(task: Task, visitFrequencyId: unknown): number {
  if (sameId(oneTimeId, visitFrequencyId)) return oneTimeId;
  const due = entry(taskFrequencies, task.frequencyId);
  const visits = entry(taskFrequencies, visitFrequencyId);
  return due.visitsAWeek < visits.visitsAWeek ? due.id : visits.id;
}

/** All areas of a bid share its one record of a task, through which a wording reaches them all. */
export function addAreaTask(records: Records, area: Row, task: Task): Row {
  const ofBid = { reportid: area['bidId'], taskid: task.id };
  const { id } =
    records.first(bidTask, ofBid) ??
    records.create(bidTask, { ...ofBid, taskdesc: task.description, minutes: 0 });
  return records.create(areaTask, { bidAreaId: area['id'], usertaskid: id, ...frequencies(task, area) });
}

export function addAreaItem(records: Records, area: Row, item: Item): Row {
  const added = records.create(areaItem, {
    bidAreaId: area['id'],
    itemid: item.id,
    itemdesc: item.description,
    standard: catalogueWorkOf(area).items.includes(item),
    defaultqty: expectedCount(item, sqftOf(roomsOfArea(records, 'Janitorial', area['id']))),
  });
  for (const task of item.tasks) {
    const wording = { taskid: task.id, taskdesc: task.description };
    records.create(itemTask, { areaItemId: added['id'], ...wording, ...frequencies(task, area) });
  }
  return added;
}

/** Estimates an area's fixtures from its footage. What a user has counted stays. */
export function countItems(records: Records, bidAreaId: unknown) {
  const sqft = sqftOf(roomsOfArea(records, 'Janitorial', bidAreaId));
  for (const { id, itemid } of records.find(areaItem, { bidAreaId })) {
    records.save(areaItem, id, { defaultqty: expectedCount(entry(items, itemid), sqft) });
  }
}

/** The standard frequencies of an area's tasks follow its visits. What a user has chosen stays. */
export function setAreaFrequency(records: Records, bidAreaId: unknown, frequencyId: unknown) {
  records.save(areasOf.Janitorial.areas, bidAreaId, { frequencyId });
  const standardOf = (taskId: unknown) => {
    const task = tasks.find(({ id }) => sameId(id, taskId));
    return { frequencyid: task ? defaultFrequency(task, frequencyId) : frequencyId };
  };
  for (const { id, usertaskid } of records.find(areaTask, { bidAreaId })) {
    records.save(areaTask, id, standardOf(records.get(bidTask, usertaskid)!['taskid']));
  }
  for (const item of records.find(areaItem, { bidAreaId })) {
    for (const { id, taskid } of records.find(itemTask, { areaItemId: item['id'] })) {
      records.save(itemTask, id, standardOf(taskid));
    }
  }
}

const expectedCount = (item: Item, sqft: number) => Math.max(1, Math.round(sqft / item.sqftEach));

const frequencies = (task: Task, area: Row) => ({
  frequencyid: defaultFrequency(task, area['frequencyId']),
  userfrequencyid: 0,
});

/** Whether a task suits the floors that were measured in an area. */
export function floorTest(records: Reader, area: Row): (taskId: unknown) => boolean {
  const floors = roomsOfArea(records, 'Janitorial', area['id']).map(({ surface }) =>
    surface === 'carpet' ? 'carpet' : 'hard',
  );
  return (taskId) => {
    const floor = tasks.find(({ id }) => sameId(id, taskId))?.floor;
    return !floor || !floors.length || floors.includes(floor);
  };
}
