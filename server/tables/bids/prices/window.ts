import { actionsOf, storedMembers } from '../../../api/actions.ts';
import type { Call } from '../../../api/call.ts';
import type { Fields, Table } from '../../../store/table.ts';
import { requireBid } from '../bids.ts';
import { windowFloor, windowWorktype } from '../partTables.ts';
import { priceProposalOf, proposalFloor, proposalGutter } from '../priceTables.ts';
import { bidIdIn } from '../spellings.ts';

const rowsIn = (body: Fields, member: string) => [body[member] ?? []].flat() as Fields[];

const priceColumns = [
  'wages',
  'pricegen_accessibility',
  'pricegen_condition',
  ...['Standard', 'Sliding', 'French', 'Screens', 'Grids', 'HWD', 'Gutters'].map(
    (kind) => `pricegen_inc${kind}`,
  ),
];
/** Its counts and prices. */
const floorColumns = windowFloor.columns.filter((column) => !['report_id', 'floorName'].includes(column));

/** The app sends a new row without an id, and may do so twice: rows of the same bid with the same `keys` are one. */
function saveMatching({ records, body }: Call, table: Table, member: string, keys: readonly string[]) {
  const report_id = requireBid(records, 'Window', bidIdIn(body))['id'];
  for (const row of rowsIn(body, member)) {
    const place = Object.fromEntries(keys.map((key) => [key, String(row[key])]));
    const saved = records.first(table, { report_id, ...place });
    const fields = { ...storedMembers(row, table.columns), report_id };
    if (saved) records.save(table, saved['id'], fields);
    else records.create(table, fields);
  }
}

export const windowSheetActions = [
  actionsOf(windowFloor, {
    updateFloors: ({ records, body }) => {
      for (const row of rowsIn(body, 'floors')) {
        records.save(windowFloor, row['id'], storedMembers(row, floorColumns));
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
      const fields = storedMembers(Object(body['data']) as Fields, priceColumns);
      const row =
        records.first(table, { report_id }) ??
        records.create(table, { report_id, userAccess_id: body['userAccess_id'] });
      return { id: records.save(table, row['id'], fields)['id'] };
    },
  }),
  actionsOf(windowWorktype, {
    getPriceAdjustmentForWorktype: () => [
      { priceAdjustmentCommercial: '1', priceAdjustmentResidential: '1' },
    ],
  }),
];
