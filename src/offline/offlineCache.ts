import { HttpResponse, type HttpEvent, type HttpHandlerFn, type HttpRequest } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { catchError, tap, type Observable } from 'rxjs';
import { IS_LIVE, SKIPS_CACHE } from '@/common/Requests/requestContext';
import { NetworkService } from '@/common/Utils/networkService';
import { wrapPayload } from './apiAddress';
import { CachedLists } from './cachedLists';
import { OfflineDatabaseService } from './offlineDatabaseService';
import { RequestQueue, type NewRequest } from './requestQueue';
import { gotNoReply, holdsSecret, toRow } from './requestRow';
import { RequestTable } from './requestTable';
import { TakenChanges } from './takenChanges';

/** What happens to a read of the phone app on its way to the network and back. */
@Injectable({ providedIn: 'root' })
export class OfflineCache {
  private readonly database = inject(OfflineDatabaseService);
  private readonly table = inject(RequestTable);
  private readonly lists = inject(CachedLists);
  private readonly queue = inject(RequestQueue);
  private readonly network = inject(NetworkService);
  private readonly taken = inject(TakenChanges);

  read(request: HttpRequest<unknown>, next: HttpHandlerFn): Observable<HttpEvent<unknown>> {
    // By the time of the reply somebody else may be signed in.
    const row = toRow(request, this.database.owner());
    if (!row.owner || request.context.get(SKIPS_CACHE)) return next(request);
    // Needs the database, as either ending does. Opening it takes longer than a request that fails for want of a connection.
    const upTo = this.taken.newest();
    return next(request).pipe(
      tap((event) => this.keep(row, event, upTo)),
      catchError(async (failure: unknown) => {
        if (this.network.isOnline() || !gotNoReply(failure) || request.context.get(IS_LIVE)) throw failure;
        return this.answer(row, failure);
      }),
    );
  }

  /** The caller doesn't wait for this. Only a real answer replaces the one before it. */
  private keep({ url, params, owner }: NewRequest, event: HttpEvent<unknown>, upTo: Promise<number>): void {
    if (!(event instanceof HttpResponse) || event.status !== 200) return;
    const reply = String(event.body);
    if (!/^\s*\{/.test(reply) || holdsSecret(reply)) return;
    this.table.saveReply(url, params, reply, owner, upTo).catch(() => undefined);
  }

  private async answer(row: NewRequest, failure: unknown): Promise<HttpEvent<unknown>> {
    const { url, params, owner } = row;
    try {
      const payload = await this.lists.answerOf(owner, { url, body: params ?? undefined });
      if (payload !== undefined) {
        const body = wrapPayload(url, payload);
        return new HttpResponse({ status: 200, statusText: 'Request successful', url, body });
      }
      // Nothing to answer from: the next sync asks, so that there is something the next time.
      await this.queue.insertRead(row);
    } catch {
      // The database has logged it; for the caller the read failed for want of a connection.
    }
    throw failure;
  }
}
