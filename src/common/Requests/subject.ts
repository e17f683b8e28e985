import { api } from '@/wiring/settings';
import { parseAnswer } from './answer';
import { changeKindOf, tableOf, targetOf } from './changeKind';

/** The names of the members that a body has, and of those inside them: `id`, `roomInfo.id`, `floors.id`. */
export type MemberName<Body> = Body extends unknown
  ? string extends keyof Body
    ? string
    : [keyof Body] extends [never]
      ? string
      : {
          [Name in keyof Body & string]: Name | `${Name}.${InnerName<NonNullable<Body[Name]>>}`;
        }[keyof Body & string]
  : never;
type InnerName<Value> = Value extends readonly (infer Row)[]
  ? keyof Row & string
  : Value extends object
    ? keyof Value & string
    : never;

/**
 * What an action is about: the members of its body that name the record whose values it sets. The first of them that the
 * body has is the record's id; the others tell which of its values are set. A body with none of them adds a record.
 * An action that also sets values of records which its body doesn't name, gives the paths of the actions on these.
 */
export type Subject<Body = object> = readonly (MemberName<Body> | `/${string}`)[];

/** The subject of an action that adds something: it takes the place of nothing, and waits for nothing. */
export const adds = [] as const;

/**
 * The subject of an action that works something out from the records of its table: it is sent after all that was added or
 * changed there before. Nothing waits for it.
 */
export const sumsUp = ['*'] as const;
export const isSum = ({ subject }: Pick<Write, 'subject'>) => subject?.[0] === sumsUp[0];

/**
 * For an action whose body names no record that this app can tell: it may be about any, so it keeps the order of them all
 * and takes the place of nothing.
 */
export const anyRecord = undefined;

export interface Write {
  method: string;
  url: string;
  body?: string;
  /** Absent for a write whose URL tells it, and for an action that is never queued. */
  subject?: Subject;
}

/**
 * The URLs of the records whose values a write sets, whichever action sets them. None when it adds one. The URL of an
 * action stands for all that it may be about: its own when it names no record.
 */
export function recordsOf({ method, url, body, subject }: Write): string[] {
  const kind = changeKindOf({ method, url });
  if (kind === 'create') return [];
  if (kind !== 'action' || !subject) return [url];
  const fields = parseAnswer(body ?? null) ?? {};
  const ids = subject.map((name) => idsAt(fields, name)).find(({ length }) => length) ?? [];
  const others = subject.filter((name) => name.startsWith('/')).map((path) => api + path);
  return [...ids.map((id) => `${tableOf(url)}/${id}`), ...others];
}

/** Whether it makes something new. Some actions name what they add, such as a task and its area: their own names tell. */
export function addsRecord(write: Write): boolean {
  const isAddition = /^(add|copy|create|insert)/.test(targetOf(write.url));
  return isAddition || !(isSum(write) || recordsOf(write).length);
}

/** Several where the name leads into a list. */
function idsAt(value: unknown, path: string): string[] {
  if (Array.isArray(value)) return value.flatMap((each) => idsAt(each, path));
  const [name, ...inner] = path.split('.');
  const member = (value as Record<string, unknown> | null)?.[name];
  if (inner.length) return idsAt(member, inner.join('.'));
  return [member].flat().flatMap((id) => (id == null || id === '' ? [] : String(id as string)));
}
