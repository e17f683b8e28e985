import { inject, Injectable } from '@angular/core';
import { recordMissing } from '@/common/Requests/requestFailure';
import type { Id } from '@/common/Requests/resource';
import { dataOrThrow, type LiveResult } from '@/common/Requests/saveResult';
import type { LiveOptions } from '@/common/Requests/serverClient';
import { sameText } from '@/common/Utils/sameText';
import { LocalRows, type LocalRow, type LocalTable } from './localRows';
import { OfflineDatabaseService } from './offlineDatabaseService';
import { Rests } from './rests';
import { editsToSend } from './rowEdits';
import { Sender, type Attempt } from './sender';
import type { SyncRun } from './syncRun';

/** What tells the upload of one table from that of another. */
export interface UploadSteps {
  table: LocalTable;
  /** The row in words that its author recognises, such as: Adding the ticket “Spill”. */
  describe(row: LocalRow): string;
  /**
   * A live-only read that hands its options on. False when the server answers with nothing: the parent was deleted, or
   * the user may not see it at present. A check that fails, throws.
   */
  parentExists?(row: LocalRow, options: LiveOptions): Promise<boolean>;
  /** The lines for the log. */
  lines: UploadLines;
}

/** A step without a line of its own logs `saveFailed`. */
export interface UploadLines {
  checkFailed?: string;
  prepareFailed?: string;
  saveFailed: string;
  /** The reply to the create names no record. */
  unconfirmed?: string;
  removeFailed?: string;
  /** The server has taken the row, but it could not be deleted here. */
  handOverFailed?: string;
}

/** For a row that becomes one record. All calls are live-only, and hand their options on. */
export interface RecordSteps extends UploadSteps {
  /** What the create needs first, such as a number or a photo's file. Safe to repeat; throws when it fails. */
  prepare?(row: LocalRow, options: LiveOptions): Promise<unknown>;
  /** Gives the new record. Nothing when that can't be found, for a row on which none hangs. */
  create(row: LocalRow, options: LiveOptions): Promise<LiveResult<{ id: Id } | undefined>>;
  /** Needed where rows are updated. Gets what the server doesn't have yet, an edit at a time. */
  save?(
    id: string,
    changes: Record<string, unknown>,
    row: LocalRow,
    options: LiveOptions,
  ): Promise<LiveResult>;
  /** Needed where users delete rows. */
  remove?(id: string, options: LiveOptions): Promise<LiveResult>;
}

/** For rows that one call creates together. Its answer names each new record by the local id of its row. */
export interface BulkSteps extends Omit<RecordSteps, 'create' | 'prepare'> {
  createAll(rows: LocalRow[], options: LiveOptions): Promise<LiveResult<{ id: Id; localId: Id }[]>>;
}

/** `gone`: the user has deleted the row, or the server has it under an id that nobody knows. */
type Unsent = 'waits' | 'setAside' | 'gone';

export type Upload = { outcome: 'sent'; data: string } | { outcome: Unsent };

/** Sends rows made offline, live-only and under their own keys. Safe to repeat after a stop at any step. */
@Injectable({ providedIn: 'root' })
export class RowUpload {
  private readonly database = inject(OfflineDatabaseService);
  private readonly rows = inject(LocalRows);
  private readonly sender = inject(Sender);
  private readonly rests = inject(Rests);

  /**
   * Checks the parent, creates the record and hands its id on. Gives that id. A row that was deleted after its
   * create went out is created again under the same key, which tells the id of the record to delete.
   */
  async upload(run: SyncRun, row: LocalRow, steps: RecordSteps): Promise<Upload> {
    if (row.serverId && row.toDelete) return this.remove(run, row, row.serverId, steps);
    const parent = await this.checkParent(run, row, steps);
    if (parent !== 'exists') return { outcome: parent };
    if (row.serverId) return this.save(run, row, row.serverId, steps);
    const prepared = await this.prepare(run, row, steps);
    if (prepared.outcome !== 'sent') return prepared;
    const isThere = await this.rows.markSent(steps.table, row).catch(() => undefined);
    if (isThere === undefined) return this.localFailure(run, row, steps, steps.lines.saveFailed);
    if (!isThere) return { outcome: 'gone' };
    const created = await this.call(run, row, steps, (options) => steps.create(row, options));
    if (created.outcome !== 'sent') return created;
    if (created.data) return this.finish(run, row, String(created.data.id), steps);
    await this.finishCalls(run, row, steps);
    return { outcome: 'gone' };
  }

