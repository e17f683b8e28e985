import type { Change } from '@/common/Requests/changes';
import type { Fields } from '../Records/wire';

/** For each action: the rows that it is about, by one of their fields, and their new fields. Null deletes them. */
export type TaskEffects = Record<
  string,
  (sent: Fields) => { field: string; value: unknown; fields: Fields | null }
>;

const byId = (value: unknown, fields: Fields | null) => ({ field: 'id', value, fields });

// A task's own wording has a read of its own, whose cached answer would be older than this one.
const reworded = (sent: Fields) => ({ taskdesc: sent['taskDesc'], isReworded: true });

export const areaTaskEffects: TaskEffects = {
  updateFrequency: ({ id, userfrequencyid }) => byId(id, { userfrequencyid }),
  setTaskDesc: (sent) => byId(sent['id'], reworded(sent)),
  setAllTaskDesc: (sent) => ({ field: 'usertaskid', value: sent['userTaskId'], fields: reworded(sent) }),
  updateMinutes: ({ id, minutes }) => ({ field: 'usertaskid', value: id, fields: { minutes } }),
  deleteTask: ({ id }) => byId(id, null),
};

export const itemTaskEffects: TaskEffects = {
  setTaskDesc: (sent) => byId(sent['id'], reworded(sent)),
  updateTaskItemFrequency: ({ data }) => {
    const { id, userfrequencyid } = data as Fields;
    return byId(id, { userfrequencyid });
  },
};

export const layoutTaskEffects: TaskEffects = {
  updateTaskDescription: ({ id, description }) => byId(id, { description }),
  deleteTask: ({ id }) => byId(id, null),
};

export function tasksWithChange<Task extends object>(
  tasks: Task[],
  change: Change,
  effects: TaskEffects,
): Task[] {
  const effect = effects[change.target]?.(change.fields);
  const isChanged = (task: Task) => String((task as Fields)[effect.field]) === String(effect.value);
  if (!effect || !tasks.some(isChanged)) return tasks;
  if (!effect.fields) return tasks.filter((task) => !isChanged(task));
  return tasks.map((task) => (isChanged(task) ? { ...task, ...effect.fields } : task));
}
