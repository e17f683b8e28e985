import { parseAnswer } from '@/common/Requests/answer';
import { sameText } from '@/common/Utils/sameText';
import type { NewRequest } from './requestQueue';
import { kindOf } from './requestRow';

type Fields = Record<string, unknown>;

/**
 * The older changes, which were set aside, as they are once a newer one is taken. Sent by a later sync, what that one
 * has set too would undo it, and what it hasn't would be lost if the whole row went.
 */
export function withoutOverwritten<R extends NewRequest>(setAside: readonly R[], newer: NewRequest): R[] {
  return setAside.flatMap((older) => leftOf(older, newer) ?? []);
}

/** Undefined when nothing is left. */
function leftOf<R extends NewRequest>(older: R, newer: NewRequest): R | undefined {
  const [kind, newerKind] = [kindOf(older), kindOf(newer)];
  if (older.url !== newer.url || kind === 'create' || kind === 'read' || newerKind === 'read') return older;
  if (kind === 'delete' || newerKind === 'delete') return undefined;
  const [before, now] = [parseAnswer(older.params) ?? {}, parseAnswer(newer.params) ?? {}];
  const left = kind === 'save' ? withoutFields(before, now, ['id'], true) : withoutRecord(before, now);
  if (left === before) return older;
  return left && { ...older, params: JSON.stringify(left) };
}

/** One action serves many records. `isKnown`: they are known to be about the same one. */
function withoutRecord(older: Fields, newer: Fields, isKnown = false): Fields | undefined {
  const names = namesOf(older);
  if (names.some((name) => !sameText(older[name] as string, newer[name] as string))) return older;
  return withoutFields(older, newer, names, isKnown || names.length > 0);
}

function withoutFields(older: Fields, newer: Fields, names: string[], isKnown: boolean): Fields | undefined {
  const fields = Object.entries(older).filter(([name]) => !names.includes(name));
  const left = fields
    .map(
      ([name, value]) => [name, name in newer ? withoutValue(value, newer[name], isKnown) : value] as const,
    )
    .filter(([, value]) => value !== undefined);
  if (!left.length) return undefined;
  if (left.length === fields.length && left.every(([, value], at) => value === fields[at][1])) return older;
  const named = names.filter((name) => name in older).map((name) => [name, older[name]]);
  return Object.fromEntries([...named, ...left]) as Fields;
}

function withoutValue(older: unknown, newer: unknown, isKnown: boolean): unknown {
  if (isRows(older) && isRows(newer) && older.some(hasId)) {
    const left = older.map((row) => {
      // Rows without an id are new, and the newer change has them all again.
      if (!hasId(row)) return isKnown ? undefined : row;
      const same = newer.find(({ id }) => sameText(id, row.id));
      return same ? withoutFields(row, same, ['id'], true) : row;
    });
    if (left.every((row, at) => row === older[at])) return older;
    return left.some(Boolean) ? left.filter(Boolean) : undefined;
  }
  if (isObject(older) && isObject(newer)) return withoutRecord(older, newer, isKnown);
  return isKnown ? undefined : older;
}

/** The members that say which record, or which of its fields, an action changes. The other ids are new values. */
function namesOf(fields: Fields): string[] {
  const ids = Object.keys(fields).filter((name) => /id$/i.test(name));
  const ofRecord = ids.filter((name) => !/^(user|frequency|ticket|inspection)/i.test(name));
  const own = ids.includes('id') ? ['id'] : ofRecord.length ? ofRecord : ids;
  return [...own, ...['db', 'table', 'type', 'field'].filter((name) => name in fields)];
}

const isObject = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

type Row = Fields & { id?: string };

const hasId = (row: Row) => !!row.id;

const isRows = (value: unknown): value is Row[] =>
  Array.isArray(value) && value.length > 0 && value.every(isObject);
