import { actionsOf } from '../../../api/actions.ts';
import type { Call } from '../../../api/call.ts';
import type { Fields, Table } from '../../../store/table.ts';
import { requireBid } from '../bids.ts';
import { windowFloor, windowWorktype } from '../partTables.ts';
import { priceProposalOf, proposalFloor, proposalGutter } from '../priceTables.ts';
import { bidIdIn } from '../spellings.ts';
import { standards } from './proposals.ts';

const rowsIn = (body: Fields, member: string) => [body[member] ?? []].flat() as Fields[];

const withoutKeys = ({ id: _id, report_id: _bid, ...fields }: Fields): Fields => fields;

/** The app sends a new row without an id, and may do so twice: rows of the same bid with the same `keys` are one. */
function saveMatching({ records, body }: Call, table: Table, member: string, keys: readonly string[]) {
  const report_id = requireBid(records, 'Window', bidIdIn(body))['id'];
  // A price saved without a signal can't name the proposal row that it makes.
  const userProposal_id = records.first(priceProposalOf.Window, { report_id })?.['id'];
  for (const row of rowsIn(body, member)) {
    const place = Object.fromEntries(keys.map((key) => [key, String(row[key])]));
    const saved = records.first(table, { report_id, ...place });
    const fields = { ...withoutKeys(row), userProposal_id };
    if (saved) records.save(table, saved['id'], fields);
    else records.create(table, { ...fields, report_id });
  }
}

export const windowSheetActions = [
  actionsOf(windowFloor, {
    updateFloors: ({ records, body }) => {
      for (const { id, floorName: _name, ...row } of rowsIn(body, 'floors')) {
        records.save(windowFloor, id, withoutKeys(row));
      }
    },
  }),
  actionsOf(proposalFloor, {
    getProposalFloors: ({ records, body }) => records.find(proposalFloor, { report_id: bidIdIn(body) }),
    updateProposalFloors: (call) => saveMatching(call, proposalFloor, 'floors', ['cleaningtype_id', 'floor']),
  }),
  actionsOf(proposalGutter, {
    getGutterInfo: ({ records, body }) => records.find(proposalGutter, { report_id: bidIdIn(body) }),
    updateGutterInfo: (call) => saveMatching(call, proposalGutter, 'gutters', ['floor']),
  }),
  actionsOf(priceProposalOf.Window, {
    updateProposalForPrice: ({ records, body }) => {
      const report_id = requireBid(records, 'Window', bidIdIn(body))['id'];
      const table = priceProposalOf.Window;
      const fields = withoutKeys(Object(body['data']) as Fields);
      const row = records.first(table, { report_id });
      if (row) records.save(table, row['id'], fields);
      // A first price that waited for a signal brings only what its user has changed.
      const added = { ...standards.Window, ...fields, report_id };
      return { id: row?.['id'] ?? records.create(table, added)['id'] };
    },
  }),
  actionsOf(windowWorktype, {
    getPriceAdjustmentForWorktype: () => [
      { priceAdjustmentCommercial: '1', priceAdjustmentResidential: '1' },
    ],
  }),
];
