/*
 * Manages the tasks listed under a bid's worktypes, and the custom tasks that users save for
 * reuse. The same actions are built for several task tables: per trade one for buildings and one
 * for areas, and a single one for windows. A TaskLevel carries the tables, so the handlers differ
 * by trade only where names or lookups do. Catalogue tasks are stored with their taskId, custom
 * ones with taskId 0 and usually a savedTaskId.
 */
import { actionsOf, type Action } from '../../../api/actions.ts';
import type { Call } from '../../../api/call.ts';
import { Refusal } from '../../../refusal.ts';
import type { UserRecords } from '../../../rights/userRecords.ts';
import type { Fields, Row, Table } from '../../../store/table.ts';
import { entry } from '../catalogue/entries.ts';
import { worktypesOf } from '../catalogue/worktypes.ts';
import {
  savedWindowTask,
  windowTask,
  windowWorktype,
  workOf,
  workTrades,
  type WorkLevel,
  type WorkTrade,
} from '../partTables.ts';
import { firstOf } from '../spellings.ts';

/** One table of tasks, with the tables that it refers to. */
interface TaskLevel extends WorkLevel {
  /**
   * Selects the catalogue of worktypes, and also the field names in taskRow and the lookup in
   * catalogueOf.
   */
  trade: WorkTrade | 'Window';
  bidWorktypes: Table;
  savedTasks: Table;
}

/** The worktype's row in its building or area, however a request spells that. */
const workIdIn = (body: Fields) =>
  firstOf(
    body,
    ...['reportBuildingWorktypeId', 'report_building_worktype_id', 'bidBuildingWorktypeId'],
    ...['reportWorktypeAreaId', 'report_worktype_area_id', 'bidWorktypeToAreaId', 'bidWorktypeAreaId'],
    ...['reportWorktypeId', 'report_worktype_id'],
  );

/**
 * Turns an absent row into a 404 that names the table, so callers can use the result without
 * checking it.
 */
function found(records: UserRecords, table: Table, id: unknown): Row {
  const row = records.get(table, id);
  if (!row) throw new Refusal(404, `No such ${table.name}`);
  return row;
}

function taskRow({ trade }: TaskLevel, { id, description, reportDescription, taskId, savedTaskId }: Row) {
  // Custom tasks are stored with taskId 0. Disinfect reports that as null, while the other trades
  // pass the stored value on under task_id.
  const ids =
    trade === 'Disinfect'
      ? { taskId: taskId === '0' ? null : taskId, customTaskId: savedTaskId }
      : { task_id: taskId, preferenceWorktypeTaskId: savedTaskId };
  return { id, description, report_description: reportDescription, ...ids };
}

/**
 * A row in a building or area points to the bid's worktype row, and that one names the catalogue
 * entry. A window worktype names the entry itself, so the second lookup is skipped.
 */
function catalogueOf({ trade, worktypes, bidWorktypes }: TaskLevel, records: UserRecords, workId: unknown) {
  const work = found(records, worktypes, workId);
  const ofBid = trade === 'Window' ? work : found(records, bidWorktypes, work['bidWorktypeId']);
  return entry(worktypesOf[trade], ofBid['worktypeId']);
}

/** An area's request doesn't name the worktype's row there, so it lists the tasks that the row has. */
function worktypeWithTasks(level: TaskLevel, { records, body }: Call) {
  const { taskIds, customTaskIds } = body;
  // Both lists must be there to take this path; with one alone, the stored tasks are used instead.
  if (Array.isArray(taskIds) && Array.isArray(customTaskIds)) {
    const ofBid = found(records, level.bidWorktypes, firstOf(body, 'bidWorktypeId', 'reportWorktypeId'));
    return { worktype: entry(worktypesOf[level.trade], ofBid['worktypeId']), taskIds, customTaskIds };
  }
  // The two lists run over the same rows, so a catalogue task adds its empty savedTaskId to the
  // second, and a custom task adds its 0 to the first.
  const tasks = records.find(level.tasks, { workId: workIdIn(body) });
  return {
    worktype: catalogueOf(level, records, workIdIn(body)),
    taskIds: tasks.map((task) => task['taskId']),
    customTaskIds: tasks.map((task) => task['savedTaskId']),
  };
}

