/*
 * Builds the API actions that list, add, describe, reschedule and remove the worktypes of bids.
 * The trades are walked once, when the module loads, and each gets four groups of actions. In
 * these trades the bid has its own row for a worktype, with the description and the catalogue id,
 * and the rows for the building or an area point to it through bidWorktypeId. Lists join the two
 * through workAt, while additions and removals work on the records that forChangeOf returns.
 * Window worktypes hang directly on the bid, without levels, so their actions stand apart.
 */
import { actionsOf, type Action } from '../../../api/actions.ts';
import type { Call } from '../../../api/call.ts';
import { Refusal } from '../../../refusal.ts';
import type { UserRecords } from '../../../rights/userRecords.ts';
import type { Fields, Row } from '../../../store/table.ts';
import { sameId } from '../../../store/values.ts';
import { entry } from '../catalogue/entries.ts';
import { workFrequencies } from '../catalogue/frequencies.ts';
import { worktypeOf } from '../catalogue/tables.ts';
import { worktypesOf } from '../catalogue/worktypes.ts';
import { removeWithParts } from '../parts.ts';
import { areasOf, windowWorktype, workOf, workTrades, type WorkTrade } from '../partTables.ts';
import { bidIdIn, firstOf } from '../spellings.ts';
import { bidsOf } from '../tables.ts';
import { addAreaWorktype, addBuildingWorktype, addWindowWorktype } from '../worktypes.ts';

type Level = 'building' | 'area';

const areaIdIn = (body: Fields) => firstOf(body, 'bidAreaId', 'report_area_id');

const worktypeIdIn = (body: Fields) => firstOf(body, 'worktypeId', 'worktype_id');

/**
 * A frequency left out stays undefined and skips the catalogue; anything else, even 0, is looked
 * up there.
 */
const frequencyOf = (id: unknown) => (id == null ? undefined : entry(workFrequencies, id).id);

/** The worktypes of the building or the area that a request is about, each with the bid's row for it. */
function workAt(trade: WorkTrade, level: Level, { records, body }: Call) {
  const place = level === 'area' ? { bidAreaId: areaIdIn(body) } : { bidId: bidIdIn(body) };
  return records
    .find(workOf[trade][level].worktypes, place)
    .map((work) => ({ work, ofBid: records.get(workOf[trade].bidWorktypes, work['bidWorktypeId'])! }));
}

/**
 * The trade and level are bound when the actions are built, so one function serves several action
 * names.
 */
const listOf =
  (trade: WorkTrade, level: Level): Action =>
  (call) =>
    workAt(trade, level, call).map(({ work, ofBid }) => {
      // The key for the catalogue id depends on both trade and level: Maid has worktype_id for a
      // building but worktypeId for an area.
      const isCamelCase = trade === 'Disinfect' || (trade === 'Maid' && level === 'area');
      return {
        id: work['id'],
        description: ofBid['description'],
        Report_Worktype__id: ofBid['id'],
        [isCamelCase ? 'worktypeId' : 'worktype_id']: ofBid['worktypeId'],
        ...(trade === 'Disinfect' && { bidWorktypeId: ofBid['id'] }),
        ...(work['frequencyId'] && {
          frequency_id: work['frequencyId'],
          report_frequency_id: work['frequencyId'],
        }),
      };
    });

/**
 * Takes rows that carry worktypeId, which for the trades with levels means the bid's rows and not
 * those of the place. Worktypes with a parentId are never offered by themselves.
 */
const unused = (trade: WorkTrade | 'Window', inUse: Row[]) =>
  worktypesOf[trade]
    .filter(({ id, parentId }) => !parentId && !inUse.some((row) => sameId(id, row['worktypeId'])))
    .map(({ id, name }) => ({ id: String(id), description: name }));

/** The bid's own row, and so its line of the price, goes with the last place where the work is done. */
function deleteWorktype(records: UserRecords, trade: WorkTrade, level: Level, id: unknown) {
  // The computed key picks the building or the area tables as `here`; both are still needed below
  // to look for other uses.
  const { bidWorktypes, building, area, [level]: here } = workOf[trade];
  const work = records.get(here.worktypes, id);
  if (!work) return;
  const all = records.forChangeOf(here.worktypes, id);
  removeWithParts(all, here.worktypes, id);

  const { bidWorktypeId } = work;
  // Counted after the removal, so the deleted row no longer counts. If the building's row goes
  // while two areas still point to the same bidWorktypeId, the count is 2 and the bid's row stays.
  if ([building, area].some(({ worktypes }) => all.count(worktypes, { bidWorktypeId }))) return;
  const { bidId, worktypeId } = all.get(bidWorktypes, bidWorktypeId)!;
  // Catalogue worktypes whose parent is the removed one may have rows of their own on the bid, so
  // they are removed by catalogue id too.
  const rhythms = worktypesOf[trade].filter(({ parentId }) => sameId(parentId, worktypeId));
  for (const gone of [worktypeId, ...rhythms.map((rhythm) => rhythm.id)]) {
    all.remove(bidWorktypes, { bidId, worktypeId: gone });
  }
}

