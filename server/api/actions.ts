import { Refusal } from '../refusal.ts';
import { withoutAccount, type Table } from '../store/table.ts';
import type { Call } from './call.ts';

/** Runs a table's own action, or looks rows up by the fields in the body, which needs no code of its own. */
export function runAction(table: Table, name: string, call: Call): unknown {
  if (Object.hasOwn(table.actions, name)) return table.actions[name](call);
  if (name !== 'viewList' && !name.startsWith('get')) {
    throw new Refusal(404, `${table.database}/${table.name} has no action "${name}"`);
  }
  const { sortParam, ...where } = withoutAccount(call.body);
  const rows = call.records.find(table, where, { sort: sortParam ? String(sortParam) : undefined });
  return rows.filter((row) => table.isVisible(call, row));
}
