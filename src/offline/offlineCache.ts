import {
  HttpErrorResponse,
  HttpResponse,
  type HttpEvent,
  type HttpHandlerFn,
  type HttpRequest,
} from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { catchError, defer, from, Observable, switchMap, tap, throwError } from 'rxjs';
import { parseAnswer } from '@/common/Requests/answer';
import { IS_REPLAY, IS_WRITE } from '@/common/Requests/requestContext';
import { RequestQueued } from '@/common/Requests/requestFailure';
import { REQUEST_KEY_HEADER } from '@/common/Requests/requestKey';
import { NetworkService } from '@/common/Utils/networkService';
import { payloadOf, tableOf, wrapPayload } from './apiAddress';
import { OfflineDatabaseService } from './offlineDatabaseService';
import { RefusalNotice } from './refusalNotice';
import { RequestReplay } from './requestReplay';
import { RequestTable, type RequestType } from './requestTable';

type Reply = Observable<HttpEvent<unknown>>;

/** What happens to one request of the phone app on its way to the network and back. */
@Injectable({ providedIn: 'root' })
export class OfflineCache {
  private readonly table = inject(RequestTable);
  private readonly network = inject(NetworkService);
  private readonly database = inject(OfflineDatabaseService);
  private readonly replay = inject(RequestReplay);
  private readonly refusals = inject(RefusalNotice);

  read(request: HttpRequest<unknown>, next: HttpHandlerFn): Reply {
    return next(request).pipe(
      tap((event) => this.keep(request, event)),
      catchError((failure: unknown) =>
        this.isOffline(failure) ? from(this.answer(request, failure)) : throwError(() => failure),
      ),
    );
  }

  write(request: HttpRequest<unknown>, next: HttpHandlerFn): Reply {
    const requestKey = crypto.randomUUID();
    const send = () =>
      next(request.clone({ setHeaders: { [REQUEST_KEY_HEADER]: requestKey } })).pipe(
        catchError((failure: unknown) =>
          this.isOffline(failure)
            ? from(this.queue(request, requestKey, failure))
            : throwError(() => failure),
        ),
      );
    return defer(() => this.mustWait(request)).pipe(
      switchMap((mustWait) => (mustWait ? from(this.queueBehind(request, requestKey)) : send())),
    );
  }

  /** An older change of the same table still waits: sent now, this one would be overwritten by it later. */
  private async mustWait(request: HttpRequest<unknown>): Promise<boolean> {
    return this.table.hasWaiting(tableOf(request.url)).catch(() => false);
  }

  private async queueBehind(request: HttpRequest<unknown>, requestKey: string): Promise<HttpEvent<unknown>> {
    try {
      return await this.queue(request, requestKey);
    } finally {
      if (this.network.isOnline()) void this.replay.syncRequests().then(() => this.refusals.show());
    }
  }

  private isOffline(failure: unknown): boolean {
    return !this.network.isOnline() && failure instanceof HttpErrorResponse && failure.status === 0;
  }

  /** The caller doesn't wait for this. Only a real answer replaces the one before it. */
  private keep(request: HttpRequest<unknown>, event: HttpEvent<unknown>): void {
    if (!(event instanceof HttpResponse) || event.status !== 200) return;
    const answer = parseAnswer(event.body as string);
    const payload = answer && payloadOf(request.url, answer);
    if (payload === undefined) return;
    this.table.saveAnswer(request.url, paramsOf(request), JSON.stringify(payload)).catch(() => undefined);
  }

  private async answer(request: HttpRequest<unknown>, failure: unknown): Promise<HttpEvent<unknown>> {
    const payload = await this.table.getRequest(request.url, paramsOf(request)).catch(() => null);
    if (typeof payload === 'string') {
      const body = wrapPayload(request.url, payload);
      return new HttpResponse({ status: 200, statusText: 'Request successful', url: request.url, body });
    }
    // Nothing to answer from: the next sync asks, so that there is something the next time.
    if (payload === undefined && !request.context.get(IS_REPLAY)) {
      await this.insert(request, crypto.randomUUID()).catch(() => undefined);
    }
    throw failure;
  }

  private async queue(
    request: HttpRequest<unknown>,
    requestKey: string,
    failure?: unknown,
  ): Promise<HttpEvent<unknown>> {
    try {
      await this.insert(request, requestKey);
    } catch (error) {
      this.database.logError(`Error: Failed to queue a request: ${String(error)}`);
      throw failure ?? new HttpErrorResponse({ status: 0, url: request.url, error });
    }
    throw new RequestQueued();
  }

  private insert(request: HttpRequest<unknown>, requestKey: string): Promise<void> {
    return this.table.insertRequest({
      type: typeOf(request),
      url: request.url,
      params: paramsOf(request),
      requestKey,
    });
  }
}

const paramsOf = (request: HttpRequest<unknown>) => (request.body as string | null) ?? null;

function typeOf(request: HttpRequest<unknown>): RequestType {
  if (request.method === 'POST') return request.context.get(IS_WRITE) ? 'SAVE' : 'POST';
  return request.method === 'DELETE' ? 'DELETE' : 'GET';
}
