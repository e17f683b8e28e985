import { inject, Injectable } from '@angular/core';
import { toFailure, type RequestFailure } from '@/common/Requests/requestFailure';
import { ServerClient } from '@/common/Requests/serverClient';
import { tableOf } from './apiAddress';
import { OfflineDatabaseService } from './offlineDatabaseService';
import { PREPARE_REPLAY } from './prepareReplay';
import { isChange, RequestQueue, type QueuedRequest } from './requestQueue';
import { toReplay } from './requestRow';
import { verdictOn, type Verdict } from './verdict';

/** `signedOut`: what is left waits for its owner's next sign-in, and no earlier try would help. */
export type ReplayOutcome = 'allSent' | 'someWait' | 'signedOut';

/**
 * Sends the waiting requests, one after another in the order made. A row leaves the queue only once the server
 * has taken that very row.
 */
@Injectable({ providedIn: 'root' })
export class RequestReplay {
  private readonly queue = inject(RequestQueue);
  private readonly server = inject(ServerClient);
  private readonly database = inject(OfflineDatabaseService);
  private readonly prepare = inject(PREPARE_REPLAY);
  private running?: Promise<ReplayOutcome>;
  private wanted?: { afterSignIn: boolean };

  /** Never fails. A call during a run joins it, and the run then goes through the queue once more. */
  syncRequests({ afterSignIn = false } = {}): Promise<ReplayOutcome> {
    this.wanted = { afterSignIn: afterSignIn || !!this.wanted?.afterSignIn };
    return (this.running ??= this.runWhileWanted());
  }

  private async runWhileWanted(): Promise<ReplayOutcome> {
    let outcome: ReplayOutcome = 'someWait';
    while (this.wanted) {
      const { afterSignIn } = this.wanted;
      this.wanted = undefined;
      outcome = await this.run(this.database.owner(), afterSignIn).catch(() => {
        this.database.logError('Error: Failed to get unsynced requests from offlineDB');
        return 'someWait' as const;
      });
    }
    this.running = undefined;
    return outcome;
  }

  private async run(owner: string, afterSignIn: boolean): Promise<ReplayOutcome> {
    /** Tables with a change that must wait: later changes of the same table would be undone by it. */
    const held = new Set<string>();
    let row = await this.queue.nextWaiting(owner, 0);
    for (; row; row = await this.queue.nextWaiting(owner, row.id)) {
      const table = tableOf(row.url);
      const mustWait = held.has(table) || this.queue.underWay.has(row.requestKey);
      const verdict = mustWait ? 'later' : await this.replay(row, afterSignIn);
      // Every further request would end the same way, or overtake this one.
      if (verdict === 'notReached') return 'someWait';
      if (verdict === 'signedOut') return 'signedOut';
      if (verdict === 'later' && isChange(row)) held.add(table);
    }
    return held.size ? 'someWait' : 'allSent';
  }

  private async replay(row: QueuedRequest, afterSignIn: boolean): Promise<Verdict | 'sent'> {
    const call = toReplay(row);
    try {
      call.body &&= await this.prepare(call.url, call.body);
      // The request gets the token of whoever is signed in at this moment.
      if (this.database.owner() !== row.owner) return 'signedOut';
      await this.server.readAnswer(call);
    } catch (error) {
      this.database.logError(`Error: Bad ${call.method} request`);
      return this.settle(row, toFailure(error), afterSignIn);
    }
    return this.remove(row);
  }

  /** A refused change stays for its author to hear of; a read that the server won't answer is nobody's loss. */
  private async settle(row: QueuedRequest, failure: RequestFailure, afterSignIn: boolean): Promise<Verdict> {
    const verdict = verdictOn(failure, { afterSignIn });
    if (verdict === 'refused') {
      await (isChange(row) ? this.queue.refuse(row.id, failure.message) : this.remove(row));
    }
    return verdict;
  }

  /** A row that stays is sent again, so nothing of its table may go before that. */
  private async remove({ id }: QueuedRequest): Promise<'sent' | 'later'> {
    try {
      await this.queue.remove(id);
      return 'sent';
    } catch {
      this.database.logError('Error: Failed to delete cached request');
      return 'later';
    }
  }
}
