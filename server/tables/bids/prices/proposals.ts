/*
 * Answers for the wage and the wording of a bid in each of the sheet trades. The first wage saved
 * makes the bid's price row, and later ones change that row. Wording lines can be many: each is
 * added blank and filled in by a later save. Rows are tied to their bid through the column that
 * bidColumnOf gives for the trade.
 */
import { actionsOf, storedMembers } from '../../../api/actions.ts';
import type { Call } from '../../../api/call.ts';
import { Refusal } from '../../../refusal.ts';
import type { Row } from '../../../store/table.ts';
import { requireBid } from '../bids.ts';
import {
  bidColumnOf,
  priceDefaults,
  priceProposalOf,
  sheetTrades,
  wordingOf,
  type SheetTrade,
} from '../priceTables.ts';
import { bidIdIn, firstOf } from '../spellings.ts';
import { bidsOf } from '../tables.ts';

/** What a bid starts from. */
const standards: Record<SheetTrade, Row> = {
  Carpet: { wages: '12.00', res_wages: '14.00' },
  Construction: { wages: '13.00' },
  Disinfect: { wages: '18.00' },
  Maid: { wages: '13.00' },
  Moving: { wages: '12.00' },
  Tile: { wages: '13.00' },
  Window: { wages: '13.00', pricegen_accessibility: '3', pricegen_condition: '3' },
};

/** The bid's row, the user's standards (bid 0) or the site's (user 0 as well). */
function proposalRows({ records, body }: Call, trade: SheetTrade): Row[] {
  const bidId = bidIdIn(body);
  // A bid without a row of its own gets an empty list, not the standards.
  if (Number(bidId) !== 0) return records.find(priceProposalOf[trade], { [bidColumnOf(trade)]: bidId });
  const owner = firstOf(body, 'userAccess_id', 'userAccessId');
  // The kind narrows the user's standards only if it was sent. Without it, those of every kind
  // come back.
  const ofKind = body['isCommercial'] === undefined ? {} : { isCommercial: String(body['isCommercial']) };
  // The site's standards aren't stored: the row is put together from the constants above on each
  // call.
  if (Number(owner) === 0) {
    return [{ id: '1', userAccess_id: '0', report_id: '0', ...standards[trade] }];
  }
  return records.find(priceDefaults, { trade, userAccess_id: owner, ...ofKind });
}

/**
 * An empty or missing wage passes and comes back as an empty text. "0", "-5" and "abc" are
 * refused, as the comparison also fails for what isn't a number.
 */
function wageIn({ body }: Call): string {
  const wage = String(body['wage'] ?? '');
  if (wage && !(Number(wage) > 0)) throw new Refusal(400, 'A wage is a number above 0');
  return wage;
}

export const priceProposalActions = sheetTrades.map((trade) =>
  actionsOf(priceProposalOf[trade], {
    getProposal_forReport: (call) => proposalRows(call, trade),
    updateWage: (call) => {
      const { records, body } = call;
      const ofBid = { [bidColumnOf(trade)]: requireBid(records, trade, bidIdIn(body))['id'] };
      const table = priceProposalOf[trade];
      // Only a move in/out bid has units.
      const fields = { ...ofBid, wages: wageIn(call), ...storedMembers(body, ['unitsPerMonth']) };
      // Looking the row up first keeps it to one per bid. The user is written only when the row is
      // made, so a later save by somebody else leaves it as it was.
      const row = records.first(table, ofBid);
      if (row) records.save(table, row['id'], fields);
      else records.create(table, { ...fields, userAccess_id: body['userAccess_id'] });
    },
  }),
);

/**
 * Here the wage goes onto the bid's own row, not onto its price row.
 */
export const disinfectingWageActions = actionsOf(bidsOf.Disinfect, {
  updateWage: (call) => {
    call.records.save(bidsOf.Disinfect, call.body['id'], { wages: wageIn(call) });
  },
});

const blank = { wording: '', price: '', currency_symbol: 'major', price_unit: '', unit: 'none' };

export const wordingActions = sheetTrades.map((trade) => {
  const table = wordingOf[trade];
  const ofBid = ({ body }: Call) => ({ [bidColumnOf(trade)]: bidIdIn(body) });
  return actionsOf(table, {
    getWording_forReport: (call) => call.records.find(table, ofBid(call)),
    addDescription: (call) => {
      call.records.create(table, { ...blank, ...ofBid(call) });
    },
    deleteWording: ({ records, body }) => {
      // Deleting a line that is already gone does nothing.
      if (records.get(table, body['id'])) records.remove(table, body['id']);
    },
    updateWording: ({ records, body }) => {
      for (const line of [body['wording'] ?? []].flat() as Row[]) {
        // Only these five are taken from a sent line, so a save can't move it to another bid.
        const { wording, price, currency_symbol, price_unit, unit } = line;
        // One that was deleted meanwhile stays so.
        if (!records.get(table, line['id'])) continue;
        records.save(table, line['id'], { wording, price, currency_symbol, price_unit, unit });
      }
    },
  });
});
