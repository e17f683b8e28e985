/*
 * Reads and writes the pane lines of window bids. A bid has floors, and a floor has lines that
 * each hold a window type and four counts. Counts from a request pass through toCount before they
 * are stored, and lines are listed with the name of their window type from the catalogue.
 */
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

/**
 * Accepts digits only and keeps them as text: '12' stays '12' and '0' stays '0', while '-1' and
 * '1.5' are refused. Null and empty text both become null, meaning no count.
 */
function toCount(value: unknown): string | null {
  const text = String(value ?? '');
  if (!/^\d*$/.test(text)) throw new Refusal(400, 'A count must be a whole number');
  return text || null;
}

const linesOn = (records: UserRecords, floorId: unknown) =>
  records
    .find(paneLine, { report_floor_id: floorId })
    .map((line): Row => ({ ...line, windowtype: entry(windowTypes, line['windowtype_id']).name }));

export const windowBidActions = actionsOf(bidsOf.Window, {
  // Uses find, so the answer is a list even though it is asked by a single id.
  getReportById: ({ records, body }) => records.find(bidsOf.Window, { id: body['id'] }),
});

export const floorActions = actionsOf(windowFloor, {
  getFloors: ({ records, body }) => records.find(windowFloor, { report_id: bidIdIn(body) }),
});

export const paneActions = actionsOf(paneLine, {
  getFloorServiceTypesForBid: ({ records, body }) =>
    records.find(windowFloor, { report_id: bidIdIn(body) }).flatMap((floor) => linesOn(records, floor['id'])),

  savePaneCount: ({ records, body }) => {
    // From rest, only the names in countFields are picked below, so other fields that were sent
    // aren't stored. A count left out of the request is written as null, also on an existing line.
    const { id, report_floor_id, windowtype_id, description, ...rest } = Object(body['paneInfo']) as Fields;
    const fields = {
      report_floor_id,
      description,
      windowtype_id: entry(windowTypes, windowtype_id).id,
      ...Object.fromEntries(countFields.map((field) => [field, toCount(rest[field])])),
    };
    // A line with an id is updated, one without is created. Either way the caller gets the id.
    return (id ? records.save(paneLine, id, fields) : records.create(paneLine, fields))['id'];
  },

  saveCount: ({ records, body }) => {
    // The request names the column to write, so it has to match one of countFields. That keeps
    // this action from changing any other column.
    const field = countFields.find((known) => known === body['field']);
    if (!field) throw new Refusal(400, 'A pane line has no such count');
    records.save(paneLine, body['id'], { [field]: toCount(body['value']) });
  },

  delete: ({ records, body }) => records.remove(paneLine, body['id']),

  deleteByReportFloorIds: ({ records, body }) => {
    // Wrapping and flattening lets rf_ids be one id or a list of them; without it the loop doesn't
    // run. The lines go, but the floors stay.
    for (const floorId of [body['rf_ids'] ?? []].flat()) {
      for (const { id } of linesOn(records, floorId)) records.remove(paneLine, id);
    }
  },
});
