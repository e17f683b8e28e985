import { api, secondaryApi } from '@/wiring/settings';

/** The addresses that the offline cache looks after. Site pages, log lines and files pass it by. */
export function isApiAddress(url: string): boolean {
  return url.startsWith(`${api}/`) || url.startsWith(`${secondaryApi}/`);
}

/** Where an answer has what is worth keeping: the API wraps its payload in `data`, the secondary services don't. */
export function payloadPath(url: string): string {
  return url.startsWith(`${api}/`) ? '$.data' : '$';
}

export function wrapPayload(url: string, payload: string): string {
  return url.startsWith(`${api}/`) ? `{"data":${payload}}` : payload;
}
