/*
 * Answers the requests about the work inside a bid's areas: tasks and items of janitorial areas,
 * and tasks of moving layouts. A janitorial task is stored in two rows, one for the whole bid and
 * a link for the area, and tasksOf merges them for the lists. A change to the bid's row therefore
 * shows in all areas that link to it, while a change to the link stays in one area. Adding work to
 * an area starts with toChange, and the new rows are written through the records that it returns.
 */
import { actionsOf } from '../../../api/actions.ts';
import type { Call } from '../../../api/call.ts';
import type { Fields, Row, Table } from '../../../store/table.ts';
import { sameId } from '../../../store/values.ts';
import { amount } from '../amount.ts';
import { entry } from '../catalogue/entries.ts';
import { taskFrequencies } from '../catalogue/frequencies.ts';
import { items, tasks } from '../catalogue/janitorial.ts';
import { layouts } from '../catalogue/layouts.ts';
import { roomsOfArea } from '../footage.ts';
import { addAreaItem, addAreaTask, catalogueWorkOf, floorTest } from '../janitorialWork.ts';
import { removeWithParts } from '../parts.ts';
import {
  areaItem,
  areasOf,
  areaTask,
  bidTask,
  itemTask,
  layoutTask,
  savedJanitorialTask,
} from '../partTables.ts';
import { firstOf } from '../spellings.ts';

const { areas, rooms } = areasOf.Janitorial;

/**
 * Object() turns a missing part into an empty object, so reading a field from it gives undefined
 * instead of throwing.
 */
const part = (call: Call, name: string) => Object(call.body[name]) as Fields;
/**
 * What gets stored is the id of the catalogue's entry, not the value as it was sent.
 */
const chosenFrequency = (sent: Fields) => ({
  userfrequencyid: entry(taskFrequencies, sent['userfrequencyid']).id,
});

/** The row, and all records for changing what lies below it. */
function toChange({ records }: Call, table: Table, id: unknown) {
  const all = records.forChangeOf(table, id);
  return { all, row: all.get(table, id)! };
}

/** An area's tasks, each with the bid's record of it. */
function tasksOf({ records }: Call, area: Row): Row[] {
  // The link names the bid's record in usertaskid, and the wording, the minutes and the
  // catalogue's task id come from there.
  return records.find(areaTask, { bidAreaId: area['id'] }).map((link) => {
    const { taskid, savedTaskId, taskdesc, minutes } = records.get(bidTask, link['usertaskid'])!;
    const ids = { taskid, savedTaskId, user_taskid: link['usertaskid'], areaid: area['catalogueId'] };
    // The order of the spreads matters. The link's id stays, as the later parts have none, but its
    // own taskdesc gives way to the bid's wording; getTaskDesc is what answers with the area's
    // own.
    return { ...link, ...ids, taskdesc, minutes };
  });
}

/** A list about the area that this field names; empty when there is no such area. */
const ofArea = (field: string, list: (call: Call, area: Row) => unknown[]) => (call: Call) => {
  const area = call.records.get(areas, call.body[field]);
  return area ? list(call, area) : [];
};

/**
 * Adds a task that isn't from the catalogue, which is marked by taskid 0. The bid's record has to
 * come first because the link needs its id. The link starts with the area's frequency, and
 * savedTaskId lets the list of saved tasks leave this one out later.
 */
function addWrittenTask(call: Call, savedTaskId: unknown) {
  const [custom, data] = [part(call, 'customData'), part(call, 'data')];
  const { all, row: area } = toChange(call, areas, data['u_a2b__id']);
  const wording = { taskdesc: custom['taskdesc'], minutes: amount(custom['minutes']) };
  const task = all.create(bidTask, { reportid: area['bidId'], taskid: 0, savedTaskId, ...wording });
  all.create(areaTask, {
    bidAreaId: area['id'],
    usertaskid: task['id'],
    frequencyid: area['frequencyId'],
    ...chosenFrequency(data),
  });
}

