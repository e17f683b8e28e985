import { HttpClient, HttpContext, HttpContextToken, HttpParams } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { RECORD_NAME, requestTimeLimit, REST, SUBJECT } from './requestContext';
import { RequestQueued, toFailure } from './requestFailure';
import type { Subject } from './subject';

export interface TextRequest {
  method: string;
  url: string;
  /** Goes after the "?", and is no part of the address by which the offline cache knows the request. */
  query?: string;
  body?: string;
  contentType?: string;
  flags?: HttpContextToken<boolean>[];
  recordName?: string;
  /** Of an action that may be queued. What other writes are about is told by their URL. */
  subject?: Subject;
  /** Of an action whose body holds only what was changed: see `WholeBodies`. */
  rest?: string;
  timeLimit?: number;
  headers?: Record<string, string>;
}

/** A multipart form. The browser sets its content type, which holds the boundary. */
type UploadRequest = Omit<TextRequest, 'body'> & { body: FormData };

/**
 * The one place that sends to the service. Every reply is read as text, since site pages answer bare words and
 * a server in maintenance answers HTML with status 200. Throws a RequestFailure or RequestQueued.
 */
@Injectable({ providedIn: 'root' })
export class TextRequests {
  private readonly http = inject(HttpClient);

  async send(request: TextRequest | UploadRequest): Promise<string> {
    const { method, url, body, flags = [], recordName = '', subject, rest = '' } = request;
    const { timeLimit = requestTimeLimit } = request;
    const contentType = typeof body === 'string' ? (request.contentType ?? 'application/json') : undefined;
    const reply = this.http.request(method, url, {
      body,
      context: flags.reduce(
        (all, flag) => all.set(flag, true),
        new HttpContext().set(RECORD_NAME, recordName).set(SUBJECT, subject).set(REST, rest),
      ),
      headers: { ...request.headers, ...(contentType && { 'Content-Type': contentType }) },
      params: new HttpParams({ fromString: request.query }),
      responseType: 'text',
      timeout: timeLimit,
      withCredentials: true,
    });
    try {
      return await firstValueFrom(reply);
    } catch (error) {
      throw error instanceof RequestQueued ? error : toFailure(error);
    }
  }
}
