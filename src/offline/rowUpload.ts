import { inject, Injectable } from '@angular/core';
import type { Id } from '@/common/Requests/resource';
import { dataOrThrow, type LiveResult } from '@/common/Requests/saveResult';
import type { LiveOptions } from '@/common/Requests/serverClient';
import { sameText } from '@/common/Utils/sameText';
import { LocalRows, type LocalRow, type LocalTable } from './localRows';
import { OfflineDatabaseService } from './offlineDatabaseService';
import { Sender, type Attempt } from './sender';
import type { SyncRun } from './syncRun';

/** What tells the upload of one table from that of another. */
export interface UploadSteps {
  table: LocalTable;
  /** The row in words that its author recognises, such as: Adding the ticket “Spill”. */
  describe(row: LocalRow): string;
  /** A live-only read that hands its options on. False only when the server says so; a check that fails, throws. */
  parentExists?(row: LocalRow, options: LiveOptions): Promise<boolean>;
  /** Removes the device files of rows that went with their parent. */
  discard?(rows: LocalRow[]): Promise<void>;
  /** The lines for the log. */
  lines: { checkFailed?: string; parentGone?: string; saveFailed: string };
}

/** For a row that becomes one record. Both calls are live-only, and hand their options on. */
export interface RecordSteps extends UploadSteps {
  create(row: LocalRow, options: LiveOptions): Promise<LiveResult<{ id: Id }>>;
  /** Needed where rows are updated, or are made with a `serverId`. */
  save?(id: string, row: LocalRow, options: LiveOptions): Promise<LiveResult>;
}

/** For rows that one call creates together. Its answer names each new record by the local id of its row. */
export interface BulkSteps extends Omit<RecordSteps, 'create'> {
  createAll(rows: LocalRow[], options: LiveOptions): Promise<LiveResult<{ id: Id; localId: Id }[]>>;
}

/** `gone`: the row was deleted, since the server no longer has its parent. */
type Unsent = 'waits' | 'setAside' | 'gone';

export type Upload = { outcome: 'sent'; data: string } | { outcome: Unsent };

/** Sends rows made offline, live-only and under their own keys. Safe to repeat after a stop at any step. */
@Injectable({ providedIn: 'root' })
export class RowUpload {
  private readonly database = inject(OfflineDatabaseService);
  private readonly rows = inject(LocalRows);
  private readonly sender = inject(Sender);

  /** Checks the parent, creates the record and hands its id on. Gives that id. */
  async upload(run: SyncRun, row: LocalRow, steps: RecordSteps): Promise<Upload> {
    const parent = await this.checkParent(run, row, steps);
    if (parent !== 'exists') return { outcome: parent };
    if (row.serverId) return this.save(run, row, row.serverId, steps);
    const created = await this.call(run, row, steps, (options) => steps.create(row, options));
    return created.outcome === 'sent' ? this.finish(run, row, created.data.id, steps) : created;
  }

  /**
   * Creates the rows in one call, under the key of the first. That row leaves last, so that after a stop the
   * others go under the same key again. Rows that the answer doesn't name stay.
   */
  async uploadAll(run: SyncRun, rows: LocalRow[], steps: BulkSteps): Promise<void> {
    for (const row of rows) if (row.serverId) await this.save(run, row, row.serverId, steps);
    const unsent = rows.filter((row) => !row.serverId);
    if (!unsent.length) return;
    const created = await this.call(run, unsent[0], steps, (options) => steps.createAll(unsent, options));
    if (created.outcome !== 'sent') return;
    for (const row of [...unsent].reverse()) {
      const record = created.data.find(({ localId }) => sameText(localId, row[steps.table.id] as number));
      if (record) await this.finish(run, row, record.id, steps);
    }
  }

  /** Deletes the row, with all that hangs on it, when its parent is gone. */
  async checkParent(run: SyncRun, row: LocalRow, steps: UploadSteps): Promise<'exists' | Unsent> {
    const { table, lines } = steps;
    if (!steps.parentExists) return 'exists';
    const exists = await this.sender.attempt(run, {
      key: `${row.requestKey}.parent`,
      description: steps.describe(row),
      isSafeToRepeat: true,
      failedLine: lines.checkFailed ?? lines.saveFailed,
      send: (options) => steps.parentExists!(row, options),
    });
    if (exists.outcome !== 'sent') return exists.outcome;
    if (exists.data) return 'exists';
    if (lines.parentGone) this.database.logError(lines.parentGone);
    const removed = await this.rows.remove(table, { [table.id]: row[table.id] });
    await steps.discard?.(removed);
    return 'gone';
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
      key: name ? `${row.requestKey}.${name}` : row.requestKey,
      description: steps.describe(row),
      isSafeToRepeat: false,
      failedLine: steps.lines.saveFailed,
      send: async (options) => dataOrThrow(await send(options)),
    });
  }

  /** After the last `call` of a row that becomes no record. One that was updated meanwhile stays for the retry. */
  async finishCalls(run: SyncRun, row: LocalRow, { table }: UploadSteps): Promise<void> {
    if (!(await this.rows.removeUnchanged(table, row))) run.needsRetry = true;
  }

  /** After a create. Its answer may be that to an earlier try, so a row that was ever updated is saved as well. */
  private async finish(run: SyncRun, row: LocalRow, id: Id, steps: SaveSteps): Promise<Attempt<string>> {
    const serverId = String(id);
    if (await this.rows.handOver(steps.table, row, serverId, 0)) return { outcome: 'sent', data: serverId };
    return this.save(run, row, serverId, steps);
  }

  private async save(run: SyncRun, row: LocalRow, id: string, steps: SaveSteps): Promise<Attempt<string>> {
    const { table } = steps;
    if (!steps.save) throw new Error(`The upload of ${table.name} has no save for an updated row`);
    const saved = await this.sender.attempt(run, {
      key: `${row.requestKey}.${row.revision}`,
      description: steps.describe(row),
      isSafeToRepeat: true,
      failedLine: steps.lines.saveFailed,
      send: async (options) => dataOrThrow(await steps.save!(id, row, options)),
    });
    if (saved.outcome !== 'sent') return saved;
    // A row that was updated while it was under way stays for the retry.
    if (!(await this.rows.handOver(table, row, id, row.revision))) run.needsRetry = true;
    return { outcome: 'sent', data: id };
  }
}

type SaveSteps = Omit<RecordSteps, 'create'>;
