import { sameText } from '@/common/Utils/sameText';
import type { NewBidColumns } from '@/wiring/tradeColumns/newBidColumns';
import type { Choice } from './choice';
import { findRow, needsFrequency, tickedRows, type WorkList } from './workList';

/** The part of the form that creating and importing share. Each trade has some of it. */
export interface TradeChoices {
  /** On offer: the building's frequencies, or those of the work. */
  frequencies: readonly Choice[];
  buildingFrequency?: Choice;
  beds?: number;
  baths?: { key: string; value: number };
  work: readonly WorkList[];
}

/** The messages whose condition holds, in the order given. */
export const messagesWhere = (checks: Record<string, unknown>): string[] =>
  Object.keys(checks).filter((message) => checks[message]);

export function tradeMessages(columns: NewBidColumns, choices: TradeChoices): string[] {
  const { buildingFrequency, beds, baths, work } = choices;
  const lacksFrequency = (list: WorkList) =>
    tickedRows(list).some((row) => needsFrequency(list, row) && !row.frequency);
  const messages = messagesWhere({
    'Select Beds': columns.hasBedsAndBaths && !beds,
    'Select Baths': columns.hasBedsAndBaths && !baths,
    'Select Work': work.some((list) => !list.columns.isOptional && !tickedRows(list).length),
    'Select Frequency': columns.hasBuildingFrequency ? !buildingFrequency : work.some(lacksFrequency),
  });
  return [...messages, ...work.flatMap(subRowMessages)];
}

function subRowMessages(list: WorkList): string[] {
  const rule = list.columns.needsSubRow;
  if (!rule || !findRow(list, rule.id)?.selected) return [];
  return tickedRows(list).some((row) => sameText(row.parentId, rule.id)) ? [] : [rule.message];
}