export const areaTaskActions = actionsOf(bidTask, {
  getTasks_byAreaId_surface: ofArea('areaid', (call, area) => {
    // A task that doesn't suit the area's floor is left out of the answer, but its rows stay in
    // the records.
    const suits = floorTest(call.records, area);
    return tasksOf(call, area).filter(({ taskid }) => suits(taskid));
  }),
  getNewTasks_byUA2BId: ofArea('ua2b_id', (call, area) => {
    const [work, used, suits] = [catalogueWorkOf(area), tasksOf(call, area), floorTest(call.records, area)];
    // Offers the catalogue's work for this area, without what the floor rules out or the area
    // already has. The user_taskid is the bid's record if another area brought the task in, else
    // null. Task 7 gets the code T007.
    return [...work.tasks, ...work.moreTasks]
      .filter(({ id }) => suits(id) && !used.some(({ taskid }) => sameId(taskid, id)))
      .map(({ id, description }) => ({
        taskid: String(id),
        user_taskid: call.records.first(bidTask, { reportid: area['bidId'], taskid: id })?.['id'] ?? null,
        taskdesc: description,
        taskcode: `T${String(id).padStart(3, '0')}`,
      }));
  }),
  getNewCustomTasks_byUA2Bid: ofArea('ua2b_id', (call, area) => {
    const used = tasksOf(call, area);
    // Saved tasks belong to a user, so the list holds those of the asking one. They are matched by
    // savedTaskId, since taskid is 0 for all written tasks.
    return call.records
      .find(savedJanitorialTask, { userAccessId: call.user.accessId })
      .filter(({ id }) => !used.some(({ savedTaskId }) => sameId(savedTaskId, id)))
      .map(({ id, description, userAccessId }) => ({
        taskid: '0',
        user_taskid: id,
        taskdesc: description,
        taskcode: description,
        userAccess_id: userAccessId,
      }));
  }),
  addTaskAngular: (call) => {
    const data = part(call, 'data');
    const { all, row: area } = toChange(call, areas, data['u_a2b__id']);
    const task = entry(tasks, data['user_tasks__taskid']);
    // Offline, the cached offers still hold a task whose add waits in the queue.
    const link = tasksOf(call, area).find(({ taskid }) => sameId(taskid, task.id));
    // If the area already has the task, this changes its frequency and nothing else. Sending the
    // same add twice therefore leaves one link.
    all.save(areaTask, (link ?? addAreaTask(all, area, task))['id'], chosenFrequency(data));
  },
  addCustomTaskAngular: (call) => addWrittenTask(call, part(call, 'customData')['customId']),
  // Keeps the written task for later bids and adds it to the area as well. The saved row is
  // created first, because addWrittenTask records its id.
  saveCustomTaskAngular: (call) => {
    const { taskdesc, minutes } = part(call, 'customData');
    const saved = call.records.create(savedJanitorialTask, {
      userAccessId: call.user.accessId,
      description: taskdesc,
      minutes,
      areaid: part(call, 'data')['area__id'],
    });
    addWrittenTask(call, saved['id']);
  },
  // The minutes are on the bid's record, so they change in all areas that have the task.
  updateMinutes: ({ records, body }) => {
    records.save(bidTask, body['id'], { minutes: amount(body['minutes']) });
  },
  deleteTask: ({ records, body }) => {
    // Has to be read before the link goes, as the link is what names the bid's record.
    const usertaskid = records.get(areaTask, body['id'])?.['usertaskid'];
    records.remove(areaTask, body['id']);
    // The bid's record goes with its last link. With the task in two areas, the first delete
    // leaves the record for the other area and the second removes it.
    if (usertaskid && !records.first(areaTask, { usertaskid })) records.remove(bidTask, usertaskid);
  },
  updateAreaDifficulty: ({ records, body }) => {
    // The difficulty isn't kept on the area itself but as the density of its rooms, so all of them
    // get the same value.
    for (const { id } of roomsOfArea(records, 'Janitorial', body['areaid'])) {
      records.save(rooms, id, { density: body['density'] });
    }
  },
});

/**
 * A wording can be set on one area's link or on the bid's record for all areas. These actions keep
 * the two apart: the link's taskdesc is filled just when that area has a wording of its own.
 */
export const taskWordingActions = actionsOf(areaTask, {
  // Answers with an empty text both when the area lacks the task and when it has no wording of its
  // own.
  getTaskDesc: ({ records, body }) =>
    records.first(areaTask, { bidAreaId: body['user_areaId'], usertaskid: body['userTaskId'] })?.[
      'taskdesc'
    ] ?? '',
  setTaskDesc: ({ records, body }) => {
    records.save(areaTask, body['id'], { taskdesc: body['taskDesc'] });
  },
  setAllTaskDesc: ({ records, body }) => {
    const usertaskid = records.save(bidTask, body['userTaskId'], { taskdesc: body['taskDesc'] })['id'];
    // Without this, an area's earlier wording would remain and hide the new common one.
    for (const { id } of records.find(areaTask, { usertaskid }))
      records.save(areaTask, id, { taskdesc: null });
  },
  updateFrequency: ({ records, body }) => {
    records.save(areaTask, body['id'], chosenFrequency(body));
  },
  resetUserFreq: ({ records, body }) => {
    for (const { id } of records.find(areaTask, { bidAreaId: body['user_areaid'] })) {
      records.save(areaTask, id, { userfrequencyid: 0 });
    }
  },
});

const itemsOf = ({ records }: Call, area: Row) => records.find(areaItem, { bidAreaId: area['id'] });

function addItem(call: Call) {
  const data = part(call, 'data');
  // A field may come under its plain name or with the prefix, for example as itemid or as
  // user_itemstoarea__itemid.
  const sent = (name: string) => firstOf(data, name, `user_itemstoarea__${name}`);
  const { all, row: area } = toChange(call, areas, sent('user_areaid'));
  const item = entry(items, sent('itemid'));
  // An item that the area already has is reused and its quantity replaced, not summed: 3 sent
  // after 2 leaves 3.
  const row = all.first(areaItem, { bidAreaId: area['id'], itemid: item.id }) ?? addAreaItem(all, area, item);
  all.save(areaItem, row['id'], { userqty: amount(sent('userqty')) });
}

