/*
 * Reads and changes facts about a whole bid that reach into other records: its owner, its
 * frequency and its worktypes in use. The owner actions are built once per trade, the worktype
 * actions for the trades in workTrades, and the change of frequency is for janitorial bids. Both
 * changes first find the bid, then take the records for changing it and write the bid and its
 * dependents through those.
 */
import { actionsOf } from '../../../api/actions.ts';
import type { Call } from '../../../api/call.ts';
import { Refusal } from '../../../refusal.ts';
import { sameId } from '../../../store/values.ts';
import { userAccess } from '../../account/tables.ts';
import { followUps } from '../../followUps/tables.ts';
import { requireBid } from '../bids.ts';
import { specialAreas } from '../catalogue/buildings.ts';
import { entry } from '../catalogue/entries.ts';
import { buildingFrequencies, workFrequencies } from '../catalogue/frequencies.ts';
import { areasOfBid } from '../footage.ts';
import { setAreaFrequency } from '../janitorialWork.ts';
import { stairwell, workOf, workTrades } from '../partTables.ts';
import { bidIdIn } from '../spellings.ts';
import { bidsOf, janitorialBid } from '../tables.ts';
import { trades, type Trade } from '../trades.ts';

export const assignmentActions = trades.map((trade) =>
  actionsOf(bidsOf[trade.moduleName], {
    getAssignedUser: ({ records, body }) =>
      requireBid(records, trade.moduleName, bidIdIn(body))[trade.columns.owner],
    changeAssignedUser: (call) => assign(call, trade),
  }),
);

/** Follow-ups would go out in the old owner's name, so those still to come are removed, also those without a day yet. */
function assign({ records, body }: Call, { moduleName, columns }: Trade) {
  const { id } = requireBid(records, moduleName, bidIdIn(body));
  const all = records.forChangeOf(bidsOf[moduleName], id);
  // The new owner must be found among these records, or the request is refused before anything is
  // saved.
  const owner = all.get(userAccess, body['userAccessId']);
  if (!owner) throw new Refusal(400, 'There is no such user');
  all.save(bidsOf[moduleName], id, { [columns.owner]: owner['id'] });
  // The follow-ups are looked up for janitorial bids; for other trades the new owner is the whole
  // change.
  if (moduleName !== 'Janitorial') return;
  // The day in UTC, as year, month and day. In that form dates compare correctly as text, and a
  // follow-up for today still counts as one to come.
  const today = new Date().toISOString().slice(0, 10);
  for (const followUp of all.find(followUps, { reportId: id })) {
    if (!followUp['sendDate'] || String(followUp['sendDate']) >= today)
      all.remove(followUps, { id: followUp['id'] });
  }
}

export const bidFrequencyActions = actionsOf(janitorialBid, {
  // An area that has a frequency of its own keeps it, and so does the day porter.
  updateFrequencyForBid: ({ records, body }) => {
    const { id } = requireBid(records, 'Janitorial', bidIdIn(body));
    const all = records.forChangeOf(janitorialBid, id);
    const [old, now] = [Number(body['oldFrequencyId']), entry(buildingFrequencies, body['frequencyId']).id];
    for (const area of areasOfBid(all, 'Janitorial', id)) {
      // With a change from 5 to 2, an area at 5 moves to 2 and an area at 3 stays.
      const follows =
        sameId(old, area['frequencyId']) && !sameId(specialAreas.dayPorter, area['catalogueId']);
      // Not a plain save, because the area's standard tasks have to move along with it.
      if (follows) setAreaFrequency(all, area['id'], now);
    }
    for (const stairs of all.find(stairwell, { reportid: id, frequencyid: old })) {
      all.save(stairwell, stairs['id'], { frequencyid: now });
    }
  },
});

export const activeWorktypeActions = workTrades.map((trade) => {
  const { bidWorktypes } = workOf[trade];
  // Both actions below give this same answer. The name is null when a worktype's frequency isn't
  // in the catalogue.
  const inUse = ({ records, body }: Call) =>
    records.find(bidWorktypes, { bidId: bidIdIn(body) }).map(({ worktypeId, description, frequencyId }) => ({
      worktype_id: worktypeId,
      description,
      name: workFrequencies.find(({ id }) => sameId(id, frequencyId))?.name ?? null,
    }));
  return actionsOf(bidWorktypes, { getActiveWorktype_desc: inUse, getActiveWorktype_desc_frequency: inUse });
});
