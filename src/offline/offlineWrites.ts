import { HttpResponse, type HttpEvent, type HttpHandlerFn, type HttpRequest } from '@angular/common/http';
import { inject, Injectable, Injector } from '@angular/core';
import { lastValueFrom } from 'rxjs';
import { confirmsChange } from '@/common/Requests/answer';
import { tableOf } from '@/common/Requests/changeKind';
import { IS_LIVE, requestTimeLimit } from '@/common/Requests/requestContext';
import { RequestFailure, RequestQueued } from '@/common/Requests/requestFailure';
import { isSum, recordsOf } from '@/common/Requests/subject';
import { BrowserService } from '@/common/Utils/browserService';
import { NetworkService } from '@/common/Utils/networkService';
import { api } from '@/wiring/settings';
import { ChangedRecords } from './changedRecords';
import { OfflineDatabaseService } from './offlineDatabaseService';
import { withoutOverwritten } from './withoutOverwritten';
import { RecordTurns } from './recordTurns';
import { RequestQueue, type NewRequest, type QueuedRequest } from './requestQueue';
import { gotNoReply, isSecret, kindOf, toCall, toRow } from './requestRow';
import { hiccup } from './rests';
import { wasRefused } from './sendFailures';

const heldBackText = 'An earlier change has to be sent first. Please try again in a moment.';

type Send = (timeLimit?: number) => Promise<HttpResponse<string>>;

/** What happens to a write on its way to the network. It is queued only when the phone is offline. */
@Injectable({ providedIn: 'root' })
export class OfflineWrites {
  private readonly injector = inject(Injector);
  private readonly database = inject(OfflineDatabaseService);
  private readonly queue = inject(RequestQueue);
  private readonly turns = inject(RecordTurns);
  private readonly network = inject(NetworkService);
  private readonly browser = inject(BrowserService);

  /** Throws RequestQueued once the change is safe in the queue. */
  write(request: HttpRequest<unknown>, next: HttpHandlerFn): Promise<HttpEvent<unknown>> {
    const row = toRow(request, this.database.owner());
    const since = Date.now();
    const send = (timeout = request.timeout) =>
      lastValueFrom(next(request.clone({ timeout }))) as Promise<HttpResponse<string>>;
    const call = toCall(row);
    if (!this.browser.isMobileApp() || !row.owner) return this.turns.take(call, () => send());

    return this.turns.take(call, async () => {
      const hadSignal = this.network.isOnline();
      try {
        return await this.sendInOrder(row, send, since);
      } catch (failure) {
        const mayGoLater = gotNoReply(failure) || isHeldBack(failure);
        if (!mayGoLater || this.network.isOnline()) throw failure;
        if (request.context.get(IS_LIVE) || isSecret(request)) {
          throw new RequestFailure('offline', 0, 'There is no connection');
        }
        await this.queue.insertRequest({ ...row, wasSent: hadSignal && gotNoReply(failure) });
        throw new RequestQueued();
      }
    });
  }

  private async sendInOrder(row: NewRequest, send: Send, since = Date.now()) {
    let timeLimit: number | undefined;
    let older = await this.olderThan(row);
    // What sets all of an older change anew takes the place of one that was set aside, unless it names no record.
    const takesPlace = !!row.subject || kindOf(row) !== 'action';
    const goesFirst = (each: QueuedRequest) =>
      holdsBack(each) || (!wasRefused(each) && !(takesPlace && !withoutOverwritten([each], row).length));
    if (older.some(goesFirst) && this.network.isOnline()) {
      const { RequestReplay } = await import('./requestReplay');
      const run = await this.injector
        .get(RequestReplay)
        .sendAhead(row.owner, await this.allBefore(row, older), since);
      // Nobody waits for another time-out.
      if (run.isOver) throw heldBack();
      // Its user has waited for the older ones already.
      timeLimit = Math.max(hiccup, requestTimeLimit - (Date.now() - since));
      older = await this.olderThan(row);
    }
    // What adds a record goes all the same.
    const call = toCall(row);
    if ((isSum(call) || recordsOf(call).length) && older.some(holdsBack)) throw heldBack();

    const reply = await send(timeLimit);
    if (confirmsChange(reply.body))
      await this.queue.replace(older, withoutOverwritten(older, row)).catch(() => undefined);
    return reply;
  }

  /** Sends what waits for the record at this URL, before a figure is worked out from it. Throws when it won't go. */
  async sendWaiting(url: string): Promise<void> {
    const nothing = { query: null, params: null, requestKey: null, recordName: null, subject: null };
    const row: NewRequest = { owner: this.database.owner(), type: 'SAVE', url, ...nothing };
    if (!this.browser.isMobileApp() || !row.owner) return;
    await this.turns.take(toCall(row), () => this.sendInOrder(row, async () => new HttpResponse<string>()));
  }

  /** The older ones, with what they wait for in turn: a row may set values of several records. */
  private async allBefore(row: NewRequest, older: QueuedRequest[]): Promise<QueuedRequest[]> {
    const changed = new ChangedRecords(row);
    const newestFirst = (await this.queue.changesIn(row.owner, [api, row.url])).reverse();
    const before = newestFirst.filter((each) => {
      const goesAhead = changed.has(each) || older.some(({ id }) => id === each.id);
      if (goesAhead && !wasRefused(each)) changed.add(each);
      return goesAhead;
    });
    return before.reverse();
  }

  /** Those of its records, or of its table for a sum. Without its database the app works as the web site does. */
  private async olderThan(row: NewRequest): Promise<QueuedRequest[]> {
    // Some changes set values of all that an action adds, but none of what a create makes.
    if (kindOf(row) === 'create') return [];
    if (isSum(toCall(row))) {
      const changes = await this.queue.changesIn(row.owner, [tableOf(row.url)]).catch(() => []);
      return changes.filter((each) => !isSum(toCall(each)));
    }
    const records = recordsOf(toCall(row));
    const changed = new ChangedRecords(row);
    const older = await this.queue.changesNear(row.owner, row.url, records).catch(() => []);
    return older.filter((each) => changed.has(each));
  }
}

const heldBack = () => new RequestFailure('heldBack', 0, heldBackText);
const holdsBack = (row: QueuedRequest) => !row.isSetAside;
const isHeldBack = (failure: unknown) => failure instanceof RequestFailure && failure.kind === 'heldBack';
