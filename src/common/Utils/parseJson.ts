/** The phone's own rows have numbers, such as `localId`. */
const isIdName = (name: string) => /id$/i.test(name) && !name.startsWith('local');

/**
 * Reads JSON of the service. The server's ids are texts inside the app, whatever its database makes of them. Only 0
 * stays: it names no record, while "0" would pass for one.
 */
export const parseJson = (text: string): unknown => withTextIds(JSON.parse(text), '');

/** A walk costs a list of megabytes a fifth more than bare parsing; with a reviver it takes eight times as long. */
function withTextIds(value: unknown, name: string): unknown {
  if (typeof value === 'number') return value && isIdName(name) ? String(value) : value;
  if (Array.isArray(value)) return value.map((item) => withTextIds(item, name.replace(/s$/, '')));
  if (!isObject(value)) return value;
  for (const key in value) {
    const member = value[key];
    if (typeof member === 'number' || isObject(member)) value[key] = withTextIds(member, key);
  }
  return value;
}

const isObject = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null;
