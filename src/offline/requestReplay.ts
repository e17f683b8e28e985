import { inject, Injectable } from '@angular/core';
import { changeKindOf, isSafeToRepeat } from '@/common/Requests/changeKind';
import { IS_LIVE, IS_REPLAY } from '@/common/Requests/requestContext';
import { dataOrThrow } from '@/common/Requests/saveResult';
import { ServerClient } from '@/common/Requests/serverClient';
import { describeChange } from './describeChange';
import { OfflineDatabaseService } from './offlineDatabaseService';
import { PREPARE_REPLAY } from './prepareReplay';
import { RecordTurns } from './recordTurns';
import { RefusalNotice } from './refusalNotice';
import { RequestQueue, type QueuedRequest } from './requestQueue';
import { isSameRecord, kindOf, toCall } from './requestRow';
import { Sender, type Sending } from './sender';
import { SyncRun } from './syncRun';

/** Sends the queue, one row after another in the order made. A row that fails holds back only its own record. */
@Injectable({ providedIn: 'root' })
export class RequestReplay {
  private readonly queue = inject(RequestQueue);
  private readonly sender = inject(Sender);
  private readonly turns = inject(RecordTurns);
  private readonly server = inject(ServerClient);
  private readonly database = inject(OfflineDatabaseService);
  private readonly refusals = inject(RefusalNotice);
  private readonly prepare = inject(PREPARE_REPLAY);

  /** Never fails. */
  async syncRequests(run: SyncRun): Promise<void> {
    const left: Left = { held: new Set(), setAside: [] };
    try {
      let page = await this.queue.pageAfter(run.owner, 0);
      for (; page.length; page = await this.queue.pageAfter(run.owner, page.at(-1)!.id)) {
        for (const row of page) {
          if (run.isOver) return;
          await this.turns.take(toCall(row), () => this.replay(run, row.id, left));
        }
      }
    } catch {
      this.database.logError('Error: Failed to get unsynced requests from offlineDB');
      run.needsRetry = true;
    }
  }

  /** For a write made online, which has its record's turn: sends the rows that must go before it. */
  async sendAhead(rows: QueuedRequest[]): Promise<void> {
    const run = new SyncRun('quiet', rows[0].owner);
    const left: Left = { held: new Set(), setAside: [] };
    for (const { id } of rows) await this.replay(run, id, left);
    void this.refusals.show();
  }

  private async replay(run: SyncRun, id: number, left: Left): Promise<void> {
    // Read in its turn: a write may have sent or replaced it meanwhile.
    const row = await this.queue.find(id);
    if (!row) return;
    if (kindOf(row) === 'read') return this.replayRead(run, row);
    if (left.held.has(row.url)) return;

    const { outcome } = await this.sender.attempt(run, this.changeOf(row));
    if (outcome === 'setAside') return void left.setAside.push(row);
    const hasLeft = outcome === 'sent' && (await this.removeSent(run, row, left.setAside));
    if (!hasLeft && kindOf(row) !== 'create') left.held.add(row.url);
  }

  /** With the older rows that it replaces: taken by a later sync, they would undo it. */
  private async removeSent(run: SyncRun, row: QueuedRequest, setAside: QueuedRequest[]): Promise<boolean> {
    try {
      // A later save may have overtaken it and lost its reply. That one must land again, on top.
      if (row.isSetAside && kindOf(row) === 'save') await this.queue.renewKeysAfter(row);
      await this.queue.remove([row, ...setAside.filter((older) => isSameRecord(older, row))]);
      return true;
    } catch {
      this.database.logError('Error: Failed to delete cached request');
      run.needsRetry = true;
      return false;
    }
  }

  /** A read that the server won't answer is nobody's loss. */
  private async replayRead(run: SyncRun, row: QueuedRequest): Promise<void> {
    const call = toCall(row);
    const { outcome } = await this.sender.attempt(run, {
      key: `read ${row.id}`,
      description: null,
      isSafeToRepeat: true,
      failedLine: `Error: Bad ${call.method} request`,
      send: ({ flags }) => this.server.readAnswer({ ...call, flags: [...flags, IS_LIVE] }),
    });
    if (outcome !== 'waits') await this.queue.remove([row]);
  }

  private changeOf(row: QueuedRequest): Sending<unknown> {
    const call = { ...toCall(row), flags: [IS_REPLAY] };
    return {
      key: row.requestKey!,
      description: describeChange(row),
      isSafeToRepeat: isSafeToRepeat(changeKindOf(call)),
      failedLine: `Error: Bad ${call.method} request`,
      send: async (options) => {
        call.body &&= await this.prepare(call.url, call.body);
        if (this.database.owner() !== row.owner) throw new Error('Its author is no longer signed in');
        return dataOrThrow(await this.server.live(call, options));
      },
    };
  }
}

/** What a run has left in the queue so far: the URLs whose later changes must wait, and the rows set aside. */
interface Left {
  held: Set<string>;
  setAside: QueuedRequest[];
}
