/*
 * Stores the page breaks that were set in the preview of a proposal. Each action walks through the
 * preview's entries, takes the id of a record from each and hands the mark to keep, which writes
 * it only if the record is found. Marks of areas and of worktypes go to separate tables, picked by
 * trade.
 */
import { actionsOf } from '../../../api/actions.ts';
import type { Call } from '../../../api/call.ts';
import type { UserRecords } from '../../../rights/userRecords.ts';
import type { Fields, Table } from '../../../store/table.ts';
import { proposalPrintOf } from '../catalogue/tables.ts';
import { areasOf, windowWorktype, workOf, type WorkTrade } from '../partTables.ts';
import { priceProposalOf } from '../priceTables.ts';

/** The entries of a preview, which come back whole. The id of an entry's record ends the name of its box. */
const entriesIn = (list: unknown) =>
  Object.values(Object(list) as Fields).map((each) => Object(each) as Fields);
/**
 * A box whose name ends in "12" gives "12", and a name that doesn't end in digits gives undefined.
 */
const idIn = ({ cb }: Fields) => /\d+$/.exec(String(cb))?.[0];

/** The whole building has an entry too, but no record. */
function keep(records: UserRecords, table: Table, id: unknown, pageBreak: unknown) {
  // The mark may be a boolean, a number or a text. Anything not listed clears the break, and so
  // does a missing mark.
  const isSet = ['true', '1', 'Y'].includes(String(pageBreak));
  if (records.get(table, id)) records.save(table, id, { pageBreak: isSet });
}

export const jobBreakActions = actionsOf(proposalPrintOf.Janitorial, {
  saveJobSpecPageBreaks: ({ records, body }) => {
    for (const entry of entriesIn(body['jobSpecs']))
      keep(records, areasOf.Janitorial.areas, idIn(entry), entry['jobSpec_pageBreak']);
  },
});

const saveWorktypes = ({ records }: Call, worktypes: Table, { details }: Fields) => {
  for (const { worktype_area_id, worktype_pageBreak } of entriesIn(details))
    keep(records, worktypes, worktype_area_id, worktype_pageBreak);
};

const workBreaks = (trade: WorkTrade, address: Table) =>
  actionsOf(address, {
    saveWorkSpecPageBreaks: (call) => {
      const { workSpecs, taskView } = call.body;
      // Only "A" picks the worktypes by area. Any other view, or none, picks those of the
      // building.
      const { worktypes } = workOf[trade][taskView === 'A' ? 'area' : 'building'];
      for (const entry of entriesIn(workSpecs)) {
        keep(call.records, areasOf[trade].areas, idIn(entry), entry['pageBreak']);
        saveWorktypes(call, worktypes, entry);
      }
    },
  });

/**
 * Disinfect is addressed through its price table, the others through their print tables. Moving
 * keeps breaks for its areas alone and Window for its worktypes alone, so these two don't go
 * through workBreaks.
 */
export const workBreakActions = [
  ...(['Maid', 'Carpet', 'Tile', 'Construction'] as const).map((trade) =>
    workBreaks(trade, proposalPrintOf[trade]),
  ),
  workBreaks('Disinfect', priceProposalOf.Disinfect),
  actionsOf(proposalPrintOf.Moving, {
    saveWorkSpecPageBreaks: ({ records, body }) => {
      for (const entry of entriesIn(body['workSpecs']))
        keep(records, areasOf.Moving.areas, idIn(entry), entry['pageBreak']);
    },
  }),
  actionsOf(proposalPrintOf.Window, {
    saveWorkSpecPageBreaks: (call) => {
      for (const entry of entriesIn(call.body['workSpecs'])) saveWorktypes(call, windowWorktype, entry);
    },
  }),
];
