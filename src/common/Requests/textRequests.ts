import { HttpClient, HttpContext, HttpContextToken } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { requestTimeLimit } from './requestContext';
import { RequestQueued, toFailure } from './requestFailure';

export interface TextRequest {
  method: string;
  url: string;
  body?: string;
  contentType?: string;
  marks?: HttpContextToken<boolean>[];
  timeLimit?: number;
}

/**
 * The one place that sends to the service. Every reply is read as text, since site pages answer bare words and
 * a server in maintenance answers HTML with status 200. Throws a RequestFailure or RequestQueued.
 */
@Injectable({ providedIn: 'root' })
export class TextRequests {
  private readonly http = inject(HttpClient);

  async send({
    method,
    url,
    body,
    contentType,
    marks = [],
    timeLimit = requestTimeLimit,
  }: TextRequest): Promise<string> {
    const reply = this.http.request(method, url, {
      body,
      context: marks.reduce((all, mark) => all.set(mark, true), new HttpContext()),
      headers: body === undefined ? {} : { 'Content-Type': contentType ?? 'application/json' },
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
