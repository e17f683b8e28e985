/** Ids with another name, such as a `taskid` of 0, go out as their caller has them. */
const isSentAsText = (name: string) => /^id$|Id$|_id$|^userid$/.test(name);

/**
 * The body of a named action. The offline cache finds an answer by the exact text of its body, so members
 * come in alphabetical order and ids as texts, whoever builds it.
 */
export function toBody(args: object | undefined): string | undefined {
  return args && JSON.stringify(ordered(args));
}

function ordered(value: unknown, name = ''): unknown {
  if (typeof value === 'number' && isSentAsText(name)) return String(value);
  if (Array.isArray(value)) return value.map((item) => ordered(item, name));
  if (value === null || typeof value !== 'object' || value instanceof Date) return value;
  const members = Object.entries(value).sort(([a], [b]) => (a < b ? -1 : 1));
  return Object.fromEntries(members.map(([key, member]) => [key, ordered(member, key)]));
}