  /**
   * Creates the rows in one call, under the key of the first. That row leaves last, so that after a stop the
   * others go under the same key again. Rows that the answer doesn't name stay.
   */
  async uploadAll(run: SyncRun, rows: LocalRow[], steps: BulkSteps): Promise<void> {
    const unsent: LocalRow[] = [];
    for (const row of rows) {
      if (row.serverId) await this.catchUp(run, row, row.serverId, steps);
      else if (await this.rows.markSent(steps.table, row)) unsent.push(row);
    }
    if (!unsent.length) return;
    const created = await this.call(run, unsent[0], steps, (options) => steps.createAll(unsent, options));
    if (created.outcome !== 'sent') return;
    for (const row of [...unsent].reverse()) {
      const record = created.data.find(({ localId }) => sameText(localId, row[steps.table.id] as number));
      if (record) await this.finish(run, row, String(record.id), steps);
    }
  }

  /** Sets the row aside, with all that hangs on it, while its parent can't be seen. It goes when that is back. */
  async checkParent(run: SyncRun, row: LocalRow, steps: UploadSteps): Promise<'exists' | Unsent> {
    if (!steps.parentExists) return 'exists';
    const exists = await this.check(run, row, steps, 'parent', async (options) => {
      if (await steps.parentExists!(row, options)) return;
      this.database.logError(`Error: The server has no parent for a row of ${steps.table.name}`);
      throw recordMissing();
    });
    return exists.outcome === 'sent' ? 'exists' : exists.outcome;
  }

  /** A live-only read that decides on what is sent. Its failure counts as the row's. */
  check<R>(
    run: SyncRun,
    row: LocalRow,
    steps: UploadSteps,
    name: string,
    read: (options: LiveOptions) => Promise<R>,
  ): Promise<Attempt<R>> {
    return this.sender.attempt(run, {
      ...sendingOf(row, steps),
      key: `${row.requestKey}.${name}`,
      failedLine: steps.lines.checkFailed ?? steps.lines.saveFailed,
      send: read,
    });
  }

  /**
   * Any create or action under the row's key; the row stays. A row with several calls gives each a `name`, which
   * has to change when what it sends is edited: under the old one the server would ignore the edit.
   */
  call<R>(
    run: SyncRun,
    row: LocalRow,
    steps: UploadSteps,
    send: (options: LiveOptions) => Promise<LiveResult<R>>,
    name?: string,
  ): Promise<Attempt<R>> {
    return this.sender.attempt(run, {
      ...sendingOf(row, steps),
      key: name ? `${row.requestKey}.${name}` : row.requestKey,
      failedLine: steps.lines.saveFailed,
      unconfirmedLine: steps.lines.unconfirmed,
      send: async (options) => dataOrThrow(await send(options)),
    });
  }

  /** After the last `call` of a row that becomes no record. One that was updated meanwhile stays for the retry. */
  async finishCalls(run: SyncRun, row: LocalRow, { table }: UploadSteps): Promise<void> {
    if (!(await this.rows.removeUnchanged(table, row))) run.needsRetry = true;
  }

  private async prepare(run: SyncRun, row: LocalRow, steps: RecordSteps): Promise<Attempt<unknown>> {
    if (!steps.prepare || row.toDelete) return { outcome: 'sent', data: undefined };
    return this.sender.attempt(run, {
      ...sendingOf(row, steps),
      key: preparationKey(row.requestKey),
      failedLine: steps.lines.prepareFailed ?? steps.lines.saveFailed,
      send: (options) => steps.prepare!(row, options),
    });
  }