function unusedTasks(level: TaskLevel, call: Call) {
  const { worktype, taskIds, customTaskIds } = worktypeWithTasks(level, call);
  // Offers the custom tasks saved under the user's own access id, and only those for this
  // worktype.
  const saved = call.records.find(level.savedTasks, {
    userAccessId: call.user.accessId,
    worktypeId: worktype.id,
  });
  // Ids are compared as text, because the request, the catalogue and the store may hold 7 or '7'.
  const lacks = (ids: unknown[], id: unknown) => !ids.map(String).includes(String(id));
  // Both kinds share one list, so custom ids get a minus sign: saved task 12 goes out as '-12' and
  // can't be mistaken for catalogue task 12.
  return [
    ...worktype.tasks
      .filter(({ id }) => lacks(taskIds, id))
      .map(({ id, description }) => ({ id: String(id), description })),
    ...saved
      .filter(({ id }) => lacks(customTaskIds, id))
      .map(({ id, description }) => ({ id: `-${id}`, description })),
  ];
}

function taskActions(level: TaskLevel) {
  const { tasks, savedTasks } = level;
  /** A task that the worktype has already is not added again. */
  const addOnce = (records: UserRecords, ids: Fields, description: unknown) =>
    (records.first(tasks, ids) ?? records.create(tasks, { ...ids, description }))['id'];
  // The new text goes to reportDescription, and the description that the task was created with
  // stays as it was.
  const describe: Action = ({ records, body }) => {
    records.save(tasks, body['id'], { reportDescription: body['description'] });
  };

  return actionsOf(tasks, {
    getWorktypeTasks: ({ records, body }) =>
      records.find(tasks, { workId: workIdIn(body) }).map((task) => taskRow(level, task)),
    getUnusedWorktypeTasks: (call) => unusedTasks(level, call),
    insertTask: ({ records, body }) => {
      const workId = workIdIn(body);
      // The task is looked up within the catalogue entry of this very worktype, and its id and
      // text are taken from there instead of from the request.
      const task = entry(catalogueOf(level, records, workId).tasks, firstOf(body, 'taskId', 'task_id'));
      return addOnce(records, { workId, taskId: task.id }, task.description);
    },
    insertPreferenceCustomTask: ({ records, body }) => {
      // Looking up the worktype's row first refuses an unknown one with a 404, before a task is
      // written under it.
      const workId = found(records, level.worktypes, workIdIn(body))['id'];
      const saved = found(records, savedTasks, firstOf(body, 'customTaskId', 'preferenceTaskId'));
      // All custom tasks have taskId 0, so savedTaskId has to be part of the key; otherwise the
      // second custom task would be taken for the first.
      return addOnce(records, { workId, taskId: 0, savedTaskId: saved['id'] }, saved['description']);
    },
    // Unlike the two inserts above, this creates a row on every call and takes its text from the
    // request. Repeating a request adds the task again.
    insertCustomTask: ({ records, body }) =>
      records.create(tasks, {
        workId: found(records, level.worktypes, workIdIn(body))['id'],
        taskId: 0,
        savedTaskId: firstOf(body, 'customTaskId', 'preferenceWorktypeTaskId'),
        description: body['description'],
      })['id'],
    updateTaskDescription: describe,
    updateAreaTaskDescription: describe,
    // Removes the task from this worktype; the saved custom task it may have come from remains.
    deleteTask: ({ records, body }) => records.remove(tasks, body['id']),
  });
}

function settingsActions(trade: TaskLevel['trade'], savedTasks: Table) {
  // The description may be sent inside taskData or directly in the body. The worktype's id is the
  // one from the catalogue entry, which unusedTasks later searches by.
  const save: Action = ({ records, user, body }) =>
    records.create(savedTasks, {
      userAccessId: user.accessId,
      worktypeId: entry(worktypesOf[trade], firstOf(body, 'worktypeId', 'worktype_id')).id,
      description: (Object(body['taskData'] ?? body) as Fields)['description'],
      isResidential: body['isResidential'],
    })['id'];
  return actionsOf(savedTasks, {
    [trade === 'Disinfect' ? 'insertTaskFromBid' : 'addPreferenceWorktypeTask']: save,
  });
}

/**
 * Gives three sets per trade: tasks in buildings, tasks in areas, and saved tasks. Both levels
 * share the bid's worktypes and the saved tasks, so a task saved once is on offer in either.
 */
export const worktypeTaskActions = workTrades.flatMap((trade) => {
  const { building, area, bidWorktypes, savedTasks } = workOf[trade];
  return [
    ...[building, area].map((level) => taskActions({ ...level, trade, bidWorktypes, savedTasks })),
    settingsActions(trade, savedTasks),
  ];
});

/**
 * Windows have a single level, so one table serves as both worktypes and bidWorktypes.
 * worktypeWithTasks still reads bidWorktypes when a request lists its tasks.
 */
export const windowTaskActions = [
  taskActions({
    trade: 'Window',
    worktypes: windowWorktype,
    bidWorktypes: windowWorktype,
    tasks: windowTask,
    savedTasks: savedWindowTask,
  }),
  settingsActions('Window', savedWindowTask),
];
