import type { Records } from '../../store/records.ts';
import type { Fields, Row, Table } from '../../store/table.ts';
import { entry } from './catalogue/entries.ts';
import { worktypesOf, type Worktype } from './catalogue/worktypes.ts';
import { windowTask, windowWorktype, workOf, type WorkLevel, type WorkTrade } from './partTables.ts';

/** An entry of the catalogue, with its frequency in the trades that have one. */
export interface Choice {
  id: unknown;
  frequencyId?: unknown;
}

/** Puts a worktype with its standard tasks on the whole building. The areas that exist keep what they have. */
export function addBuildingWorktype(records: Records, trade: WorkTrade, bidId: unknown, choice: Choice) {
  addAt(records, trade, bidId, choice, workOf[trade].building, { bidId });
}

export function addAreaWorktype(records: Records, trade: WorkTrade, area: Row, choice: Choice) {
  addAt(records, trade, area['bidId'], choice, workOf[trade].area, { bidAreaId: area['id'] });
}

export function addWindowWorktype(records: Records, bidId: unknown, worktypeId: unknown) {
  const worktype = entry(worktypesOf.Window, worktypeId);
  const ofBid = { bidId, worktypeId: worktype.id };
  if (records.first(windowWorktype, ofBid)) return;
  const added = records.create(windowWorktype, { ...ofBid, description: worktype.name });
  addStandardTasks(records, windowTask, added, worktype);
}

/** What a new area takes over from the building. */
export function buildingChoices(records: Records, trade: WorkTrade, bidId: unknown): Choice[] {
  const { building, bidWorktypes } = workOf[trade];
  return records.find(building.worktypes, { bidId }).map(({ bidWorktypeId, frequencyId }) => ({
    id: records.get(bidWorktypes, bidWorktypeId)!['worktypeId'],
    frequencyId,
  }));
}

/** Adding a worktype where it already is changes nothing, so a request is safe to repeat. */
function addAt(
  records: Records,
  trade: WorkTrade,
  bidId: unknown,
  choice: Choice,
  level: WorkLevel,
  place: Fields,
) {
  const { bidWorktypes } = workOf[trade];
  const { frequencyId } = choice;
  const worktype = entry(worktypesOf[trade], choice.id);
  const ofBid = { bidId, worktypeId: worktype.id };
  const { id } =
    records.first(bidWorktypes, ofBid) ??
    records.create(bidWorktypes, { ...ofBid, description: worktype.name, frequencyId });
  const here = { ...place, bidWorktypeId: id };
  if (worktype.parentId || records.first(level.worktypes, here)) return;
  addStandardTasks(records, level.tasks, records.create(level.worktypes, { ...here, frequencyId }), worktype);
}

function addStandardTasks(records: Records, tasks: Table, work: Row, worktype: Worktype) {
  for (const { id, description } of worktype.tasks.filter((task) => task.isStandard)) {
    records.create(tasks, { workId: work['id'], taskId: id, description });
  }
}
