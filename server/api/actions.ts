import { Refusal } from '../refusal.ts';
import { withoutAccount, type Fields, type Table } from '../store/table.ts';
import type { Call } from './call.ts';

export type Action = (call: Call) => unknown;

/** A list whose length the reply also names, as `count` beside `data`. */
export class CountedRows {
  constructor(readonly rows: unknown[]) {}
}

export class TableActions {
  constructor(
    readonly table: Table,
    readonly actions: Record<string, Action>,
  ) {}
}

/**
 * The members that an action stores, and no others. One that was not sent is stored as empty, as by a server that
 * writes all columns at once: only a save by id keeps it.
 */
export const storedMembers = (sent: Fields, names: readonly string[]): Fields =>
  Object.fromEntries(names.map((name) => [name, sent[name] ?? null]));

/** Declares a table's computed replies, each under the name that ends its URL. */
export const actionsOf = (table: Table, actions: Record<string, Action>) => new TableActions(table, actions);

/** The action of a name that has no code of its own: it looks rows up by the fields in the body. */
export function lookUp(table: Table, name: string, call: Call): unknown {
  if (name !== 'viewList' && !name.startsWith('get')) {
    throw new Refusal(404, `${table.database}/${table.name} has no action "${name}"`);
  }
  const { sortParam, ...where } = withoutAccount(call.body);
  return call.records.find(table, where, { sort: sortParam ? String(sortParam) : undefined });
}
