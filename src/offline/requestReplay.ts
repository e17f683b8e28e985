import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { tableOf } from '@/common/Requests/changeKind';
import { IS_LIVE, IS_REPLAY } from '@/common/Requests/requestContext';
import { dataOrThrow } from '@/common/Requests/saveResult';
import { ServerClient, type ReportLater } from '@/common/Requests/serverClient';
import { isSum, recordsOf } from '@/common/Requests/subject';
import { CachedLists } from './cachedLists';
import { ChangedRecords } from './changedRecords';
import { describeChange } from './describeChange';
import { OfflineDatabaseService } from './offlineDatabaseService';
import { withoutOverwritten } from './withoutOverwritten';
import { PREPARE_REPLAY } from './prepareReplay';
import { RecordTurns } from './recordTurns';
import { RefusalNotice } from './refusalNotice';
import { RequestQueue, type QueuedRequest } from './requestQueue';
import { kindOf, toCall } from './requestRow';
import { hiccup } from './rests';
import { Sender, type Sending } from './sender';
import { wasRefused, type EarlierTries } from './sendFailures';
import { SyncRun } from './syncRun';

/** Sends the queue, one row after another in the order made. A row that fails holds back only its own record. */
@Injectable({ providedIn: 'root' })
export class RequestReplay {
  private readonly queue = inject(RequestQueue);
  private readonly sender = inject(Sender);
  private readonly turns = inject(RecordTurns);
  private readonly lists = inject(CachedLists);
  private readonly server = inject(ServerClient);
  private readonly database = inject(OfflineDatabaseService);
  private readonly refusals = inject(RefusalNotice);
  private readonly prepare = inject(PREPARE_REPLAY);
  private readonly user = inject(SignedInUser);

  /** Never fails. */
  async syncRequests(run: SyncRun): Promise<void> {
    const left = nothingLeft();
    try {
      let page = await this.readPage(run.owner, 0);
      for (; page.rows.length; page = await this.readPage(run.owner, page.rows.at(-1)!.id)) {
        await this.replayPage(run, page, left);
      }
      await left.removal;
      if (!run.isOver) await this.lists.fetchIds();
    } catch {
      this.database.logError('Error: Failed to get unsynced requests from offlineDB');
      run.needsRetry = true;
    } finally {
      await left.removal;
    }
  }

  /** For a write made online at `since`, which has its record's turn: sends the rows that must go before it. */
  async sendAhead(owner: string, rows: QueuedRequest[], since: number): Promise<SyncRun> {
    const run = new SyncRun('ahead', owner, since);
    const left = nothingLeft();
    for (const { id } of rows) {
      // Nobody waits for another time-out.
      if (run.waited > hiccup) break;
      // It may be about other records too, whose turn a sync or another write can have had meanwhile.
      const row = await this.queue.find(id);
      if (row) await this.replay(run, row, left);
      this.turns.ended++;
    }
    await left.removal;
    void this.refusals.show();
    return run;
  }

  private async readPage(owner: string, id: number): Promise<Page> {
    const turn = this.turns.ended;
    return { turn, rows: await this.queue.pageAfter(owner, id) };
  }

  private async replayPage(run: SyncRun, page: Page, left: Left): Promise<void> {
    let { turn } = page;
    for (const row of page.rows) {
      if (run.isOver) return;
      await this.turns.take(toCall(row), async () => {
        // A write may have sent or replaced the row since its page was read.
        const current = this.turns.ended === turn ? row : await this.queue.find(row.id);
        if (current) await this.replay(run, current, left);
      });
      turn++;
    }
  }

