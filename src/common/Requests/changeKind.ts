import { api } from '@/wiring/settings';

export type ChangeKind = 'create' | 'save' | 'delete' | 'action';

/** What a write does, as its method and URL tell: `Table` creates, `Table/12` saves, `Table/name` is an action. */
export function changeKindOf({ method, url }: { method: string; url: string }): ChangeKind {
  if (method === 'DELETE') return 'delete';
  if (!url.startsWith(`${api}/`)) return 'action';
  const rest = url.slice(tableOf(url).length + 1);
  if (!rest) return 'create';
  return /^\d+$/.test(rest) ? 'save' : 'action';
}

/** Whether it does no harm to send it twice, even to a server that ignores request keys. */
export function isSafeToRepeat(kind: ChangeKind): boolean {
  return kind === 'save' || kind === 'delete';
}

/** The start that all URLs of one table share, or the whole URL where there is no table. */
export function tableOf(url: string): string {
  const [database, table] = url.startsWith(`${api}/`) ? url.slice(api.length + 1).split('/') : [];
  return table ? `${api}/${database}/${table}` : url;
}
