import { recordMissing } from './requestFailure';
import type { Subject } from './subject';

export type Fields = Record<string, unknown>;

/** What was changed of a body, and of the records and rows that it holds. What names them is always there. */
export type Changed<Body> = {
  [Name in keyof Body]?: Body[Name] extends readonly (infer Row)[]
    ? readonly Partial<Row>[]
    : Body[Name] extends object
      ? Partial<Body[Name]>
      : Body[Name];
};

/**
 * A body with all its members: each as it was changed here, else as it is stored by now, else as it was shown, which is
 * for what the server doesn't have yet. So are the members of a record inside it. A list has all its rows, where the names
 * tell them apart.
 */
export function wholeBody(changed: Fields, stored: Fields, shown: Fields, names: Subject): Fields {
  const members = Object.entries(wholeRecord(changed, stored, shown));
  return Object.fromEntries(
    members.map(([member, value]) => {
      const inner = namesInside(member, names);
      const parts = [changed, stored, shown].map((body) => body[member]);
      if (!isObject(value)) return [member, value];
      if (!Array.isArray(value)) return [member, wholeRecord(...threeOf(parts, {} as Fields))];
      return [member, inner.length ? wholeRows(...threeOf(parts, [] as Fields[]), inner) : value];
    }),
  );
}

const threeOf = <T>(parts: unknown[], empty: T) => parts.map((part) => part ?? empty) as [T, T, T];

const wholeRecord = (changed: Fields, stored: Fields, shown: Fields): Fields => ({
  ...shown,
  ...stored,
  ...changed,
});

/** The stored rows, which have the new ones too. One that a colleague has deleted stays so. */
function wholeRows(changed: Fields[], stored: Fields[], shown: Fields[], names: Subject): Fields[] {
  if (changed.length && !changed.some((row) => sameIn(stored, row, names))) throw recordMissing();
  return stored.map((row) => ({ ...sameIn(shown, row, names), ...row, ...sameIn(changed, row, names) }));
}

/** The same row among others: by all names that both have, since a new one has no id yet. */
export const sameIn = (rows: readonly Fields[], row: Fields, names: Subject): Fields | undefined =>
  rows.find((other) => isSameRecord(row, other, names));

/** Undefined when there is no name that both have. */
export function isSameRecord(one: Fields, other: Fields, names: Subject): boolean | undefined {
  const pairs = names.map((path) => [valueAt(one, path), valueAt(other, path)]);
  const named = pairs.filter(([a, b]) => a != null && b != null);
  return named.length ? named.every(([a, b]) => String(a) === String(b)) : undefined;
}

function valueAt(value: unknown, path: string): unknown {
  return path.split('.').reduce((member, name) => (isObject(member) ? member[name] : undefined), value);
}

/** What names the records inside a member: `id`, where the subject has `floors.id`. */
export const namesInside = (member: string, names: Subject): string[] =>
  names.flatMap((path) => (path.startsWith(`${member}.`) ? path.slice(member.length + 1) : []));

const isObject = (value: unknown): value is Fields => typeof value === 'object' && value !== null;
