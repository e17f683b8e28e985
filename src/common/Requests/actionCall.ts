import { api } from '@/wiring/settings';
import { toBody } from './requestBody';
import type { ServerCall } from './serverClient';

const placeholders = /:(\w+)|\{(\w+)\}/g;

/**
 * Finds the URLs that such a path leads to. Its groups are the members that they were made with. An `:id` is a number, or
 * the path of a save would lead to the table's actions too.
 */
export function urlPattern(path: string): RegExp {
  const groups = path.replace(/:id\b/, '(?<id>\\d+)').replace(placeholders, '(?<$1$2>[^/]+)');
  return new RegExp(`^${api.replaceAll('.', '\\.')}${groups}$`);
}

/**
 * The call of an action that is declared by its whole path. `:db` is filled from the body member of that name,
 * which stays in the body; `{db}` is filled likewise and leaves the body. Of the `repeated` members, those that the
 * path has no place for are also sent as query parameters.
 */
export function actionCall(path: string, args: object | undefined, repeated: readonly string[]): ServerCall {
  const body: Record<string, unknown> = { ...args };
  const inPath = new Set<string>();
  const filled = path.replace(placeholders, (_, kept?: string, moved?: string) => {
    const name = kept ?? moved ?? '';
    const value = String(body[name]);
    inPath.add(name);
    if (moved) delete body[name];
    return encodeURIComponent(value);
  });
  const query = repeated
    .filter((name) => !inPath.has(name) && body[name] != null)
    .map((name) => `${name}=${encodeURIComponent(String(body[name]))}`)
    .join('&');
  return { method: 'POST', url: api + filled, query: query || undefined, body: args && toBody(body) };
}
