import { HttpErrorResponse, type HttpRequest } from '@angular/common/http';
import { changeKindOf, type ChangeKind } from '@/common/Requests/changeKind';
import { IS_SECRET, IS_WRITE, RECORD_NAME, REST, SUBJECT } from '@/common/Requests/requestContext';
import { REQUEST_KEY_HEADER } from '@/common/Requests/requestKey';
import type { ServerCall } from '@/common/Requests/serverClient';
import type { Subject } from '@/common/Requests/subject';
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
    recordName: request.context.get(RECORD_NAME) || null,
    subject: JSON.stringify(request.context.get(SUBJECT)) ?? null,
    rest: request.context.get(REST) || null,
  };
}

/** The way back. */
export function toCall({ type, url, query, params, subject, rest }: NewRequest): ServerCall {
  return {
    method: type === 'SAVE' ? 'POST' : type,
    url,
    query: query ?? undefined,
    body: params ?? undefined,
    subject: subject ? (JSON.parse(subject) as Subject) : undefined,
    rest: rest ?? undefined,
  };
}

export function kindOf(row: NewRequest): ChangeKind | 'read' {
  return row.type === 'GET' || row.type === 'POST' ? 'read' : changeKindOf(toCall(row));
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

function typeOf(request: HttpRequest<unknown>): RequestType {
  if (request.method === 'POST') return request.context.get(IS_WRITE) ? 'SAVE' : 'POST';
  return request.method === 'DELETE' ? 'DELETE' : 'GET';
}
