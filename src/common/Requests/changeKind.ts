import { api } from '@/wiring/settings';

export type ChangeKind = 'create' | 'save' | 'delete' | 'action';

/** What a write does, as its method and URL tell: `Table` creates, `Table/12` saves, `Table/name` is an action. */
export function changeKindOf({ method, url }: { method: string; url: string }): ChangeKind {
  if (method === 'DELETE') return 'delete';
  if (!url.startsWith(`${api}/`)) return 'action';
  const rest = targetOf(url);
  if (!rest) return 'create';
  return /^\d+$/.test(rest) ? 'save' : 'action';
}

/** The name of an action, the id of a record, or empty in the URL of a create. */
export const targetOf = (url: string) => url.slice(tableOf(url).length + 1);

/** The start that all URLs of one table share, or the whole URL where there is no table. */
export function tableOf(url: string): string {
  const [database, table] = url.startsWith(`${api}/`) ? url.slice(api.length + 1).split('/') : [];
  return table ? `${api}/${database}/${table}` : url;
}
