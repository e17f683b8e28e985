/*
 * Answers the requests that price a carpet bid, covering the rates of its worktypes and the
 * furniture it counts. One rate table feeds both the sheet lines and the separate request for an
 * adjustment. Furniture is stored by position alone, so reading and saving have to agree on the
 * order of the name lists.
 */
import { actionsOf } from '../../../api/actions.ts';
import type { Fields, Row } from '../../../store/table.ts';
import { requireBid } from '../bids.ts';
import { buildingTypeOf, worktypeOf } from '../catalogue/tables.ts';
import { upholstery } from '../priceTables.ts';
import { bidIdIn } from '../spellings.ts';
import { sheetActions } from './sheetLines.ts';

/**
 * The sheet lines take the first four through `ratesOf`, and `getPriceAdjustments` reads the fifth
 * by its index, 4, so a change of order must reach both.
 */
type Rates = [base: number, discount: number, homeBase: number, homeDiscount: number, adjustment: number];

/** By worktype, from hot water extraction to the protector. */
const rates: Record<number, Rates> = {
  11: [0.3, 0.1, 0.42, 0.14, 1],
  12: [0.24, 0.08, 0.34, 0.11, 1],
  13: [0.2, 0.07, 0.3, 0.1, 0.95],
  14: [0.12, 0.04, 0.18, 0.06, 1],
  15: [0.16, 0.05, 0.2, 0.06, 1.1],
};

export const carpetSheetActions = sheetActions({
  trade: 'Carpet',
  storesWholeLines: true,
  surfaces: ['carpet'],
  choices: { carpetCondition: '3', itemsToMove: '2', protectCarpet: '0', deodorizeCarpet: '0' },
  ratesOf: (worktypeId) => {
    const [basePrice, priceDiff, residentialBasePrice, residentialPriceDiff] = rates[worktypeId];
    return { basePrice, priceDiff, residentialBasePrice, residentialPriceDiff, wagePercent: 0.02 };
  },
});

export const carpetAdjustmentActions = actionsOf(worktypeOf.Carpet, {
  // A worktype outside the table gets "1", while 13 gets "0.95".
  getPriceAdjustments: ({ body }) => [
    { priceAdjustment: String(rates[Number(body['worktypeId'])]?.[4] ?? 1) },
  ],
});

export const carpetBuildingActions = actionsOf(buildingTypeOf.Carpet, {
  getBuildingTypeInfo: ({ records, body }) => records.get(buildingTypeOf.Carpet, body['buildingType']),
});

/**
 * Both lists need the same length: saving cuts off at the length of this one, whichever was shown,
 * and the names are not stored.
 */
const furniture = ['Sofas', 'Sectionals', 'Love Seats', 'Large Chairs', 'Small Chairs', 'Ottomans'];
const officeFurniture = ['Sofas', 'Partitions', 'Stools', 'Large Chairs', 'Small Chairs', 'Benches'];

export const upholsteryActions = actionsOf(upholstery, {
  // Always six rows in this order, whatever is stored. The prices go by their position.
  getUpholstry_byReport_isResidential: ({ records, body }) => {
    const { id } = requireBid(records, 'Carpet', bidIdIn(body));
    const names = body['isResidential'] === true ? furniture : officeFurniture;
    const rows = names.map((name, position): Row => {
      const saved = records.first(upholstery, { reportid: id, position });
      // The order of the spread matters. A stored row replaces the zeros, then the name and the
      // text position go over whatever it holds.
      return { qty: '0', protect: '0', deodorize: '0', ...saved, name, position: String(position) };
    });
    return Object.fromEntries(rows.entries());
  },
  saveByReportId: ({ records, body }) => {
    const { id: reportid } = requireBid(records, 'Carpet', bidIdIn(body));
    // A lone row counts as a list of one, and a missing list changes nothing. The place in the
    // list sets the position, whatever the row itself says.
    ([body['upholstry'] ?? []].flat() as Fields[]).slice(0, furniture.length).forEach((row, position) => {
      const { qty, protect, deodorize } = row;
      const fields = { reportid, position, qty, protect, deodorize };
      const saved = records.first(upholstery, { reportid, position });
      if (saved) records.save(upholstery, saved['id'], fields);
      else records.create(upholstery, fields);
    });
  },
});
