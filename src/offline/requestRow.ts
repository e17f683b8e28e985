import { HttpErrorResponse, type HttpRequest } from '@angular/common/http';
import { parseAnswer } from '@/common/Requests/answer';
import { changeKindOf, type ChangeKind } from '@/common/Requests/changeKind';
import { IS_SECRET, IS_WRITE } from '@/common/Requests/requestContext';
import { REQUEST_KEY_HEADER } from '@/common/Requests/requestKey';
import type { ServerCall } from '@/common/Requests/serverClient';
import type { NewRequest, RequestType } from './requestQueue';

/** A request as the table `Requests` holds it. */
export function toRow(request: HttpRequest<unknown>, owner: string): NewRequest {
  return {
    owner,
    type: typeOf(request),
    url: request.url,
    query: request.params.toString() || null,
    params: (request.body as string | null) ?? null,
    requestKey: request.headers.get(REQUEST_KEY_HEADER),
  };
}

/** The way back. */
export function toCall({ type, url, query, params }: NewRequest): ServerCall {
  return {
    method: type === 'SAVE' ? 'POST' : type,
    url,
    query: query ?? undefined,
    body: params ?? undefined,
  };
}

export function kindOf(row: NewRequest): ChangeKind | 'read' {
  return row.type === 'GET' || row.type === 'POST' ? 'read' : changeKindOf(toCall(row));
}

/** Whether both change the same record. One action serves many records, which the ids in its body tell apart. */
export function isSameRecord(a: NewRequest, b: NewRequest): boolean {
  if (a.url !== b.url || kindOf(a) === 'create' || kindOf(a) === 'read' || kindOf(b) === 'read') return false;
  return kindOf(a) !== 'action' || (!!idsOf(a) && idsOf(a) === idsOf(b));
}

export function gotNoReply(failure: unknown): boolean {
  return failure instanceof HttpErrorResponse && failure.status === 0;
}

export function isSecret(request: HttpRequest<unknown>): boolean {
  return request.context.get(IS_SECRET) || holdsSecret(request.body);
}

/**
 * For a request that nobody marked as secret, such as the plain save of a user with a new password. Only the names of
 * secrets count: an answer with any other field that ends in "token" must be there offline.
 */
export function holdsSecret(json: unknown): boolean {
  return typeof json === 'string' && /"(password|token|authToken|refreshToken)":\s*"[^"]/.test(json);
}

/** Those of the body itself, or else of the rows that it lists. */
function idsOf({ params }: NewRequest): string {
  const body = parseAnswer(params) ?? {};
  const own = Object.entries(body).filter(([name]) => /id$/i.test(name));
  if (own.length) return own.join();
  const rows = Object.values(body).filter(Array.isArray).flat() as ({ id?: unknown } | null)[];
  return rows.every((row) => row?.id) ? rows.map((row) => row?.id).join() : '';
}

function typeOf(request: HttpRequest<unknown>): RequestType {
  if (request.method === 'POST') return request.context.get(IS_WRITE) ? 'SAVE' : 'POST';
  return request.method === 'DELETE' ? 'DELETE' : 'GET';
}
