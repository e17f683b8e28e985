import { HttpErrorResponse } from '@angular/common/http';
import { parseAnswer } from './answer';

/**
 * - notReached: no connection, or no reply in time; the same request may succeed later
 * - refused: the server answered with an error status
 * - notAnAnswer: something else answered, such as the sign-in page of a Wi-Fi
 * - offline: a live-only write in the phone app without a connection
 * - heldBack: not sent, because an older change of its record is in the queue and won't go, or because of its `cause`
 */
export type FailureKind = 'notReached' | 'refused' | 'notAnAnswer' | 'offline' | 'heldBack';

/** The server says the same of what was deleted and of what it hides from a user. */
export const goneText = 'It was deleted, or you may no longer see it';

export class RequestFailure extends Error {
  override readonly name = 'RequestFailure';

  constructor(
    readonly kind: FailureKind,
    readonly status: number,
    message: string,
    /** What came back, for the few callers that look into it. */
    readonly body = '',
  ) {
    super(message);
  }

  /** The server will say no again, however often it is asked. */
  get isFinal(): boolean {
    const mayPass = [401, 403, 408, 425, 429];
    return this.kind === 'refused' && this.status < 500 && !mayPass.includes(this.status);
  }

  /** The record isn't there, or not for this user. The error page of a proxy has the same number as the server's answer. */
  get isGone(): boolean {
    return [404, 410].includes(this.status) && !!parseAnswer(this.body);
  }

  /** The connection was lost before an answer came. */
  get gotNoReply(): boolean {
    return this.kind === 'notReached' || this.kind === 'offline';
  }

  /** The server may have made the change all the same: a time-out, a 5xx, a reply that is cut off or not its own. */
  get isUnclear(): boolean {
    return this.kind === 'refused' ? this.status >= 500 : this.kind !== 'heldBack';
  }
}

/** Thrown by the offline cache step once a request is safe in the queue. */
export class RequestQueued extends Error {
  override readonly name = 'RequestQueued';
}

/** For an answer without the record: it counts as the server's refusal, which it is. */
export const recordMissing = () => new RequestFailure('refused', 404, goneText, '{}');

export function toFailure(error: unknown): RequestFailure {
  if (error instanceof RequestFailure) return error;
  if (!(error instanceof HttpErrorResponse)) return new RequestFailure('notAnAnswer', 0, String(error));
  const body = typeof error.error === 'string' ? error.error : '';
  if (error.status === 0) return new RequestFailure('notReached', 0, 'The server could not be reached');
  if (error.status < 400) return new RequestFailure('notAnAnswer', error.status, 'Unexpected reply', body);
  return new RequestFailure(
    'refused',
    error.status,
    serverWords(body) ?? 'The server refused the request',
    body,
  );
}

function serverWords(body: string): string | undefined {
  const message = parseAnswer(body)?.['message'];
  return typeof message === 'string' && message ? message : undefined;
}
