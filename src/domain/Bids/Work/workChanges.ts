/*
 * Replays a waiting write on a list of worktypes or tasks, so that the list shows it before the
 * server has it. The action's name picks the case; the rows that were passed in are never altered,
 * and an action without a case gives back the same list.
 */
import type { Change } from '@/common/Requests/changes';
import { sameText } from '@/common/Utils/sameText';
import type { BidWorktype, BidWorktypeTask } from '../Records/bidWork';

// What a write does to a list. Added rows are left to the server, which gives them their ids and tasks.

const actionOf = ({ target }: Change) => target.split('?')[0];

/**
 * The target is cut at its '?' first: 'insertWorktype?a=1' counts as an addition,
 * 'updateFrequency' doesn't.
 */
export const isAddition = (change: Change) => /^(insert|add)/.test(actionOf(change));

type WorkIds = Pick<BidWorktype, 'id' | 'Report_Worktype__id'>;

/**
 * A row can carry the id of the bid's worktype apart from its own `id`; that one then goes first.
 */
export const bidWorktypeIdOf = (worktype: WorkIds) => worktype.Report_Worktype__id ?? worktype.id;

export function worktypesWithChange<T extends WorkIds>(rows: T[], change: Change): T[] {
  const { id, bidWorktypeId, worktype_id, description, frequency_id } = change.fields as Record<
    string,
    string
  >;
  switch (actionOf(change)) {
    case 'setDescription':
    case 'setDescriptionById':
      // The two actions name the worktype differently, as `id` or as `bidWorktypeId`.
      return rows.map((row) =>
        sameText(bidWorktypeIdOf(row), id ?? bidWorktypeId) ? { ...row, description } : row,
      );
    case 'updateFrequency':
      // The write calls it `frequency_id`, the row `report_frequency_id`.
      return rows.map((row) => (sameText(row.id, id) ? { ...row, report_frequency_id: frequency_id } : row));
    case 'deleteWorktype':
      return rows.filter((row) => !sameText(row.id, id ?? worktype_id));
    default:
      return rows;
  }
}

export function tasksWithChange(rows: BidWorktypeTask[], change: Change): BidWorktypeTask[] {
  const { id, description } = change.fields as Record<string, string>;
  switch (actionOf(change)) {
    case 'updateTaskDescription':
    case 'updateAreaTaskDescription':
      return rows.map((row) => (sameText(row.id, id) ? { ...row, report_description: description } : row));
    case 'deleteTask':
      return rows.filter((row) => !sameText(row.id, id));
    default:
      return rows;
  }
}
