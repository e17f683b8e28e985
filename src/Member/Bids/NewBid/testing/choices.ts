/*
 * Builds the `TradeChoices` that tests start from, without any service. `choicesAfter` makes the
 * work lists from fixed rows with the real `workList`, then plays the taps through `changeRow`, so
 * rules such as unticking an add-on with its parent hold here too.
 */
import type { OfferedWorktype } from '@/domain/Bids/Records/newBidRows';
import { moduleLookupConst, type TradeKey } from '@/wiring/tradeTable';
import type { TradeChoices } from '../tradeChoices';
import { changeRow, workList } from '../workList';

const rows = (...ids: number[]) => ids.map((id) => ({ id: String(id), description: `Work ${id}` }));

/**
 * One array for each entry of the trade's `newBid.work`, in the same order. Carpet gets `indexNum`
 * 5 to 7 at positions 1 to 3, so a mix-up of the two shows.
 */
const offered: Partial<Record<TradeKey, OfferedWorktype[][]>> = {
  maid: [[...rows(40), ...rows(44, 45, 46).map((row) => ({ ...row, parent_id: '40' })), ...rows(41, 42, 43)]],
  carpet: [rows(11, 12, 13).map((row, at) => ({ ...row, indexNum: String(at + 5) }))],
  tile: [rows(34, 35, 36, 37, 38, 40)],
  construction: [rows(2, 3, 4)],
  disinfecting: [rows(7, 8)],
  window: [rows(1, 2, 3), rows(21, 22)],
};

/** A trade's choices after some taps: "38" ticks that work, "38@4" also gives it frequency 4, "-38" unticks it. */
export function choicesAfter(key: TradeKey, taps = '', more: Partial<TradeChoices> = {}): TradeChoices {
  let work = moduleLookupConst[key].newBid.work.map((columns, at) => workList(columns, offered[key]![at]));
  for (const [, minus, id, frequency] of taps.matchAll(/(-?)(\d+)@?(\d*)/g)) {
    // "38@4 -38" leaves row 38 unticked with frequency 4: a tap without "@" has no `frequency` key
    // and so doesn't overwrite the old one.
    const change = { selected: !minus, ...(frequency && { frequency: { id: frequency, name: '' } }) };
    work = work.map((list) => changeRow(list, id, change));
  }
  return { frequencies: [], work, ...more };
}

export const home = { beds: 3, baths: { key: '2 1/2', value: 2.5 } };
export const weekly = { buildingFrequency: { id: '1', name: '1 day/wk.' } };
