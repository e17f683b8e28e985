import { inject, Injectable } from '@angular/core';
import { AppEvents } from '@/common/Utils/appEvents';
import { BrowserService } from '@/common/Utils/browserService';
import type { LocalTable } from '@/offline/localRows';
import { OfflineDatabaseService } from '@/offline/offlineDatabaseService';

interface Outdated {
  inspectionId: string;
  /** An inspect that was saved here; empty for any other change. */
  inspectId: string;
}

/**
 * The inspections whose inspects, or whose score from the queue, have arrived since it was last worked out. On a phone they
 * are in the database too: the app may be closed before the end of the sync.
 */
@Injectable({ providedIn: 'root' })
export class OutdatedScores {
  private readonly database = inject(OfflineDatabaseService);
  private readonly browser = inject(BrowserService);
  private readonly inspects = new Map<string, ReadonlySet<string>>();
  private loading?: Promise<void>;

  readonly table: LocalTable = { name: 'OutdatedScores', id: 'inspectionId', columns: ['inspectId'] };

  constructor() {
    inject(AppEvents).on('loggedOut', () => {
      this.inspects.clear();
      this.loading = undefined;
    });
  }

  /** What an app that was closed has left. Never fails, like the others: without its database the app works all the same. */
  load(): Promise<void> {
    return (this.loading ??= this.readKept());
  }

  ids(): string[] {
    return [...this.inspects.keys()];
  }

  /** The ids of the inspects that were saved. They are another set after each change. */
  inspectsOf(inspectionId: string): ReadonlySet<string> | undefined {
    return this.inspects.get(inspectionId);
  }

  async add(outdated: Outdated): Promise<void> {
    this.note(outdated);
    const { inspectionId, inspectId } = outdated;
    await this.execute('INSERT OR IGNORE INTO OutdatedScores VALUES (?, ?, ?)', inspectionId, inspectId);
  }

  async remove(inspectionId: string): Promise<void> {
    this.inspects.delete(inspectionId);
    await this.execute(
      'DELETE FROM OutdatedScores WHERE ownerAccessId = ? AND inspectionId = ?',
      inspectionId,
    );
  }

  private note({ inspectionId, inspectId }: Outdated): void {
    const others = this.inspects.get(inspectionId) ?? [];
    this.inspects.set(inspectionId, new Set([...others, ...(inspectId ? [inspectId] : [])]));
  }

  private async readKept(): Promise<void> {
    const rows = await this.execute('SELECT * FROM OutdatedScores WHERE ownerAccessId = ?');
    rows.forEach((row) => this.note(row));
  }

  private async execute(statement: string, ...values: string[]): Promise<Outdated[]> {
    if (!this.browser.isMobileApp()) return [];
    const owned = [this.database.owner(), ...values];
    return this.database.execute<Outdated>(statement, owned).then(
      ({ rows }) => rows,
      () => [],
    );
  }
}
