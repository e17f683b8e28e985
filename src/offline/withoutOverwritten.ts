import { tableOf } from '@/common/Requests/changeKind';
import type { Subject } from '@/common/Requests/subject';
import { isSameRecord, namesInside, sameIn } from '@/common/Requests/wholeBody';
import { idFieldOf } from '@/wiring/idField';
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
  // What is left goes out in the form that it has.
  const [before, now] = [older, newer].map(({ params }) => JSON.parse(params ?? '{}') as Fields);
  // The URL of a save names its record. Earlier versions queued actions without a subject.
  const subject = JSON.parse(newer.subject ?? older.subject ?? '[]') as Subject;
  const left =
    kind === 'save'
      ? withoutFields(before, now, [idFieldOf(tableOf(older.url))], true)
      : leftOfAction(older.url, before, now, older.rest ? [...subject, ...recordsIn(before)] : subject);
  if (!left || JSON.stringify(left) === older.params) return left && older;
  // Only a save, and an action whose rest is filled in when it is sent, may leave something out.
  const body = kind === 'save' || older.rest ? left : filledFrom(left, now, subject);
  return { ...older, params: JSON.stringify(body) };
}

/** With the newer values of what was overwritten. */
function filledFrom(left: Fields, newer: Fields, names: readonly string[]): Fields {
  const members = Object.entries(left).map(([member, value]) => {
    const [inner, other] = [namesInside(member, names), newer[member]];
    if (Array.isArray(value) && inner.length) {
      const rows = Array.isArray(other) ? (other as Fields[]) : [];
      return [
        member,
        (value as Fields[]).map((row) => filledFrom(row, sameIn(rows, row, inner) ?? {}, inner)),
      ];
    }
    return [member, isObject(value) && isObject(other) ? filledFrom(value, other, inner) : value];
  });
  return { ...newer, ...Object.fromEntries(members) } as Fields;
}

/** Paths into the records inside a body that is made whole: a newer change sets only the members of them that it has. */
const recordsIn = (body: Fields) =>
  Object.keys(body).flatMap((member) => (isObject(body[member]) ? `${member}.` : []));

function leftOfAction(url: string, older: Fields, newer: Fields, subject: Subject): Fields | undefined {
  const isKnown = isSameRecord(older, newer, subject);
  if (isKnown === false) return older;
  // The members that the URL was made with, such as the database, stay too.
  const inUrl = Object.keys(older).filter((name) => url.split('/').includes(String(older[name])));
  const left = withoutFields(older, newer, [...subject, ...inUrl], !!isKnown);
  // What stood beside its rows, such as their bid, sets nothing without them.
  const hasRows = (fields: Fields) => subject.some((path) => path.split('.')[0] in fields);
  return left && (isKnown || hasRows(left) || !hasRows(older)) ? left : undefined;
}

/** `isKnown`: both are about the same record. What names it stays, unless nothing else does. */
function withoutFields(
  older: Fields,
  newer: Fields,
  names: readonly string[],
  isKnown: boolean,
): Fields | undefined {
  const left = Object.entries(older).flatMap(([name, value]): [string, unknown][] => {
    if (names.includes(name) || !(name in newer)) return [[name, value]];
    const rest = withoutValue(value, newer[name], namesInside(name, names), isKnown);
    return rest === undefined ? [] : [[name, rest]];
  });
  return left.some(([name]) => !names.includes(name)) ? Object.fromEntries(left) : undefined;
}

function withoutValue(older: unknown, newer: unknown, names: readonly string[], isKnown: boolean): unknown {
  if (names.length && Array.isArray(older) && Array.isArray(newer)) {
    const left = (older as Fields[]).flatMap((row) => withoutRow(row, newer, names, isKnown) ?? []);
    return left.length ? left : undefined;
  }
  if (names.length && isObject(older) && isObject(newer)) return withoutFields(older, newer, names, isKnown);
  return isKnown ? undefined : older;
}

function withoutRow(
  row: Fields,
  newer: readonly Fields[],
  names: readonly string[],
  isKnown: boolean,
): Fields | undefined {
  // A new row may have no name. Who saves all rows of a record has it again.
  if (names.every((name) => row[name] == null)) return isKnown ? undefined : row;
  const same = sameIn(newer, row, names);
  return same ? withoutFields(row, same, names, true) : row;
}

const isObject = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value);