export const areaItemActions = actionsOf(bidTask, {
  getItems_byAreaid: ofArea('areaid', itemsOf),
  getStairItems_byAreaid: ofArea('areaid', itemsOf),
  getNewItems_byItemId: ofArea('userAreaId', (call, area) => {
    const [work, used] = [catalogueWorkOf(area), itemsOf(call, area)];
    // An item counts as standard when it comes from work.items. The includes test compares the
    // objects themselves, which works because the joined list holds the same ones.
    return [...work.items, ...work.moreItems]
      .filter(({ id }) => !used.some(({ itemid }) => sameId(itemid, id)))
      .map((item) => ({
        itemid: String(item.id),
        itemdesc: item.description,
        areaid: area['catalogueId'],
        standard: work.items.includes(item) ? '1' : '0',
      }));
  }),
  // Despite its name, the itemid sent here is the id of the item's row in the area, not the
  // catalogue's id.
  getTasks_byItemsId: ({ records, body }) => records.find(itemTask, { areaItemId: body['itemid'] }),
  addItemAngular: addItem,
  addOptionalItem: addItem,
  saveQuantity: ({ records, body }) => {
    records.save(areaItem, body['id'], { userqty: amount(body['qty']) });
  },
  updateTaskItemFrequency: (call) => {
    const data = part(call, 'data');
    call.records.save(itemTask, data['id'], chosenFrequency(data));
  },
  deleteItemFromArea: ({ records, body }) => {
    const { id } = body;
    // Deleting an item that is already gone does nothing. Otherwise its dependent rows are removed
    // along with it.
    if (records.get(areaItem, id)) removeWithParts(records.forChangeOf(areaItem, id), areaItem, id);
  },
});

/**
 * A task of an item has a single row, so its wording is read and saved right there, with no common
 * wording behind it.
 */
export const itemTaskActions = actionsOf(itemTask, {
  getTaskDesc: ({ records, body }) => records.get(itemTask, body['id'])?.['taskdesc'] ?? '',
  setTaskDesc: ({ records, body }) => {
    records.save(itemTask, body['id'], { taskdesc: body['taskDesc'] });
  },
  resetUserFreq: ({ records, body }) => {
    // These tasks name their item and not the area, so the way to them leads through the area's
    // items.
    const areaItemIds = records.find(areaItem, { bidAreaId: body['userAreaId'] }).map(({ id }) => id);
    for (const { id } of areaItemIds.flatMap((areaItemId) => records.find(itemTask, { areaItemId }))) {
      records.save(itemTask, id, { userfrequencyid: 0 });
    }
  },
});

/**
 * The layouts of a moving bid are stored as that trade's areas, which is why their tasks name them
 * in bidAreaId.
 */
const layoutTable = areasOf.Moving.areas;
const catalogueTasksOf = (layout: Row) => entry(layouts, layout['catalogueId']).tasks;

export const layoutTaskActions = actionsOf(layoutTask, {
  getTasks: ({ records, body }) => records.find(layoutTask, { bidAreaId: body['reportLayoutId'] }),
  getUnusedTasks: ({ records, body }) => {
    const layout = records.get(layoutTable, body['reportLayoutId']);
    // A layout that isn't found gives an empty list. The codes have no letter here: task 7 becomes
    // 007.
    return (layout ? catalogueTasksOf(layout) : [])
      .filter(({ id }) => !records.first(layoutTask, { bidAreaId: body['reportLayoutId'], taskId: id }))
      .map(({ id, description }) => ({ id: String(id), description, taskcode: String(id).padStart(3, '0') }));
  },
  insertTask: (call) => {
    const { all, row: layout } = toChange(call, layoutTable, call.body['reportLayoutId']);
    // The task is looked up among those of this layout, not in the whole catalogue.
    const { id, description } = entry(catalogueTasksOf(layout), call.body['taskId']);
    const task = { bidAreaId: layout['id'], taskId: id };
    // A repeated insert finds the same pair of layout and task and adds nothing.
    if (!all.first(layoutTask, task)) all.create(layoutTask, { ...task, description });
  },
  insertCustomTask: (call) => {
    const { all, row: layout } = toChange(call, layoutTable, call.body['reportLayoutId']);
    // A written task gets taskId 0 and isn't checked for duplicates, so the same description can
    // be added twice.
    all.create(layoutTask, { bidAreaId: layout['id'], taskId: 0, description: call.body['description'] });
  },
  updateTaskDescription: ({ records, body }) => {
    records.save(layoutTask, body['id'], { description: body['description'] });
  },
  deleteTask: ({ records, body }) => records.remove(layoutTask, body['id']),
});
