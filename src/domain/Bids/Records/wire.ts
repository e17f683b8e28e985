import type { BodyMap } from '@/wiring/tradeColumns/measureColumns';

/** A body or row whose members differ between the trades, or that the app only passes on. */
export type Fields = Record<string, unknown>;

/** As a rule the server sends numbers as texts. */
export type Numeric = string | number;

/** The trade's database and one of its tables, for the actions that serve several trades. */
export interface TradeTable {
  db: string;
  table: string;
}

export type InTable<Body = Fields> = TradeTable & Body;

/** The members of a list written as text, which keeps the long lists readable. */
export type Names<List extends string, Found = never> = List extends `${infer Name} ${infer Rest}`
  ? Names<Rest, Found | Name>
  : Found | List;

export function names<const Lines extends readonly string[]>(...lines: Lines): Names<Lines[number]>[] {
  return lines.flatMap((line) => line.split(' ')) as Names<Lines[number]>[];
}

/** A request's body, as a column of the trade table spells it. */
export const bodyOf = <Value extends string>(
  members: BodyMap<Value>,
  values: Record<Value, unknown>,
): Fields => Object.fromEntries(Object.entries(members).map(([member, value]) => [member, values[value]]));
