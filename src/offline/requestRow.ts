import { HttpErrorResponse, type HttpRequest } from '@angular/common/http';
import { IS_REPLAY, IS_WRITE } from '@/common/Requests/requestContext';
import { REQUEST_KEY_HEADER } from '@/common/Requests/requestKey';
import type { ServerCall } from '@/common/Requests/serverClient';
import { isChange, type NewRequest, type RequestType } from './requestQueue';

/** A request as the table `Requests` holds it. */
export function toRow(request: HttpRequest<unknown>, owner: string): NewRequest {
  return {
    owner,
    type: typeOf(request),
    url: request.url,
    query: request.params.toString() || null,
    params: (request.body as string | null) ?? null,
    requestKey: null,
  };
}

/** The way back: the call that sends a row again, marked so that a failure doesn't queue it a second time. */
export function toReplay(row: NewRequest): ServerCall {
  return {
    method: row.type === 'SAVE' ? 'POST' : row.type,
    url: row.url,
    query: row.query ?? undefined,
    body: row.params ?? undefined,
    flags: isChange(row) ? [IS_REPLAY, IS_WRITE] : [IS_REPLAY],
    headers: row.requestKey ? { [REQUEST_KEY_HEADER]: row.requestKey } : {},
  };
}

export function gotNoReply(failure: unknown): boolean {
  return failure instanceof HttpErrorResponse && failure.status === 0;
}

/** For a request that nobody marked as secret, such as the plain save of a user with a new password. */
export function holdsSecret(json: unknown): boolean {
  return typeof json === 'string' && /"(password|token)":\s*"[^"]/.test(json);
}

function typeOf(request: HttpRequest<unknown>): RequestType {
  if (request.method === 'POST') return request.context.get(IS_WRITE) ? 'SAVE' : 'POST';
  return request.method === 'DELETE' ? 'DELETE' : 'GET';
}
