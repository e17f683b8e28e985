import { inject, Injectable, InjectionToken } from '@angular/core';
import { IS_REPLAY, IS_WRITE } from '@/common/Requests/requestContext';
import { toFailure, type RequestFailure } from '@/common/Requests/requestFailure';
import { REQUEST_KEY_HEADER } from '@/common/Requests/requestKey';
import { ServerClient } from '@/common/Requests/serverClient';
import { tableOf } from './apiAddress';
import { OfflineDatabaseService } from './offlineDatabaseService';
import { RequestTable, type QueuedRequest } from './requestTable';

/** Completes the body of certain queued changes before they go out, such as texts still to be translated. */
export interface ReplayPreparation {
  applies(url: string): boolean;
  prepare(body: Record<string, unknown>): Promise<Record<string, unknown>>;
}

export const REPLAY_PREPARATIONS = new InjectionToken<ReplayPreparation[]>('REPLAY_PREPARATIONS');

/**
 * Sends the waiting requests, one after another in the order made. A row leaves the queue only once the server
 * has taken that very row.
 */
@Injectable({ providedIn: 'root' })
export class RequestReplay {
  private readonly table = inject(RequestTable);
  private readonly server = inject(ServerClient);
  private readonly database = inject(OfflineDatabaseService);
  private readonly preparations = inject(REPLAY_PREPARATIONS, { optional: true }) ?? [];
  private running?: Promise<void>;
  private wanted = false;

  /** Never fails. A call during a run joins it, and the run takes what has been queued meanwhile. */
  syncRequests(): Promise<void> {
    this.wanted = true;
    this.running ??= this.runWhileWanted().finally(() => (this.running = undefined));
    return this.running;
  }

  private async runWhileWanted(): Promise<void> {
    while (this.wanted) {
      this.wanted = false;
      await this.run().catch(() =>
        this.database.logError('Error: Failed to get unsynced requests from offlineDB'),
      );
    }
  }

  private async run(): Promise<void> {
    /** Tables with a change that must wait: later changes of the same table would be undone by it. */
    const held = new Set<string>();
    let row = await this.table.nextWaiting(0);
    for (; row; row = await this.table.nextWaiting(row.id)) {
      if (held.has(tableOf(row.url))) continue;
      const failure = await this.send(row);
      if (!failure) continue;
      this.database.logError(`Error: Bad ${methodOf(row)} request`);
      if (endsTheRun(failure)) return;
      if (!failure.isFinal) held.add(tableOf(row.url));
    }
  }

  private async send(row: QueuedRequest): Promise<RequestFailure | undefined> {
    try {
      await this.server.readAnswer({
        method: methodOf(row),
        url: row.url,
        body: await this.bodyOf(row),
        marks: row.type === 'SAVE' || row.type === 'DELETE' ? [IS_REPLAY, IS_WRITE] : [IS_REPLAY],
        headers: { [REQUEST_KEY_HEADER]: row.requestKey },
      });
    } catch (error) {
      const failure = toFailure(error);
      if (failure.isFinal) await this.giveUp(row, failure);
      return failure;
    }
    await this.table.remove(row.id);
    return undefined;
  }

  /** A change stays for its author to see; a read that the server won't answer is nobody's loss. */
  private giveUp(row: QueuedRequest, failure: RequestFailure): Promise<void> {
    const isChange = row.type === 'SAVE' || row.type === 'DELETE';
    return isChange ? this.table.refuse(row.id, failure.message) : this.table.remove(row.id);
  }

  private async bodyOf({ url, params }: QueuedRequest): Promise<string | undefined> {
    const preparation = params && this.preparations.find((candidate) => candidate.applies(url));
    if (!preparation) return params ?? undefined;
    return JSON.stringify(await preparation.prepare(JSON.parse(params) as Record<string, unknown>));
  }
}

function methodOf({ type }: QueuedRequest): 'GET' | 'POST' | 'DELETE' {
  return type === 'SAVE' ? 'POST' : type;
}

/** Without a connection or a valid sign-in every further request would end the same way. */
function endsTheRun({ kind, status }: RequestFailure): boolean {
  return kind === 'notReached' || status === 401 || status === 403;
}