function levelActions(trade: WorkTrade, level: Level, lists: string[], more: Record<string, Action> = {}) {
  const { bidWorktypes, [level]: here } = workOf[trade];
  return actionsOf(here.worktypes, {
    ...Object.fromEntries(lists.map((name) => [name, listOf(trade, level)])),
    deleteWorktype: ({ records, body }) => deleteWorktype(records, trade, level, body['id']),
    // The frequency is looked up before anything is saved, and the saved row then supplies the
    // bidWorktypeId.
    updateFrequency: ({ records, body }) => {
      const frequencyId = entry(workFrequencies, body['frequency_id']).id;
      const work = records.save(here.worktypes, body['id'], { frequencyId });
      // A change for the building also reaches the bid's row; a change for one area leaves that
      // row as it was.
      if (level === 'building') records.save(bidWorktypes, work['bidWorktypeId'], { frequencyId });
    },
    ...more,
  });
}

export const worktypeActions = workTrades.flatMap((trade) => {
  const { bidWorktypes } = workOf[trade];
  const addable =
    (level: Level): Action =>
    (call) =>
      unused(
        trade,
        workAt(trade, level, call).map(({ ofBid }) => ofBid),
      );
  // All choices are added through one set of records, in the order given. A choice without
  // frequency_id passes on an undefined frequency.
  const addToBuilding = ({ records, body }: Call, choices: Fields[]) => {
    const all = records.forChangeOf(bidsOf[trade], bidIdIn(body));
    for (const { id, frequency_id } of choices) {
      addBuildingWorktype(all, trade, bidIdIn(body), { id, frequencyId: frequencyOf(frequency_id) });
    }
  };
  const insertWorktype: Action = ({ records, body }) => {
    const { areas } = areasOf[trade];
    const all = records.forChangeOf(areas, areaIdIn(body));
    const choice = { id: worktypeIdIn(body), frequencyId: frequencyOf(body['frequency_id']) };
    addAreaWorktype(all, trade, all.get(areas, areaIdIn(body))!, choice);
  };
  // Writes to the bid's row, so the new text shows in the lists of the building and of every area
  // that point to it.
  const describe: Action = ({ records, body }) => {
    records.save(bidWorktypes, firstOf(body, 'bidWorktypeId', 'id'), { description: body['description'] });
  };
  // Disinfect gets these two names in place of setDescriptionById.
  const ofDisinfecting: Record<string, Action> = {
    setDescription: describe,
    insertWorktypeTotalBuilding: (call) => addToBuilding(call, [{ id: worktypeIdIn(call.body) }]),
  };

  return [
    actionsOf(worktypeOf[trade], {
      getUnusedActiveWorktypes: addable('area'),
      getUnusedActiveWorktypes_byBuilding: addable('building'),
    }),
    actionsOf(bidWorktypes, {
      insertWorktype,
      ...(trade === 'Disinfect' ? ofDisinfecting : { setDescriptionById: describe }),
    }),
    levelActions(
      trade,
      'building',
      ['getWorktypes_byBuilding', 'getWorktypes_byBuilding_Res_Comm_Specific'],
      {
        addWorktypesToBuilding: (call) => {
          const { worktypes } = call.body;
          // Refused before the first worktype is added.
          if (!Array.isArray(worktypes)) throw new Refusal(400, 'worktypes must be a list');
          addToBuilding(call, worktypes as Fields[]);
        },
      },
    ),
    levelActions(trade, 'area', [
      'getWorktypes_byAreaId',
      'getWorktypes_byAreaId_surface',
      'getWorktypesWithFrequecies_byAreaId',
    ]),
  ];
});

export const windowWorktypeActions = actionsOf(windowWorktype, {
  getWorktype: ({ records, body }) =>
    records
      .find(windowWorktype, { bidId: bidIdIn(body) })
      .map(({ id, description, worktypeId }) => ({ id, description, worktype_id: worktypeId })),
  getUnusedWorktypes: ({ records, body }) =>
    unused('Window', records.find(windowWorktype, { bidId: bidIdIn(body) })),
  insertWorktype: ({ records, body }) =>
    addWindowWorktype(records.forChangeOf(bidsOf.Window, bidIdIn(body)), bidIdIn(body), worktypeIdIn(body)),
  setDescriptionById: ({ records, body }) => {
    records.save(windowWorktype, body['id'], { description: body['description'] });
  },
  deleteWorktype: ({ records, body }) => {
    // Used here as the id of the bid's windowWorktype row, which getWorktype returns as id, not as
    // worktype_id.
    const id = worktypeIdIn(body);
    // A row that isn't found ends the action quietly.
    if (records.get(windowWorktype, id))
      removeWithParts(records.forChangeOf(windowWorktype, id), windowWorktype, id);
  },
});
