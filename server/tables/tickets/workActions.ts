/*
 * Makes the read actions for work lines out of the level descriptions, so that the same few
 * helpers serve every trade. A client asks for the top level by the id of a ticket or template,
 * then passes the ids it got to the action of the next level down. Lines come back by printorder.
 */
import { actionsOf, type Action } from '../../api/actions.ts';
import type { UserRecords } from '../../rights/userRecords.ts';
import type { Fields, Row } from '../../store/table.ts';
import { isOn } from '../../store/values.ts';
import { janitorialWork, movingWork, workByArea, workByWorktype, type WorkLevel } from './workTables.ts';

const inOrder = { sort: 'printorder' };

function topLines(
  records: UserRecords,
  { table, parent }: WorkLevel,
  id: unknown,
  isTemplate: unknown,
): Row[] {
  // The id alone is ambiguous, since a ticket and a template may have the same one; isTemplate
  // decides between them.
  return records.find(table, { [parent]: id ?? null, isTemplate: isOn(isTemplate) }, inOrder);
}

function linesBelow(records: UserRecords, { table, parent }: WorkLevel, ids: unknown): Row[] {
  // Lines stay grouped by parent, in the order of the ids given, and printorder counts within one
  // parent. An id given twice yields its lines twice, and anything but an array yields none.
  return (Array.isArray(ids) ? ids : []).flatMap((id) => records.find(table, { [parent]: id }, inOrder));
}

const ofTicket = (level: WorkLevel, action: string, idName: string) =>
  actionsOf(level.table, {
    [action]: ({ records, body }) => topLines(records, level, body[idName], body['isTemplate']),
  });

const ofParents = (level: WorkLevel, action: string, idsName: string) =>
  actionsOf(level.table, { [action]: ({ records, body }) => linesBelow(records, level, body[idsName]) });

const worktypesOfTicket =
  (level: WorkLevel): Action =>
  ({ records, body }) => {
    const filter = (body['filterParams'] ?? {}) as Fields;
    // Equal places are settled by work type, compared as numbers: with printorder 2 for both,
    // worktype_id 9 comes before 10, which as text would be the other way round.
    return topLines(records, level, filter['workticket_id'], filter['isTemplate']).sort(
      (a, b) =>
        Number(a['printorder']) - Number(b['printorder']) ||
        Number(a['worktype_id']) - Number(b['worktype_id']),
    );
  };

export const workActions = [
  ofTicket(janitorialWork[0], 'getByTaskListId', 'taskListId'),
  ofParents(janitorialWork[1], 'getTasksForAreas', 'areaIds'),
  ofTicket(movingWork[0], 'getAreasByWorkTicketId', 'id'),
  ofParents(movingWork[1], 'getTasksForLayouts', 'areaIds'),
  ...Object.values(workByArea).flatMap(([areas, worktypes, tasks]) => [
    ofTicket(areas, 'getAreasByWorkTicketId', 'id'),
    ofParents(worktypes, 'getWorktypesByAreas', 'areaIds'),
    ofParents(tasks, 'getTasksForWorktypesForAreas', 'worktypeIds'),
  ]),
  ...Object.values(workByWorktype).flatMap(([worktypes, tasks]) => [
    actionsOf(worktypes.table, { viewList: worktypesOfTicket(worktypes) }),
    ofParents(tasks, 'getTasksForWorktypes', 'worktypeIds'),
  ]),
];