  private async replay(run: SyncRun, row: QueuedRequest, left: Left): Promise<void> {
    if (kindOf(row) === 'read') return this.replayRead(run, row);
    // What waits for this row has to wait with it.
    const mustWait = isSum(toCall(row)) ? left.held.hasTableOf(row) : left.held.has(row);
    if (mustWait) return left.held.add(row);
    const isTriedAgain = row.isSetAside && (run.kind === 'full' || !wasRefused(row));
    const due = isTriedAgain ? await this.withoutUnclear(row) : row;
    if (!due) return;

    let report = () => Promise.resolve();
    const change = this.changeOf(due, (later) => (report = later));
    // Changes of one record are tried together, and a sum with its table.
    if (left.setAside.has(row) || isSum(toCall(row))) change.table = undefined;
    const { outcome } = await this.sender.attempt(run, change);
    if (outcome === 'setAside') return left.setAside.add(row);
    if (outcome === 'waits') return left.held.add(row);
    await left.removal;
    // An older change of this record could not be removed. It will be sent again, and this row has to follow it.
    if (left.held.has(row)) return left.held.add(row);
    // The next row is sent meanwhile.
    left.removal = this.removeSent(run, due, left, report);
  }

  /**
   * What is left of a row that was set aside. The server may have a newer change already, of which only the reply was
   * lost, perhaps because the app was closed. The row must not undo that change, nor make it again: a colleague may have
   * written over it by now.
   */
  private async withoutUnclear(row: QueuedRequest): Promise<QueuedRequest | undefined> {
    const records = recordsOf(toCall(row));
    const changes = records.length ? await this.queue.changesNear(row.owner, row.url, records) : [];
    const newer = changes.filter(
      ({ id, wasUnclear, isSetAside }) => id > row.id && (wasUnclear || !isSetAside),
    );
    const left = newer.reduce<QueuedRequest[]>((older, each) => withoutOverwritten(older, each), [row]);
    await this.queue.replace([row], left);
    return left.at(0);
  }

  private async removeSent(
    run: SyncRun,
    row: QueuedRequest,
    left: Left,
    report: () => Promise<void>,
  ): Promise<void> {
    try {
      await this.queue.remove([row], async () => {
        // Before the sent row is removed: the app could be stopped in between, and the older rows would undo it.
        if (left.setAside.has(row)) {
          const older = await this.queue.setAsideBefore(row);
          await this.queue.replace(older, withoutOverwritten(older, row));
        }
        await report();
      });
    } catch {
      this.database.logError('Error: Failed to delete cached request');
      run.needsRetry = true;
      left.held.add(row);
    }
  }

  /** A read that the server won't answer is nobody's loss. */
  private async replayRead(run: SyncRun, row: QueuedRequest): Promise<void> {
    const call = toCall(row);
    const { outcome } = await this.sender.attempt(run, {
      key: `read ${row.id}`,
      description: null,
      failedLine: `Error: Bad ${call.method} request`,
      send: ({ flags }) => this.server.readAnswer({ ...call, flags: [...flags, IS_LIVE] }),
    });
    if (outcome !== 'waits') await this.queue.remove([row]);
  }

  private changeOf(row: QueuedRequest, reportLater: ReportLater): Sending<unknown> {
    const call = { ...toCall(row), flags: [IS_REPLAY] };
    const isMetric = this.user.find()?.unitType === 'metric';
    return {
      key: row.requestKey!,
      table: tableOf(row.url),
      earlier: row.failedSyncs === null ? null : (row as EarlierTries),
      get description() {
        return describeChange(row, isMetric);
      },
      failedLine: `Error: Bad ${call.method} request`,
      send: async (options) => {
        const { body, finish } = call.body ? await this.prepare(call.url, call.body) : { body: undefined };
        if (this.database.owner() !== row.owner) throw new Error('Its author is no longer signed in');
        const data = dataOrThrow(await this.server.live({ ...call, body }, options, reportLater));
        await finish?.();
        return data;
      },
    };
  }
}

interface Page {
  rows: QueuedRequest[];
  /** How many turns had ended when the page was read. */
  turn: number;
}

/** What a run has left in the queue so far: the records whose later changes must wait, and those with rows set aside. */
interface Left {
  held: ChangedRecords;
  setAside: ChangedRecords;
  /** The removal of the row that was sent last. */
  removal: Promise<void>;
}

function nothingLeft(): Left {
  return { held: new ChangedRecords(), setAside: new ChangedRecords(), removal: Promise.resolve() };
}
