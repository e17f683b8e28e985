/*
 * Saves the floor prices, proposal floors, gutters and price settings of a Window bid, and reads
 * the proposal floors and gutters back. Floors are only changed here, while proposal floors and
 * gutters share saveRows, which also adds new ones. The price row is made on its first save.
 */
import { actionsOf, storedMembers } from '../../../api/actions.ts';
import type { Call } from '../../../api/call.ts';
import type { Fields, Table } from '../../../store/table.ts';
import { requireBid } from '../bids.ts';
import { windowFloor, windowWorktype } from '../partTables.ts';
import { priceProposalOf, proposalFloor, proposalGutter } from '../priceTables.ts';
import { bidIdIn } from '../spellings.ts';

/**
 * A single row may come without a list around it, and a missing or null member gives no rows.
 */
const rowsIn = (body: Fields, member: string) => [body[member] ?? []].flat() as Fields[];

/**
 * What a save of the price settings may change. The bid and the user aren't among them.
 */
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

/** A row without an id is a new one. The app reads the rows again for their ids. */
function saveRows({ records, body }: Call, table: Table, member: string) {
  const report_id = requireBid(records, 'Window', bidIdIn(body))['id'];
  for (const row of rowsIn(body, member)) {
    const { id } = row;
    // The bid goes last, so that a report_id sent within the row can't override it. A row whose id
    // belongs to another bid isn't found below and is skipped.
    const fields = { ...storedMembers(row, table.columns), report_id };
    if (!id) records.create(table, fields);
    else if (records.first(table, { id, report_id })) records.save(table, id, fields);
  }
}

export const windowSheetActions = [
  actionsOf(windowFloor, {
    updateFloors: ({ records, body }) => {
      for (const row of rowsIn(body, 'floors')) {
        // The floor's name and its bid stay as they are, whatever the row says about them.
        records.save(windowFloor, row['id'], storedMembers(row, floorColumns));
      }
    },
  }),
  actionsOf(proposalFloor, {
    getProposalFloors: ({ records, body }) => records.find(proposalFloor, { report_id: bidIdIn(body) }),
    updateProposalFloors: (call) => saveRows(call, proposalFloor, 'floors'),
  }),
  actionsOf(proposalGutter, {
    getGutterInfo: ({ records, body }) => records.find(proposalGutter, { report_id: bidIdIn(body) }),
    updateGutterInfo: (call) => saveRows(call, proposalGutter, 'gutters'),
  }),
  actionsOf(priceProposalOf.Window, {
    updateProposalForPrice: ({ records, body }) => {
      const report_id = requireBid(records, 'Window', bidIdIn(body))['id'];
      const table = priceProposalOf.Window;
      // Missing data counts as an empty object, so that such a call still finds or makes the row
      // and answers its id.
      const fields = storedMembers(Object(body['data']) as Fields, priceColumns);
      const row =
        records.first(table, { report_id }) ??
        records.create(table, { report_id, userAccess_id: body['userAccess_id'] });
      return { id: records.save(table, row['id'], fields)['id'] };
    },
  }),
  actionsOf(windowWorktype, {
    // The answer is 1 for both kinds, whichever worktype is asked about.
    getPriceAdjustmentForWorktype: () => [
      { priceAdjustmentCommercial: '1', priceAdjustmentResidential: '1' },
    ],
  }),
];
