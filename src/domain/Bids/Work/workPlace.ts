import type { Members, WorktypeView, WorkValues } from '@/wiring/tradeColumns/worktypeColumns';
import { worktypesOf, type TradeModule } from '@/wiring/tradeTable';
import type { Fields } from '../Records/wire';

/** A bid's whole building or one of its areas, with the ids that requests about its work need. */
export interface WorkPlace extends Omit<WorkValues, 'db'> {
  trade: TradeModule;
  view: WorktypeView;
}

export const columnsAt = ({ trade, view }: WorkPlace) => worktypesOf(trade)[view];

/** A member without a value is left out. */
export function bodyAt(place: WorkPlace, members: Members, more: Partial<WorkValues> = {}): Fields {
  const values: WorkValues = { ...place, db: place.trade.bidDB, ...more };
  const filled = Object.entries(members).map(([member, name]) => [member, values[name]] as const);
  return Object.fromEntries(filled.filter(([, value]) => value !== undefined));
}
