import type { SqlValue } from '@/device/localSql';
import type { LocalRow, LocalTable } from './localRows';

/** One edit of a row: what it set last, and the request key under which that goes out. */
export interface RowEdit {
  key: string;
  changes: Record<string, unknown>;
}

/** By field: the revision that set it last, and the key of that edit. */
type Edits = Record<string, [revision: number, key: string]>;

/**
 * What the server doesn't have of a row whose record it has, in the order made. Each edit keeps its key, so that one of
 * which only the reply was lost isn't made again: a colleague may have written over it by now.
 */
export function editsToSend(table: LocalTable, row: LocalRow): RowEdit[] {
  const fields = table.record ? (JSON.parse(String(row[table.record])) as Record<string, unknown>) : row;
  const late = Object.entries(JSON.parse(row.edits) as Edits)
    .filter(([, [revision]]) => revision >= row.wasSent)
    .sort(([, [a]], [, [b]]) => a - b);
  const keys = new Set(late.map(([, [, key]]) => key));
  return [...keys].map((key) => {
    const names = late.flatMap(([name, [, own]]) => (own === key ? name : []));
    return { key, changes: Object.fromEntries(names.map((name) => [name, fields[name]])) };
  });
}

/** The assignments of an UPDATE that changes these fields, with their values. `key` is that of an edit that went out. */
export function editStatement(
  { record, columns }: LocalTable,
  changes: object,
  key?: string,
): { assignments: string; values: SqlValue[] } {
  const edited = Object.entries(changes).filter(
    ([name, value]) => value !== undefined && (record || columns.includes(name)),
  );
  const names = edited.map(([name]) => name);
  const assignments = record
    ? [`${record} = json_set(${record}${', ?, json(?)'.repeat(names.length)})`]
    : names.map((name) => `${name} = ?`);
  const values = record
    ? edited.flatMap(([name, value]) => [`$."${name}"`, JSON.stringify(value)])
    : edited.map(([, value]) => value as SqlValue);
  const noted = `edits = json_patch(edits, (SELECT json_group_object(value,
    json_array(revision + 1, ifnull(?, requestKey || '.' || (revision + 1)))) FROM json_each(?)))`;
  return {
    assignments: [...assignments, noted, 'revision = revision + 1'].join(', '),
    values: [...values, key ?? null, JSON.stringify(names)],
  };
}
