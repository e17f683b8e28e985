import type { HttpEvent, HttpHandlerFn, HttpRequest } from '@angular/common/http';
import { inject, Injectable, Injector } from '@angular/core';
import { lastValueFrom } from 'rxjs';
import { RequestQueued } from '@/common/Requests/requestFailure';
import { newRequestKey, REQUEST_KEY_HEADER } from '@/common/Requests/requestKey';
import { NetworkService } from '@/common/Utils/networkService';
import { tableOf } from './apiAddress';
import { OfflineDatabaseService } from './offlineDatabaseService';
import { RequestQueue, type NewRequest } from './requestQueue';
import { gotNoReply, toRow } from './requestRow';

/**
 * What happens to a change of the phone app. It is written into the queue before it is sent, and taken out again
 * once its screen can be told the outcome. So it keeps its place, and outlives an app that is closed meanwhile.
 */
@Injectable({ providedIn: 'root' })
export class OfflineWrites {
  private readonly injector = inject(Injector);
  private readonly database = inject(OfflineDatabaseService);
  private readonly queue = inject(RequestQueue);
  private readonly network = inject(NetworkService);

  /** For each table its last change, if that got no reply: the server may have it all the same. */
  private readonly unanswered = new Map<string, { change: string; key: string }>();

  /** Throws RequestQueued when the change stays in the queue. */
  async write(request: HttpRequest<unknown>, next: HttpHandlerFn): Promise<HttpEvent<unknown>> {
    const row = toRow(request, this.database.owner());
    const requestKey = this.keyFor(row);
    const send = () =>
      lastValueFrom(next(request.clone({ setHeaders: { [REQUEST_KEY_HEADER]: requestKey } })));
    this.queue.underWay.add(requestKey);
    try {
      return await this.queueAndSend({ ...row, requestKey }, send);
    } catch (failure) {
      if (gotNoReply(failure))
        this.unanswered.set(tableOf(row.url), { change: changeOf(row), key: requestKey });
      if (failure instanceof RequestQueued && this.network.isOnline()) this.sendWhatWaits();
      throw failure;
    } finally {
      this.queue.underWay.delete(requestKey);
    }
  }

  private async queueAndSend<Reply>(row: NewRequest, send: () => Promise<Reply>): Promise<Reply> {
    const id = await this.queue.insertRequest(row).catch(() => undefined);
    // Without its database the app works as the web site does, and a change that can't be sent fails.
    if (id === undefined) return send();
    // Sent now, it would be overwritten by the older change later.
    if (await this.queue.hasWaiting(row.owner, tableOf(row.url)).catch(() => true)) throw new RequestQueued();
    let stays = false;
    try {
      return await send();
    } catch (failure) {
      stays = gotNoReply(failure) && !this.network.isOnline();
      throw stays ? new RequestQueued() : failure;
    } finally {
      if (!stays) await this.queue.remove(id).catch(() => undefined);
    }
  }

  /** Whoever taps "Save" again after a reply was lost means the same change, not a second one. */
  private keyFor(row: NewRequest): string {
    const last = this.unanswered.get(tableOf(row.url));
    this.unanswered.delete(tableOf(row.url));
    return last?.change === changeOf(row) ? last.key : newRequestKey();
  }

  private sendWhatWaits(): void {
    import('./quietSync')
      .then(({ QuietSync }) => this.injector.get(QuietSync).run())
      .catch(() => this.database.logError('Error: Sync failed'));
  }
}

const changeOf = ({ owner, type, url, params }: NewRequest) => JSON.stringify([owner, type, url, params]);
