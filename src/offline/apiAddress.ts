import { api, secondaryApi } from '@/wiring/settings';

/** The addresses that the offline cache looks after. Site pages, log lines and files pass it by. */
export function isApiAddress(url: string): boolean {
  return url.startsWith(`${api}/`) || url.startsWith(`${secondaryApi}/`);
}

/** The start that all addresses of one table share, or the whole address where there is no table. */
export function tableOf(url: string): string {
  const [database, table] = url.startsWith(`${api}/`) ? url.slice(api.length + 1).split('/') : [];
  return table ? `${api}/${database}/${table}` : url;
}

/** The table's name in words, for a message: "CustomerBuilding" is "customer building". */
export function subjectOf(url: string): string {
  const name = tableOf(url).split('/').at(-1) ?? '';
  return name.replace(/(?<=[a-z])(?=[A-Z])/g, ' ').toLowerCase();
}

/** What is kept of an answer: the API wraps its payload in `data`, the secondary services don't. */
export function payloadOf(url: string, answer: Record<string, unknown>): unknown {
  return url.startsWith(`${api}/`) ? answer['data'] : answer;
}

export function wrapPayload(url: string, payload: string): string {
  return url.startsWith(`${api}/`) ? `{"data":${payload}}` : payload;
}