  /** After a create. Its answer may be that to the first try, so a row that was changed since is sent again. */
  private finish(run: SyncRun, row: LocalRow, id: string, steps: SaveSteps): Promise<Upload> {
    const revision = row.wasSent ? row.wasSent - 1 : row.revision;
    return this.handOver(run, { ...row, revision }, id, steps, (kept) => this.catchUp(run, kept, id, steps));
  }

  private catchUp(run: SyncRun, row: LocalRow, id: string, steps: SaveSteps): Promise<Upload> {
    return row.toDelete ? this.remove(run, row, id, steps) : this.save(run, row, id, steps);
  }

  private async save(run: SyncRun, row: LocalRow, id: string, steps: SaveSteps): Promise<Upload> {
    for (const { key, changes } of editsToSend(steps.table, row)) {
      if (!steps.save) throw new Error(`The upload of ${steps.table.name} has no save for an updated row`);
      const saved = await this.sender.attempt(run, {
        ...sendingOf(row, steps),
        key,
        failedLine: steps.lines.saveFailed,
        send: async (options) => dataOrThrow(await steps.save!(id, changes, row, options)),
      });
      if (saved.outcome !== 'sent') return saved;
    }
    // A row that was changed while it was under way stays for the retry.
    return this.handOver(run, row, id, steps, async () => {
      run.needsRetry = true;
      return { outcome: 'sent', data: id };
    });
  }

  private async remove(run: SyncRun, row: LocalRow, id: string, steps: SaveSteps): Promise<Upload> {
    const { table, lines } = steps;
    if (!steps.remove) throw new Error(`The upload of ${table.name} has no delete for a marked row`);
    const removed = await this.sender.attempt(run, {
      ...sendingOf(row, steps),
      key: `${row.requestKey}.delete`,
      failedLine: lines.removeFailed ?? lines.saveFailed,
      send: async (options) => {
        const result = await steps.remove!(id, options);
        if (!isDeletedAlready(result)) dataOrThrow(result);
      },
    });
    if (removed.outcome !== 'sent') return removed;
    return this.rows.drop(table, row).then(
      () => ({ outcome: 'gone' }),
      () => this.localFailure(run, row, steps, lines.handOverFailed ?? lines.saveFailed),
    );
  }

  private async handOver(
    run: SyncRun,
    row: LocalRow,
    id: string,
    steps: SaveSteps,
    ifChanged: (kept: LocalRow) => Promise<Upload>,
  ): Promise<Upload> {
    const { table, lines } = steps;
    let kept: LocalRow | undefined;
    try {
      kept = await this.rows.handOver(table, row, id, row.revision);
    } catch {
      // For a server that ignores request keys: without the id, the next sync would make a second record.
      await this.rows.setServerId(table, row, id).catch(() => undefined);
      return this.localFailure(run, row, steps, lines.handOverFailed ?? lines.saveFailed);
    }
    this.rests.endAfter(restKeyOf(row));
    return kept ? ifChanged(kept) : { outcome: 'sent', data: id };
  }

  /** It rests like one that the server fails, or a full phone would send its photos again and again. */
  private localFailure(
    run: SyncRun,
    row: LocalRow,
    { table }: UploadSteps,
    line: string,
  ): { outcome: 'waits' } {
    this.database.logError(line);
    run.failures.set(table.name, (run.failures.get(table.name) ?? 0) + 1);
    this.rests.begin(restKeyOf(row), { table: table.name, began: Date.now() });
    run.needsRetry = true;
    return { outcome: 'waits' };
  }
}

type SaveSteps = Omit<RecordSteps, 'create'>;

/** By which it rests after a failure. Once its user has edited it, it may get through. */
export const restKeyOf = ({ requestKey, revision }: LocalRow) => `${requestKey} ${revision}`;

/** What all requests of a row have in common. */
const sendingOf = (row: LocalRow, { table, describe }: Pick<UploadSteps, 'table' | 'describe'>) => ({
  rowKey: restKeyOf(row),
  table: table.name,
  description: describe(row),
});

/** The key of a row's `prepare`, for a screen that makes the same call before the record becomes a row. */
export const preparationKey = (requestKey: string) => `${requestKey}.prepare`;

const isDeletedAlready = (result: LiveResult) => result.outcome === 'failed' && result.failure.isGone;
