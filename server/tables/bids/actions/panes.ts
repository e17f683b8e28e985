import { actionsOf } from '../../../api/actions.ts';
import { Refusal } from '../../../refusal.ts';
import type { UserRecords } from '../../../rights/userRecords.ts';
import type { Fields, Row } from '../../../store/table.ts';
import { entry } from '../catalogue/entries.ts';
import { windowTypes } from '../catalogue/worktypes.ts';
import { paneLine, windowFloor } from '../partTables.ts';
import { bidIdIn } from '../spellings.ts';
import { bidsOf } from '../tables.ts';

const countFields = ['panes', 'screens', 'grids', 'hwd'];

function toCount(value: unknown): string | null {
  const text = String(value ?? '');
  if (!/^\d*$/.test(text)) throw new Refusal(400, 'A count must be a whole number');
  return text || null;
}

/** After any write of its lines, or the price would keep the old counts. */
function clearStoredCounts(records: UserRecords, floorId: unknown) {
  const counts = { standard: null, sliding: null, french: null, screens: null, grids: null, hwd: null };
  records.save(windowFloor, floorId, counts);
}

function removeLine(records: UserRecords, line: Row) {
  records.remove(paneLine, line['id']);
  clearStoredCounts(records, line['report_floor_id']);
}

const linesOn = (records: UserRecords, floorId: unknown) =>
  records
    .find(paneLine, { report_floor_id: floorId })
    .map((line): Row => ({ ...line, windowtype: entry(windowTypes, line['windowtype_id']).name }));

export const windowBidActions = actionsOf(bidsOf.Window, {
  getReportById: ({ records, body }) => records.find(bidsOf.Window, { id: body['id'] }),
});

export const floorActions = actionsOf(windowFloor, {
  getFloors: ({ records, body }) => records.find(windowFloor, { report_id: bidIdIn(body) }),
});

export const paneActions = actionsOf(paneLine, {
  getFloorServiceTypesForBid: ({ records, body }) =>
    records.find(windowFloor, { report_id: bidIdIn(body) }).flatMap((floor) => linesOn(records, floor['id'])),

  savePaneCount: ({ records, body }) => {
    const { id, report_floor_id, windowtype_id, description, ...rest } = Object(body['paneInfo']) as Fields;
    const fields = {
      report_floor_id,
      description,
      windowtype_id: entry(windowTypes, windowtype_id).id,
      ...Object.fromEntries(countFields.map((field) => [field, toCount(rest[field])])),
    };
    const before = id ? records.get(paneLine, id) : undefined;
    if (before) clearStoredCounts(records, before['report_floor_id']);
    clearStoredCounts(records, report_floor_id);
    return (id ? records.save(paneLine, id, fields) : records.create(paneLine, fields))['id'];
  },

  saveCount: ({ records, body }) => {
    const field = countFields.find((known) => known === body['field']);
    if (!field) throw new Refusal(400, 'A pane line has no such count');
    const line = records.save(paneLine, body['id'], { [field]: toCount(body['value']) });
    clearStoredCounts(records, line['report_floor_id']);
  },

  delete: ({ records, body }) => {
    const line = records.get(paneLine, body['id']);
    if (line) removeLine(records, line);
  },

  deleteByReportFloorIds: ({ records, body }) => {
    for (const floorId of [body['rf_ids'] ?? []].flat()) {
      for (const line of linesOn(records, floorId)) removeLine(records, line);
    }
  },
});
